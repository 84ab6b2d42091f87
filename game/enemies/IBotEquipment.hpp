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
  /// The items that the stranger `bot` wears; none, and a line in the log, when nobody has dressed him.
  virtual std::vector<std::string> GetMyCloth(const engine::Object& bot) const = 0;
};

}  // namespace game::enemies
