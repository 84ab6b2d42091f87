#include "engine/services/Services.hpp"

#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/services/Ads.hpp"
#include "engine/services/Analytics.hpp"
#include "engine/services/Logins.hpp"
#include "engine/services/Native.hpp"
#include "engine/services/Notifications.hpp"
#include "engine/services/Phone.hpp"
#include "engine/services/Review.hpp"
#include "engine/services/Store.hpp"

namespace engine {
namespace {

template <class T, class... Needed>
void BindMade(Container& container, std::unique_ptr<T> (*make)(Needed&...)) {
  container.BindMethod<T>(
      [make](Container& services, const Asker&) { return make(services.Get<Needed>()...); });
}

const script::Command kService("service NAME CONDUCT [DELAY]", [](Service service, Conduct conduct,
                                                                  std::optional<double> delay) {
  Scenes::RunServices().Get<ServiceStubs>().Set(service, conduct, delay.value_or(0));
});

const script::Report kOutside("outside", [] {
  std::string lines;
  for (const std::string& note : Scenes::RunServices().Get<ServiceStubs>().Notes()) lines += note + "\n";
  return lines;
});

}  // namespace

void BindServices(Container& container) {
  container.Bind<ServiceStubs>();
  BindMade(container, MakeStubStore);
  BindMade(container, MakeStubAds);
  BindMade(container, MakeStubLogins);
  BindMade(container, MakeStubAnalytics);
  BindMade(container, MakeDesktopPhone);
  BindMade(container, MakeDesktopNotifications);
  BindMade(container, MakeStubReview);
  container.Bind<Native>();
}

}  // namespace engine
