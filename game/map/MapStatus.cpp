#include "game/map/MapStatus.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/shop/BankButtonsListener.hpp"

namespace game::map {

COMPONENT(UIMapStatusBar)

void UIMapStatusBar::Listen(const ui::Action& onLocation, const ui::Action& onBank,
                            const ui::Action& onBankMoney) {
  Hear(_locationButton, onLocation);
  Hear(_banks.at(0), onBankMoney);
  Hear(_banks.at(1), onBank);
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
  view.ShowShopMark(_shopMarks.ScoreMarked());
  if (auto* const energy = _characteristics.GetCharacteristic("Energy")) {
    energy->Listen([this](int value, int, int max) { OnEnergy(value, max); });
    OnEnergy(energy->Value(), energy->Max());
  }
  if (auto* const timer = _characteristics.GetCharacteristic("EnergyTimer")) {
    timer->Listen([this](int value, int, int) { _view->SetTimer(value); });
    _view->SetTimer(timer->Value());
  }
}

void MapStatusPanelManager::Unlisten() {
  for (const char* const uid : {"Energy", "EnergyTimer"})
    if (auto* const characteristic = _characteristics.GetCharacteristic(uid)) characteristic->Unlisten();
  if (_view) _view->Unlisten();
}

}  // namespace game::map
