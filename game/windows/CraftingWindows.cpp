#include "game/windows/CraftingWindows.hpp"

namespace game::windows {

CraftingStudiedManager::CraftingStudiedManager() {
  _view->AttachMain(_recipes);
  _view->AttachSecondary(_info);
}

void CraftingStudiedManager::Listen() {
  _statisticsHappened.Fire("window.craft.open", 1);
  _view->Listen([this] { OnClose(); });
  _recipes.Listen();
  _info.Listen();
  _view->AttachTop(_healthManager);
  // `_opening` is empty when only a popup above this window has closed. The selection stays then.
  if (const auto opening = std::exchange(_opening, {})) _recipes.Open(*opening);
}

void CraftingStudiedManager::Unlisten() {
  AbstractWindowManager::Unlisten();
  _recipes.Unlisten();
  _info.Unlisten();
}

void CraftingStudiedManager::OnClose() {
  _resetReplace.Fire();
  Close();
}

CraftUpgradableManager::CraftUpgradableManager() {
  engine::Bound<quests::QuestStepStart>().Listen(this, &CraftUpgradableManager::OnQuestStart);
}

std::string AskedRecipe(const quests::Quest& quest, int step) {
  if (step < 0 || step >= static_cast<int>(quest.QuestTypes.size())) return "";
  const auto& [type, parameter] = quest.QuestTypes[step];
  const size_t comma = parameter.find(',');
  if (type != quests::QuestType::Kind::BuildInStation || comma == std::string::npos) return "";
  return parameter.substr(comma + 1, parameter.find(',', comma + 1) - comma - 1);
}

void CraftUpgradableManager::OnQuestStart(const std::string& quest, int step) {
  const quests::Quest* const asking = _quests && !_stopTraining.IsStop() ? _quests->Get(quest) : nullptr;
  _flashingRecept = asking ? AskedRecipe(*asking, step) : "";
}

void CraftUpgradableManager::Open(Data data) {
  ui::ICrafting& next = ui::PanelOf(_panels, data.StationUid);
  if (_info) _info->Detach();
  _info = &next;
  _recipes.SetStation(_flashingRecept);
  _recept = std::move(data.Recept);
  _view->AttachMain(_recipes);
  _view->AttachSecondary(next);
}

void CraftUpgradableManager::Listen() {
  _view->AttachTop(_healthManager);
  _view->Listen([this] { OnClose(); });
  _info->Listen();
  _recipes.Listen();
  _recipes.SelectRecept(_recept);
}

void CraftUpgradableManager::Unlisten() {
  AbstractWindowManager::Unlisten();
  _recipes.Unlisten();
  _info->Unlisten();
  _recept.clear();
}

void CraftUpgradableManager::OnClose() {
  _stationClose.Fire();
  _questStations.CloseStation();
  Close();
}

}  // namespace game::windows
