// How the automatic player uses workshops, chests and the bed.
#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/scene/Routine.hpp"
#include "game/stations/StationManager.hpp"

namespace autoplayer {

using engine::Routine;
using game::stations::StationInstance, game::stations::StationRecipe;

/// Whether a piece will be ready within 20 seconds, so that it is worth waiting for.
bool IsNearlyReady(const StationInstance& station);
/// Whether enough is ready in the station to go there.
bool HasReady(const StationInstance& station);
/// Whether a workshop of this type has a place that is empty or holds a ready piece.
bool HasPlace(const std::string& workshop);
/// The recipe that the station should begin now, or null. Only `wanted` products may use up things that are
/// `wanted` or `kept` themselves.
const StationRecipe* Workable(StationInstance& station, const std::set<std::string>& wanted = {},
                              const std::set<std::string>& kept = {});
/// Takes what is ready, then begins what `Workable` finds.
Routine Work(engine::Ref<StationInstance> station, std::set<std::string> wanted, std::set<std::string> kept);

/// The price of the station's next level, empty if it is free. None if there is no next level, or the station
/// is being upgraded already.
std::optional<std::vector<game::core::Ingredient>> PriceOfLevel(const StationInstance& station);
Routine Improve(engine::Ref<StationInstance> station);

std::map<std::string, int> Stored();  // what is in the chests that can be opened
int FreeInChests();                   // free cells
bool CanStow(const std::set<std::string>& kept);
/// Puts all that fits into the chests, but for `kept` and what belongs into the backpack.
Routine Stow(std::set<std::string> kept);
Routine Fetch(std::string thing, std::set<std::string> kept);

/// A chest from the sea that stands on the dove and can be opened by now, or null.
engine::Object* OpenableChest();

bool IsBedtime();
Routine Sleep();

}  // namespace autoplayer
