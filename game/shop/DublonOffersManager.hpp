// Offers gold to whoever is short of it: one pack after the other, but always one that covers the price. A
// film earns a little, too.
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

  /// How many a pack brings.
  static int DublonsIn(const std::vector<store::Valuable>& pack);

  /// `place` is for the analytics, `text` says why. Answers whether there was anything to offer.
  bool Open(int needMoney, const std::string& place, const std::string& text = "");
  bool CheckMoneyEnough(const std::string& iap, int needMoney) const;
  /// The first that covers it, or the largest there is.
  std::string GetOfferUidWithEnoughMoney(int needMoney) const;
  void OnBuy(bool isMoneyEnough);

 private:
  /// Where the player is in the list for those who have never paid, and in that for all others.
  struct SaveValue {
    int FirstCounter = 0, Counter = 0;
    FIELDS(SaveValue, FirstCounter, Counter)
  };
  static constexpr const char* kKey = "dublon.offer.buy.counter.extended";

  /// The current one of the player's list.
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
  engine::RunningTween _hiding;  // of the free coins
  SaveValue _counters = _dataService.GetObject(kKey, SaveValue());
};

}  // namespace game::shop
