// Offers packs of gold to players who lack some. The packs take turns, but one that doesn't cover the price
// gives way to another, if possible one that does. A film earns a little, too.
#pragma once

#include "engine/scene/Tween.hpp"
#include "game/analytics/AbTestManager.hpp"
#include "game/core/DataService.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/shop/OfferQueue.hpp"
#include "game/shop/ShowFreeCoins.hpp"

namespace game::shop {

class DublonOffersManager : public engine::Alive {
 public:
  DublonOffersManager();

  /// How much gold `pack` contains.
  static int DublonsIn(const std::vector<store::Valuable>& pack);

  /// `place` is for the analytics, `text` tells the player why. False when the pack can't be bought.
  bool Open(int needMoney, const std::string& place, const std::string& text = "");
  bool CheckMoneyEnough(const std::string& iap, int needMoney) const;
  /// The first pack for payers that covers `needMoney`, or else the last one.
  std::string GetOfferUidWithEnoughMoney(int needMoney) const;
  void OnBuy(bool isMoneyEnough);

 private:
  /// Indices of the next pack: `FirstCounter` in the list for players who have never paid, `Counter` in the
  /// one for payers.
  struct SaveValue {
    int FirstCounter = 0, Counter = 0;
    FIELDS(SaveValue, FirstCounter, Counter)
  };
  static constexpr const char* kKey = "dublon.offer.buy.counter.extended";

  /// The next pack of the player's list.
  const std::string& Current();
  void OnRefresh(int before, int after);
  void ShowFreeCoins();
  void BeginAnew();
  void Save();

  const core::ExtraSettings& _settings = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  MarketProxy& _market = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  OfferQueue& _queue = engine::Bound();
  ModernShopManager& _shop = engine::Bound();
  ShowFreeCoinsManager::Set& _showFreeCoins = engine::Bound();
  ShowFreeCoinsManager::Hide& _hideFreeCoins = engine::Bound();
  const core::AbTestGroupName _group =
      engine::Bound<analytics::AbTestManager>().GetGroupForTest("offer_dublon");
  bool _hasBegun = false;
  engine::RunningTween _hiding;  // hides the button for a film
  SaveValue _counters = _dataService.GetObject(kKey, SaveValue());
};

}  // namespace game::shop
