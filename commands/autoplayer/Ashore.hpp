// How the automatic player walks, gathers, opens boxes, fights and heals, above all away from home. `Walk`,
// `Gather`, `Open` and `PickUp` end when an enemy attacks.
#pragma once

#include <glm/vec3.hpp>
#include <optional>
#include <string>

#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"
#include "game/enemies/IEnemyManager.hpp"

namespace autoplayer {

using engine::Routine;

glm::vec3 Here();
float Flat(const glm::vec3& way);           // horizontal length
std::optional<glm::vec3> MiddleOfIsland();  // none while the player isn't on an island
/// The dry ground nearest to a place in the water; the place itself if there is none within 30 m.
glm::vec3 NearestShore(const glm::vec3& water);

engine::Object* Attacker();                                       // the nearest dangerous enemy, or null
bool IsOnDeck(const engine::Object& thing);                       // and not in the sea beside the dove
const game::enemies::IEnemyManager* AiOf(const engine::Object&);  // the enemy's AI; null for other things

/// Walks until the thing is `near` metres away. Stops when an enemy attacks, unless the player `flees`.
Routine Walk(engine::Ref<engine::Object> thing, float near, bool flees = false);
/// Walks to a place around the thing from which nothing hides it. `side` 0 is the nearest such place, 1 and 2
/// are others.
Routine WalkRound(engine::Ref<engine::Object> thing, int side);
Routine Face(engine::Ref<engine::Object> thing);
Routine Gather(engine::Ref<engine::Object> plant);
Routine Open(engine::Ref<engine::Object> box);
Routine PickUp(engine::Ref<engine::Object> thing);
/// What the player has lost by dying here; null if there is nothing, or if it lies in the sea.
engine::Object* Bundle();
/// Fights until the enemy is dead, for a minute at most. Stops when the player is weak, unless `toTheEnd`.
Routine Fight(engine::Ref<engine::Object> enemy, bool toTheEnd = false);

/// Shoots at the shark of a lake from the dry ground nearest to the lake's middle.
Routine ShootFromShore(engine::Ref<engine::Object> fish);

std::string WeaponInHand();
/// A weapon in the backpack that is clearly better than the held one, or "".
std::string BetterWeapon();
std::string StoredWeapon();  // a better weapon in a chest, or its missing ammunition; or ""
std::string Ammunition();    // of the weapon in hand, or ""
/// Whether this melee weapon would hit harder than all that the player has, and clearly harder than the
/// held one.
bool WouldArm(const std::string& weapon);
Routine TakeInHand(std::string weapon);

inline constexpr float kWeak = 0.35f;
float Health();                                            // 0 to 1; below `kWeak` the player avoids fights
float HealthInReach();                                     // health after all remedies, also those in chests
const char* SimpleWeapon();                                // the simple weapon to make at this level
bool IsArmed(const std::string& weapon = SimpleWeapon());  // whether the player has a weapon about as good
std::string Remedy();                                      // the weakest remedy in the backpack, or ""
bool CanBandage();                                         // has what a bandage is made of
Routine Bandage();
/// At home: heals with what there is, and takes the best weapon.
Routine Prepare();

}  // namespace autoplayer
