#include "game/hud/PlayerSituation.hpp"

#include "game/construction/ReplaceSignals.hpp"

namespace game::hud {

PlayerSituation::PlayerSituation() {
  engine::Bound<core::Pause>().Listen(this, &PlayerSituation::OnPause);
  engine::Bound<core::Swimming>().Listen(this, &PlayerSituation::OnSwimming);
  engine::Bound<core::SharkAttacked>().Listen(this, &PlayerSituation::OnSharkAttacked);
}

void PlayerSituation::SetScreenState(core::ScreenState state) {
  _screen->SetValue(state);
  _screenChange.Fire(state);
}

bool PlayerSituation::IsBuilding() const { return construction::ReplaceSignals::IsReplace; }

}  // namespace game::hud
