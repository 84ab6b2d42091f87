#include "game/hud/Situation.hpp"

#include "game/construction/ReplaceSignals.hpp"
#include "game/core/SaveSwitches.hpp"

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

core::PositionType Situation::Place() const {
  return core::SaveSwitches::SandboxEnabled ? core::PositionType::Anchor : _place->Value();
}

bool Situation::IsBuilding() const { return construction::ReplaceSignals::IsReplace; }

}  // namespace game::hud
