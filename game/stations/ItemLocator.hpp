#pragma once

#include "game/core/Ingredient.hpp"
#include "game/items/Containers.hpp"
#include "game/stations/StationManager.hpp"
#include "game/ui/Localization.hpp"

namespace game::stations {

/// Finds items that the player has outside the inventory, for windows that list missing items.
class ItemLocator {
 public:
  /// Tells where some of the `missing` items lie: on the belt, in chests or in the mailbox. "" when nowhere.
  std::string Tell(const std::vector<core::Ingredient>& missing) const;

 private:
  const StationManager& _stations = engine::Bound();
  const items::StackContainer& _belt = engine::Bound("Belt");
  const shop::MailManager& _mail = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::stations
