// Loads and shows advertisements of the advertising service, with a provider for each kind. Films are loaded
// ahead, so that the player doesn't have to wait.
#pragma once

#include <functional>
#include <limits>
#include <memory>

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "engine/services/Ads.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/store/Identifiers.hpp"

namespace game::analytics {
class AnalyticsPoldra;
}
namespace game::store {

/// What came of loading or showing an advertisement.
enum class Result { Success, NoInternet, NoAdvertise, Fail, Close, GlobalError };
NAMES(Result, Success, NoInternet, NoAdvertise, Fail, Close, GlobalError)

enum class AdState { Idle, Loading, Ready, NotReady };
enum class BannerPosition {
  HorizontalTopCenter,
  HorizontalBottomCenter,
  VerticalLeftCenter,
  VerticalRightCenter
};

struct IAdvertiseProvider {
  using OnResult = std::function<void(Result)>;

  virtual ~IAdvertiseProvider() = default;
  virtual void Show(OnResult onShowResult) = 0;
  virtual void Preload(OnResult onPreloadResult) = 0;
  virtual bool IsReady() const = 0;
  virtual AdState GetState() const = 0;
};

struct IBannerProvider {
  virtual ~IBannerProvider() = default;
  virtual void Show(BannerPosition position, int scene) = 0;
  virtual void Hide() = 0;
  virtual void Destroy() = 0;
  virtual int GetBannerHeight() const = 0;  // in units of the screen
};

/// Films for a reward, or interstitials. Either fills the whole screen.
class MediationProvider : public IAdvertiseProvider {
 public:
  MediationProvider(engine::Ad ad, std::string unit, double retryDelay)
      : _ad(ad), _unit(std::move(unit)), _retryDelay(retryDelay) {}

  /// Calls `onShowResult` once, whatever the service tells afterwards, and also when the service never
  /// answers.
  void Show(OnResult onShowResult) override;
  /// Refused while an advertisement is ready or loading, and after `LoadAhead`.
  void Preload(OnResult onPreloadResult) override;
  /// An advertisement that has yet to end holds up the next one.
  bool IsReady() const override { return _currentState == AdState::Ready && _endsBefore == kNever; }
  AdState GetState() const override { return _currentState; }

  /// Keeps one advertisement ready from now on, as far as the service has any.
  void LoadAhead();
  void Tick();
  void OnEvent(engine::AdEvent event);

 private:
  static constexpr double kNever = std::numeric_limits<double>::infinity();

  void Load();
  void SetState(AdState state);
  void Answer(Result result);
  void LoadAfter(double seconds);

  engine::Ads& _ads = engine::Bound();
  save::IInternetReachability& _internet = engine::Bound();

  const engine::Ad _ad;
  const std::string _unit;
  const double _retryDelay;  // seconds from a failure to the next load
  bool _autopreload = false;
  AdState _currentState = AdState::Idle;
  OnResult _onShowResult, _preloadAction;
  // In real time: when to load again, and when to give up a load or a film that doesn't end.
  double _loadAt = kNever, _loadsBefore = kNever, _endsBefore = kNever;
};

class MediationBannerProvider : public IBannerProvider {
 public:
  void Show(BannerPosition position, int scene) override;
  void Hide() override { _ads.HideBanner(); }
  void Destroy() override { Hide(); }  // enough, as each `Show` loads another banner
  int GetBannerHeight() const override { return 50; }

 private:
  engine::Ads& _ads = engine::Bound();
};

/// Lives as long as the run, so what is loaded outlives the scenes.
class AdvertiseManager : public engine::IInitializable,
                         public engine::ITickable,
                         public engine::AdListener,
                         public engine::Alive {
 public:
  void Initialize() override { _ads.Start(this); }
  void Tick() override;

  IAdvertiseProvider& Video() { return _videoAd; }
  IAdvertiseProvider& Interstitial() { return _interstitialAd; }
  IBannerProvider& Banner() { return _bannerAd; }
  /// The id by which the advertising service knows the player. Nothing asks for it at present.
  const std::string& UserID() const { return _identifiers.MetricsDeviceId; }

 private:
  void OnAdsReady() override { _videoAd.LoadAhead(); }
  void OnAd(engine::Ad ad, engine::AdEvent event) override;

  engine::Ads& _ads = engine::Bound();
  const Identifiers& _identifiers = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  MediationProvider _videoAd{engine::Ad::Video, "9c2e5f0a8d3b6e1c4f7a0d9b2e5c8f1a", 3};
  MediationProvider _interstitialAd{engine::Ad::Interstitial, "e3a09d6c1f5b8a2e7d4c0b9f6a3e1d8c ", 5};
  MediationBannerProvider _bannerAd;
};

}  // namespace game::store
