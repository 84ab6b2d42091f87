// Offers a single product of the store.
#pragma once

#include "game/windows/UnbuiltPopup.hpp"

namespace game::shop {

struct OneItemOfferValue {
  std::string Item;  // an item that the store sells, or the product itself
  bool BigIcon = false;
  ui::Action OnBuy;
};

class OneItemOfferManager : public windows::UnbuiltPopup<OneItemOfferValue> {
 public:
  using UnbuiltPopup::UnbuiltPopup;
};

/// The same offer in a window of newer looks.
class OneItemOfferManager2 : public OneItemOfferManager {
 public:
  using OneItemOfferManager::OneItemOfferManager;
};

}  // namespace game::shop
