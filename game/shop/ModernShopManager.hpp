// Sells. Cards, offers and windows all buy here:
//   _shop.Buy({.Product = "hunter_set", .Placement = "time_offer_window", .OnBought = OnBack()});
// The player pays as the product wants it, with money, dublons or a film, and gets everything in it. What the
// store approves only later, even after a restart, comes by mail.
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
  /// The player has what was paid for, and has waited for it. Never comes when nothing was bought.
  ui::Action OnBought = nullptr;
  /// Not by mail, but for what finds no room. `OnBought` then comes only when the player can go on with all
  /// of it, and in place of the thanks.
  bool IntoPockets = false;
};

class ModernShopManager : public engine::Alive {
 public:
  ModernShopManager();

  /// Of a box it first shows what may be inside.
  void Buy(ShopPurchase purchase);
  /// For whoever has shown that already.
  void Sell(const store::IAPItem& item, const ShopPurchase& purchase);

  /// Whether the player can need it still: pockets come one after the other, no level comes after the last,
  /// and a box whose prizes the tables have lost is left out.
  bool IsForSale(const store::IAPItem& item) const;

  /// After a yes to the question of this name a film earns the product, whatever it costs otherwise.
  void ForVideo(const std::string& product, const std::string& place);
  /// Another app has paid the player for a visit.
  void OnAppWall(int dublons);

  /// A film earns it every few hours. What an offer gives for films has no wait.
  static bool HasWait(const store::IAPItem& item);
  int GetWait(const store::IAPItem& item);  // in seconds
  /// What the next film brings of a product that gives one of its things. It stays until it is taken.
  const core::Ingredient& GetGift(const store::IAPItem& item);

 private:
  using Rewards = std::vector<core::Ingredient>;

  void BuyForFilm(const store::IAPItem& item, const ShopPurchase& purchase);
  void GiveForFilm(const store::IAPItem& item, const Rewards& rewards, const ShopPurchase& purchase);
  void BuyForDublons(const store::IAPItem& item, const ShopPurchase& purchase);
  void BuyForMoney(const store::IAPItem& item, const ShopPurchase& purchase);
  void OnRestore(const store::Goods& goods);

  void Give(const store::IAPItem& item, const Rewards& rewards, const ShopPurchase& purchase);
  /// Answers whether some of it waits in the mailbox now.
  bool Send(const Rewards& rewards);
  /// A backpack is worn at once, unless the player wears a larger one.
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
  engine::Container& _scene = engine::Bound();  // whose backpacks have windows of their own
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
  std::map<std::string, const core::Ingredient*> _gifts;  // by product
};

}  // namespace game::shop
