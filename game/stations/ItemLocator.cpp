#include "game/stations/ItemLocator.hpp"

#include <algorithm>

#include "game/items/ItemsForAdd.hpp"

namespace game::stations {

/// A line for each kind of place, such as "Iron Chest: Plank (34), Rope (23)". Each item is listed only where
/// the player has most of it, to keep the text short.
std::string ItemLocator::Tell(const std::vector<core::Ingredient>& missing) const {
  std::map<std::string, std::vector<items::ItemForAdd>> places;  // by the text key of the place
  for (const core::Ingredient& each : missing) {
    const std::string& uid = each.Thing.Uid;
    std::map<std::string, int> counts{{"Belongings.Hands", _belt.Count(uid)},
                                      {"Belongings.Mail", _mail.CountOf(uid)}};
    for (const auto& [chest, count] : _stations.CountInChests(uid)) counts[chest + ".Name"] = count;
    const auto& [place, most] =
        *std::ranges::max_element(counts, {}, &std::pair<const std::string, int>::second);
    if (most > 0) places[place].push_back({uid, most});
  }
  std::string lines;
  for (const auto& [place, things] : places)
    lines += "\n<b>" + _localization.Get(place) + "</b>: " + items::ListOf(things, _localization);
  return lines.empty() ? "" : _localization.Get("Belongings.Text") + lines;
}

}  // namespace game::stations
