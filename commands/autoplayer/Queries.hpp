// What the automatic player sees of the game. Reads the game's services and doesn't change them.
#pragma once

#include <functional>
#include <glm/vec3.hpp>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "commands/GetService.hpp"
#include "game/items/Items.hpp"
#include "game/stations/StationManager.hpp"

namespace autoplayer {

bool IsWindowOpen();
std::string OpenWindow();  // the window's name, or "nothing to be seen"
std::string OpenOffer();   // the offer's title, or ""
bool IsBuilding();
bool IsInGame();  // the game scene runs, also while the player is ashore
int Level();
std::string Place();  // "home", "sea", "Island 3"
std::set<std::string> Built();
bool IsCrowded();  // the dove has too few thatch floors for its workshops
std::set<std::string> RunningQuests();
bool IsAskedFor(const std::string& deeds);  // a running quest's first condition begins with `deeds`
std::map<std::string, int> Carried();
int Count(const std::string& thing);  // in the backpack, where recipes look
bool Owns(const std::string& thing);  // in the backpack, on the belt or worn
bool Wears(game::items::ThingClass kind);
/// Clothes among these that are better than the worn ones, or "".
std::string NewClothes(const std::map<std::string, int>& things);
std::string NewBag();    // a larger backpack than the worn one, or ""
std::string NewSkill();  // a skill that can be learned and paid now, or ""
int FreePockets();
bool IsLaden();  // no cell is free
int Feeling(const std::string& characteristic);

const game::items::Items& Things();
/// Whether the player's level and buildings allow the recipe, or a lesson gives its result.
bool IsOpen(const game::items::Recipe& recipe);
bool IsFree(const game::items::Recipe& recipe);  // a lesson gives its result

/// The floating thing in reach of the hook that is worth most, by what it may hold. Null if none is worth
/// anything.
engine::Object* Afloat(const std::function<float(const std::string&)>& worth);
/// Whether the thing may come out of the sea.
bool Floats(const std::string& thing);
/// A station by its type or its uid, or null.
engine::Object* Station(const std::string& name);
engine::Object* Enemy();  // the nearest within 3 m, or null
glm::vec3 Eyes();

/// Where to tap the control that lessons call `uid`. None while it can't be tapped.
std::optional<glm::vec2> Control(const std::string& uid);
std::string Hand();  // the control that the hand points at, or ""

}  // namespace autoplayer
