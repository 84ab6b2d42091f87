// Counts a voyage down on the play screen, with ways to shorten it. A scene that binds it can show it; the
// present ones don't.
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

  /// Hears once that the panel has closed.
  void Listen(ui::Action onClose);
  void SetTimer(float seconds);
  /// A voyage that is over at once keeps the panel, with the button that leads ashore.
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
  double _timeSwim = 0, _pauseTime = 0;  // real seconds: when the voyage ends, and when it was held
  int _costAcceleration = 0;             // dublons, to end it now
  bool _stop = true, _isPaused = false;

  core::DublonSignals* _dublons = nullptr;
  store::AdvertiseShow* _films = nullptr;
  analytics::AnalyticsManager* _analytics = nullptr;
  analytics::AnalyticsPoldra* _analyticsPoldra = nullptr;

  FIELDS(SwimIslandWindow, _videoAcc, _coinsAcc, _freeAcc, _goIsland, _body, _time, _textCost)
};

}  // namespace game::map
