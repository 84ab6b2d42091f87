// Counts a voyage down on the play screen, with ways to shorten it. A scene can bind and show this panel. The
// present scenes don't.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/PriceButtons.hpp"

namespace game::analytics {
class AnalyticsManager;
class AnalyticsPoldra;
}  // namespace game::analytics

namespace game::map {

class SwimIslandWindow : public engine::Component {
 public:
  void Inject(core::DublonSignals& dublons, store::AdvertiseShow& films,
              analytics::AnalyticsManager& analytics, analytics::AnalyticsPoldra& analyticsPoldra);

  /// `onClose` is called once, when the panel closes.
  void Listen(ui::Action onClose);
  void SetTimer(float seconds);
  /// After a voyage of less than 2 seconds the panel stays open, with a button that closes it.
  void SetFastMoved(float seconds) { _isFastMovedOnIsland = seconds < 2; }
  void Pause();
  void Resume();

  void Close();
  void CloseWindow();

 private:
  void OnStarted() override;
  void OnFrame() override;
  void ShowButtons() const;

  void OnVideo();
  void OnCoins();
  void OnFree();
  void TellSpeedup(const std::string& price) const;

  engine::Ref<ui::UISimpleButton> _videoAcc, _coinsAcc, _freeAcc, _goIsland;
  engine::Ref<engine::Object> _body;
  engine::Ref<engine::Label> _time, _textCost;

  ui::Action _onClose;
  bool _isFastMovedOnIsland = false;
  double _timeSwim = 0, _pauseTime = 0;  // real seconds: the voyage's end, and the pause's start
  int _costAcceleration = 0;             // price in dublons to end the voyage now
  bool _stop = true, _isPaused = false;

  core::DublonSignals* _dublons = nullptr;
  store::AdvertiseShow* _films = nullptr;
  analytics::AnalyticsManager* _analytics = nullptr;
  analytics::AnalyticsPoldra* _analyticsPoldra = nullptr;

  FIELDS(SwimIslandWindow, _videoAcc, _coinsAcc, _freeAcc, _goIsland, _body, _time, _textCost)
};

}  // namespace game::map
