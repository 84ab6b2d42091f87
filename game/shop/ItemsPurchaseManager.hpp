// Lets an action go on when the player has its ingredients. Otherwise offers what is missing, but not on
// strangers' doves.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/ResourceCategoryManager.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/shop/ItemsPurchaseWithVideo.hpp"
#include "game/shop/NewYearSettings.hpp"
#include "game/shop/OneItemOfferStarter.hpp"
#include "game/shop/ThingOffersManager.hpp"
#include "game/store/AdvertiseShow.hpp"

namespace game::shop {

/// Asks whether the player is fed well enough for an action. Nothing fires `TryRemoveStatus` yet.
struct StatusData {
  int HValue = 0, TValue = 0;  // hunger and thirst that the action takes
  ui::Action OnEnough = nullptr;
};
struct TryRemoveStatus : engine::Signal<StatusData> {};

class ItemsPurchaseManager : public engine::Alive {
 public:
  ItemsPurchaseManager();

 private:
  using Ingredients = std::vector<core::Ingredient>;

  void OnTryRemove(const items::IngredientData& data);
  void OnTryRemoveStatus(const StatusData& data);
  /// The ingredients that the large backpack lacks. Belt and clothes don't count.
  Ingredients Missing(const Ingredients& ingredients);

  void OpenWindowItemPurchase(const items::IngredientData& data, const Ingredients& missing);
  /// Offers packs of glass balls, with which the festive shop is paid.
  void OpenNewYearPurchase(const items::IngredientData& data, const core::Ingredient& balls);
  void BuyBalls(const items::IngredientData& data, int pack);
  bool IsTurnOfPacks();
  /// Offers a pack that has some of the missing things. False when none can be bought.
  bool OfferPack(const items::IngredientData& data, const Ingredients& missing);
  std::string FindPack(const items::IngredientData& data, const Ingredients& missing);
  bool MayOfferLogs(const std::string& recipe) const;
  /// Goes on after a pack was bought. If something is still missing, offers that.
  void GoOn(const items::IngredientData& data);

  /// Opens the window that lists the missing things, and sells just those unless the player has some
  /// elsewhere.
  void OpenCompoundOffer(const items::IngredientData& data, const Ingredients& missing);
  void BuyForCoins(const items::IngredientData& data, const Ingredients& missing);
  void BuyForVideo(const items::IngredientData& data, const Ingredients& missing);
  void BuyForMoney(const items::IngredientData& data, const Ingredients& missing);
  /// Gives the things, then goes on unless some of them went to the mailbox.
  void AddItems(const Ingredients& missing, const items::IngredientData& data);

  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  items::ResourceCategoryManager& _categories = engine::Bound();
  const items::Items& _items = engine::Bound();
  player::PlayerStatus& _status = engine::Bound();
  const IapForNeeds& _needs = engine::Bound();
  const NewYearSettings& _newYear = engine::Bound();
  OfferProxy& _offers = engine::Bound();
  ManyItemsOfferBuySaver& _bought = engine::Bound();
  OneItemOfferStarter& _oneItemOffers = engine::Bound();
  ThingOffersManager& _thingOffers = engine::Bound();
  const stations::ItemLocator& _itemLocator = engine::Bound();
  MarketProxy& _market = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  core::DublonSignals& _dublons = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  core::StatisticsAdd& _statistics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const std::shared_ptr<core::IObserverLite<core::PositionType>> _position = core::kPlayerPosition.Read();
};

}  // namespace game::shop
