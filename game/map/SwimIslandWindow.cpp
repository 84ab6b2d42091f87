#include "game/map/SwimIslandWindow.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::map {

COMPONENT(SwimIslandWindow)

void SwimIslandWindow::Inject(core::DublonSignals& dublons, store::AdvertiseShow& films,
                              analytics::AnalyticsManager& analytics,
                              analytics::AnalyticsPoldra& analyticsPoldra) {
  _dublons = &dublons;
  _films = &films;
  _analytics = &analytics;
  _analyticsPoldra = &analyticsPoldra;
}

void SwimIslandWindow::OnStarted() { ui::UIHudController::Take(Owner()); }

void SwimIslandWindow::Listen(ui::Action onClose) {
  _onClose = std::move(onClose);
  _videoAcc->Listen([this] { OnVideo(); });
  _coinsAcc->Listen([this] { OnCoins(); });
  _freeAcc->Listen([this] { OnFree(); });
  _goIsland->Listen([this] { CloseWindow(); });
  _goIsland->Owner().SetActive(false);
  _stop = false;
}

void SwimIslandWindow::SetTimer(float seconds) {
  constexpr float kWorthAPanel = 10;
  _timeSwim = engine::clock::Real() + seconds;
  _body->SetActive(seconds > kWorthAPanel);
}

void SwimIslandWindow::Pause() {
  if (!std::exchange(_isPaused, true)) _pauseTime = engine::clock::Real();
}

void SwimIslandWindow::Resume() {
  if (std::exchange(_isPaused, false)) _timeSwim += engine::clock::Real() - _pauseTime;
}

void SwimIslandWindow::OnFrame() {
  if (_stop || _isPaused) return;
  const auto left = static_cast<float>(_timeSwim - engine::clock::Real());
  _costAcceleration = core::Cost::GetInt(std::max(left, 0.f));
  _textCost->SetText(std::to_string(_costAcceleration));
  ShowButtons();
  _time->SetText(core::TimeUtil::GetHMS(static_cast<int>(std::max(left, 0.f))));
  if (left < 1) Close();
}

void SwimIslandWindow::ShowButtons() const {
  const bool costs = _costAcceleration > 0, isLesson = !core::Lessons::TutorialDone;
  _videoAcc->Owner().SetActive(costs && _films->IsVideoReady());
  _coinsAcc->Owner().SetActive(costs && !isLesson);
  _freeAcc->Owner().SetActive(costs && isLesson);
}

void SwimIslandWindow::Close() {
  _stop = true;
  if (!_isFastMovedOnIsland) CloseWindow();
  if (_goIsland->Owner().IsActiveItself()) return;
  _coinsAcc->Owner().SetActive(false);
  _videoAcc->Owner().SetActive(false);
  _body->SetActive(true);  // the panel was hidden during a short voyage
  _goIsland->Owner().SetActive(true);
  _analyticsPoldra->OnIslandComplete();
}

void SwimIslandWindow::OnFree() {
  TellSpeedup("free");
  Close();
}

void SwimIslandWindow::OnCoins() {
  _analytics->Event("coin.button.click");
  _dublons->DublonSubtract.Fire({.Value = _costAcceleration,
                                 .OnEnough =
                                     [this] {
                                       TellSpeedup("coins");
                                       Close();
                                     },
                                 .Placement = "island_travel"});
}

void SwimIslandWindow::TellSpeedup(const std::string& price) const {
  if (!core::Lessons::TutorialDone) _analytics->Event("island.travel.speedup");
  _analyticsPoldra->OnIslandSpeedup(price);
}

void SwimIslandWindow::OnVideo() {
  _films->ShowVideo("travel", [this](store::Result result) {
    if (result != store::Result::Success) return;
    _analyticsPoldra->OnIslandSpeedup("video");
    Close();
  });
}

void SwimIslandWindow::CloseWindow() {
  ui::Do(std::exchange(_onClose, nullptr));
  Owner().SetActive(false);
  _videoAcc->Unlisten();
  _coinsAcc->Unlisten();
  _freeAcc->Unlisten();
}

}  // namespace game::map
