// Small parts of the interface that show one thing.
#pragma once

#include "engine/interface/Controls.hpp"

namespace game::startup {

/// How much a food gives: "+5".
class FoodDescriptionStatus : public engine::Component {
 public:
  void Show(bool show) { Owner().SetActive(show); }
  void SetText(int count) { _count->SetText((count > 0 ? "+" : "") + std::to_string(count)); }

 private:
  engine::Ref<engine::Label> _count;
  FIELDS(FoodDescriptionStatus, _count)
};

/// A picture stretched between two points of the screen, in pixels.
class UILine : public engine::Component {
 public:
  void Draw(float x1, float y1, float x2, float y2);

 private:
  engine::Ref<engine::Rect> _line;
  FIELDS(UILine, _line)
};

}  // namespace game::startup
