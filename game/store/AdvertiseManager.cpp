#include "game/store/AdvertiseManager.hpp"

#include <utility>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"

namespace game::store {
namespace {

// Seconds.
constexpr double kNextLook = 15;     // after a load or an expiry, until the game may load again
constexpr double kLongestLoad = 15;  // a load that takes longer has failed
constexpr double kLongestFilm = 90;  // a film that takes longer has failed

bool IsPast(double moment) { return engine::clock::Real() >= moment; }

}  // namespace

using engine::AdEvent;

void MediationProvider::LoadAhead() {
  _autopreload = true;
  Load();
}

void MediationProvider::Load() {
  _loadAt = kNever;
  if (_currentState == AdState::Loading || _currentState == AdState::Ready) {
    if (const OnResult refused = std::exchange(_preloadAction, nullptr)) refused(Result::GlobalError);
    return;
  }
  _currentState = AdState::Loading;
  _loadsBefore = engine::clock::Real() + kLongestLoad;
  _ads.Load(_ad, _unit);
}

void MediationProvider::Preload(OnResult onPreloadResult) {
  if (_autopreload || _internet.IsInternetNotAvailable()) {
    if (onPreloadResult) onPreloadResult(_autopreload ? Result::GlobalError : Result::NoInternet);
    return;
  }
  _preloadAction = std::move(onPreloadResult);
  Load();
}

void MediationProvider::Show(OnResult onShowResult) {
  if (!IsReady()) {
    if (onShowResult) onShowResult(Result::NoAdvertise);
    return;
  }
  _onShowResult = std::move(onShowResult);
  _currentState = AdState::Idle;
  _endsBefore = engine::clock::Real() + kLongestFilm;
  _ads.Show(_ad, _unit);
}

void MediationProvider::Tick() {
  if (IsPast(_endsBefore)) Answer(Result::Fail);
  if (_currentState == AdState::Loading && IsPast(_loadsBefore)) SetState(AdState::NotReady);
  if (IsPast(_loadAt)) Load();
}

void MediationProvider::OnEvent(AdEvent event) {
  const bool isVideo = _ad == engine::Ad::Video;
  switch (event) {
    case AdEvent::Loaded:
      return SetState(AdState::Ready);
    case AdEvent::Expired:
      return SetState(AdState::NotReady);
    case AdEvent::LoadFailed:
      SetState(AdState::NotReady);
      return LoadAfter(_retryDelay);
    case AdEvent::PlayFailed:
      return Answer(Result::Fail);
    case AdEvent::Rewarded:
      return Answer(Result::Success);
    case AdEvent::Closed:
      return Answer(isVideo ? Result::Close : Result::Success);
  }
}

void MediationProvider::SetState(AdState state) {
  _currentState = state;
  LoadAfter(kNextLook);
  if (const OnResult asked = std::exchange(_preloadAction, nullptr))
    asked(state == AdState::Ready ? Result::Success : Result::NoAdvertise);
}

/// Calls `_onShowResult` once. Later events change nothing, such as that a film was closed after its reward.
void MediationProvider::Answer(Result result) {
  if (std::exchange(_endsBefore, kNever) == kNever) return;
  _currentState = AdState::NotReady;
  LoadAfter(result == Result::Fail ? _retryDelay : 0);  // 0, as some rewards take several films in a row
  if (const OnResult onShowResult = std::exchange(_onShowResult, nullptr)) onShowResult(result);
}

void MediationProvider::LoadAfter(double seconds) {
  if (_autopreload) _loadAt = std::min(_loadAt, engine::clock::Real() + seconds);
}

void MediationBannerProvider::Show(BannerPosition position, int) {
  using engine::BannerPlace;
  _ads.ShowBanner("", position == BannerPosition::HorizontalTopCenter      ? BannerPlace::Top
                      : position == BannerPosition::HorizontalBottomCenter ? BannerPlace::Bottom
                                                                           : BannerPlace::Middle);
}

void AdvertiseManager::Tick() {
  _videoAd.Tick();
  _interstitialAd.Tick();
}

void AdvertiseManager::OnAd(engine::Ad ad, AdEvent event) {
  engine::LogInfo(std::string(engine::NameOf(ad)) + ": " + std::string(engine::NameOf(event)));
  if (ad == engine::Ad::Video && event == AdEvent::Loaded) _analytics.SendAdvertiseIsReady();
  (ad == engine::Ad::Video ? _videoAd : _interstitialAd).OnEvent(event);
}

}  // namespace game::store
