// For whoever only keeps a reference to them.
#pragma once

namespace game::analytics {

class AbTestManager;
class AnalyticsManager;
class AnalyticsPoldra;

}  // namespace game::analytics
