// What a window hides of the world, which needn't be drawn there.
#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <vector>

#include "engine/scene/Component.hpp"

namespace engine {

/// Nothing shows through the graphic of its object, but at the rim.
class Opaque : public Component {
 public:
  struct Area {
    glm::ivec2 from, size;  // pixels of the screen
    bool operator==(const Area&) const = default;
  };
  /// Large ones, behind which nothing of the world can be seen now.
  static std::vector<Area> Areas();

 private:
  void OnEnabled() override;
  void OnStarted() override { _isPlaced = true; }
  void OnDisabled() override;
  bool IsWhole() const;
  std::optional<Area> Hides() const;

  float Rim = 24;  // units: round corners, and what smooths edges looks at
  bool _isPlaced = false;

  FIELDS(Opaque, Rim)
};

}  // namespace engine
