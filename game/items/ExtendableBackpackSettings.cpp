#include "game/items/ExtendableBackpackSettings.hpp"

#include <algorithm>
#include <stdexcept>

namespace game::items {

int StorageModel::CurrentLevel(int size) const {
  const auto bigger =
      std::find_if(Levels.begin(), Levels.end(), [=](const Level& level) { return level.Size > size; });
  return static_cast<int>(bigger - Levels.begin());
}

int StorageModel::NextSize(int size) const {
  const size_t level = CurrentLevel(size);
  return level < Levels.size() ? Levels[level].Size : 0;
}

int ExtendableBackpackSettings::GetSizeBackpackForItem(const std::string& item) const {
  for (const BackpackVariants& variant : _backpackVariants)
    if (variant.ItemUid == item) return std::min(variant.Size, BackpackVariants::MAX_SIZE);
  return 0;
}

const StorageModel& ExtendableBackpackSettings::GetModel(const std::string& uid) const {
  for (const StorageModel& model : _models)
    if (model.Uid == uid) return model;
  throw std::out_of_range("no storage grows as " + uid);
}

}  // namespace game::items
