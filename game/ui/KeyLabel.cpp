// A key drawn on the screen: its label names the key as the game does, and shows what stands on the player's.
#include "engine/input/Keyboard.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {

class KeyLabel : public engine::Component {
 private:
  void OnStarted() override {
    auto& label = *Owner().Find<engine::Label>();
    label.SetText(engine::LabelOf(label.GetText()));
  }
};
COMPONENT(KeyLabel)

}  // namespace game::ui
