// Marks for what the story needs on islands and in bunkers. A mark tells which executor an object belongs to.
// While one of its quests runs, an icon leads to the object from anywhere on the island:
//   "FindMarkerComponent": {"ForExecutor": "SelectPlane", "Quests": ["BunkerDiary9"]}
#pragma once

#include <functional>
#include <map>

#include "engine/audio/Audio.hpp"
#include "engine/container/LifeCycle.hpp"
#include "engine/scene/Object.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/hud/Marker.hpp"
#include "game/quests/QuestEntry.hpp"
#include "game/quests/QuestSignals.hpp"
#include "game/story/IDiaryExecutor.hpp"

namespace game::quests {
class QuestManager;
}
namespace game::story {

class GetterForFindMarkers;

class FindMarkerComponent : public engine::Component {
 public:
  void Inject(GetterForFindMarkers* getter, quests::QuestManager* quests, quests::QuestChange* change,
              core::PlayerLookAt* lookAt, hud::ListenMarker* listen, hud::UnlistenMarker* unlisten);

  TypeDiaryExecutors ForExecutor{-1};       // -1: none, only quests use the mark
  engine::Ref<engine::Object> MarkerPivot;  // shown while the executor is on; may be null
  std::vector<std::string> Quests;          // quests whose icon leads to the object

  /// Shows or hides the pivot, unless the player has used the object up.
  void Show(bool isShown);

 protected:
  void OnCreated() override;
  void OnEnabled() override { Refresh(); }

 private:
  void OnFrame() override { Follow(); }
  void OnDisabled() override { Unmark(); }
  void OnQuest(const std::string&) { Refresh(); }
  void Refresh();
  /// Whether the object was used for the last time.
  bool IsDone() const;
  const quests::QuestEntry* Running() const;
  void Mark(const quests::QuestEntry& quest);
  void Follow();  // moves the icon along, since somebody may carry the object about
  void Unmark();

  FIELDS(FindMarkerComponent, ForExecutor, MarkerPivot, Quests)

  bool _wasUsable = false;  // the object could be used when it was created
  quests::QuestManager* _quests = nullptr;
  quests::QuestChange* _change = nullptr;
  core::PlayerLookAt* _lookAt = nullptr;
  hud::ListenMarker* _listen = nullptr;
  hud::UnlistenMarker* _unlisten = nullptr;
  std::shared_ptr<hud::Marker> _marker;
};

/// A mark with further objects, which its executor knows by name.
class FindAdvancedMarkerComponent : public FindMarkerComponent {
 public:
  struct AdditionalObject {
    std::string Name;
    engine::Ref<engine::Object> Go;
    FIELDS(AdditionalObject, Name, Go)
  };

  engine::Object* Get(const std::string& name) const;  // null for an unknown name

  std::vector<AdditionalObject> AdditionalObjects;
  FIELDS_AFTER(FindMarkerComponent, FindAdvancedMarkerComponent, AdditionalObjects)
};

/// A mark that can be heard from afar, such as knocking behind a door. Its sound goes on when the object is
/// hidden and shown again.
class SoundFindMarkerComponent : public FindMarkerComponent {
 public:
  void Play(bool isPlay);
  FIELDS_AFTER(FindMarkerComponent, SoundFindMarkerComponent)

 private:
  void OnCreated() override;
  void OnEnabled() override;

  engine::Ref<engine::AudioSource> _audio;
  bool _isPlaying = false;
};

/// Brings executors and their objects together, whichever comes first.
class GetterForFindMarkers : public engine::ITickable {
 public:
  using Answer = std::function<void(FindMarkerComponent&)>;
  using Marker = engine::Ref<FindMarkerComponent>;
  using Markers = std::vector<Marker>;

  /// Calls `answer` for each object with a mark for `kind`, also for hidden ones and for those that are built
  /// later.
  void SetMarkerWait(const IDiaryExecutor& who, TypeDiaryExecutors kind, Answer answer);
  void RemoveMarkerWait(const IDiaryExecutor& who, TypeDiaryExecutors kind);
  /// The first object with a mark for `kind`, or null.
  FindMarkerComponent* Get(TypeDiaryExecutors kind) const;
  /// All objects with a mark for `kind`.
  Markers GetAll(TypeDiaryExecutors kind) const;

  void Add(FindMarkerComponent& marker);
  void Tick() override;

 private:
  using Kind = std::pair<const IDiaryExecutor*, TypeDiaryExecutors>;

  Markers _markers, _new;
  std::map<Kind, Answer> _awaitingList;
};

}  // namespace game::story
