// Offers gold to whoever is short of it: one pack after the other, but always one that covers the price.
#pragma once

#include "engine/container/Life.hpp"
#include "game/analytics/AbTestManager.hpp"
#include "game/core/DataService.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace game::shop {

class DublonOffersManager : public engine::ITickable {
 public:
  /// `place` is for the analytics, `text` says why. Answers whether there was anything to offer.
  bool Open(int needMoney, const std::string& place, const std::string& text = "");

  /// The next pack is offered later, in a quiet moment.
  void Tick() override;

 private:
  /// Where the player is in the list for those who have never paid, and in that for all others.
  struct SaveValue {
    int FirstCounter = 0, Counter = 0;
    FIELDS(SaveValue, FirstCounter, Counter)
  };
  static constexpr const char* kKey = "dublon.offer.buy.counter.extended";

  /// The current one of the player's list.
  const std::string& Current();
  bool CheckMoneyEnough(const std::string& iap, int needMoney) const;
  std::string GetOfferUidWithEnoughMoney(int needMoney) const;
  void OnBuy(bool isMoneyEnough);
  void Save();

  const core::ExtraSettings& _settings = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  MarketProxy& _market = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const ui::WindowsOpenSequencer& _sequencer = engine::Bound();
  const core::AbTestGroupName _group =
      engine::Bound<analytics::AbTestManager>().GetGroupForTest("offer_dublon");
  SaveValue _counters = _dataService.GetObject(kKey, SaveValue());
  double _next = 0;  // the game time from which on the next one may be offered; 0: none
};

}  // namespace game::shop
