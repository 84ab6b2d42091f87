// What the story is about at the moment, on an island or in a bunker: while one of its quests runs, a mark
// leads to it from afar. Most such things are there only then; those that stay are always there.
//   "StoryThing": {"Quests": ["BunkerDiary16"]}
#pragma once

#include "engine/scene/Object.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/hud/Marker.hpp"
#include "game/quests/QuestEntry.hpp"
#include "game/quests/QuestSignals.hpp"

namespace game::quests {
class QuestManager;
}
namespace game::story {

class StoryThing : public engine::Component {
 public:
  void Inject(quests::QuestManager* quests, quests::QuestChange* change, core::PlayerLookAt* lookAt,
              hud::ListenMarker* listen, hud::UnlistenMarker* unlisten);

 private:
  void OnCreated() override;
  void OnEnabled() override { Mark(); }
  void OnDisabled() override { Unmark(); }
  void OnQuest(const std::string&) { Refresh(); }
  void Refresh();
  /// It was used for the last time.
  bool IsDone() const;
  const quests::QuestEntry* Running() const;
  void Mark();
  void Unmark();

  std::vector<std::string> Quests;
  bool Stays = false;
  FIELDS(StoryThing, Quests, Stays)

  bool _isUsed = false;  // step by step
  quests::QuestManager* _quests = nullptr;
  quests::QuestChange* _change = nullptr;
  core::PlayerLookAt* _lookAt = nullptr;
  hud::ListenMarker* _listen = nullptr;
  hud::UnlistenMarker* _unlisten = nullptr;
  std::shared_ptr<hud::Marker> _marker;
};

}  // namespace game::story
