// Signals of the game scene: how the player fares, moves and grows.
#pragma once

#include <functional>
#include <glm/vec3.hpp>
#include <string>

#include "engine/container/Bound.hpp"
#include "engine/container/Signal.hpp"
#include "game/core/ExpType.hpp"

namespace engine {
class Object;
}
namespace game::core {
struct Index;
}

namespace game::core {

struct AddExpirience : engine::Signal<ExpType> {};
struct AddQuantityExperience : engine::Signal<int> {};
struct LevelUpSignal : engine::Signal<int> {};

/// Something that may begin or end effects, such as "Hunger.low.on" or "Swimming.off".
struct CharacteristicChanged : engine::Signal<std::string> {};
struct EffectDamage : engine::Signal<std::string, int> {};  // which effect; the change of health, below 0
/// True for a hit, who or what did it, and how much. An effect that hurts sends false and 0: `EffectDamage`
/// tells its amount.
struct Damage : engine::Signal<bool, std::string, int> {};
struct DamageWithPosition : engine::Signal<std::string, int, glm::vec3> {};
struct Die : engine::Signal<std::string> {};  // of what
struct ShowStatus : engine::Signal<std::string> {};
struct HideStatus : engine::Signal<std::string> {};
/// Both signals, for services that show a status and hide it again.
struct StatusSignals {
  ShowStatus& Show = engine::Bound();
  HideStatus& Hide = engine::Bound();
};

struct Swimming : engine::Signal<bool> {};
/// Walk to a place: where, how near to it, in how many seconds to turn there, and what to do then.
struct AutoMove : engine::Signal<glm::vec3, float, float, std::function<void()>> {};
struct PlayerLookAt : engine::Signal<glm::vec3, float> {};  // where, in how many seconds
struct PlayerStopLookAt : engine::Signal<> {};
struct PlayerOnIsland : engine::Signal<bool, Index> {};
struct DisableFishing : engine::Signal<> {};
/// What was hit, and the arrow's object; none for a bullet.
struct LongrangeHit : engine::Signal<engine::Object*, engine::Object*> {};

}  // namespace game::core
