// Offers that an event of the game starts, each for some days, such as food for a trip to an island with
// animals. They run by the device's clock, but end with the player's life.
#pragma once

#include <set>

#include "game/core/RecordNames.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/shop/IShopOffers.hpp"
#include "game/shop/ModernShopCellView.hpp"
#include "game/shop/ModernShopManager.hpp"
#include "game/shop/OfferProxy.hpp"
#include "game/shop/OfferQueue.hpp"

namespace game::shop {

enum class TimeOfferType {
  Once,       // if it ends unbought, the offer doesn't come again
  EveryEvent  // comes again at each `StartEvent`
};
NAMES(TimeOfferType, Once, EveryEvent)

struct TimeOffer {
  core::ProductName ShopUid;
  int Duration = 0;  // in minutes
  std::string StartEvent;
  TimeOfferType Type = TimeOfferType::Once;
  bool IsShowWindowEveryTime = false;  // at each `StartEvent`, even if the offer runs or is over
  std::string Icon, AbTestIcon;        // AbTestIcon: for players who have the new windows on trial
  core::Ticks ActivateTime = 0;        // in local time
  bool IsWindowDue = false;            // the offer's window has yet to open
  FIELDS(TimeOffer, ShopUid, Duration, StartEvent, Type, IsShowWindowEveryTime, Icon, AbTestIcon,
         ActivateTime, IsWindowDue)

  int SecondsLeft() const;
};

class TimeOffersData {
 public:
  const std::vector<TimeOffer>& Get() const { return _data; }

 private:
  std::vector<TimeOffer> _data;
  FIELDS(TimeOffersData, _data)
};

class TimeOffersManager : public IShopOffers, public engine::ITickable {
 public:
  TimeOffersManager();

  std::vector<Offer> GetOffers() const override;
  /// Null when no offer runs.
  const TimeOffer* GetNewest() const;
  /// Called when a new life begins.
  void DeleteAllOffers();
  void Tick() override;

 private:
  struct ActiveOffers {
    std::vector<TimeOffer> Offers;
    FIELDS(ActiveOffers, Offers)
  };

  void Load();
  void Save();
  void OnEvent(const std::string& key, int);
  void OnBought(const std::string& product);
  void Announce(const std::string& product);
  void Present(const std::string& product);
  TimeOffer* Find(const std::string& product);
  /// Whether the offer hasn't ended, and the player can buy and use the product.
  bool IsRunning(const TimeOffer& offer) const;

  const TimeOffersData& _data = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  core::IDataService& _storage = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  OfferQueue& _queue = engine::Bound();
  const ManyItemsOfferBuySaver& _bought = engine::Bound();
  const MarketProxy& _market = engine::Bound();
  const ModernShopManager& _shop = engine::Bound();
  const save::GameDataSaver& _gameData = engine::Bound();
  const analytics::AbTestManager& _trials = engine::Bound();
  std::vector<TimeOffer> _offers;  // the newest last
  std::set<std::string> _begun;    // products whose offers began in this scene
  std::int64_t _second = 0;        // of the last check whether offers are over
};

class TimeOfferWindowManager : public ui::AbstractWindowManager<OfferView>,
                               public ui::IPopUp,
                               public ui::IPausesTime,
                               public ui::IOpen<TimeOffer>,
                               public engine::ITickable {
 public:
  void Open(TimeOffer offer) override;
  void Listen() override;
  void Unlisten() override;
  void Tick() override;

 private:
  void Leave();
  void Buy();

  const ModernShopHelper& _helper = engine::Bound();
  ModernShopManager& _shop = engine::Bound();
  OfferProxy& _offers = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  TimeOffer _offer;
  bool _isOnTop = false;
};

}  // namespace game::shop
