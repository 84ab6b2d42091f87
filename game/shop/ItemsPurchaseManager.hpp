// Answers whoever needs ingredients: at once when the player has them, else after offering what is missing.
#pragma once

#include "game/core/Observable.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/ResourceCategoryManager.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/shop/TryRemoveItems.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/windows/ItemsPurchaseWithVideo.hpp"

namespace game::shop {

class ItemsPurchaseManager {
 public:
  ItemsPurchaseManager(TryRemoveItems& tryRemoveItems, items::PlayerBackpacksManager& backpacks,
                       items::ResourceCategoryManager& categories, const items::Items& items,
                       store::AdvertiseShow& advertise, core::AddItemGroup& addItemGroup,
                       core::ObserverManager& observers, ui::WindowsController& windows);

 private:
  void OnTryRemove(const IngredientData& data);
  /// What the large backpack lacks; belt and clothes don't count.
  std::vector<core::Ingredient> Missing(const std::vector<core::Ingredient>& ingredients);
  void OpenWindowItemPurchase(const IngredientData& data, const std::vector<core::Ingredient>& missing);
  /// Then goes on, unless some had to go to the mailbox.
  void AddItems(const std::vector<core::Ingredient>& missing, const IngredientData& data);

  items::PlayerBackpacksManager& _backpacks;
  items::ResourceCategoryManager& _categories;
  const items::Items& _items;
  store::AdvertiseShow& _advertise;
  core::AddItemGroup& _addItemGroup;
  const ui::OpenSignal<windows::ItemsPurchaseWithVideoManager, windows::ItemsPurchaseData> _itemPurchase;
  const std::shared_ptr<core::IObserverLite<core::PositionType>> _position;
};

}  // namespace game::shop
