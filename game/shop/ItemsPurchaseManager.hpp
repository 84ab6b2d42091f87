// Answers whoever needs ingredients: at once when the player has them, else after offering what is missing.
#pragma once

#include "game/core/Observable.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/PlayerPosition.hpp"
#include "game/shop/TryRemoveItems.hpp"

namespace game::shop {

class ItemsPurchaseManager {
 public:
  ItemsPurchaseManager(TryRemoveItems& tryRemoveItems, items::PlayerBackpacksManager& backpacks,
                       core::ObserverManager& observers)
      : _backpacks(backpacks), _position(observers.GetObserver<map::PositionType>("PlayerPosition")) {
    tryRemoveItems.Listen(this, &ItemsPurchaseManager::OnTryRemove);
  }

 private:
  void OnTryRemove(const IngredientData& data);
  /// What the large backpack lacks; belt and clothes don't count.
  std::vector<items::Ingredient> Missing(const std::vector<items::Ingredient>& ingredients);
  void OpenWindowItemPurchase(const IngredientData& data, const std::vector<items::Ingredient>& missing);

  items::PlayerBackpacksManager& _backpacks;
  const std::shared_ptr<core::IObserverLite<map::PositionType>> _position;
};

}  // namespace game::shop
