// Items as other records name them.
#pragma once

#include <string>

#include "game/core/RecordNames.hpp"

namespace game::items {
struct Item;
}

namespace game::core {

/// Which item; written as its uid alone. "None" is no item at all.
struct ThingType {
  ItemName Uid;

  bool operator==(const ThingType&) const = default;
  bool Is(const std::string& uid) const { return Uid == uid; }
  bool IsNone() const { return Uid.empty() || Uid == "None"; }
};
inline void ReadValue(engine::JsonReader& reader, ThingType& thing) { reader.Value(thing.Uid); }
inline void WriteValue(engine::JsonWriter& writer, ThingType& thing) { writer.Put(thing.Uid); }

/// An item and how many. Tables write it as "Log", "Log:2", or "Axe:1:20" with the durability that is left.
struct Ingredient {
  ThingType Thing;
  const items::Item* Item = nullptr;  // the item's record, looked up by the ingredient's owner
  int Amount = 0;
  int Durability = 0;  // the durability that is left; 0 stands for new
  FIELDS(Ingredient, Thing, Amount, Durability)
};
void ReadValue(engine::JsonReader& reader, Ingredient& ingredient);

}  // namespace game::core
