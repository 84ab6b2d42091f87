// Packs that are for sale.
#pragma once

#include "game/core/Ingredient.hpp"

namespace game::store {

struct IAPItem {
  std::string Uid;
  int CostDublon = 0;  // 0: for real money only
  std::vector<core::Ingredient> Rewards;
  FIELDS(IAPItem, Uid, CostDublon, Rewards)
};

struct IAPsDataBase {
  std::vector<IAPItem> List;
  FIELDS(IAPsDataBase, List)
};

}  // namespace game::store
