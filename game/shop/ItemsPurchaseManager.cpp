#include "game/shop/ItemsPurchaseManager.hpp"

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/shop/NewYearShop.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::shop {
namespace {

/// What the analytics count a purchase for: the recipe, or else the placement.
std::string ReasonOf(const items::IngredientData& data) {
  return data.RecipeUid.empty() ? data.Placement : data.RecipeUid;
}

}  // namespace

ItemsPurchaseManager::ItemsPurchaseManager() {
  engine::Bound<items::TryRemoveItems>().Listen(this, &ItemsPurchaseManager::OnTryRemove);
  engine::Bound<TryRemoveStatus>().Listen(this, &ItemsPurchaseManager::OnTryRemoveStatus);
  if (core::SaveSwitches::SandboxEnabled) return;  // in free building the shop mails late purchases
  _categories.Listen(this, [this](const store::Goods& goods) { AddItems(goods.Reward, {}); });
}

void ItemsPurchaseManager::OnTryRemove(const items::IngredientData& data) {
  const Ingredients missing = Missing(data.Ingredients);
  if (missing.empty()) return ui::Do(data.OnEnough);
  if (_position->Value() != core::PositionType::EnemyAnchor) return OpenWindowItemPurchase(data, missing);
  _windows.Window<ui::AlertPopupManager, std::string>().Fire("NothingForSale");
}

void ItemsPurchaseManager::OnTryRemoveStatus(const StatusData& data) {
  if (_status.Hunger.Value >= data.HValue && _status.Thirst.Value >= data.TValue) ui::Do(data.OnEnough);
}

auto ItemsPurchaseManager::Missing(const Ingredients& ingredients) -> Ingredients {
  const auto backpack = _backpacks.GetLargeBackpack();
  Ingredients missing;
  for (core::Ingredient ingredient : ingredients) {
    ingredient.Item = _items.Get(ingredient.Thing);
    ingredient.Amount -= backpack->Count(ingredient.Thing);
    if (ingredient.Amount > 0) missing.push_back(ingredient);
  }
  return missing;
}

void ItemsPurchaseManager::OpenWindowItemPurchase(const items::IngredientData& data,
                                                  const Ingredients& missing) {
  analytics::AnalyticsPoldra::OFFER_PLACE = "";
  if (!_itemLocator.Tell(missing).empty()) return OpenCompoundOffer(data, missing);  // without a price
  if (data.RecipeUid.empty() && missing.front().Thing.Is(_newYear.UidItem))
    return OpenNewYearPurchase(data, missing.front());
  const bool isTurnOfPacks = IsTurnOfPacks();
  if (isTurnOfPacks && OfferPack(data, missing)) return;
  _statistics.Fire("not.enough.resources", 1);
  if (!isTurnOfPacks || !_thingOffers.ShowThingOffers(data.RecipeUid)) OpenCompoundOffer(data, missing);
}

void ItemsPurchaseManager::OpenNewYearPurchase(const items::IngredientData& data,
                                               const core::Ingredient& balls) {
  _windows.Window<NewYearItemPurchaseManager, MissingBalls>().Fire(
      {_backpacks.GetLargeBackpack()->Count(balls.Thing), balls.Amount,
       [=, this](int pack) { BuyBalls(data, pack); }});
}

/// Sells a pack of balls, then goes on if the player has enough of them.
void ItemsPurchaseManager::BuyBalls(const items::IngredientData& data, int pack) {
  using enum analytics::TypeNewYearPurchases;
  const auto& chosen = _newYear.PurchaseNewYearCurrency.at(pack);
  const items::IngredientData request{.OnEnough =
                                          [=, this] {
                                            if (Missing(data.Ingredients).empty()) ui::Do(data.OnEnough);
                                          },
                                      .Placement = "NewYearBalls"};
  const ui::Action add = [=, this] {
    _analytics.NewYearBallsPurchases(pack == 0 ? Video : pack == 1 ? Small : Big);
    AddItems({{{_newYear.UidItem}, nullptr, chosen.AmountItem}}, request);
  };
  if (chosen.AndroidCost > 0)
    return _dublons.DublonSubtract.Fire(
        {.Value = chosen.AndroidCost, .OnEnough = add, .Placement = request.Placement});
  _advertise.ShowVideo("newyear_balls", [add](store::AdvertiseShow::Result result) {
    if (result == store::AdvertiseShow::Result::Success) add();
  });
}

bool ItemsPurchaseManager::IsTurnOfPacks() {
  if (!core::Lessons::TutorialDone) return false;
  _oneItemOffers.AddCounter();
  return _oneItemOffers.IsNeedShow();
}

bool ItemsPurchaseManager::OfferPack(const items::IngredientData& data, const Ingredients& missing) {
  if (data.RecipeUid == "BigBackpack") return _thingOffers.ShowThingOffers(data.RecipeUid);
  OneItemOfferValue offer{.Item = FindPack(data, missing),
                          .OnBuy = [=, this] { GoOn(data); },
                          .Placement = data.Placement,
                          .IntoPockets = true};
  if (!_market.IsCanBuy(offer.Item))
    return _oneItemOffers.IfNotEnoughItemsThenBuyOneItemOffer(missing, offer);
  _offers.ManyItemsOfferShow(offer.Item);
  _windows.Window<OneItemOfferManager, OneItemOfferValue>().Fire(offer);
  return true;
}

std::string ItemsPurchaseManager::FindPack(const items::IngredientData& data, const Ingredients& missing) {
  if (missing.size() == 1 && missing.front().Thing.Is("Log") && MayOfferLogs(data.RecipeUid))
    return "BigLogPac";
  const std::string pack = _needs.GetIap(missing);
  return pack.empty() ? _bought.Next(_needs.GetIapForMultipleItems(missing)) : pack;
}

bool ItemsPurchaseManager::MayOfferLogs(const std::string& uid) const {
  const items::Recipe* const recipe = _items.GetRecipe(uid);
  if (!recipe) return true;
  return recipe->Type == "Production" ? uid == "Campfire" : recipe->Type != "Decorative";
}

void ItemsPurchaseManager::GoOn(const items::IngredientData& data) {
  const Ingredients missing = Missing(data.Ingredients);
  if (!missing.empty()) return OpenCompoundOffer(data, missing);
  ui::Do(data.OnEnough);
}

void ItemsPurchaseManager::OpenCompoundOffer(const items::IngredientData& data, const Ingredients& missing) {
  _windows.Window<ItemsPurchaseWithVideoManager, ItemsPurchaseData>().Fire(
      {.Price = _categories.GetPrice(_categories.GetCategory(missing)),
       .Items = missing,
       .OnCoins = [=, this] { BuyForCoins(data, missing); },
       .OnVideo = [=, this] { BuyForVideo(data, missing); },
       .OnBuy = [=, this] { BuyForMoney(data, missing); }});
}

void ItemsPurchaseManager::BuyForCoins(const items::IngredientData& data, const Ingredients& missing) {
  _dublons.DublonSubtract.Fire({.Value = _categories.GetSummValue(missing),
                                .OnEnough = [=, this] { AddItems(missing, data); },
                                .Placement = data.Placement});
}

void ItemsPurchaseManager::BuyForVideo(const items::IngredientData& data, const Ingredients& missing) {
  const auto onSeen = [=, this](store::AdvertiseShow::Result result) {
    if (result == store::AdvertiseShow::Result::Success) AddItems(missing, data);
  };
  _advertise.ShowVideo(data.Placement, onSeen, ReasonOf(data));
}

void ItemsPurchaseManager::BuyForMoney(const items::IngredientData& data, const Ingredients& missing) {
  const auto onEnd = [=, this](const store::Goods&, store::Response response) {
    if (!store::IsSuccess(response)) return;
    if (response == store::Response::Ok || response == store::Response::OkFake)
      _analytics.PurchaseSit(ReasonOf(data), response == store::Response::OkFake, false);
    AddItems(missing, data);
  };
  _categories.Buy(_categories.GetCategory(missing), missing, onEnd, "compound_for_" + data.RecipeUid);
}

void ItemsPurchaseManager::AddItems(const Ingredients& missing, const items::IngredientData& data) {
  items::AddItemData request{.OnSpaceEnough =
                                 [onEnough = data.OnEnough](bool all) {
                                   if (all) ui::Do(onEnough);
                                 },
                             .Placement = data.Placement,
                             .IfNotEnoughPlaceThenSendToMail = true};
  for (const core::Ingredient& item : missing) request.Items.Items.push_back({item.Thing.Uid, item.Amount});
  _addItemGroup.Fire(request);
}

}  // namespace game::shop
