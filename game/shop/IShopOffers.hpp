// Offers for a limited time, which have a card in the shop while they last.
#pragma once

#include <string>
#include <vector>

#include "engine/container/Signal.hpp"

namespace game::shop {

/// A service that makes such offers is also bound as `IShopOffers`.
struct IShopOffers {
  struct Offer {
    std::string Product;
    int SecondsLeft = 0;
  };

  virtual ~IShopOffers() = default;
  virtual std::vector<Offer> GetOffers() const = 0;  // the newest first
};

/// Fires with each product that the shop gives to the player. Limited offers of the product are over then.
struct TimeOfferEnd : engine::Signal<std::string> {};

}  // namespace game::shop
