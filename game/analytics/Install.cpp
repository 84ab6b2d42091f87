#include "game/analytics/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/analytics/AbTestManager.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/analytics/CheckInventoryForGetItemsAnalytic.hpp"
#include "game/analytics/PushManager.hpp"
#include "game/analytics/RateUs.hpp"
#include "game/analytics/SendMail.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::analytics {

void InstallAnalytics(engine::Container& run) {
  run.Bind<SocialAnalytics>().AtStart();
  run.Bind<AnalyticsManager>();
  run.BindInstance(engine::Asset<AbTestSetting>("AbTestSetting"));
  run.Bind<AbTestManager>();
  run.Bind<MobileAnalyticsManager>().AtStart();
  run.Bind<AttributionController>();
  run.Bind<AnalyticsPoldra>().AtStart();
  run.Bind<PushManager>().AtStart();
}

void InstallAnalyticsOfScene(engine::Container& scene) {
  scene.Bind<CheckInventoryForGetItemsAnalytic>();
  scene.Bind<RateUsController>().AtStart();
  ui::BindWindow<RateUsWindowView, RateUsWindowManager>(scene, "RateUs");
  ui::BindWindow<SendMailWindow, SendMailManager>(scene, "SendMail");
}

}  // namespace game::analytics
