// What stands and lives on each island, a row for every one of them in the tables "islands", "island-enemies"
// and "island-loot".
#pragma once

#include <algorithm>

#include "game/core/MathUtils.hpp"
#include "game/core/RecordNames.hpp"
#include "game/world/IslandModel.hpp"

namespace game::world {

/// What the player has to have before sailing to an island.
struct Requirement {
  core::ItemName Uid;
  int Count = 1;
  bool Constructions = false;  // the item has to stand on the dove
  FIELDS(Requirement, Uid, Count, Constructions)
};

enum class IconScale { Normal, Large };
NAMES(IconScale, Normal, Large)

struct IslandRow {
  int Island = 0;
  IslandTypes Type = IslandTypes::Sandbank;
  // The island's mark over the sea: an icon, and the plate behind it.
  std::string Icon = "map_marter_modern_06", Marker = "map_marter_modern_04";
  IconScale Scale = IconScale::Normal;
  int MaxEnemy = 0, MaxTrash = 0;
  int TimeLive = 0;  // minutes until all that was used up comes back
  int NeedPlayerLevel = 0;
  std::vector<Requirement> Requirements;
  bool IsSoon = false;    // closed, though the map shows it already
  std::string NeedQuest;  // a quest that has to begin first
  FIELDS(IslandRow, Island, Type, Icon, Marker, Scale, MaxEnemy, MaxTrash, TimeLive, NeedPlayerLevel,
         Requirements, IsSoon, NeedQuest)
};

class Islands {
 public:
  /// An island without a row requires nothing and holds nothing. The log has a line about it.
  const IslandRow& Get(const core::Index& island) const;
  bool Contains(int island) const { return std::ranges::count(_islands, island, &IslandRow::Island) > 0; }

 private:
  std::vector<IslandRow> _islands;
  FIELDS(Islands, _islands)
};

struct EnemyOnIsland {
  core::EnemyName Uid;
  int Level = 1;
  int Min = 1, Max = 1;  // how many of this kind
  int Chance = 1;        // weight against the other kinds
  FIELDS(EnemyOnIsland, Uid, Level, Min, Max, Chance)
};

class EnemiesOnIslands {
 public:
  /// Draws some kinds of enemies, and a number of enemies for each.
  std::vector<enemies::EnemyIndex> GetEnemies(const core::Index& island) const;
  /// The kinds of enemies that may be on the island.
  std::vector<enemies::EnemyIndex> GetKinds(const core::Index& island) const;

 private:
  struct EnemiesOnIsland {
    int Island = 0;
    int Min = 0, Max = 0;  // how many kinds are drawn
    std::vector<EnemyOnIsland> Enemies;
    FIELDS(EnemiesOnIsland, Island, Min, Max, Enemies)
  };

  std::vector<EnemiesOnIsland> _eoi;
  FIELDS(EnemiesOnIslands, _eoi)
};

class IslandDropData {
 public:
  // An island without a row uses the first row, with a line in the log.
  /// The uids of the boxes, in the order in which they take their places.
  const std::vector<std::string>& GetDropContainers(const core::Index& island) const {
    return Get(island).DropContainers;
  }
  /// How many of the template's plants of a kind such as "Tree" the island keeps.
  int GetMaxResByType(const core::Index& island, const std::string& type) const;

 private:
  struct EnvieronmentRes {
    std::string ResType;
    int ResAmount = 0;
    FIELDS(EnvieronmentRes, ResType, ResAmount)
  };
  struct IslandDropModel {
    int Island = 0;
    std::vector<EnvieronmentRes> Res;
    std::vector<std::string> DropContainers;
    FIELDS(IslandDropModel, Island, Res, DropContainers)
  };

  const IslandDropModel& Get(const core::Index& island) const;

  std::vector<IslandDropModel> _list;
  FIELDS(IslandDropData, _list)
};

/// The trash that can lie about on islands.
class Trashes {
 public:
  /// Draws at most `places` pieces of trash, each at a place of its own.
  std::vector<TrashForIsland> Scatter(int places) const;

 private:
  struct Trash {
    std::string Uid;
    int Probability = 1;
    FIELDS(Trash, Uid, Probability)
  };

  std::vector<Trash> _trashes;
  FIELDS(Trashes, _trashes)
};

}  // namespace game::world
