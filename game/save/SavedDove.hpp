// Loads the dove, and the inventory that belongs to it: the ordinary game and the sandbox have one each.
#pragma once

#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/items/HideAndReturnInventory.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/leaderboards/RatingDoveSender.hpp"

namespace game::save {

class SavedDove {
 public:
  SavedDove(core::IDataService& dataService, construction::NewBuildProxyBuilder& builder,
            leaderboards::RatingDoveSender& rating, items::PlayerBackpacksManager& backpacks,
            items::HideAndReturnInventoryManager& inventory)
      : _dataService(dataService),
        _builder(builder),
        _rating(rating),
        _backpacks(backpacks),
        _inventory(inventory) {}

  void Load();

 private:
  core::IDataService& _dataService;
  construction::NewBuildProxyBuilder& _builder;
  leaderboards::RatingDoveSender& _rating;
  items::PlayerBackpacksManager& _backpacks;
  items::HideAndReturnInventoryManager& _inventory;
};

}  // namespace game::save
