// Advertising: films for a reward, interstitials and banners. A `unit` is the service's name for the place in
// the game that shows them.
#pragma once

#include <memory>
#include <string>

#include "engine/services/ServiceStubs.hpp"

namespace engine {

enum class Ad { Video, Interstitial };
NAMES(Ad, Video, Interstitial)

enum class AdEvent {
  Loaded,
  LoadFailed,
  Expired,  // was loaded, but too long ago
  PlayFailed,
  Rewarded,  // only for a video, and before it closes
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

  /// Only the listener of the last call hears anything.
  virtual void Start(Ref<AdListener> listener) = 0;
  /// Tells the service that the player allows it to use personal data.
  virtual void GrantConsent() = 0;
  virtual void Load(Ad ad, const std::string& unit) = 0;
  virtual void Show(Ad ad, const std::string& unit) = 0;
  virtual void ShowBanner(const std::string& unit, BannerPlace place) = 0;
  virtual void HideBanner() = 0;
};

/// A stand-in that shows the game's own films in turn.
std::unique_ptr<Ads> MakeStubAds(ServiceStubs& stubs);

}  // namespace engine
