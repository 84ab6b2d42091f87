// Decides when an interstitial may come: half an hour after the last one, and neither at the first start of a
// life nor during the lessons. At present the game only loads interstitials, and shows none.
#pragma once

#include "game/core/Statistics.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/store/AdvertiseShow.hpp"

namespace game::store {

class InterstitialController : public engine::IInitializable {
 public:
  void Initialize() override { Load(); }

  bool IsConditionForBackpack() const;
  void PreloadInBackpack();
  void ShowInBackpack();
  void Load();
  void Save() { _dataService.SetLong(NEXT_ADV_TIME_KEY, _time); }

 private:
  static constexpr const char* NEXT_ADV_TIME_KEY = "Adv.NextTime";
  static constexpr core::Ticks TIME_TO_NEXT_ADV = 30 * 60 * engine::clock::kTicksPerSecond;

  AdvertiseShow& _advertise = engine::Bound();
  const core::StatisticsManager& _statistics = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  const core::BaseTimeProvider& _timeProvider = engine::Bound();
  core::Ticks _time = 0;  // before this tick no interstitial may come
};

}  // namespace game::store
