// Shows films that the player watches for a reward. It could also show interstitials and banners, but the
// game has none at present.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/analytics/Analytics.hpp"
#include "game/core/DataService.hpp"
#include "game/core/Loading.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/store/AdvertiseManager.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::core {
struct ZiriDezevUvevo;
}

namespace game::store {

enum class AdvertiseType { Banner, Interstitital, Video, Native };
NAMES(AdvertiseType, Banner, Interstitital, Video, Native)

/// Where a banner would stand.
enum class BannerPlace { Loading, Map, Settings, Death, QuitGame };

class AdvertiseShow : public engine::IInitializable, public engine::ITickable, public engine::Alive {
 public:
  using Result = store::Result;
  using OnResult = IAdvertiseProvider::OnResult;

  /// Takes away the loading screen when the scene ends during a film. Otherwise the next scene would stand
  /// still behind it.
  ~AdvertiseShow() override;

  /// Shows a film, during which the game stands still. Only the result `Success` earns the reward. Without a
  /// network the player is told so, and `onComplete` isn't called. Nor is it when the player has gone on
  /// before the answer came: what the film was about may have changed by then. Such a film counts for the
  /// next request.
  void ShowVideo(const std::string& place, OnResult onComplete, const std::string& addAnalyticsData = "");
  bool IsVideoReady() const { return _advertiseManager.Video().IsReady(); }
  bool IsInterstitialReady() const { return _advertiseManager.Interstitial().IsReady(); }
  /// Without a network `Preload` does nothing, and `onPreload` isn't called.
  void Preload(AdvertiseType advType, OnResult onPreload = nullptr);
  bool NoInternet() const { return _internet.IsInternetNotAvailable(); }

  void ShowInterstitial(const std::string&, const std::function<void()>&) {}
  /// Shows no banner after `DisableAdvertise`, which follows a purchase for money.
  void ShowBanner(BannerPlace place);
  void HideBanner() { _advertiseManager.Banner().Hide(); }
  void DisableAdvertise();  // until a new life begins

  void SetVolume(float decibels);
  float GetVolume() const;

  void Initialize() override { LoadDisabledAdvetise(); }
  void Tick() override;

  bool IsAdvertiseShowNow = false;

 private:
  /// How often the player got no film in the 24 hours from `TimeStamp`.
  struct VideoUnavailableCounter {
    int Counter = 0;
    std::int64_t TimeStamp = 0;
    FIELDS(VideoUnavailableCounter, Counter, TimeStamp)
  };

  void ShowReadyVideo();
  void OnComplete(Result result);
  void CompleteVideo(Result result);
  void TellOfSuccess();
  void TellOfNone();
  bool CanShowWindowVideoUnavailable();
  void LoadDisabledAdvetise();

  AdvertiseManager& _advertiseManager = engine::Bound();
  save::IInternetReachability& _internet = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  const core::ZiriDezevUvevo& _mixers = engine::Bound();
  analytics::AnalyticsManager& _analyticsManager = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  engine::Ref<core::Loading> _loading = engine::Bound<core::Loading*>();

  OnResult _onComplete;
  std::string _place, _addAnalyticsData;
  bool _isWaitingVideo = false, _advDisabled = false;
  bool _isAwaited = false;       // the player waits for the answer, and can do nothing else
  bool _isOwed = false;          // a film was seen that nothing was given for
  double _waitingVideoTime = 0;  // when the wait began, in real time
};

}  // namespace game::store
