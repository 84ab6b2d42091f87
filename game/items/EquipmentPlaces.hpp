// Where the player wears and holds things.
#pragma once

#include <algorithm>

#include "game/items/Items.hpp"

namespace game::items {

/// The first two places of the belt are the hands.
struct BeltPlace {
  static constexpr int kSecondHand = 1, kBackpack = 2, kClosed = 3;
};

inline bool IsForHand(const Item& item) {
  return item.Kind == ThingClass::Tools || item.Kind == ThingClass::Weapon ||
         item.Kind == ThingClass::LongrangedWeapon;
}

/// The item's index in the equipment; -1 when it is no piece of clothing.
inline int ClothesPlace(const Item& item) {
  constexpr ThingClass kClothes[] = {ThingClass::Hat, ThingClass::Cape, ThingClass::Pants, ThingClass::Boots};
  const auto place = std::find(std::begin(kClothes), std::end(kClothes), item.Kind);
  return place == std::end(kClothes) ? -1 : static_cast<int>(place - std::begin(kClothes));
}

}  // namespace game::items
