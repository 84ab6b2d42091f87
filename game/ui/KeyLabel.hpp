// A key drawn on the screen: its label names the key as the game does, and shows what stands on the player's.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "engine/interface/Controls.hpp"

namespace game::ui {

/// A text that names keys as "[W]", with what stands on them.
std::string WithKeys(std::string text);

class KeyLabel : public engine::Component {
 public:
  void Inject(engine::KeyboardChanged* changed);

  void Set(std::string key);  // another one than its text names
  const std::string& Key() const { return _key; }

 private:
  void OnStarted() override;
  void Show();

  std::string _key;
};

}  // namespace game::ui
