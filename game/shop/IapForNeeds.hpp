// Which product helps a player who lacks something. Each answer is a uid, or "" when nothing fits.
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
    std::vector<core::ProductName> Queue;  // they take turns
    FIELDS(ManyBaseOffers, Queue)
  };

  int AndroidOneItemIapsFrequency = 5;    // every so many times that something is missing one is offered
  int IosOneItemIapsFrequency = 1;        // the same on other phones, and
  int LogIapsFrequency = 5;               // for logs; the game asks for neither
  std::vector<core::ProductName> _iaps;   // for whoever lacks any of what is inside
  std::vector<ManyBaseOffers> _baseIaps;  // for whoever lacks nothing but what is inside
  std::vector<core::ProductName> _oneItemIaps;  // a single thing
  std::vector<IapConformity> _thingIaps;        // a thing for whoever wants to make it
  FIELDS(IapTable, AndroidOneItemIapsFrequency, IosOneItemIapsFrequency, LogIapsFrequency, _iaps, _baseIaps,
         _oneItemIaps, _thingIaps)
};

class IapForNeeds {
 public:
  using Ingredients = std::vector<core::Ingredient>;

  IapForNeeds();  // names the products that nobody sells, and goes on without them

  int OneItemIapsFrequency() const { return _table.AndroidOneItemIapsFrequency; }
  std::string GetIap(const Ingredients& missing) const;
  /// All of one queue; nothing when none fits.
  std::vector<std::string> GetIapForMultipleItems(const Ingredients& missing) const;
  std::string GetIapForOneItem(const core::ThingType& thing) const;
  /// Others that hold it among more are for those who want that.
  std::string GetIapForThing(const core::ThingType& thing) const;

 private:
  bool Holds(const std::string& iap, const core::ThingType& thing) const;

  const store::IAPsDataBase& _products = engine::Bound();
  IapTable _table;
};

}  // namespace game::shop
