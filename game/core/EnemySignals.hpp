// Signals of the game scene: enemies and the vehicles they come on.
#pragma once

#include <string>

#include "engine/container/Signal.hpp"

namespace game::enemies {
struct EnemyModel;
struct IEnemyManager;
struct VehicleChanges;
}  // namespace game::enemies

namespace game::core {

struct EnemyCreate : engine::Signal<enemies::IEnemyManager&> {};
struct EnemyDestroy : engine::Signal<enemies::IEnemyManager&, bool> {};  // true: removed, but not killed
struct EnemyEscape : engine::Signal<const enemies::EnemyModel&> {};

struct VehicleArrivedToPoint : engine::Signal<std::string, int> {};  // vehicle, waypoint
struct VehiclePause : engine::Signal<std::string, float> {};         // vehicle, seconds
struct VehicleManagement : engine::Signal<std::string, enemies::VehicleChanges> {};

// Nothing in the game fires these at present.
struct DamageOnZombieDove : engine::Signal<std::string, int> {};
struct VehicleDestroy : engine::Signal<std::string> {};

}  // namespace game::core
