#include "game/hud/StationWork.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/stations/StationInstance.hpp"

namespace game::hud {

std::optional<StationWork> StationWork::Of(const stations::StationInstance& station) {
  const auto lengths = station.FindAll("Duration"), starts = station.FindAll("Timestamp");
  const auto next = station.Find("Recipie");  // the index of the place; none for a single place
  const size_t place = next ? static_cast<size_t>(next->Value) : 0;
  if (place >= std::min(lengths.size(), starts.size())) return {};

  // A collector keeps what is left and the whole, all others the whole and when it began.
  const core::Ticks length = lengths[place]->Value, start = starts[place]->Value;
  const bool isCollector = station.Kind() == stations::StationKind::Collector;
  const core::Ticks left = isCollector ? length : start + length - engine::clock::Local();
  const core::Ticks whole = isCollector ? start : length;
  if (left <= 0 || whole <= 0) return StationWork{.Part = 1};
  const double part = 1 - static_cast<double>(left) / static_cast<double>(whole);
  return StationWork{core::TimeUtil::GetHMS(left), std::clamp(static_cast<float>(part), 0.f, 0.999f)};
}

}  // namespace game::hud
