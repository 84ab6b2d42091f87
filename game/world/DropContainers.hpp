// What lies in boxes, nets and dead enemies, and how often: a row for each kind, and every draw made from it.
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

    /// What the player's level may find; all of them when it may find none.
    Entries Open() const;
    /// What one box holds.
    Entries GetEntries() const;
    /// At most so many of them, each thing once, and one of each kind of clothes and arms.
    static Entries SelectEntries(Entries items, int attempts);
  };
  struct DoubleBottom {
    std::string DoubleBottomContainerUid;  // whose contents fill it; "": it stays empty
    core::ItemName ItemToOpen;
    int ItemToOpenCount = 0;  // 0: there is none
    FIELDS(DoubleBottom, DoubleBottomContainerUid, ItemToOpen, ItemToOpenCount)
  };

  std::string Uid;
  bool IsAnimation = false;  // opening it takes a while
  Contents Content;
  std::string Icon;
  TypeDropContainers TypeDropContainer = TypeDropContainers::Standart;
  std::string Name;                  // the key of its text; "": that of an enemy called like the row
  Contents AddContent;               // instead, for whoever picks the lock
  std::vector<std::string> Prefabs;  // templates that can stand for it
  int ReadyTime = 0;                 // seconds until a sea chest is full
  DoubleBottom AddDrop;
  int ProbalityMainPrize = 0;  // percent, for the second prize of a strongbox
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

  /// What could not be read, such as an item that is no more, is no prize. A row with nothing to draw is
  /// named in the log.
  void AfterLoad();

  // The log tells of what is unknown.
  const DropContainerModel& Get(const std::string& uid) const;                   // else the first row
  const DropContainerModel& Get(const DropContainerComponent& component) const;  // else "Open"
  const DropContainerModel& Get(TypeDropContainers type) const;                  // else "Open"

  /// One thing, which may be "Nothing"; none of an empty row.
  std::optional<ItemWithQuantity> GetRandomPizeFromContainer(const std::string& uid) const;
  /// As many as the row has at least; the same may come twice.
  Prizes GetRandomPrizesFromContainer(const std::string& uid) const;
  /// So many of those that come at most that often; filled up with repetitions.
  Prizes GetRarePrizesFromContainerChance(const std::string& uid, int requiredPrizes, int maxChance) const;
  /// The rarest ones, and after every third look the next ones.
  Prizes GetRarePrizesFromContainer(const std::string& uid, int requiredPrizes, int browsingCount) const;
  Prizes GetAllPrizes(const std::string& uid) const;
  /// The first of that group, or none.
  const items::ItemEntry* GetItemFromGroupInContainer(const std::string& uid, items::ThingGroup group) const;

 private:
  const DropContainerModel* Find(const std::string& uid) const;

  std::vector<DropContainerModel> _containers;
  FIELDS(DropContainers, _containers)
};

/// Draws for sea chests: one thing of each of four groups.
class DropGroupManager {
 public:
  struct MinMax {
    int Min = INT_MAX, Max = 0;  // as they stand when the row has nothing of the group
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
