// What leads to the map of the ocean and back from it.
#pragma once

#include "game/windows/UnbuiltPopup.hpp"

namespace game::map {

struct RemoteDoveFree : engine::Signal<bool> {};  // nobody lives on the strangers' dove any more

/// Asks whether to leave; yes runs the action.
class BackToMapPopupManager : public windows::UnbuiltPopup<ui::Action> {
 public:
  using UnbuiltPopup::UnbuiltPopup;
};

class ExitFromRemoteDoveManager {
 public:
  void ReturnFromDove() { engine::NotBuilt("doves of strangers"); }
};

}  // namespace game::map
