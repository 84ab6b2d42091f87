// Shows a box with what may be in it, and the ways to open it.
#pragma once

#include "game/windows/UnbuiltPopup.hpp"

namespace game::windows {

enum class TypeSuperbox { Ordinary, Free, Go, Chest, AchivFree };
NAMES(TypeSuperbox, Ordinary, Free, Go, Chest, AchivFree)

struct SuperboxWindowValue {
  TypeSuperbox Type = TypeSuperbox::Ordinary;
  int DublonsCost = 0;          // 0: not for sale
  ui::Action OnVideoCompleted;  // it has been opened
};

class SuperboxManagerBase : public UnbuiltPopup<SuperboxWindowValue> {
 public:
  using UnbuiltPopup::UnbuiltPopup;
};

}  // namespace game::windows
