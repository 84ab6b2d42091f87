#include "game/hud/Situation.hpp"

#include "game/construction/ReplaceSignals.hpp"

namespace game::hud {

Situation::Situation() {
  engine::Bound<core::Pause>().Listen(this, &Situation::OnPause);
  engine::Bound<core::Swimming>().Listen(this, &Situation::OnSwimming);
  engine::Bound<core::SharkAttacked>().Listen(this, &Situation::OnSharkAttacked);
}

void Situation::Open(core::ScreenState state) {
  _screen->SetValue(state);
  _screenChange.Fire(state);
}

bool Situation::IsBuilding() const { return construction::ReplaceSignals::IsReplace; }

}  // namespace game::hud
