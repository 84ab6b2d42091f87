#include "game/shop/ItemsPurchaseManager.hpp"

#include "game/core/SaveSwitches.hpp"
#include "game/items/ItemsForAdd.hpp"

namespace game::shop {

ItemsPurchaseManager::ItemsPurchaseManager()
    : _itemPurchase(
          engine::Bound<ui::WindowsController>().Window<ItemsPurchaseWithVideoManager, ItemsPurchaseData>()),
      _position(core::kPlayerPosition.Read()) {
  engine::Bound<TryRemoveItems>().Listen(this, &ItemsPurchaseManager::OnTryRemove);
  if (core::SaveSwitches::SandboxEnabled) return;  // there the mailbox keeps what was paid for
  _categories.Listen(this, [this](const store::Goods& goods) { AddItems(goods.Reward, {}); });
}

void ItemsPurchaseManager::OnTryRemove(const IngredientData& data) {
  const auto missing = Missing(data.Ingredients);
  if (!missing.empty()) {
    // Strangers leave no time for shopping.
    if (_position->Value() != core::PositionType::EnemyAnchor) OpenWindowItemPurchase(data, missing);
  } else if (data.OnEnough) {
    data.OnEnough();
  }
}

std::vector<core::Ingredient> ItemsPurchaseManager::Missing(
    const std::vector<core::Ingredient>& ingredients) {
  const auto backpack = _backpacks.GetLargeBackpack();
  std::vector<core::Ingredient> missing;
  for (core::Ingredient ingredient : ingredients) {
    ingredient.Item = _items.Get(ingredient.Thing);
    ingredient.Amount -= backpack->Count(ingredient.Thing);
    if (ingredient.Amount > 0) missing.push_back(ingredient);
  }
  return missing;
}

void ItemsPurchaseManager::OpenWindowItemPurchase(const IngredientData& data,
                                                  const std::vector<core::Ingredient>& missing) {
  const std::string category = _categories.GetCategory(missing);
  const auto add = [=, this] { AddItems(missing, data); };
  const std::string reason = data.RecipeUid.empty() ? data.Placement : data.RecipeUid;
  _itemPurchase.Fire({.Price = _categories.GetPrice(category),
                      .Items = missing,
                      .OnVideo =
                          [=, this] {
                            _advertise.ShowVideo(
                                data.Placement,
                                [=](store::AdvertiseShow::Result result) {
                                  if (result == store::AdvertiseShow::Result::Success) add();
                                },
                                reason);
                          },
                      .OnBuy =
                          [=, this] {
                            _categories.Buy(
                                category, missing,
                                [=](const store::Goods&, store::Response response) {
                                  if (store::IsSuccess(response)) add();
                                },
                                data.Placement);
                          }});
}

void ItemsPurchaseManager::AddItems(const std::vector<core::Ingredient>& missing,
                                    const IngredientData& data) {
  items::AddItemData request{.OnSpaceEnough =
                                 [onEnough = data.OnEnough](bool all) {
                                   if (all && onEnough) onEnough();
                                 },
                             .Placement = data.Placement,
                             .IfNotEnoughPlaceThenSendToMail = true};
  for (const core::Ingredient& item : missing) request.Items.Items.push_back({item.Thing.Uid, item.Amount});
  _addItemGroup.Fire(request);
}

}  // namespace game::shop
