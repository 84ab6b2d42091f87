// What somebody who plays does with his workshops, his chests and his bed, and what he knows of them.
#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/scene/Routine.hpp"
#include "game/stations/StationManager.hpp"

namespace evening {

using engine::Routine;
using game::stations::StationInstance, game::stations::StationRecipe;

/// The next piece takes only moments, and may be taken with the others.
bool IsNearlyReady(const StationInstance& station);
/// Something in the station is ready.
bool HasReady(const StationInstance& station);
/// One of these workshops has a place for another piece, once he has taken what is ready.
bool HasPlace(const std::string& workshop);
/// What it can begin to make now, or none. Nothing is used up that the player is out to collect, or keeps for
/// what he wants.
const StationRecipe* Workable(StationInstance& station, const std::set<std::string>& wanted = {},
                              const std::set<std::string>& kept = {});
/// Takes what is ready and begins whatever there are things for.
Routine Work(engine::Ref<StationInstance> station, std::set<std::string> wanted, std::set<std::string> kept);

/// What its next level costs, which may be nothing; none when it has no other, or is learning already.
std::optional<std::vector<game::core::Ingredient>> PriceOfLevel(const StationInstance& station);
Routine Improve(engine::Ref<StationInstance> station);

std::map<std::string, int> Stored();  // in all chests
int FreeInChests();                   // cells
bool CanStow(const std::set<std::string>& kept);
/// Puts away all but this, as much as fits.
Routine Stow(std::set<std::string> kept);
Routine Fetch(std::string thing, std::set<std::string> kept);

/// One from the sea that has dried on the dove, or none.
engine::Object* DriedChest();

bool IsBedtime();
Routine Sleep();

}  // namespace evening
