// Prices of the festive shop, which is paid in glass balls, and prices of the balls.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/RecordNames.hpp"

namespace game::shop {

struct NewYearSettings {
  struct NewYearPurchaseValue {
    int AmountItem = 0;                // balls in the pack
    int AndroidCost = 0, IOSCost = 0;  // in dublons; 0 is a film
    FIELDS(NewYearPurchaseValue, AmountItem, AndroidCost, IOSCost)
  };

  core::ItemName UidItem = "NewYearBall";  // what the player pays with
  int CostButton2 = 0, CostButton3 = 0;    // balls for the garlands and for the hook
  std::vector<NewYearPurchaseValue> PurchaseNewYearCurrency;
  FIELDS(NewYearSettings, UidItem, CostButton2, CostButton3, PurchaseNewYearCurrency)
};

}  // namespace game::shop
