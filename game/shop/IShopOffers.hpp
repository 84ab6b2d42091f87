// Offers that end have a card in the shop for as long as they last.
#pragma once

#include <string>
#include <vector>

#include "engine/container/Signal.hpp"

namespace game::shop {

/// Whoever has some binds itself also as this.
struct IShopOffers {
  struct Offer {
    std::string Product;
    int SecondsLeft = 0;
  };

  virtual ~IShopOffers() = default;
  virtual std::vector<Offer> GetOffers() const = 0;  // the newest first
};

/// The player has got this product, whoever sold it: its offer is over.
struct TimeOfferEnd : engine::Signal<std::string> {};

}  // namespace game::shop
