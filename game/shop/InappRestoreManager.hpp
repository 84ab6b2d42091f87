// A purchase can complete long after it was started, even after a restart. It then reaches whoever sells it.
#pragma once

#include <functional>

#include "engine/base/Log.hpp"
#include "engine/base/Ref.hpp"
#include "game/store/Market.hpp"

namespace game::shop {

class InappRestoreManager {
 public:
  using OnRestore = std::function<void(const store::Goods&, store::Response)>;

  /// `place` is the seller's name in the list of started purchases.
  void Listen(const std::string& /*place*/, engine::Ref<engine::Alive> /*owner*/, OnRestore /*onRestore*/) {
    engine::NotBuilt("purchases that complete late");
  }
};

}  // namespace game::shop
