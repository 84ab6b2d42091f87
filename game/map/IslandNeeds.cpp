#include "game/map/IslandNeeds.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/items/Items.hpp"
#include "game/items/OwnedText.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/ui/Panels.hpp"
#include "game/ui/Sprites.hpp"
#include "game/windows/CraftOpenValue.hpp"

namespace game::map {
namespace {

void OpenRecipe(ui::WindowsController& windows, const std::string& recipe) {
  windows.Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire({.Recipe = recipe});
}

}  // namespace

COMPONENT(NeedWaterFoodWindow)
COMPONENT(NoBoatWindow)
COMPONENT(IslandConditionsView)
COMPONENT(IslandConditionsViewNew)

void NeedWaterFoodWindow::SetTexts(const std::string& need, const std::string& buttonDomain,
                                   const std::string& buttonKey) {
  _description->Set("IslandWindow.Cost", need);
  _button->Set(buttonDomain, buttonKey);
}

void NeedWaterFoodWindow::Listen(const ui::Action& onClose, const ui::Action& onOk) {
  ListenToClose(onClose);
  ListenTo(_ok, onOk);
}

/// Tells only of hunger when the player lacks both food and water.
void NeedWaterFoodWindowManager::Open(NeedWaterFood value) {
  _closeParent = std::move(value.CloseParent);
  _stationName = value.NeedFood ? "FishNet" : "RainCatcher";
  if (value.NeedFood)
    _view->SetTexts("Food", "IslandWindow.Cost", "Net");
  else
    _view->SetTexts("Water", "RainCatcher", "Name");
}

void NeedWaterFoodWindowManager::Listen() {
  _view->Listen(OnBack(), [this] { OnOk(); });
}

void NeedWaterFoodWindowManager::OnOk() {
  stations::UIStationComponent* const station = stations::UIStationComponent::OfType(_stationName);
  if (!station) return engine::LogError("[NeedWaterWindowManager] Can't find station " + _stationName);
  Close();
  ui::Do(std::exchange(_closeParent, nullptr));
  _windows.CloseAllWindows();
  _openStation.Fire(*station);
}

void NoBoatWindow::Listen(const ui::Action& onClose, const ui::Action& onBuild) {
  ListenToClose(onClose);
  ListenTo(_build, onBuild);
}

void NoBoatWindowManager::Open(std::string island) {
  _view->SetDescription(_localization.Get("Islands." + island));
}

void NoBoatWindowManager::Listen() {
  _view->Listen(OnBack(), [this] {
    Close();
    OpenRecipe(_windows, "Boat");
  });
}

void IslandConditionsView::Set(const std::vector<IslandConditionCell>& cells, const std::string& own) {
  _cells->Show(cells);
  _own->SetText(own);
  _own->Owner().SetActive(!own.empty());
}

void IslandConditionsView::Listen(const ui::Action& onClose) {
  ListenToClose(onClose);
  ListenTo(_ok, onClose);
}

void RequestManager::Open(std::vector<story::RequiredItem> required) {
  std::vector<IslandConditionCell> cells;
  std::vector<core::Ingredient> missing;
  for (const story::RequiredItem& each : required) {
    const core::Ingredient& wanted = each.Wanted;
    cells.push_back({wanted.Item->Icon, _localization.Get(wanted.Thing.Uid + ".Name"),
                     items::OwnedText(wanted.Amount, std::min(each.Has, wanted.Amount))});
    if (!each.IsComplete()) missing.push_back(wanted);
  }
  _view->Set(cells, _itemLocator.Tell(missing));
}

void IslandConditionsViewNew::Set(const std::string& header, const std::string& description,
                                  const std::string& icon) {
  _header->SetText(header);
  _description->SetText(description);
  ui::UISupport::SetSprite(_icon, icon);
}

void IslandConditionsViewNew::Listen(const ui::Action& onClose, const ui::Action& onBuild) {
  ListenTo(_close, onClose);
  ListenTo(_build, onBuild);
}

void RequestManagerNew::Open(IslandRequest value) {
  _required = std::move(value.Required);
  _view->Set(_localization.Get("Islands." + value.Island),
             _localization.GetText("RequestManagerNew.Description",
                                   engine::Upper(_localization.Get(_required + ".Name"))),
             value.Icon);
}

void RequestManagerNew::Listen() {
  _view->Listen(OnBack(), [this] { OpenRecipe(_windows, _required); });
}

}  // namespace game::map
