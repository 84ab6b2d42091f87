// An image in the colour of a skin.
#pragma once

#include "engine/interface/Controls.hpp"
#include "game/ui/ColorType.hpp"

namespace game::ui {

class SkinCell : public engine::Component {
 public:
  void Set(engine::SpriteRef sprite, ColorType type);
  void Set(engine::SpriteRef sprite, const std::string& color);  // an unknown colour changes nothing
  engine::SpriteRef GetSprite() { return GetImage()->Sprite; }
  engine::Color GetColor() { return GetImage()->Color; }
  virtual engine::Image* GetImage();

 protected:
  engine::Ref<engine::Image> _image;
  FIELDS(SkinCell, _image)
};

/// A cell whose first image is the background of the icon, so the second one takes the colour. No template
/// uses this at present.
class SkinCellWithBack : public SkinCell {
 public:
  engine::Image* GetImage() override;
};

}  // namespace game::ui
