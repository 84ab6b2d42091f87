// What a word in a text stands for: a bubble as large as what it has to say.
#pragma once

#include "game/ui/AutosizeTextRect.hpp"
#include "game/windows/BaseDescription.hpp"

namespace game::windows {

class LinkDescription : public BaseDescription {
 public:
  void Init(const std::string& title, const std::string& text, const engine::Rect& source,
            ui::Action onHide = nullptr);
  void Hide() override;

 private:
  engine::Ref<engine::Label> _title;
  engine::Ref<ui::AutosizeTextRect> _text;
  FIELDS_AFTER(BaseDescription, LinkDescription, _title, _text)

  ui::Action _onHide;
};

}  // namespace game::windows
