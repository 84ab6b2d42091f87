#include "game/quests/EnabledButtonsInTutorialManager.hpp"

#include "game/core/Lessons.hpp"
#include "game/story/Dialogs.hpp"

namespace game::quests {

EnabledButtonsInTutorialManager::EnabledButtonsInTutorialManager() {
  engine::Bound<QuestAwake>().Listen(this, &EnabledButtonsInTutorialManager::OnQuestAwake);
  engine::Bound<QuestDone>().Listen(this, &EnabledButtonsInTutorialManager::OnQuestDone);
}

void EnabledButtonsInTutorialManager::OnQuestAwake(const std::string& uid) {
  const Quest* const quest = _quests.Get(uid);
  if (!quest || quest->EnableButtons.empty()) return;
  _enabled[uid] = quest->EnableButtons;
  _lastQuest = uid;
}

bool EnabledButtonsInTutorialManager::CheckButton(const std::string& name) const {
  const auto lists = [this](const std::string& button) {
    return std::ranges::any_of(_enabled, [&](const auto& each) {
      return std::ranges::find(each.second, button) != each.second.end();
    });
  };
  return lists(name) && !lists("None");
}

bool EnabledButtonsInTutorialManager::IsEnabled(const std::string& button) const {
  return !IsNeedCheckButtons() || core::Lessons::TutorialDone || CheckButton(button);
}

void EnabledButtonsInTutorialManager::CheckAndExecute(const std::string& button, const ui::Action& press) {
  if (IsEnabled(button))
    ui::Do(press);
  else
    ShowProhibitedAction();
}

void EnabledButtonsInTutorialManager::ShowProhibitedAction() {
  _dialogs.StartInstantly.Fire("BlockQuest." + _lastQuest);
}

}  // namespace game::quests
