// What all boxes have in common that are opened step by step: each step takes its price and gives a prize.
#pragma once

#include "game/core/DataService.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/windows/PrizePopup.hpp"

namespace game::windows {

class BoxOpening {
 public:
  /// Takes the price, as the boxes' settings tell it: below 0 nothing, 0 a film, more that many dublons.
  void Pay(int cost, const std::string& place, ui::Action onPaid);
  /// Stores the prize first and shows it then, so a killed game neither loses it nor draws again.
  void Give(PrizeForMainBox prize, const std::string& place);
  // The same in two steps.
  void Take(PrizeForMainBox& prize, const std::string& place);
  void Show(const PrizeForMainBox& prize);

 private:
  core::DublonSignals& _dublonSignals = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  core::IDataService& _data = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::windows
