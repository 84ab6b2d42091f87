// Finds products for a player who lacks something. They are given by their uids; "" means that none fits.
#pragma once

#include "game/core/RecordNames.hpp"
#include "game/store/Products.hpp"

namespace game::shop {

struct IapTable {
  struct IapConformity {
    core::ItemName Item;
    core::ProductName Iap;
    FIELDS(IapConformity, Item, Iap)
  };
  struct ManyBaseOffers {
    std::vector<core::ProductName> Queue;  // packs that take turns
    FIELDS(ManyBaseOffers, Queue)
  };

  int AndroidOneItemIapsFrequency = 5;    // 5: a pack is offered every fifth time that something is missing
  int IosOneItemIapsFrequency = 1;        // not used
  int LogIapsFrequency = 5;               // not used
  std::vector<core::ProductName> _iaps;   // offered when any of their things is missing
  std::vector<ManyBaseOffers> _baseIaps;  // offered when the first pack has all that is missing
  std::vector<core::ProductName> _oneItemIaps;  // offered when a single thing is missing
  std::vector<IapConformity> _thingIaps;        // the finished thing, offered when its parts are missing
  FIELDS(IapTable, AndroidOneItemIapsFrequency, IosOneItemIapsFrequency, LogIapsFrequency, _iaps, _baseIaps,
         _oneItemIaps, _thingIaps)
};

class IapForNeeds {
 public:
  using Ingredients = std::vector<core::Ingredient>;

  IapForNeeds();  // leaves out products that the shop doesn't know

  int OneItemIapsFrequency() const { return _table.AndroidOneItemIapsFrequency; }
  std::string GetIap(const Ingredients& missing) const;
  /// A whole queue of packs that take turns; empty when none fits.
  std::vector<std::string> GetIapForMultipleItems(const Ingredients& missing) const;
  std::string GetIapForOneItem(const core::ThingType& thing) const;
  /// The product that the table names for `thing`, else the first thing offer that begins with `thing`.
  std::string GetIapForThing(const core::ThingType& thing) const;

 private:
  bool Holds(const std::string& iap, const core::ThingType& thing) const;

  const store::IAPsDataBase& _products = engine::Bound();
  IapTable _table;
};

}  // namespace game::shop
