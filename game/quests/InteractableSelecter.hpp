// Points at an element of the interface, for who has to be shown where to press.
#pragma once

#include <string>

#include "engine/base/Log.hpp"

namespace game::quests {

class InteractableSelecter {
 public:
  /// By the element's own name, such as "Controll.Action".
  void Select(const std::string&) { engine::NotBuilt("the pointer to controls"); }
  void Deselect() {}
};

}  // namespace game::quests
