// The table of loot, such as that of boxes and dead enemies, and the ways to draw from its rows.
#pragma once

#include "game/core/RecordNames.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/items/Items.hpp"

namespace game::world {

class DropContainerComponent;

/// How a box opens.
enum class TypeDropContainers {
  Standart,
  Close,  // locked
  ArmyBox,
  Main,
  Enemy,
  Record1,  // with a page of the diary
  Record2,
  DublonChest,
  BlackHole,  // takes and never gives
  Additional
};
NAMES(TypeDropContainers, Standart, Close, ArmyBox, Main, Enemy, Record1, Record2, DublonChest, BlackHole,
      Additional)

inline bool IsRecord(TypeDropContainers type) {
  return type == TypeDropContainers::Record1 || type == TypeDropContainers::Record2;
}

struct DropContainerModel {
  using Entries = std::vector<items::ItemEntry>;

  struct Contents {
    int MinCommon = 1, MaxCommon = 1;  // different things in one box
    Entries Items;                     // "Nothing" is a miss
    FIELDS(Contents, MinCommon, MaxCommon, Items)

    /// The entries that are open at the player's level, or all entries when none is open.
    Entries Open() const;
    /// Draws the contents of one box.
    Entries GetEntries() const;
    /// Draws at most `attempts` entries: no item twice, and only one weapon, one hat and the like.
    static Entries SelectEntries(Entries items, int attempts);
  };
  struct DoubleBottom {
    std::string DoubleBottomContainerUid;  // the row that fills the second compartment, or ""
    core::ItemName ItemToOpen;
    int ItemToOpenCount = 0;  // 0: the box has no second compartment
    FIELDS(DoubleBottom, DoubleBottomContainerUid, ItemToOpen, ItemToOpenCount)
  };

  std::string Uid;
  bool IsAnimation = false;  // opening the box takes a while
  Contents Content;
  std::string Icon;
  TypeDropContainers TypeDropContainer = TypeDropContainers::Standart;
  std::string Name;                  // key of the box's name; "": a key such as "Enemy.CrabDrop"
  Contents AddContent;               // in place of `Content` for players who pick the lock
  std::vector<std::string> Prefabs;  // templates of the box, of which one is drawn
  int ReadyTime = 0;                 // seconds until a sea chest can be opened
  DoubleBottom AddDrop;
  int ProbalityMainPrize = 0;  // chance in percent that a strongbox's second prize is its dearest item
  FIELDS(DropContainerModel, Uid, IsAnimation, Content, Icon, TypeDropContainer, Name, AddContent, Prefabs,
         ReadyTime, AddDrop, ProbalityMainPrize)
};

class DropContainers {
 public:
  struct ItemWithQuantity {
    std::string Item;
    int Quantity = 0;
  };
  using Prizes = std::vector<ItemWithQuantity>;

  /// Removes entries that couldn't be read, such as items that don't exist any more. The log names rows with
  /// too little to draw.
  void AfterLoad();

  // For an unknown row the log has a line, and the row named here takes its place.
  const DropContainerModel& Get(const std::string& uid) const;                   // the first row
  const DropContainerModel& Get(const DropContainerComponent& component) const;  // "Open"
  const DropContainerModel& Get(TypeDropContainers type) const;                  // "Open"

  /// Draws one item, which may be "Nothing". None when the row is empty.
  std::optional<ItemWithQuantity> GetRandomPizeFromContainer(const std::string& uid) const;
  /// Draws `MinCommon` items, which may repeat.
  Prizes GetRandomPrizesFromContainer(const std::string& uid) const;
  /// Draws among the items with a chance of at most `maxChance`. If there are too few items, some repeat.
  Prizes GetRarePrizesFromContainerChance(const std::string& uid, int requiredPrizes, int maxChance) const;
  /// The rarest items and the next rarest by turns, for three looks each. `browsingCount` counts the looks.
  Prizes GetRarePrizesFromContainer(const std::string& uid, int requiredPrizes, int browsingCount) const;
  Prizes GetAllPrizes(const std::string& uid) const;
  /// The first entry of that group for the player's level, or null.
  const items::ItemEntry* GetItemFromGroupInContainer(const std::string& uid, items::ThingGroup group) const;

 private:
  const DropContainerModel* Find(const std::string& uid) const;

  std::vector<DropContainerModel> _containers;
  FIELDS(DropContainers, _containers)
};

/// Draws the contents of sea chests: one item of each of four groups.
class DropGroupManager {
 public:
  struct MinMax {
    int Min = INT_MAX, Max = 0;  // stays so when the row has nothing of the group
  };

  static DropContainerModel::Entries GetRandomDrop(const DropContainerModel& row);

  static MinMax ScoreOrdinary(const DropContainerModel& row) { return FindMinMax(row, IsOrdinary); }
  static MinMax ScoreRare(const DropContainerModel& row) { return FindMinMax(row, IsRare); }
  static MinMax ScoreConsumable(const DropContainerModel& row) { return FindMinMax(row, IsConsumable); }
  static MinMax ScoreDublon(const DropContainerModel& row) { return FindMinMax(row, IsDublon); }

  static bool IsOrdinary(const std::string& item);
  static bool IsRare(const std::string& item);
  static bool IsConsumable(const std::string& item);
  static bool IsDublon(const std::string& item) { return item == "Dublon"; }

 private:
  static MinMax FindMinMax(const DropContainerModel& row, bool (*isOfGroup)(const std::string&));
};

}  // namespace game::world
