#include "game/store/AdvertiseShow.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/windows/OfferPopups.hpp"

namespace game::store {
namespace {

constexpr const char *kUnavailable = "video.unavailable.counter", *kDisabled = "advertise.disable";
constexpr double kPatience = 6;   // seconds to wait for a film
constexpr int kConsolations = 3;  // windows a day that console the player; later only a message comes

}  // namespace

AdvertiseShow::~AdvertiseShow() {
  if (_isAwaited && _loading) _loading->Stop();
}

void AdvertiseShow::ShowVideo(const std::string& place, OnResult onComplete,
                              const std::string& addAnalyticsData) {
  if (IsAdvertiseShowNow && _isAwaited) return;
  if (NoInternet()) return _windows.Window<ui::AlertAttentionPopupManager, std::string>().Fire("NoInternet");
  if (onComplete && std::exchange(_isOwed, false)) return onComplete(Result::Success);
  if (_loading) _loading->Hold();
  _isAwaited = true;
  _onComplete = std::move(onComplete);
  _place = place;
  _addAnalyticsData = addAnalyticsData;
  _isWaitingVideo = true;
  _waitingVideoTime = engine::clock::Real();
  if (IsVideoReady()) ShowReadyVideo();
}

void AdvertiseShow::Tick() {
  if (_loading && !_loading->IsShown()) _isAwaited = false;
  if (!_isWaitingVideo) return;
  if (IsVideoReady()) return ShowReadyVideo();
  if (engine::clock::Real() - _waitingVideoTime >= kPatience) OnComplete(Result::NoAdvertise);
}

void AdvertiseShow::ShowReadyVideo() {
  _isWaitingVideo = false;
  IsAdvertiseShowNow = true;
  _advertiseManager.Video().Show([this, self = engine::Ref<AdvertiseShow>(this)](Result result) {
    if (self) OnComplete(result);
  });
}

void AdvertiseShow::OnComplete(Result result) {
  const OnResult onComplete = std::exchange(_onComplete, nullptr);
  const bool isAwaited = std::exchange(_isAwaited, false);
  _isOwed = !isAwaited && result == Result::Success;
  if (isAwaited && _loading) _loading->Stop();
  CompleteVideo(result);
  if (isAwaited && onComplete) onComplete(result);
}

void AdvertiseShow::CompleteVideo(Result result) {
  _isWaitingVideo = IsAdvertiseShowNow = false;
  if (result == Result::Success) TellOfSuccess();
  if (result == Result::NoAdvertise) TellOfNone();
  if (result == Result::NoInternet)
    _windows.Window<ui::AlertAttentionPopupManager, std::string>().Fire("NoInternet");
}

void AdvertiseShow::TellOfSuccess() {
  if (_addAnalyticsData.empty())
    _analytics.ShowAdv(_place);
  else
    _analyticsManager.Event("ad.impression.vast",
                            {{"ad_place", engine::EventValues{{_place, _addAnalyticsData}}}});
  _analytics.ShowVideo();
}

void AdvertiseShow::TellOfNone() {
  _analyticsManager.Event("ad.impression.vast.unavailable", {{"ad_place", _place}});
  if (CanShowWindowVideoUnavailable())
    _windows.Window<windows::VideoUnavailablePopup>().Fire();
  else
    _windows.Window<ui::AlertAttentionPopupManager, std::string>().Fire("NoVideo");
}

bool AdvertiseShow::CanShowWindowVideoUnavailable() {
  if (engine::Scenes::ActiveName() == "GameOver") return false;
  auto counter = _dataService.GetObject<VideoUnavailableCounter>(kUnavailable, {});
  const core::Ticks now = engine::clock::Local();
  core::ClampToNow(counter.TimeStamp, now);
  if (now - counter.TimeStamp > engine::clock::kTicksPerDay) counter = {.TimeStamp = now};
  ++counter.Counter;
  _dataService.SetObject(kUnavailable, counter);
  _dataService.Save(false);
  return counter.Counter <= kConsolations;
}

void AdvertiseShow::Preload(AdvertiseType advType, OnResult onPreload) {
  if (NoInternet()) return;
  if (advType == AdvertiseType::Video)
    _advertiseManager.Video().Preload(std::move(onPreload));
  else if (advType == AdvertiseType::Interstitital)
    _advertiseManager.Interstitial().Preload(std::move(onPreload));
  else
    engine::LogError("advertisements of the type " + std::string(engine::NameOf(advType)) +
                     " can't be loaded ahead");
}

void AdvertiseShow::LoadDisabledAdvetise() { _advDisabled = _dataService.GetBool(kDisabled); }

void AdvertiseShow::DisableAdvertise() {
  _advDisabled = true;
  _dataService.SetBool(kDisabled, true);
  _dataService.Save(false);
}

void AdvertiseShow::ShowBanner(BannerPlace place) {
  LoadDisabledAdvetise();
  if (_advDisabled) return HideBanner();
  _advertiseManager.Banner().Show(BannerPosition::HorizontalTopCenter, static_cast<int>(place));
}

void AdvertiseShow::SetVolume(float decibels) { _mixers.SetVolumeForAllMixers(decibels); }
float AdvertiseShow::GetVolume() const { return engine::MixerVolume(_mixers.Sounds); }

}  // namespace game::store
