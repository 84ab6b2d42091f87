#pragma once

namespace engine {
class Container;
}

namespace game::analytics {

/// Binds what lives for the whole run.
void InstallAnalytics(engine::Container& run);
void InstallAnalyticsOfScene(engine::Container& scene);

}  // namespace game::analytics
