#include "game/ui/SkinCell.hpp"

#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(SkinCell)
COMPONENT(SkinCellWithBack)

void SkinCell::Set(engine::SpriteRef sprite, ColorType type) {
  engine::Image& image = *GetImage();
  image.SetSprite(std::move(sprite));
  image.Color = ToColor(type);
}

void SkinCell::Set(engine::SpriteRef sprite, const std::string& color) {
  if (const auto type = engine::FromName<ColorType>(color)) Set(std::move(sprite), *type);
}

engine::Image* SkinCell::GetImage() {
  if (!_image) _image = Owner().Find<engine::Image>();
  return &*_image;
}

engine::Image* SkinCellWithBack::GetImage() {
  if (_image) return _image;
  const auto images = Owner().FindAllBelow<engine::Image>();
  if (!images.empty()) _image = images.size() > 1 ? images[1] : images.front();
  return &*_image;
}

}  // namespace game::ui
