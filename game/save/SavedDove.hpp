// Loads the dove, and the inventory that belongs to it: the ordinary game and the sandbox have one each.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/items/HideAndReturnInventory.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/leaderboards/RatingDoveSender.hpp"

namespace game::save {

class SavedDove {
 public:
  void Load();

 private:
  core::IDataService& _dataService = engine::Bound();
  construction::NewBuildProxyBuilder& _builder = engine::Bound();
  leaderboards::RatingDoveSender& _rating = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::HideAndReturnInventoryManager& _inventory = engine::Bound();
};

}  // namespace game::save
