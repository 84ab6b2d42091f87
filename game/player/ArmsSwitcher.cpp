#include "game/player/ArmsSwitcher.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {

COMPONENT(ArmsSwitcher)
COMPONENT(ArmsInitializer)

void ArmsInitializer::OnCreated() {
  if (auto* const eyes = Owner().Find<engine::Camera>()) eyes->Layers.bits &= ~engine::LayerMask{"Arms"}.bits;
}

void ArmsSwitcher::Show(TypeArms type) {
  if (std::none_of(_states.begin(), _states.end(), [=](const State& state) { return state.Type == type; })) {
    engine::LogError("Очень плохо - не найден вид рук " + std::string(engine::NameOf(type)));
    engine::LogError("Слетел префаб FirstPersonCamera?");
    return;
  }
  for (const State& state : _states)
    if (state.View) state.View->SetActive(state.Type == type);
}

}  // namespace game::player
