#pragma once

#include <string>
#include <vector>

namespace engine {
class Object;
}

namespace game::enemies {

/// Knows what strangers wear.
struct IBotEquipment {
  virtual ~IBotEquipment() = default;
  /// The items of its clothes; none, and a line in the log, for one that nobody has dressed.
  virtual std::vector<std::string> GetMyCloth(const engine::Object& bot) const = 0;
};

}  // namespace game::enemies
