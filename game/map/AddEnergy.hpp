#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/player/EffectsData.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::map {

class AddEnergyView : public ui::SlidingWindowPrefab {
 public:
  void SetEnergy(int amount, int all);
  void Listen(const ui::Action& onClose, const ui::Action& onVideo, const ui::Action& onMoney);
  void OfferFilm(bool on) { _videoButton->Owner().SetActive(on); }
  void SetCost(int dublons) { _moneyButton->SetType(ui::CostType::Dublon, dublons); }

 private:
  engine::Ref<engine::Label> _energyAmount, _allEnergy;
  engine::Ref<ui::UISimpleButton> _videoButton;
  engine::Ref<ui::ButtonWithCost> _moneyButton;
  FIELDS(AddEnergyView, _energyAmount, _allEnergy, _videoButton, _moneyButton)
};

/// Offers energy for journeys: some for a film, or a full bar for dublons.
class AddEnergyManager : public ui::AbstractWindowManager<AddEnergyView>, public ui::IPopUp {
 public:
  void Show() override;
  void Listen() override;

 private:
  static constexpr int ENERGY_COST = 25;

  void Add(const char* effect);
  int AmountOf(const char* effect) const;

  const player::EffectsData& _effects = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::CharacteristicChanged& _characteristicChanged = engine::Bound();
};

}  // namespace game::map
