// Lets lessons name the only buttons and stations that can be used while they run.
#pragma once

#include <map>

#include "game/quests/QuestsDatabase.hpp"
#include "game/ui/Action.hpp"

namespace game::story {
struct DialogSignals;
}

namespace game::quests {

class EnabledButtonsInTutorialManager {
 public:
  EnabledButtonsInTutorialManager();

  void CheckAndExecute(const std::string& button, const ui::Action& press);
  bool IsNeedCheckButtons() const { return !_enabled.empty(); }
  bool CheckButton(const std::string& name) const;  // whether lessons allow the button
  void ShowProhibitedAction();                      // says why a button does nothing

 private:
  void OnQuestAwake(const std::string& uid);
  void OnQuestDone(const std::string& uid) { _enabled.erase(uid); }
  bool IsEnabled(const std::string& button) const;

  const QuestsDatabase& _quests = engine::Bound();
  story::DialogSignals& _dialogs = engine::Bound();
  std::map<std::string, std::vector<std::string>> _enabled;  // by quest; "None" forbids all buttons
  std::string _lastQuest;
};

}  // namespace game::quests
