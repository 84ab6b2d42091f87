#pragma once

#include "game/items/ResultSlot.hpp"

namespace game::items {

/// A slot that fades or grows while a prize is revealed.
class UIHideSlot : public UIUpgradableResultSlot {
 public:
  void SetAlpha(float duration, float alpha);
  void SetAplhaBorder(float duration, float alpha);  // fades the background
  void ScaleImage(float duration, float scale);
  void SetBorder(const std::string& icon);  // "" hides the border
  void SetBackground(const std::string& icon);

 private:
  engine::Ref<engine::Image> _border;
  FIELDS_AFTER(UIUpgradableResultSlot, UIHideSlot, _border)
};

}  // namespace game::items
