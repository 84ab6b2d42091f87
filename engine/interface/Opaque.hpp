// What a window hides of the world, which needn't be drawn there.
#pragma once

#include <optional>
#include <vector>

#include "engine/graphics/Covered.hpp"
#include "engine/scene/Component.hpp"

namespace engine {

/// Nothing shows through the graphic of its object, but at the rim.
class Opaque : public Component {
 public:
  /// Large ones, behind which nothing of the world can be seen now.
  static std::vector<Covered> Areas();

 private:
  void OnEnabled() override;
  void OnStarted() override { _isPlaced = true; }
  void OnDisabled() override;
  bool IsWhole() const;
  std::optional<Covered> Hides() const;

  float Rim = 24;  // units: round corners, and what smooths edges looks at
  bool _isPlaced = false;

  FIELDS(Opaque, Rim)
};

}  // namespace engine
