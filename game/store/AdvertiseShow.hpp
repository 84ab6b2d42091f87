// Films that the player watches for a reward. One is loaded ahead, so that it can begin at once.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/Life.hpp"
#include "engine/services/Ads.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/Loading.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::store {

class AdvertiseShow : public engine::ITickable, public engine::AdListener, public engine::Alive {
 public:
  enum class Result { Success, NoInternet, NoAdvertise, Fail, Close };
  using OnResult = std::function<void(Result)>;

  AdvertiseShow();
  /// Whoever dies meanwhile can choose a way back, although the film never ends here.
  ~AdvertiseShow() override;

  /// Only a success earns the reward. Without a network the player is told, and nobody is called back.
  void ShowVideo(const std::string& place, OnResult onComplete, const std::string& addAnalyticsData = "");
  bool IsVideoReady() const { return _isReady; }
  bool NoInternet() const { return _internet.IsInternetNotAvailable(); }

  void Tick() override;

  bool IsAdvertiseShowNow = false;

 private:
  void OnAdsReady() override { Load(); }
  void OnAd(engine::Ad ad, engine::AdEvent event) override;

  void Load();
  void ShowReadyVideo();
  void Complete(Result result);
  void Tell(Result result);
  void StopTime(bool stops);
  bool IsAwaited() const { return IsAdvertiseShowNow || _waitsUntil > 0; }

  engine::Ads& _ads = engine::Bound();
  save::IInternetReachability& _internet = engine::Bound();
  analytics::AnalyticsManager& _analyticsManager = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  engine::Ref<core::Loading> _loading = engine::Bound<core::Loading*>();

  OnResult _onComplete;
  std::string _place, _addAnalyticsData;
  bool _isReady = false, _isLoading = false, _isRewarded = false, _isTimeStopped = false;
  double _waitsUntil = 0;  // in real time, for a film that isn't loaded yet; 0: nobody waits
  double _endsBefore = 0;  // the film, in real time
};

}  // namespace game::store
