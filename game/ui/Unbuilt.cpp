#include "game/ui/Unbuilt.hpp"

#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(NotYet)

void NotYet::OnStarted() {
  Owner().Find<UISimpleButton>()->BlockForGood([this] { _notThereYet->Fire(Owner().Position()); });
}

}  // namespace game::ui
