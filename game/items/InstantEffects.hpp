// Items that take effect as soon as the player gets them, instead of going into a cell.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/items/AddInventory.hpp"
#include "game/player/BlackWaterManager.hpp"
#include "game/progression/SkinGiver.hpp"
#include "game/shop/LootboxBuyManager.hpp"

namespace game::items {

class InstantEffects {
 public:
  using Effect = std::function<void(int count, const std::string& placement)>;

  /// What receiving the item does; null for ordinary items, which go into a cell.
  Effect Of(const std::string& uid);
  /// Takes such an item out of a cell and lets it take effect. Skins stay in their cell. False when nothing
  /// was taken out.
  bool Apply(Cell& cell, const std::string& placement);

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
