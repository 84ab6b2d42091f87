#include "game/map/MapStatus.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/shop/BankButtonsListener.hpp"

namespace game::map {

COMPONENT(UIMapStatusBar)

void UIMapStatusBar::Listen(const ui::Action& onLocation, const ui::Action& onBank,
                            const ui::Action& onBankMoney) {
  ListenTo(_locationButton, onLocation);
  ListenTo(_banks.at(0), onBankMoney);
  ListenTo(_banks.at(1), onBank);
}

void UIMapStatusBar::SetEnergy(int value, int max) {
  _energyTextValue->SetText(engine::Format("{0}/{1}", value, max));
  _energySlider->SetRange(0, static_cast<float>(max));
  _energySlider->SetValue(static_cast<float>(value));
  _timer->Owner().Parent()->SetActive(value != max);
}

void UIMapStatusBar::SetTimer(int seconds) { _timer->SetText(core::TimeUtil::GetHMS(seconds)); }

void MapStatusPanelManager::Listen(UIMapStatusBar& view, const ui::Action& onLocation) {
  _view = view;
  view.Listen(
      onLocation, [this] { _shop.OpenShop(); }, [this] { _shop.OpenMoney(); });
  if (auto* const energy = _characteristics.GetCharacteristic("Energy")) {
    energy->Listen([bar = _view](int value, int, int max) {
      if (bar) bar->SetEnergy(value, max);
    });
    view.SetEnergy(energy->Value(), energy->Max());
  }
  if (auto* const timer = _characteristics.GetCharacteristic("EnergyTimer")) {
    timer->Listen([bar = _view](int value, int, int) {
      if (bar) bar->SetTimer(value);
    });
    view.SetTimer(timer->Value());
  }
}

/// Stops only the buttons. The bar goes on showing the energy, also below the window that sells some.
void MapStatusPanelManager::Unlisten() {
  if (_view) _view->Unlisten();
}

}  // namespace game::map
