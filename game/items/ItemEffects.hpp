// Things that never lie in a cell: they work as soon as the player gets them.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/items/AddInventory.hpp"
#include "game/player/BlackWaterManager.hpp"
#include "game/progression/SkinGiver.hpp"
#include "game/shop/LootboxBuyManager.hpp"

namespace game::items {

class ItemEffects {
 public:
  using Effect = std::function<void(int count, const std::string& placement)>;

  /// What receiving it does; none for ordinary items, which go into a cell.
  Effect Of(const std::string& uid);
  /// Lets such a thing work that lies in a cell all the same, and takes it out. Skins may stay in their cell.
  bool Release(Cell& cell, const std::string& placement);

 private:
  const Items& _itemsDb = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  player::BlackWaterManager& _blackWaterManager = engine::Bound();
  core::AddExpirience& _addExpirience = engine::Bound();
  core::AddQuantityExperience& _addQuantityExperience = engine::Bound();
  AddInventory& _addInventory = engine::Bound();
  shop::ModernShopMail& _mail = engine::Bound();
  shop::LootboxBuyManager& _lootboxBuyManager = engine::Bound();
  progression::SkinGiver& _skins = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::items
