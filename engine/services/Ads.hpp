// Advertising: films for a reward, interstitials and banners. A unit is the place's name at the service.
#pragma once

#include <memory>
#include <string>

#include "engine/services/Outside.hpp"

namespace engine {

enum class Ad { Video, Interstitial };
NAMES(Ad, Video, Interstitial)

enum class AdEvent {
  Loaded,
  LoadFailed,
  Expired,  // was loaded, but too long ago
  PlayFailed,
  Rewarded,  // a video only, and before it closes
  Closed
};
NAMES(AdEvent, Loaded, LoadFailed, Expired, PlayFailed, Rewarded, Closed)

enum class BannerPlace { Top, Bottom, Middle };
NAMES(BannerPlace, Top, Bottom, Middle)

/// Implemented by an object that is Alive.
class AdListener {
 public:
  virtual ~AdListener() = default;
  virtual void OnAdsReady() = 0;
  virtual void OnAd(Ad ad, AdEvent event) = 0;
};

class Ads {
 public:
  virtual ~Ads() = default;

  /// Only the last listener hears anything.
  virtual void Start(Ref<AdListener> listener) = 0;
  /// The player allows it to use what it knows of them.
  virtual void GrantConsent() = 0;
  virtual void Load(Ad ad, const std::string& unit) = 0;
  virtual void Show(Ad ad, const std::string& unit) = 0;
  virtual void ShowBanner(const std::string& unit, BannerPlace place) = 0;
  virtual void HideBanner() = 0;
};

/// Shows films of our own, which take turns.
std::unique_ptr<Ads> MakeTestAds(Outside& outside);

}  // namespace engine
