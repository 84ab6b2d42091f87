// All products, for money, for dublons or for a film, and what the platform's store has to know of them.
#pragma once

#include <algorithm>

#include "engine/base/EnumNames.hpp"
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

/// An item and its amount, as a reward or a price.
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
  std::string Icon_id, name_lang_key, Text;  // the last two are keys of texts
  std::string android_product_id;            // id in the store; "" for what isn't sold for money
  float inapp_cost = 0, old_cost = 0;        // in dollars or films; `old_cost` is shown struck through
  int CostDublon = 0;                        // 0: not for dublons
  bool consumable = true;                    // can be bought again
  std::vector<Valuable> Rewards;
  float _price = 0;  // in dollars, while the store has told no price of its own
  FIELDS(IAPItem, Uid, Type, Icon_id, name_lang_key, Text, android_product_id, inapp_cost, old_cost,
         CostDublon, consumable, Rewards, _price)
};
void ReadValue(engine::JsonReader& reader, IAPItem& product);

struct IAPsDataBase {
  std::vector<IAPItem> List;
  FIELDS(IAPsDataBase, List)

  const std::vector<IAPItem>& GetAll() const { return List; }
  /// Null for an unknown uid.
  const IAPItem* Get(const std::string& uid) const {
    const auto found = std::ranges::find(List, uid, &IAPItem::Uid);
    return found == List.end() ? nullptr : &*found;
  }
  bool CheckUid(const std::string& uid) const { return Get(uid); }
  int GetIndex(const std::string& uid) const;  // logs an error and returns -1 for an unknown uid
  /// All packs with the same kind of box as the pack `uid`, such as "SailorBox.5".
  std::vector<const IAPItem*> GetLootBoxes(const std::string& uid) const;
};

/// What a product gives. It is for sale for real money if it has a price and a `MarketUid`.
struct Goods {
  std::string Uid;
  bool Consumable = true;
  float Price = 0;  // in dollars, while the store has told no price of its own
  std::vector<Valuable> Reward;
};

struct GoodsDataBase : MerchantArray<Goods> {
  GoodsDataBase();
};

/// The id of a product in the platform's store.
struct MarketUid {
  std::string Uid;
  std::string PlatformUid;  // the id in the store
  float Price = 0;
};

struct MarketUidsDataBase : MerchantArray<MarketUid> {
  MarketUidsDataBase();
  const MarketUid* ByProduct(const std::string& platformUid) const;
};

}  // namespace game::store
