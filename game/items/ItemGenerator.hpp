// What drifts on the ocean, lies on islands and floats up in chests: the kinds, how often each comes, and
// what is in it.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "engine/base/Lasting.hpp"
#include "game/core/RecordNames.hpp"

namespace game::items {

enum class TypeGeneratedItems { Floating, Island, Special, Special2, Strange };
NAMES(TypeGeneratedItems, Floating, Island, Special, Special2, Strange)

/// An item with its chance, and the least and the most of it. Tables write this as "Nails:28:3:6", or as
/// "Nails:28:3:6:false:2" for an item from level 2 on.
struct ItemEntry {
  core::ItemName Name;
  float Chance = 1;
  int Min = 0, Max = 0;
  bool IsSpecial = false;  // starts something instead of going into the inventory
  int FromLevel = 1;
  FIELDS(ItemEntry, Name, Chance, Min, Max, IsSpecial, FromLevel)

  int Count() const;  // drawn anew each time
  int ChanceInt() const;
  bool IsOpen() const { return FromLevel <= PlayerLevel; }

  static inline engine::Lasting<int> PlayerLevel{1000};  // by default everything is open
};
void ReadValue(engine::JsonReader& reader, ItemEntry& entry);

struct IPickable {
  virtual ~IPickable() = default;
  virtual const std::string& Uid() const = 0;
  virtual TypeGeneratedItems Type() const = 0;
  /// What the player gets for picking the thing up.
  virtual std::vector<const ItemEntry*> GetEntries() const = 0;
};

/// Holds the same things every time.
class Pickable : public IPickable {
 public:
  const std::string& Uid() const override { return Name; }
  TypeGeneratedItems Type() const override { return Kind; }
  std::vector<const ItemEntry*> GetEntries() const override;

 private:
  std::string Name;
  TypeGeneratedItems Kind = TypeGeneratedItems::Strange;
  std::vector<ItemEntry> Items;
  FIELDS(Pickable, Name, Kind, Items)
};

struct Pickables {
  std::vector<Pickable> List;
  FIELDS(Pickables, List)

  const Pickable* Get(const std::string& uid) const;
};

/// Holds some of its entries, drawn by their chances.
class PickableRandom : public IPickable {
 public:
  const std::string& Uid() const override { return Id; }
  TypeGeneratedItems Type() const override { return TypePickable; }
  std::vector<const ItemEntry*> GetEntries() const override;
  bool IsOpen() const;  // whether anything in it is for the player's level

  std::string Id;
  TypeGeneratedItems TypePickable = TypeGeneratedItems::Floating;
  int MinCommon = 1, MaxCommon = 1;  // how many different things this kind holds
  float ChanceToSpawn = 1;           // against others of its type; below 0 only `GetUnique` draws it
  std::vector<ItemEntry> Items;
  FIELDS(PickableRandom, Id, TypePickable, MinCommon, MaxCommon, ChanceToSpawn, Items)
};

class ItemGenerator {
 public:
  /// Sorts the kinds by where they are found.
  void Initialize();

  /// Null, and a line in the log, for an unknown kind.
  const PickableRandom* Get(const std::string& uid) const;
  const PickableRandom* GetPickableForIsland(const std::string& uid) const;
  std::vector<std::string> GetPickableUids() const;  // of the ocean

  // What comes next on the ocean; null when there is nothing to choose from.
  const PickableRandom* Get() const;
  const PickableRandom* GetUnique() const;
  /// Returns the kind `item` three times, then a kind by chance four times, and so on.
  const PickableRandom* GetForLesson(const std::string& item);
  /// A kind with three or more possible items, if there is one. For things that pass far away.
  const PickableRandom* GetForNotMining() const;

  /// The kind of a special chest; "" when there is none of this type.
  std::string GetRandomSpecial(TypeGeneratedItems type) const;

 private:
  using Kinds = std::vector<const PickableRandom*>;
  static const PickableRandom* Single(const Kinds& kinds, const std::string& uid);
  Kinds OfType(TypeGeneratedItems type) const;

  std::vector<PickableRandom> Generators;
  Kinds _generatorsAvailable, _forIslands;
  int _lessonCount = 0;
  FIELDS(ItemGenerator, Generators)
};

}  // namespace game::items
