// Sprites of the interface by the names that items, skins and windows give them.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Lasting.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Tween.hpp"
#include "game/ui/ColorType.hpp"

namespace game::ui {

class UIAtlases {
 public:
  /// Returns a special mark if there is no such sprite, and logs the name once.
  static engine::SpriteRef GetSprite(const std::string& name);
  /// Null for a missing sprite, which isn't logged.
  static engine::SpriteRef FindSprite(const std::string& name);

  // The names that were first asked for since the last `ClearUseSprite`, with a message for each missing one.
  static inline engine::Lasting<std::vector<std::string>> UseSprites{};
  static bool AddUseSprite(const std::string& name);  // false when it was added before
  static void ClearUseSprite();

 private:
  static inline engine::Lasting<std::vector<std::string>> _savedUseSprites{};
};

/// Icons that stand for colours, by name. The first one stands in for unknown names.
struct UIColorAtlas {
  struct SpriteInfo {
    std::string Name;
    engine::SpriteRef Sprite;
    FIELDS(SpriteInfo, Name, Sprite)
  };

  engine::SpriteRef GetSprite(const std::string& name) const;

  std::vector<SpriteInfo> _sprites;
  FIELDS(UIColorAtlas, _sprites)
};

struct SpriteColor {
  engine::SpriteRef Sprite;
  engine::Color Color;
};

struct UISupport {
  /// An empty name switches the image off, any other name shows the image again.
  static void SetSprite(engine::Image* image, const std::string& spriteName);
  static glm::vec2 GetSize(const std::string& spriteName);  // in pixels; 0 for ""
  static engine::SpriteRef GetSprite(const std::string& spriteName);
  /// Fades the group from the alpha that it has when the tween begins. `engine::StopTweens(target)` ends it.
  static engine::RunningTween DoAlpha(engine::Group& target, float endValue, double duration);
};

/// Gives a group of controls one look while highlighted and another while not.
class UIElementHighlight : public engine::Component {
 public:
  void SetHighlight() { Set(true); }
  void SetDefault() { Set(false); }

 private:
  struct UIElement {
    engine::Ref<engine::Image> Sprite;
    engine::Ref<engine::Label> Text;
    engine::SpriteRef HighlightSprite, DefaultSprite;
    bool UseColor = false;  // instead of the sprites
    engine::Color HighlightColor, DefaultColor;
    FIELDS(UIElement, Sprite, Text, HighlightSprite, DefaultSprite, UseColor, HighlightColor, DefaultColor)
  };

  void Set(bool isHighlighted);

  std::vector<UIElement> Elements;
  FIELDS(UIElementHighlight, Elements)
};

}  // namespace game::ui
