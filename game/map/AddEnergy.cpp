#include "game/map/AddEnergy.hpp"

#include "engine/scene/Describe.hpp"
#include "game/shop/PlayersAsBuyers.hpp"

namespace game::map {
namespace {

constexpr const char *kPlacement = "energy_add", *kSome = "EnergyBoost", *kAll = "EnergyBoostMax";

}  // namespace

COMPONENT(AddEnergyView)

void AddEnergyView::SetEnergy(int amount, int all) {
  _energyAmount->SetText("+" + std::to_string(amount));
  _allEnergy->SetText("+" + std::to_string(all));
}

void AddEnergyView::Listen(const ui::Action& onClose, const ui::Action& onVideo, const ui::Action& onMoney) {
  ListenToClose(onClose);
  ListenTo(_videoButton, onVideo);
  ListenTo(_moneyButton, onMoney);
}

void AddEnergyManager::Show() {
  _view->SetEnergy(AmountOf(kSome), AmountOf(kAll));
  _view->SetCost(ENERGY_COST);
  _view->OfferFilm(!*shop::PlayersAsBuyers::IsBuyer);
  WindowLogic::Show();
}

int AddEnergyManager::AmountOf(const char* effect) const {
  const player::EffectData* const data = _effects.GetData(effect);
  return data && !data->Actions.empty() ? data->Actions.front().Value : 0;
}

void AddEnergyManager::Listen() {
  _view->Listen(
      OnBack(),
      [this] {
        _films.ShowVideo(kPlacement, [this](auto result) {
          if (result == store::AdvertiseShow::Result::Success) Add(kSome);
        });
      },
      [this] {
        _dublonSignals.DublonSubtract.Fire(
            {.Value = ENERGY_COST, .OnEnough = [this] { Add(kAll); }, .Placement = kPlacement});
      });
}

void AddEnergyManager::Add(const char* effect) {
  Close();
  _characteristicChanged.Fire(std::string(effect) + ".on");
}

}  // namespace game::map
