// What somebody who plays does with his hands and feet on strange ground: walks, gathers, opens boxes, fights
// and looks after himself. Whatever it is ends as soon as somebody attacks.
#pragma once

#include <glm/vec3.hpp>
#include <optional>
#include <string>

#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"
#include "game/enemies/IEnemyManager.hpp"

namespace evening {

using engine::Routine;

glm::vec3 Here();
float Flat(const glm::vec3& way);           // its length over the ground
std::optional<glm::vec3> MiddleOfIsland();  // that he is on
/// Dry ground from where one gets farthest over a lake, or the same place when there is none.
glm::vec3 NearestShore(const glm::vec3& water);

engine::Object* Attacker();                                         // who is after the player, the nearest
bool IsOnDeck(const engine::Object& thing);                         // and not in the sea beside the dove
const game::enemies::IEnemyManager* MindOf(const engine::Object&);  // or none, if it is no enemy

/// A flight doesn't end for an attacker.
Routine Walk(engine::Ref<engine::Object> thing, float near, bool flees = false);
/// To where nothing stands between him and the thing, the nearest such place first.
Routine WalkRound(engine::Ref<engine::Object> thing, int side);
Routine Face(engine::Ref<engine::Object> thing);
Routine Gather(engine::Ref<engine::Object> plant);
Routine Open(engine::Ref<engine::Object> box);
Routine PickUp(engine::Ref<engine::Object> thing);
/// What he lost when he died here, unless the sea has it.
engine::Object* Bundle();
/// Who can't get away fights to the end.
Routine Fight(engine::Ref<engine::Object> enemy, bool toTheEnd = false);

/// From the end of a jetty, or from wherever one gets nearest with dry feet.
Routine ShootFromShore(engine::Ref<engine::Object> fish);

std::string WeaponInHand();
/// In the backpack, and better than what is held.
std::string BetterWeapon();
std::string StoredWeapon();  // the same, in a chest, or what it is loaded with
std::string Ammunition();    // of the weapon in hand, or ""
/// It would hit harder than all that he has.
bool WouldArm(const std::string& weapon);
Routine TakeInHand(std::string weapon);

inline constexpr float kWeak = 0.35f;
float Health();                                            // as a part of the most; below this one is weak
float HealthInReach();                                     // with all remedies that he has, in chests as well
const char* SimpleWeapon();                                // that he can make by now
bool IsArmed(const std::string& weapon = SimpleWeapon());  // with one that is as good, if only in a chest
std::string Remedy();                                      // the weakest that is carried
bool CanBandage();                                         // has what it takes to make one
Routine Bandage();
/// At home: heals with what there is, and takes along the best weapon.
Routine Prepare();

}  // namespace evening
