// What somebody who plays sees of the game. Reads its services and never changes them.
#pragma once

#include <functional>
#include <glm/vec3.hpp>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "commands/The.hpp"
#include "game/items/Items.hpp"
#include "game/stations/StationManager.hpp"

namespace evening {

bool IsWindowOpen();
std::string OpenWindow();  // by its name
std::string OpenOffer();   // what it sells; "" for none
bool IsBuilding();
bool IsAtSea();  // the game scene runs, wherever the player is in it
int Level();
std::string Place();  // "home", "Island 3"
std::set<std::string> Built();
bool IsCrowded();  // the workshops stand in each other's way
std::set<std::string> RunningQuests();
bool IsAskedFor(const std::string& deeds);  // a running quest counts what begins so
std::map<std::string, int> Carried();
int Count(const std::string& thing);  // in the backpack, where recipes look
bool Owns(const std::string& thing);  // in the backpack, in the hands or on
bool Wears(game::items::ThingClass kind);
/// One of these, better than what he wears.
std::string NewClothes(const std::map<std::string, int>& things);
std::string NewBag();    // carried, and larger than the worn one
std::string NewSkill();  // one that he can pay for, or none
int FreePockets();
bool IsLaden();  // no cell is free
int Feeling(const std::string& characteristic);

const game::items::Items& Things();
/// The level and what has to stand allow it.
bool IsOpen(const game::items::Recipe& recipe);
bool IsFree(const game::items::Recipe& recipe);  // a lesson gives it

/// What floats where a hook reaches it and is worth most by what may be in it, or none that is worth
/// anything.
engine::Object* Afloat(const std::function<float(const std::string&)>& worth);
/// The sea brings it now and then.
bool Floats(const std::string& thing);
/// A station that stands on the dove.
engine::Object* Station(const std::string& name);  // or by the uid of one of them
engine::Object* Enemy();                           // one that is near
glm::vec3 Eyes();

/// The control that lessons call by this name, while a finger can reach it.
std::optional<glm::vec2> Control(const std::string& uid);
std::string Hand();  // the control that a lesson points at, or ""

}  // namespace evening
