// The parts of the screen where a window hides the world, which needn't be drawn there.
#pragma once

#include <optional>
#include <vector>

#include "engine/graphics/Covered.hpp"
#include "engine/scene/Component.hpp"

namespace engine {

/// Marks an object whose graphic is opaque everywhere but at its rim.
class Opaque : public Component {
 public:
  /// The large areas behind which nothing of the world can be seen now.
  static std::vector<Covered> Areas();

 private:
  void OnEnabled() override;
  void OnStarted() override { _isPlaced = true; }
  void OnDisabled() override;
  bool IsWhole() const;
  std::optional<Covered> Hides() const;

  float Rim = 24;  // units, for round corners and for the pixels that smooth edges mix
  bool _isPlaced = false;

  FIELDS(Opaque, Rim)
};

}  // namespace engine
