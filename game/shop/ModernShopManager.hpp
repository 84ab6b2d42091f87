// Sells. Cards, offers and windows all buy here:
//   _shop.Buy({.Product = "hunter_set", .Placement = "time_offer_window", .OnBought = OnBack()});
// The player pays as the product wants it, with money, dublons or a film. What the store approves only later,
// even after a restart, is given then.
#pragma once

#include <map>

#include "engine/container/Bound.hpp"
#include "engine/scene/Asset.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Timers.hpp"
#include "game/items/AddInventory.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/progression/ExpData.hpp"
#include "game/shop/BlockingTimers.hpp"
#include "game/shop/IShopOffers.hpp"
#include "game/shop/LootBoxes.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/shop/ModernShopMail.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/windows/PurchasePopup.hpp"

namespace game::shop {

class FundedBoxWindowManager;

struct ShopPurchase {
  std::string Product;
  std::string Placement = "shop";  // for the analytics
  /// Runs when the player has got the goods. Never runs if nothing was bought, or if the store approves the
  /// purchase only later.
  ui::Action OnBought = nullptr;
  /// Puts the goods into the pockets, and only what finds no room into the mailbox. `OnBought` then runs only
  /// if everything found room, and replaces the thanks.
  bool IntoPockets = false;
};

class ModernShopManager : public engine::Alive {
 public:
  ModernShopManager();

  /// Sells a product. For a box it opens the window that shows what may be inside.
  void Buy(ShopPurchase purchase);
  /// Sells a product without showing what may be inside. Does nothing for the super chest and the fund.
  void Sell(const store::IAPItem& item, const ShopPurchase& purchase);

  /// Whether the store knows the product's price, and the player can use the product. False for instance for
  /// a level after the last one, or for a backpack that the player has.
  bool IsForSale(const store::IAPItem& item) const;

  /// Asks the question named `place`. After a yes a film earns the product, whatever its price. Nothing calls
  /// this yet.
  void ForVideo(const std::string& product, const std::string& place);
  /// Adds gold that another app pays for a visit. Nothing calls this yet.
  void OnAppWall(int dublons);

  /// Whether a film earns the product, and the player then has to wait before the next film.
  static bool HasWait(const store::IAPItem& item);
  int GetWait(const store::IAPItem& item);  // in seconds
  /// The one thing that the next film earns of a product with several. It stays the same until the
  /// player gets it.
  const core::Ingredient& GetFilmReward(const store::IAPItem& item);

 private:
  using Rewards = std::vector<core::Ingredient>;

  void BuyForFilm(const store::IAPItem& item, const ShopPurchase& purchase);
  void GiveForFilm(const store::IAPItem& item, const Rewards& rewards, const ShopPurchase& purchase);
  void BuyForDublons(const store::IAPItem& item, const ShopPurchase& purchase);
  void BuyForMoney(const store::IAPItem& item, const ShopPurchase& purchase);
  void OnRestore(const store::Goods& goods);

  void Give(const store::IAPItem& item, const Rewards& rewards, const ShopPurchase& purchase);
  /// Gives the rewards. True when some of them went to the mailbox.
  bool Send(const Rewards& rewards);
  /// Puts on a backpack if the player wears none or a smaller one. Returns whether it did.
  bool PutOn(const core::Ingredient& reward);
  void PutInPockets(const store::IAPItem& item, const Rewards& rewards, const ShopPurchase& purchase);
  windows::PurchasePopupValue Thanks(const std::string& icon, const Rewards& rewards, bool isMailed) const;

  ModernShopMail& _mail = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  TimeOfferEnd& _timeOfferEnd = engine::Bound();
  BlockingTimers& _waits = engine::Bound();
  const core::Timers& _timers = engine::Bound();
  const items::Items& _items = engine::Bound();
  const LootBoxes& _boxes = engine::Bound();
  const items::AddInventory& _pockets = engine::Bound();
  engine::Container& _scene = engine::Bound();  // finds the services of backpacks only when needed
  const MailManager& _messages = engine::Bound();
  const core::IDataService& _storage = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  const progression::ExpData& _levels = engine::Asset<progression::ExpData>("ExpData");
  const store::IAPsDataBase& _products = engine::Bound();
  MarketProxy& _market = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::WindowsOpenSequencer& _sequencer = engine::Bound();
  std::map<std::string, const core::Ingredient*> _filmRewards;  // by product
};

}  // namespace game::shop
