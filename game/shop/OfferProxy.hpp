// What the game remembers of its offers.
#pragma once

#include "game/core/DataService.hpp"

namespace game::analytics {
class AnalyticsPoldra;
}

namespace game::shop {

/// Counts some of the offers that the player sees, and reports them to the analytics.
class OfferProxy {
 public:
  void OneItemOfferShow(const std::string& uid);
  void TimeOfferShow(const std::string& uid);
  void ManyItemsOfferShow(const std::string& uid);
  int GetOffersCount() const { return _dataService.GetInt(kCount); }

 private:
  static constexpr const char* kCount = "offers.count";

  void Count() { _dataService.SetInt(kCount, GetOffersCount() + 1); }

  core::IDataService& _dataService = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
};

/// Which products the player has bought. Packs that take turns are offered until each is bought, then again.
class ManyItemsOfferBuySaver : public engine::Alive {
 public:
  ManyItemsOfferBuySaver();

  void Add(const std::string& iap);
  void Remove(const std::string& iap);
  bool Contains(const std::string& iap) const;
  /// The first pack that the player hasn't bought. If all are bought, forgets that and returns the first; ""
  /// for an empty queue.
  std::string Next(const std::vector<std::string>& queue);

 private:
  struct SaveValue {
    std::vector<std::string> Value;
    FIELDS(SaveValue, Value)
  };
  static constexpr const char* kKey = "many.offers.buy.already";

  void Save();

  core::IDataService& _dataService = engine::Bound();
  SaveValue _lastBuy = _dataService.GetObject(kKey, SaveValue());
};

}  // namespace game::shop
