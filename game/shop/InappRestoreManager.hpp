// A purchase can complete long after it was started, even after a restart. It then reaches whoever sells it.
#pragma once

#include <functional>
#include <map>

#include "engine/base/Ref.hpp"
#include "game/store/Market.hpp"

namespace game::shop {

class InappRestoreManager {
 public:
  using OnRestore = std::function<void(const store::Goods&, store::Response)>;

  /// `place` is the seller's name in the list of started purchases.
  void Listen(const std::string& place, engine::Ref<engine::Alive> owner, OnRestore onRestore) {
    _sellers[place] = {std::move(owner), std::move(onRestore)};
  }
  /// What nobody here has sold is given by the shop. False when the scene has none.
  bool Restore(const std::string& place, const store::Goods& goods, store::Response response) const {
    auto seller = _sellers.find(place);
    if (seller == _sellers.end()) seller = _sellers.find(kShop);
    if (seller == _sellers.end() || !seller->second.Owner) return false;
    seller->second.OnRestore(goods, response);
    return true;
  }

  static constexpr const char* kShop = "ModernShopWindow";

 private:
  struct Seller {
    engine::Ref<engine::Alive> Owner;
    InappRestoreManager::OnRestore OnRestore;
  };
  std::map<std::string, Seller> _sellers;
};

}  // namespace game::shop
