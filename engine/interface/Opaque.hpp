// What a window hides of the world, which needn't be drawn there.
#pragma once

#include <optional>
#include <vector>

#include "engine/graphics/Covered.hpp"
#include "engine/scene/Component.hpp"

namespace engine {

/// Tells that nothing shows through the graphic of its object, but at the rim.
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
