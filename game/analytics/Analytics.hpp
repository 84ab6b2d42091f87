// Declares these classes for files that only keep a reference to them.
#pragma once

namespace game::analytics {

class AbTestManager;
class AnalyticsManager;
class AnalyticsPoldra;

}  // namespace game::analytics
