#include "game/windows/LowVitals.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/stations/StationManager.hpp"
#include "game/windows/BackpackManager.hpp"

namespace game::windows {

COMPONENT(UIHpAlertView)
COMPONENT(UIThirstHungerAlertView)

void UIHpAlertView::ShowButton(bool canopyShow) {
  _canopy->Owner().SetActive(canopyShow);
  _ok->Owner().SetActive(!canopyShow);
}

void UIHpAlertView::Listen(const ui::Action& onClose, const ui::Action& onCanopy) {
  ListenToClose(onClose);
  ListenTo(_ok, onClose);
  ListenTo(_canopy, onCanopy);
}

void HpAlertManager::Listen() {
  _view->SetHp(_status.Health.Value);
  _view->ShowButton(_builder.IsItemAlreadyBuild("Canopy"));
  _view->Listen(OnBack(), [this] { OnCanopy(); });
}

void HpAlertManager::OnCanopy() {
  Close();
  _stationManager.SetStatusStorage("Canopy");
  _windows.Window<BackpackManager, std::string>().Fire("StatusStorage");
}

void UIThirstHungerAlertView::Set(engine::Label& label, int count, const engine::Color& color) {
  label.Color = color;
  label.SetText(std::to_string(count));
}

void UIThirstHungerAlertView::Listen(const ui::Action& onClose, const ui::Action& onNet,
                                     const ui::Action& onRain) {
  ListenToClose(onClose);
  ListenTo(_net, onNet);
  ListenTo(_rain, onRain);
}

void ThirstHungerAlertManager::Listen() {
  _view->SetHunger(_status.Hunger.Value, _status.Hunger.CurrentColor());
  _view->SetThirst(_status.Thirst.Value, _status.Thirst.CurrentColor());
  _view->Listen(
      OnBack(), [this] { OpenStation("FishNet"); }, [this] { OpenStation("RainCatcher"); });
}

/// Opens a station of this type, if there is one.
void ThirstHungerAlertManager::OpenStation(const std::string& type) {
  Close();
  if (auto* const station = stations::UIStationComponent::OfType(type)) _openStation.Fire(*station);
}

}  // namespace game::windows
