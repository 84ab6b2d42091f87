#include "game/progression/RewardsAfterTutorialStarter.hpp"

#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::progression {

RewardsAfterTutorialStarter::RewardsAfterTutorialStarter() {
  _unfold.ListenButton(TypeRewardsButton::Time, [this] { OnButton(); });
}

bool RewardsAfterTutorialStarter::IsPaused() const {
  return !core::Lessons::TutorialDone || core::SaveSwitches::SandboxEnabled;
}

void RewardsAfterTutorialStarter::Step() {
  constexpr double kCalm = 1;  // seconds
  UpdateButton();
  if (_next == Offer::None) return;
  const double now = engine::clock::Real();
  if (!IsQuiet()) _busy = now;
  if (now < _busy + kCalm) return;
  if (std::exchange(_next, Offer::Day) == Offer::Day) return ShowDay();
  if (_timeRewardManager.IsTimeForPrize()) OnButton();
}

void RewardsAfterTutorialStarter::UpdateButton() {
  const bool isEnd = _timeRewardManager.IsEndTimeRewardToday();
  const int remaining = isEnd ? -1 : _timeRewardManager.GetRemainingTime();
  if (std::exchange(_remaining, remaining) == remaining) return;
  _unfold.EnableButton(TypeRewardsButton::Time, !isEnd);
  if (remaining > 0) return _unfold.SetTime(TypeRewardsButton::Time, remaining);
  if (isEnd) return;
  _unfold.SetMain(TypeRewardsButton::Time);
  _unfold.SetEndTime(TypeRewardsButton::Time);
}

void RewardsAfterTutorialStarter::OnButton() {
  if (_situation.IsAttacked()) return _alertsShow.Fire("SharkFirst");
  if (_windows.OpenWindows() > 1) return;
  _next = Offer::Day;  // once the window is closed
  _windows.Window<TimeRewardWindowManager>().Fire();
}

/// As soon as the server has told whose day it is, or later that evening when it is due.
void RewardsAfterTutorialStarter::ShowDay() {
  _dailyRewardsManager.Watch();
  if (_dailyRewardsManager.IsServerSilent() || !_dailyRewardsManager.GetRemainingTime()) return;
  if (!_dailyRewardsManager.IsActualDayReady()) return;
  _next = Offer::None;
  _windows.Window<story::UltraModernJournalManager, story::OpenJournalPanelValue>().Fire(
      {.Tab = story::TabNames::Rewards});
}

bool RewardsAfterTutorialStarter::IsQuiet() const {
  using ui::PriorityWindow;
  return core::Lessons::IsLoaded && _openSequencer.IsPeace() && _situation.IsIdleAtHome() &&
         *PriorityWindow::Current == PriorityWindow::WindowNames::NoShowNow;
}

}  // namespace game::progression
