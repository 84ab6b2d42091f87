// What is for sale, for money, for dublons or for a film. Its texts are called like "Product.insight.Name".
#pragma once

#include "engine/base/Names.hpp"
#include "game/core/Ingredient.hpp"

namespace game::store {

enum class IAPsType { Purchase, Video, ResourcesFree, SuperBox, LootBox, Lockpicks, ExpBuy };
NAMES(IAPsType, Purchase, Video, ResourcesFree, SuperBox, LootBox, Lockpicks, ExpBuy)

struct IAPItem {
  std::string Uid;
  IAPsType Type = IAPsType::Purchase;
  std::string Icon;
  float Price = 0;           // in dollars; the store tells its own
  int CostDublon = 0;        // 0: not for dublons
  bool IsConsumable = true;  // can be bought again
  std::vector<core::Ingredient> Rewards;
  FIELDS(IAPItem, Uid, Type, Icon, Price, CostDublon, IsConsumable, Rewards)
};

struct IAPsDataBase {
  std::vector<IAPItem> List;
  FIELDS(IAPsDataBase, List)

  /// None for an unknown uid.
  const IAPItem* Get(const std::string& uid) const {
    for (const IAPItem& item : List)
      if (item.Uid == uid) return &item;
    return nullptr;
  }
};

}  // namespace game::store
