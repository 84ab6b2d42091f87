#include "game/items/EffectInfoView.hpp"

#include "engine/base/Clock.hpp"
#include "engine/interface/Hover.hpp"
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

void EffectInfoView::OnFrame() {
  constexpr double kGlance = 0.4;  // seconds
  const double now = engine::clock::Game();
  if (engine::Hovered() != &Owner()) {
    _restTime = now;
    _isSeen = false;
  } else if (!_isSeen && _hint && now > _restTime + kGlance) {
    _isSeen = true;
    _hint->Click();
  }
}

}  // namespace game::items
