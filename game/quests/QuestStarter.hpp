// Brings quests into the journal and onto its button.
#pragma once

#include <functional>

#include "engine/container/LifeCycle.hpp"
#include "game/quests/QuestEntry.hpp"

namespace game::quests {

class NewHudQuestManager;
class QuestsDatabase;
class QuestsNewManager;

class QuestStarter : public engine::IInitializable {
 public:
  void Initialize() override { ShowButton(); }

  void AddQuestToWindow(const QuestEntry& entry);
  void RefreshQuest(const QuestEntry& entry);
  void DoneQuest(const QuestEntry& entry, bool withPrize);
  /// `onDone`, the only listener, hears of each quest that leaves the journal, also of one without a prize.
  void Listen(std::function<void(const Quest&, bool isDoubled)> onDone);
  void Unlisten();
  /// Shows or hides the journal's button. Returns whether it is there.
  bool ShowButton();

 private:
  QuestsNewManager& _journal = engine::Bound();
  const QuestsDatabase& _quests = engine::Bound();
  NewHudQuestManager& _hud = engine::Bound();
};

}  // namespace game::quests
