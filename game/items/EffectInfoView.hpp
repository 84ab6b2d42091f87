// One line that tells what an item does: an icon and a number. Its hint says what they stand for.
#pragma once

#include "game/items/HintStatus.hpp"

namespace game::items {

class EffectInfoView : public engine::Component {
 public:
  void Inject(const DescriptionBase* descriptions) { _descriptions = descriptions; }

  void Set(const std::string& description, const std::string& value, const std::string& image);
  void Set(const std::string& value, const std::string& image);

 private:
  engine::Ref<engine::Label> _descrText, _valueText;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Rect> _rect;  // laid out at each change; by default the parent of the value
  engine::Ref<HintStatusComponent> _hint;
  FIELDS(EffectInfoView, _descrText, _valueText, _icon, _rect, _hint)

  const DescriptionBase* _descriptions = nullptr;
};

}  // namespace game::items
