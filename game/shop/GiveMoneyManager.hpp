// Some gold a day, for whoever wakes up in a bed.
#pragma once

#include "game/core/DataService.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/shop/OfferQueue.hpp"

namespace game::shop {

class GiveMoneyManager {
 public:
  /// Offers it in the next quiet moment, once a day of the calendar.
  void GiveMoney();
  void Take();

 private:
  static constexpr const char* LAST_DAY_GIVE = "last.day.give.money";

  bool IsDue();
  void Open();

  core::IDataService& _dataService = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  OfferQueue& _queue = engine::Bound();
};

}  // namespace game::shop
