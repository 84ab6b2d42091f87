#include "game/ui/Sprites.hpp"

#include <algorithm>

#include "engine/app/Script.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {
namespace {

bool Has(const std::vector<std::string>& names, const std::string& name) {
  return std::find(names.begin(), names.end(), name) != names.end();
}

/// `expect no sprites "Can't find"` in a script fails when a sprite was missing.
const engine::script::Report kSprites("sprites", [] {
  std::string text;
  for (const std::string& name : *UIAtlases::UseSprites) text += name + "\n";
  return text;
});

}  // namespace

COMPONENT(UIElementHighlight)

engine::SpriteRef UIAtlases::GetSprite(const std::string& name) {
  if (engine::SpriteRef sprite = FindSprite(name)) return sprite;
  const std::string missing = "Can't find sprite: " + name;
  if (AddUseSprite(missing)) engine::LogError("[UIAtlases] " + missing);
  return engine::MissingSprite();
}

engine::SpriteRef UIAtlases::FindSprite(const std::string& name) {
  engine::SpriteRef sprite = engine::FindSprite(name);
  if (sprite) AddUseSprite(name);
  return sprite;
}

bool UIAtlases::AddUseSprite(const std::string& name) {
  if (Has(UseSprites, name) || Has(_savedUseSprites, name)) return false;
  UseSprites->push_back(name);
  return true;
}

void UIAtlases::ClearUseSprite() {
  _savedUseSprites->insert(_savedUseSprites->end(), UseSprites->begin(), UseSprites->end());
  UseSprites->clear();
}

engine::SpriteRef UIColorAtlas::GetSprite(const std::string& name) const {
  if (_sprites.empty()) return engine::MissingSprite();
  const auto info = std::find_if(_sprites.begin(), _sprites.end(),
                                 [&](const SpriteInfo& each) { return each.Name == name; });
  return (info == _sprites.end() ? _sprites.front() : *info).Sprite;
}

void UISupport::SetSprite(engine::Image* image, const std::string& spriteName) {
  if (!image) return;
  if (!spriteName.empty()) image->SetSprite(UIAtlases::GetSprite(spriteName));
  image->SetEnabled(!spriteName.empty());
}

glm::vec2 UISupport::GetSize(const std::string& spriteName) {
  const engine::SpriteRef sprite = GetSprite(spriteName);
  return sprite ? sprite->size : glm::vec2(0);
}

engine::SpriteRef UISupport::GetSprite(const std::string& spriteName) {
  return spriteName.empty() ? nullptr : UIAtlases::GetSprite(spriteName);
}

engine::RunningTween UISupport::DoAlpha(engine::Group& target, float endValue, double duration) {
  return engine::Tween(target).Value(
      0, 1, duration, [group = &target, endValue, from = std::optional<float>()](float part) mutable {
        if (!from) from = group->Alpha;
        group->Alpha = *from + (endValue - *from) * part;
      });
}

void UIElementHighlight::Set(bool isHighlighted) {
  for (UIElement& element : Elements) {
    const engine::Color& color = isHighlighted ? element.HighlightColor : element.DefaultColor;
    if (!element.UseColor) {
      if (element.Sprite)
        element.Sprite->SetSprite(isHighlighted ? element.HighlightSprite : element.DefaultSprite);
      continue;
    }
    if (element.Sprite) element.Sprite->Color = color;
    if (element.Text) element.Text->Color = color;
  }
}

}  // namespace game::ui
