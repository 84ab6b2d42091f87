// Leads to the gifts once the lessons are over: by a button on the play screen, and by opening their windows,
// each at most once in a scene.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/core/Stepable.hpp"
#include "game/hud/QuietMomentQueue.hpp"
#include "game/progression/DailyPrizes.hpp"
#include "game/progression/TimeReward.hpp"
#include "game/progression/UnfoldButtonForRewardsManager.hpp"

namespace game::progression {

class RewardsAfterTutorialStarter : public core::IStepable {
 public:
  RewardsAfterTutorialStarter();

  bool IsPaused() const override;
  void Step() override;

 private:
  enum class Offer { Time, Day, None };

  void UpdateButton();
  void OnButton();
  bool IsDue();
  void Open();

  ui::WindowsController& _windows = engine::Bound();
  TimeRewardManager& _timeRewardManager = engine::Bound();
  UltraModernDailyPrizeManager& _dailyRewardsManager = engine::Bound();
  UnfoldButtonForRewardsManager& _unfold = engine::Bound();
  const hud::PlayerSituation& _situation = engine::Bound();
  hud::QuietMomentQueue& _quietMoments = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  Offer _next = Offer::Time;
  int _remaining = -1;  // seconds on the button; -1 without it
};

}  // namespace game::progression
