// Where the player wears and holds things.
#pragma once

#include <algorithm>

#include "game/items/Items.hpp"

namespace game::items {

/// The first two slots of the belt are the hands.
struct BeltSlot {
  static constexpr int kSecondHand = 1, kBackpack = 2, kClosed = 3;
};

inline bool IsForHand(const Item& item) {
  return item.Kind == ThingClass::Tools || item.Kind == ThingClass::Weapon ||
         item.Kind == ThingClass::LongrangedWeapon;
}

/// The item's index in the equipment; -1 when it is no piece of clothing.
inline int EquipmentSlotOf(const Item& item) {
  constexpr ThingClass kClothes[] = {ThingClass::Hat, ThingClass::Cape, ThingClass::Pants, ThingClass::Boots};
  const auto slot = std::find(std::begin(kClothes), std::end(kClothes), item.Kind);
  return slot == std::end(kClothes) ? -1 : static_cast<int>(slot - std::begin(kClothes));
}

}  // namespace game::items
