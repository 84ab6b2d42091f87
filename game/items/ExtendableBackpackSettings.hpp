// Which backpacks there are, and how the player's inventory and chests grow.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/RecordNames.hpp"

namespace game::items {

struct BackpackVariants {
  static constexpr int MAX_SIZE = 15;

  std::string Uid;         // of the backpack's storage
  core::ItemName ItemUid;  // the item that is worn
  int Size = 0;            // in cells, up to MAX_SIZE
  FIELDS(BackpackVariants, Uid, ItemUid, Size)
};

/// What more room costs, in rising order of size.
struct StorageModel {
  struct Level {
    int Size = 0;   // in cells
    int Cost = 0;   // in the premium currency
    int Video = 3;  // how many films pay for it instead
    FIELDS(Level, Size, Cost, Video)
  };

  std::string Uid;  // "Backpack", "Chest"
  std::vector<Level> Levels;
  FIELDS(StorageModel, Uid, Levels)

  /// The index of the first level that is bigger than `size`, or the number of levels when none is.
  int CurrentLevel(int size) const;
  int NextSize(int size) const;  // 0 when nothing is bigger
  const Level& Next(int size) const { return Levels.at(CurrentLevel(size)); }
  int StartSize() const { return Levels.front().Size; }
  int MaxSize() const { return Levels.back().Size; }
  int Maxlevel() const { return static_cast<int>(Levels.size()); }
};

class ExtendableBackpackSettings {
 public:
  const std::vector<BackpackVariants>& GetVariants() const { return _backpackVariants; }
  int GetSizeBackpackForItem(const std::string& item) const;   // 0 when the item is no backpack
  const StorageModel& GetModel(const std::string& uid) const;  // an unknown one is an error

  int ExtendStorageMaxSize = 5;

 private:
  std::vector<BackpackVariants> _backpackVariants;
  std::vector<StorageModel> _models;
  FIELDS(ExtendableBackpackSettings, ExtendStorageMaxSize, _backpackVariants, _models)
};

}  // namespace game::items
