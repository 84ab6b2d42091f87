// What is for sale, for money, for dublons or for a film: the catalogue, and what the store is told of it.
#pragma once

#include <algorithm>

#include "engine/base/Names.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/Ingredient.hpp"

namespace game::store {

enum class IAPsType {
  Purchase,
  Video,
  DublonsFree,
  Appwall,
  ResourcesFree,
  SuperBox,
  Subscription,
  LootBox,
  FundedBox,
  Lockpicks,
  ResourceCategory,
  ExpBuy,
  StartOffer,
  ThingOffer
};
NAMES(IAPsType, Purchase, Video, DublonsFree, Appwall, ResourcesFree, SuperBox, Subscription, LootBox,
      FundedBox, Lockpicks, ResourceCategory, ExpBuy, StartOffer, ThingOffer)

/// So many of an item, as a reward or a price.
using Valuable = core::Ingredient;

/// A table of records that have a `Uid`.
template <class T>
class MerchantArray {
 public:
  const T* Get(const std::string& uid) const {
    const auto found = std::ranges::find(_list, uid, &T::Uid);
    return found == _list.end() ? nullptr : &*found;
  }
  int IndexOf(const std::string& uid) const {
    const T* const found = Get(uid);
    return found ? static_cast<int>(found - _list.data()) : -1;
  }
  std::vector<std::string> Uids() const {
    std::vector<std::string> uids;
    for (const T& each : _list) uids.push_back(each.Uid);
    return uids;
  }
  const std::vector<T>& All() const { return _list; }
  void SetValues(std::vector<T> list) { _list = std::move(list); }

 protected:
  std::vector<T> _list;
};

struct IAPItem {
  std::string Uid;
  IAPsType Type = IAPsType::Purchase;
  std::string Icon_id, name_lang_key, Text;  // the last two name texts
  std::string android_product_id;            // in the store; "" for what no money buys
  float inapp_cost = 0, old_cost = 0;        // in dollars, or in films; the older one is shown struck through
  int CostDublon = 0;                        // 0: not for dublons
  bool consumable = true;                    // can be bought again
  std::vector<Valuable> Rewards;
  float _price = 0;  // in dollars; the store tells its own
  FIELDS(IAPItem, Uid, Type, Icon_id, name_lang_key, Text, android_product_id, inapp_cost, old_cost,
         CostDublon, consumable, Rewards, _price)
};
void ReadValue(engine::Reader& reader, IAPItem& product);

struct IAPsDataBase {
  std::vector<IAPItem> List;
  FIELDS(IAPsDataBase, List)

  const std::vector<IAPItem>& GetAll() const { return List; }
  /// None for an unknown uid.
  const IAPItem* Get(const std::string& uid) const {
    const auto found = std::ranges::find(List, uid, &IAPItem::Uid);
    return found == List.end() ? nullptr : &*found;
  }
  bool CheckUid(const std::string& uid) const { return Get(uid); }
  int GetIndex(const std::string& uid) const;  // -1 for an unknown one, with a line in the log
  /// All packs of one kind of box, such as "SailorBox.5".
  std::vector<const IAPItem*> GetLootBoxes(const std::string& uid) const;
};

/// What real money buys.
struct Goods {
  std::string Uid;
  bool Consumable = true;
  float Price = 0;  // in dollars, while the store has told no price of its own
  std::vector<Valuable> Reward;
};

struct GoodsDataBase : MerchantArray<Goods> {
  GoodsDataBase();
};

/// How the stores call a product.
struct MarketUid {
  std::string Uid;
  std::string PlatformUid;  // in the store of this platform
  float Price = 0;
};

struct MarketUidsDataBase : MerchantArray<MarketUid> {
  MarketUidsDataBase();
  const MarketUid* ByProduct(const std::string& platformUid) const;
};

}  // namespace game::store
