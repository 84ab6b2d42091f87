#include "game/hud/AlertActions.hpp"

#include "game/enemies/EnemyFabric.hpp"
#include "game/quests/NewHudQuestManager.hpp"
#include "game/quests/QuestAlertsQueue.hpp"
#include "game/story/Journal.hpp"
#include "game/windows/CraftingWindows.hpp"

namespace game::hud {

void AlertActions::Act(AlertActionClickType type, const std::string& parameter) {
  switch (type) {
    case AlertActionClickType::None:
      return;
    case AlertActionClickType::Craft:
      return Craft(parameter);
    case AlertActionClickType::LookAt:
      return LookAt(parameter);
    case AlertActionClickType::OpenJournal:
      return OpenJournal(parameter);
  }
}

void AlertActions::Craft(const std::string& item) {
  const items::Recipe* const recipe = _items.GetRecipeWithResultItem(item);
  if (!recipe) return engine::LogError("Не найден рецепт для " + item);
  _screenState.Fire(core::ScreenState::Crafting);
  _windows.Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire({.Recipe = recipe->Uid});
}

void AlertActions::LookAt(const std::string& enemy) {
  const enemies::IEnemyManager* const found = _enemies.GetEnemy(enemy);
  if (found && found->GetObject()) _lookAt.Fire(found->GetObject()->Position(), 0.75f);
}

void AlertActions::OpenJournal(const std::string& page) {
  if (page == "Diary") return _quests.OnDiary();
  if (page != "Quests") return;
  using quests::QuestAlertsQueue, story::TabNames;
  story::OpenJournalPanelValue value;
  if (const quests::Quest* const quest = QuestAlertsQueue::ShowQuest) {
    value.Tab = quest->Tab == quests::QuestTabType::Daily ? TabNames::DailyQuests : TabNames::MainQuests;
    value.Value = quest->Uid;
  } else if (const std::string& achievement = QuestAlertsQueue::ShowAchievement; !achievement.empty()) {
    value.Tab = TabNames::Achievements;
    value.Value = achievement;
  } else {
    return;
  }
  _windows.Window<story::UltraModernJournalManager, story::OpenJournalPanelValue>().Fire(value);
}

}  // namespace game::hud
