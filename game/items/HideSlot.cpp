#include "game/items/HideSlot.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::items {
namespace {

void Fade(engine::Graphic& graphic, float alpha, float duration) {
  engine::StopTweens(graphic);
  engine::Tween(graphic).Value(graphic.Color.a, alpha, duration,
                               [&graphic](float value) { graphic.Color.a = value; });
}

}  // namespace

COMPONENT(UIHideSlot)

void UIHideSlot::SetAlpha(float duration, float alpha) {
  Fade(*_image, alpha, duration);
  Fade(*_count, alpha, duration);
  Fade(*_border, alpha, duration);
}
void UIHideSlot::SetAplhaBorder(float duration, float alpha) { Fade(*_background, alpha, duration); }
void UIHideSlot::ScaleImage(float duration, float scale) {
  engine::StopTweens(_image->Owner());
  engine::Tween(_image->Owner()).Scale(glm::vec3(scale), duration);
}
void UIHideSlot::SetBorder(const std::string& icon) { ui::UISupport::SetSprite(_border, icon); }
void UIHideSlot::SetBackground(const std::string& icon) {
  _background->SetSprite(ui::UIAtlases::GetSprite(icon));
}

}  // namespace game::items
