#include "game/store/AdvertiseShow.hpp"

#include "engine/base/Clock.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/windows/AlertPopups.hpp"

namespace game::store {
namespace {

constexpr const char* kUnit = "video";
constexpr double kPatience = 6;      // seconds
constexpr double kLongestFilm = 90;  // seconds; whatever takes longer never ends

}  // namespace

AdvertiseShow::AdvertiseShow() { _ads.Start(this); }

AdvertiseShow::~AdvertiseShow() {
  if (IsAwaited() && _loading) _loading->Stop();
  StopTime(false);
}

/// Whoever can't see the world can't defend himself either.
void AdvertiseShow::StopTime(bool stops) {
  if (std::exchange(_isTimeStopped, stops) != stops) engine::clock::SetScale(stops ? 0.f : 1.f);
}

void AdvertiseShow::Load() {
  if (_isReady || std::exchange(_isLoading, true)) return;
  _ads.Load(engine::Ad::Video, kUnit);
}

void AdvertiseShow::ShowVideo(const std::string& place, OnResult onComplete,
                              const std::string& addAnalyticsData) {
  if (IsAdvertiseShowNow) return;
  if (NoInternet()) return Tell(Result::NoInternet);
  if (_loading) _loading->Run();
  _onComplete = std::move(onComplete);
  _place = place;
  _addAnalyticsData = addAnalyticsData;
  if (_isReady) return ShowReadyVideo();
  _waitsUntil = engine::clock::Real() + kPatience;
  Load();
}

void AdvertiseShow::Tick() {
  if (_loading && !_loading->IsShown()) StopTime(false);  // nobody waits for it any more
  if (IsAdvertiseShowNow && engine::clock::Real() > _endsBefore)
    return Complete(_isRewarded ? Result::Success : Result::Fail);
  if (_waitsUntil == 0 || engine::clock::Real() < _waitsUntil) return;
  _isLoading = false;  // the next request asks again
  Complete(Result::NoAdvertise);
}

void AdvertiseShow::ShowReadyVideo() {
  _waitsUntil = 0;
  _isReady = _isRewarded = false;
  IsAdvertiseShowNow = true;
  _endsBefore = engine::clock::Real() + kLongestFilm;
  StopTime(true);
  _ads.Show(engine::Ad::Video, kUnit);
}

void AdvertiseShow::OnAd(engine::Ad ad, engine::AdEvent event) {
  if (ad != engine::Ad::Video) return;
  switch (event) {
    case engine::AdEvent::Loaded:
      _isReady = true;
      _isLoading = false;
      if (_waitsUntil > 0) ShowReadyVideo();
      break;
    case engine::AdEvent::LoadFailed:
      _isLoading = false;
      if (_waitsUntil > 0) Complete(Result::NoAdvertise);
      break;
    case engine::AdEvent::Expired:
      _isReady = false;
      Load();
      break;
    case engine::AdEvent::Rewarded:
      _isRewarded = true;
      break;
    case engine::AdEvent::PlayFailed:
    case engine::AdEvent::Closed:
      if (!IsAdvertiseShowNow) break;
      Load();
      Complete(event == engine::AdEvent::PlayFailed ? Result::Fail
               : _isRewarded                        ? Result::Success
                                                    : Result::Close);
      break;
  }
}

void AdvertiseShow::Complete(Result result) {
  _waitsUntil = 0;
  IsAdvertiseShowNow = false;
  StopTime(false);
  if (_loading) _loading->Stop();
  Tell(result);
  if (const OnResult onComplete = std::exchange(_onComplete, nullptr)) onComplete(result);
}

void AdvertiseShow::Tell(Result result) {
  const auto alert = _windows.Window<windows::AlertAttentionPopupManager, std::string>();
  if (result == Result::NoInternet) {
    alert.Fire("NoInternet");
  } else if (result == Result::NoAdvertise) {
    _analyticsManager.Event("ad.impression.vast.unavailable", {{"ad_place", _place}});
    alert.Fire("NoVideo");
  } else if (result == Result::Success) {
    if (_addAnalyticsData.empty())
      _analytics.ShowAdv(_place);
    else
      _analyticsManager.Event("ad.impression.vast",
                              {{"ad_place", engine::EventValues{{_place, _addAnalyticsData}}}});
    _analytics.ShowVideo();
  }
}

}  // namespace game::store
