// A key drawn on the screen. The template's label holds the game's name of the key, and the player sees what
// is printed on that key of their own keyboard.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "engine/interface/Controls.hpp"

namespace game::ui {

/// Replaces each key name such as "[W]" by what is printed on that key of the player's keyboard.
std::string WithKeys(std::string text);

class KeyLabel : public engine::Component {
 public:
  void Inject(engine::KeyboardChanged* changed);

  void Set(std::string key);  // shows another key than the template's label names
  const std::string& Key() const { return _key; }

 private:
  void OnStarted() override;
  void Show();

  std::string _key;
};

}  // namespace game::ui
