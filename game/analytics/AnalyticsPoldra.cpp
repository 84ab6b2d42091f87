#include "game/analytics/AnalyticsPoldra.hpp"

namespace game::analytics {

void AnalyticsPoldra::GetItem(const std::string& placement, const std::string& item, int quantity) {
  engine::EventValues value = {{item, std::to_string(quantity)}};
  const size_t point = placement.find('.');
  if (point != placement.npos) {
    const std::string second = placement.substr(point + 1, placement.find('.', point + 1) - point - 1);
    value = {{second, std::move(value)}};
  }
  _analyticsManager.Event("get.item", {{placement.substr(0, point), std::move(value)}});
}

}  // namespace game::analytics
