// Signals of the game scene: recipes, stations and building.
#pragma once

#include <functional>
#include <string>

#include "engine/container/Signal.hpp"

namespace game::items {
class Cell;
struct Recipe;
}  // namespace game::items
namespace game::stations {
class StationInstance;
class UIStationComponent;
struct StationRecipe;
}  // namespace game::stations

namespace game::core {

struct RecipeSelect : engine::Signal<const items::Recipe&> {};
struct RecipeReset : engine::Signal<> {};
struct StationRecipeSelect : engine::Signal<const stations::StationRecipe&> {};
struct StationRecipeReset : engine::Signal<> {};
struct TabSwitchNow : engine::Signal<std::string, bool> {};
struct WantCrafting : engine::Signal<std::string> {};  // the recipe

struct OpenStation : engine::Signal<stations::UIStationComponent&> {};
struct GrowerDropMarkerClick : engine::Signal<stations::StationInstance&> {};
struct GrowerDropTake : engine::Signal<stations::StationInstance&> {};

/// Lets the player place the building in this cell: true for an ordinary, false for a special building. The
/// first function runs when the building stands. The second runs when an ordinary building doesn't fit, and
/// whenever the placing of a special one ends. A null cell with true ends the placing of an ordinary
/// building.
struct CraftBuilding : engine::Signal<items::Cell*, std::function<void()>, std::function<void()>, bool> {};

// Nothing in the game fires these at present.
struct RecipeStudyInProgress : engine::Signal<bool> {};
struct ResetBuilding : engine::Signal<> {};

}  // namespace game::core
