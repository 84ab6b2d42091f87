#include "game/player/HeatSource.hpp"

#include "engine/scene/Describe.hpp"

namespace game::player {
namespace {

int warming = 0;  // how many fires warm the player now

}  // namespace

COMPONENT(HeatSource)

void HeatSource::OnFrame() {
  constexpr float kReach = 2.5f;
  if (_player) Warm(glm::distance(_player->Position(), Owner().Position()) < kReach);
}

void HeatSource::Warm(bool on) {
  if (on == _isWarming) return;
  _isWarming = on;
  warming += on ? 1 : -1;
  if (warming == (on ? 1 : 0)) _changed->Fire(on ? "Fire.on" : "Fire.off");
}

}  // namespace game::player
