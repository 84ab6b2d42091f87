// Shows what the player has just received.
#pragma once

#include "game/windows/UnbuiltPopup.hpp"

namespace game::windows {

struct PurchasePopupValue {
  bool IsMoney = false;  // it is currency
  bool IsBigIcon = false;
  std::string Icon = "";
  int Quantity = 0;         // 0 shows no number
  bool IsSuperBox = false;  // it comes out of a box
  ui::Action OnCloseWindow = nullptr;
  bool IsQuest = false;
  bool IsTakeReward = false;
};

class PurchasePopupManager : public UnbuiltPopup<PurchasePopupValue> {
 public:
  using UnbuiltPopup::UnbuiltPopup;
};

}  // namespace game::windows
