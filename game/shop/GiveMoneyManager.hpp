// A daily gift of gold for a player who has slept in a bed.
#pragma once

#include "game/core/DataService.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace game::shop {

class GiveMoneyManager {
 public:
  /// Opens the gift as soon as no other window is open, unless the player has had it today.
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
  ui::WindowsOpenSequencer& _sequencer = engine::Bound();
};

}  // namespace game::shop
