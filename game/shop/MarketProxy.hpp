// The one door to the store for windows and offers.
#pragma once

#include <functional>

#include "engine/base/Log.hpp"
#include "game/store/Market.hpp"

namespace game::shop {

class MarketProxy {
 public:
  using OnComplete = std::function<void(const store::Goods&, store::Response)>;

  /// `placement` is for the analytics. A purchase that completes only after a restart reaches whoever listens
  /// at `restorePlace`.
  void Buy(const std::string& /*uid*/, OnComplete /*onComplete*/, const std::string& /*placement*/,
           const std::string& /*restorePlace*/) {
    engine::NotBuilt("purchases");
  }
  static constexpr const char* kUnknown = "-";
  /// As the store writes it, or `kUnknown`.
  std::string Price(const std::string& /*uid*/) {
    engine::NotBuilt("prices of the store");
    return kUnknown;
  }
};

}  // namespace game::shop
