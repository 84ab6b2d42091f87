#include "engine/services/Ads.hpp"

#include <map>
#include <utility>

#include "engine/base/Clock.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Template.hpp"

namespace engine {
namespace {

constexpr double kLifetime = 3600;  // seconds that a loaded film can wait

Service ServiceOf(Ad ad) { return ad == Ad::Video ? Service::Video : Service::Interstitial; }

class StubAds : public Ads, public Alive {
 public:
  explicit StubAds(ServiceStubs& stubs) : _stubs(stubs) {}

  void Start(Ref<AdListener> listener) override {
    _listener = std::move(listener);
    _stubs.Later(*this, 0, [this] {
      if (AdListener* listener = _listener) listener->OnAdsReady();
    });
  }

  void GrantConsent() override { _stubs.Note("Ads", "consent"); }

  void Load(Ad ad, const std::string&) override {
    _stubs.Ask(ServiceOf(ad), *this, [=, this](Conduct conduct) {
      if (conduct == Conduct::Fail) return Tell(ad, AdEvent::LoadFailed);
      const int film = _loaded[ad] = ++_films;
      _stubs.Later(*this, kLifetime, [=, this] {
        if (_loaded[ad] != film) return;
        _loaded[ad] = 0;
        Tell(ad, AdEvent::Expired);
      });
      Tell(ad, AdEvent::Loaded);
    });
  }

  void Show(Ad ad, const std::string&) override {
    if (std::exchange(_loaded[ad], 0) == 0)
      return _stubs.Later(*this, 0, [=, this] { Tell(ad, AdEvent::PlayFailed); });
    _stubs.Ask(ServiceOf(ad), *this,
               [=, this](Conduct conduct) {
                 if (conduct == Conduct::Fail) return Tell(ad, AdEvent::PlayFailed);
                 if (conduct == Conduct::Agree && ad == Ad::Video) Tell(ad, AdEvent::Rewarded);
                 Tell(ad, AdEvent::Closed);
               },
               {NextOf(ad)});
  }

  void ShowBanner(const std::string&, BannerPlace place) override {
    HideBanner();
    Object* const original = FindTemplate("Services/Banner");
    if (!original) return;
    _banner = Copy(*original);
    _banner->KeepBetweenScenes();
    const glm::vec2 edge(0.5f, place == BannerPlace::Top ? 1 : place == BannerPlace::Bottom ? 0 : 0.5f);
    Rect& strip = *_banner->Child("Strip")->Find<Rect>();
    strip.SetAnchors(edge, edge);
    strip.SetPivot(edge);
  }

  void HideBanner() override {
    if (_banner) _banner->Destroy();
  }

 private:
  /// The next film for this kind of ad: all dialogs whose names begin with the kind take turns. A run can
  /// begin with any of them.
  std::string NextOf(Ad ad) {
    std::vector<std::string> films = TemplatesIn("Services");
    std::erase_if(films, [&](const std::string& name) { return !name.starts_with(NameOf(ad)); });
    return films.empty() ? std::string(NameOf(ad)) : films[++_turn % films.size()];
  }

  void Tell(Ad ad, AdEvent event) {
    if (AdListener* listener = _listener) listener->OnAd(ad, event);
  }

  ServiceStubs& _stubs;
  Ref<AdListener> _listener;
  std::map<Ad, int> _loaded;  // id of the loaded film, or 0
  int _films = 0;
  std::int64_t _turn = clock::Utc() / clock::kTicksPerSecond;
  Ref<Object> _banner;
};

}  // namespace

std::unique_ptr<Ads> MakeStubAds(ServiceStubs& stubs) { return std::make_unique<StubAds>(stubs); }

}  // namespace engine
