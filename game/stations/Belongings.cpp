#include "game/stations/Belongings.hpp"

#include "game/items/ItemsForAdd.hpp"

namespace game::stations {

/// A line for each place, such as "Iron Chest: Plank (34), Rope (23)".
std::string Belongings::Tell(const std::vector<core::Ingredient>& missing) const {
  std::vector<items::ItemForAdd> held;
  std::map<std::string, std::vector<items::ItemForAdd>> chests;
  for (const core::Ingredient& each : missing) {
    const std::string& uid = each.Thing.Uid;
    if (const int count = _belt.Count(uid); count > 0) held.push_back({uid, count});
    for (const auto& [chest, count] : _stations.CountInChests(uid)) chests[chest].push_back({uid, count});
  }
  std::string lines;
  const auto add = [&](const std::string& place, const std::vector<items::ItemForAdd>& things) {
    if (!things.empty()) lines += "\n<b>" + place + "</b>: " + items::ListOf(things, _localization);
  };
  add(_localization.Get("Belongings.Hands"), held);
  for (const auto& [chest, things] : chests) add(_localization.Get(chest, "Name"), things);
  return lines.empty() ? "" : _localization.Get("Belongings.Text") + lines;
}

}  // namespace game::stations
