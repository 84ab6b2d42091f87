#include "game/hud/AdditionalMarkerForInvisible.hpp"

#include <cmath>

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

COMPONENT(AdditionalMarkerForInvisible)

void AdditionalMarkerForInvisible::ShowAdditionalMarkerForInvisible(const UiPointer& uiPointer,
                                                                    const glm::vec3& position,
                                                                    const std::string& icon) {
  constexpr float kAside = 0.5f;  // the cosine of 60 degrees
  constexpr float kMargin = 120;  // units between the arrow and the screen's edge, for the buttons
  constexpr float kBelt = 180;    // units above the lower edge, where the belt is
  const engine::Camera* const camera = engine::Camera::Main();
  if (!camera) return;
  const engine::Object& eyes = camera->Owner();
  const glm::vec3 way = glm::normalize(position - eyes.Position());
  if (glm::dot(eyes.Forward(), way) > kAside) return Hide();
  const glm::vec2 aside = glm::normalize(glm::vec2(glm::dot(eyes.Right(), way), glm::dot(eyes.Up(), way)));
  const glm::vec2 middle(uiPointer.UiPosition());
  if (_icon->Sprite == nullptr || _icon->Sprite->name != icon)
    _icon->SetSprite(ui::UIAtlases::GetSprite(icon));
  Owner().SetActive(true);
  Owner().MoveToLast();
  const glm::vec2 margin(kMargin, aside.y < 0 ? kBelt : kMargin);
  Owner().SetPosition({middle + aside * (middle - margin * Owner().Scale().x), 0});
  _back->SetAngles({0, 0, glm::degrees(std::atan2(aside.y, aside.x))});
}

}  // namespace game::hud
