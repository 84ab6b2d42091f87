#include "game/analytics/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/analytics/AbTestManager.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/analytics/CheckInventoryForGetItemsAnalytic.hpp"

namespace game::analytics {

void InstallAnalytics(engine::Container& run) {
  run.Bind<SocialAnalytics>().AtStart();
  run.Bind<AnalyticsManager>();
  run.Bind<AbTestManager>();
  run.Bind<MobileAnalyticsManager>().AtStart();
  run.Bind<AttributionController>();
  run.Bind<AnalyticsPoldra>().AtStart();
}

void InstallAnalyticsOfScene(engine::Container& scene) { scene.Bind<CheckInventoryForGetItemsAnalytic>(); }

}  // namespace game::analytics
