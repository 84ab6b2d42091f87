#pragma once

#include "game/hud/UiPointer.hpp"
#include "game/ui/Buttons.hpp"

namespace game::hud {

/// An arrow near the edge of the screen that leads to a wanted thing which the player doesn't look at.
class AdditionalMarkerForInvisible : public ui::UISimpleButton {
 public:
  /// Points to `position` when it lies more than 60 degrees away from where the player looks, else hides.
  void ShowAdditionalMarkerForInvisible(const UiPointer& uiPointer, const glm::vec3& position,
                                        const std::string& icon);
  void Hide() { Owner().SetActive(false); }

 private:
  engine::Ref<engine::Object> _back;
  engine::Ref<engine::Image> _icon;
  FIELDS(AdditionalMarkerForInvisible, _back, _icon)
};

}  // namespace game::hud
