// The aspect ratio of the screen. Windows are laid out for wide screens, and the components here correct them
// on a 4:3 screen. No template has such a component at present.
#pragma once

#include <glm/vec2.hpp>

#include "engine/base/EnumNames.hpp"
#include "engine/scene/Component.hpp"
#include "game/core/MathUtils.hpp"

namespace engine {
class Camera;
class Rect;
}  // namespace engine

namespace game::ui {

/// Each name stands for a range. R18x9 begins with 1920 x 1080, and R16x9 is only for screens from 5:2 on.
enum class AspectRatio { R5x4, R4x3, R5x3, R25x16, R16x10, R17x10, R16x9, R18x9 };
NAMES(AspectRatio, R5x4, R4x3, R5x3, R25x16, R16x10, R17x10, R16x9, R18x9)

struct AspectRatioUtils {
  static AspectRatio Aspect();  // of the window as it is now, landscape or portrait
  static AspectRatio Aspect(const glm::ivec2& size);
  static AspectRatio ZippedAspect();  // R4x3 or R16x9
  static bool Between(float value, float min, float max) { return min <= value && value < max; }
};

struct ScreenUtils {
  /// How many pixels an interface rectangle takes.
  static glm::vec2 GetPixelSize(const engine::Rect& rect);
  /// What the camera sees of the world a metre ahead.
  static core::Area Screen(const engine::Camera& camera);
};

/// Makes its object smaller on a 4:3 screen.
class ScaleTo4x3 : public engine::Component {
 private:
  void OnCreated() override;
};

/// Makes the cells of the first grid on or below its object narrower on a 4:3 screen.
class ScaleGridTo4x3 : public engine::Component {
 private:
  void OnCreated() override;

  float _scale = 0.88f;
  FIELDS(ScaleGridTo4x3, _scale)
};

}  // namespace game::ui
