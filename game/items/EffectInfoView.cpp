#include "game/items/EffectInfoView.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::items {

COMPONENT(EffectInfoView)

void EffectInfoView::Set(const std::string& description, const std::string& value, const std::string& image) {
  if (_descrText) _descrText->SetText(description);
  Set(value, image);
}

void EffectInfoView::Set(const std::string& value, const std::string& image) {
  _valueText->SetText(value);
  ui::UISupport::SetSprite(_icon, image);
  if (_hint && _descriptions) _hint->SetUid(_descriptions->GetByIcon(image).ID);
  engine::Canvas::LayOutNow(_rect ? _rect->Owner() : *_valueText->Owner().Parent());
}

}  // namespace game::items
