#include "game/ui/KeyLabel.hpp"

#include "engine/input/Keyboard.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(KeyLabel)

void KeyLabel::Inject(engine::KeyboardChanged* changed) {
  if (!changed) return;
  changed->Leave(this, &KeyLabel::Show);
  changed->Listen(this, &KeyLabel::Show);
}

void KeyLabel::Set(std::string key) {
  _key = std::move(key);
  Show();
}

void KeyLabel::OnStarted() {
  if (_key.empty()) Set(Owner().Find<engine::Label>()->GetText());
}

void KeyLabel::Show() { Owner().Find<engine::Label>()->SetText(engine::LabelOf(_key)); }

}  // namespace game::ui
