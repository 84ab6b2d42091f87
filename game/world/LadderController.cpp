#include "game/world/LadderController.hpp"

#include "engine/scene/Describe.hpp"

namespace game::world {

void LadderController::OnTriggerEnter(engine::Collider& other) {
  if (!IsEnabled() || other.Owner().Tag() != "Player") return;
  _player = other.Owner().Find<player::Movement>();
  if (_player) _player->EnterLadder(Owner());
}

void LadderController::OnTriggerLeave(engine::Collider& other) {
  if (other.Owner().Tag() == "Player") Leave();
}

void LadderController::Leave() {
  if (_player) _player->ExitLadder(Owner());
  _player = nullptr;
}

COMPONENT(LadderController)

}  // namespace game::world
