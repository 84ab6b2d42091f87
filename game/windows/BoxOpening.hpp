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
  /// Takes the price and then calls `onPaid`. Below 0 `cost` is free, 0 is a film, above 0 it is in dublons.
  void Pay(int cost, const std::string& place, ui::Action onPaid);
  /// Gives the player the prize and saves before showing it, so a killed game neither loses it nor draws
  /// another one.
  void Give(PrizeForMainBox prize, const std::string& place);
  // The two steps of `Give`.
  void GiveSilently(PrizeForMainBox& prize, const std::string& place);
  void Show(const PrizeForMainBox& prize);

 private:
  core::DublonSignals& _dublonSignals = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  shop::MailManager& _mail = engine::Bound();
  core::IDataService& _data = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::windows
