// One line that tells what an item does: an icon and a number.
#pragma once

#include "engine/interface/Controls.hpp"

namespace game::items {

class EffectInfoView : public engine::Component {
 public:
  void Set(const std::string& description, const std::string& value, const std::string& image);
  void Set(const std::string& value, const std::string& image);

 private:
  engine::Ref<engine::Label> _descrText, _valueText;
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Rect> _rect;  // laid out at once; around the value unless told otherwise
  FIELDS(EffectInfoView, _descrText, _valueText, _icon, _rect)
};

}  // namespace game::items
