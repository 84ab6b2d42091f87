// Answers whoever needs ingredients: at once when the player has them, else after offering what is missing.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/SharedValues.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/ResourceCategoryManager.hpp"
#include "game/shop/ItemsPurchaseWithVideo.hpp"
#include "game/shop/TryRemoveItems.hpp"
#include "game/store/AdvertiseShow.hpp"

namespace game::shop {

class ItemsPurchaseManager : public engine::Alive {
 public:
  ItemsPurchaseManager();

 private:
  void OnTryRemove(const IngredientData& data);
  /// What the large backpack lacks; belt and clothes don't count.
  std::vector<core::Ingredient> Missing(const std::vector<core::Ingredient>& ingredients);
  void OpenWindowItemPurchase(const IngredientData& data, const std::vector<core::Ingredient>& missing);
  /// Then goes on, unless some had to go to the mailbox.
  void AddItems(const std::vector<core::Ingredient>& missing, const IngredientData& data);

  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::ResourceCategoryManager& _categories = engine::Bound();
  const items::Items& _items = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  const ui::OpenSignal<ItemsPurchaseWithVideoManager, ItemsPurchaseData> _itemPurchase;
  const std::shared_ptr<core::IObserverLite<core::PositionType>> _position;
};

}  // namespace game::shop
