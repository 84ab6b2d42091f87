// What a station's bubble tells: how long its work still takes, and how much of it is done.
#pragma once

#include <optional>
#include <string>

namespace game::stations {
class StationInstance;
}

namespace game::hud {

struct StationWork {
  std::string Time;  // "" once the work is done
  float Part = 0;
  bool IsDone() const { return Part >= 1; }

  /// The work that is ready or ends next; none while nothing is made.
  static std::optional<StationWork> Of(const stations::StationInstance& station);
};

}  // namespace game::hud
