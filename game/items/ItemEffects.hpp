// Things that never lie in a cell: they work as soon as the player gets them.
#pragma once

#include "game/core/PlayerSignals.hpp"
#include "game/items/AddInventory.hpp"
#include "game/player/BlackWaterManager.hpp"
#include "game/progression/SkinTakePopup.hpp"
#include "game/progression/Skins.hpp"
#include "game/shop/LootboxBuyManager.hpp"

namespace game::items {

class ItemEffects {
 public:
  using Effect = std::function<void(int count, const std::string& placement)>;

  ItemEffects(const Items& itemsDb, core::DublonSignals& dublonSignals,
              player::BlackWaterManager& blackWaterManager, core::AddExpirience& addExpirience,
              core::AddQuantityExperience& addQuantityExperience, AddInventory& addInventory,
              shop::ModernShopManager& modernShopManager, shop::LootboxBuyManager& lootboxBuyManager,
              progression::SkinsBuyManager& skinBuy, ui::WindowsController& windows)
      : _itemsDb(itemsDb),
        _dublonSignals(dublonSignals),
        _blackWaterManager(blackWaterManager),
        _addExpirience(addExpirience),
        _addQuantityExperience(addQuantityExperience),
        _addInventory(addInventory),
        _modernShopManager(modernShopManager),
        _lootboxBuyManager(lootboxBuyManager),
        _skinBuy(skinBuy),
        _windows(windows) {}

  /// None for whatever does lie in a cell.
  Effect Of(const std::string& uid);

 private:
  void AddSkin(const Item& skin);

  const Items& _itemsDb;
  core::DublonSignals& _dublonSignals;
  player::BlackWaterManager& _blackWaterManager;
  core::AddExpirience& _addExpirience;
  core::AddQuantityExperience& _addQuantityExperience;
  AddInventory& _addInventory;
  shop::ModernShopManager& _modernShopManager;
  shop::LootboxBuyManager& _lootboxBuyManager;
  progression::SkinsBuyManager& _skinBuy;
  ui::WindowsController& _windows;
};

}  // namespace game::items
