#pragma once

namespace engine {
class Container;
}

namespace game::analytics {

/// What lives for the whole run.
void InstallAnalytics(engine::Container& run);

}  // namespace game::analytics
