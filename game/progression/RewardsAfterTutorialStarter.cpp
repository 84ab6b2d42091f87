#include "game/progression/RewardsAfterTutorialStarter.hpp"

#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::progression {

RewardsAfterTutorialStarter::RewardsAfterTutorialStarter() {
  _unfold.ListenButton(TypeRewardsButton::Time, [this] { OnButton(); });
  _quietMoments.Register("Gift", [this] { Open(); });
}

bool RewardsAfterTutorialStarter::IsPaused() const {
  return !core::Lessons::TutorialDone || core::SaveSwitches::SandboxEnabled;
}

void RewardsAfterTutorialStarter::Step() {
  UpdateButton();
  if (IsDue()) _quietMoments.Enqueue("Gift");
}

/// Whether a gift has to open by itself: the gift for time at sea only at the start, the daily gift also when
/// it becomes ready later.
bool RewardsAfterTutorialStarter::IsDue() {
  using ui::PriorityWindow;
  const bool isTurn = *PriorityWindow::Current == PriorityWindow::WindowNames::NoShowNow;
  if (!isTurn || !core::Lessons::IsLoaded || _next == Offer::None) return false;
  if (_next == Offer::Time && _timeRewardManager.IsTimeForPrize()) return true;
  _next = Offer::Day;
  _dailyRewardsManager.Watch();
  return !_dailyRewardsManager.IsServerSilent() && _dailyRewardsManager.GetRemainingTime() &&
         _dailyRewardsManager.IsActualDayReady();
}

void RewardsAfterTutorialStarter::Open() {
  if (!IsDue()) return;
  if (std::exchange(_next, Offer::Day) == Offer::Time)
    return _windows.Window<TimeRewardWindowManager>().Fire();
  _next = Offer::None;
  _windows.Window<story::UltraModernJournalManager, story::OpenJournalPanelValue>().Fire(
      {.Tab = story::TabNames::Rewards});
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
  _next = Offer::Day;  // the next gift to open by itself
  _windows.Window<TimeRewardWindowManager>().Fire();
}

}  // namespace game::progression
