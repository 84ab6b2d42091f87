// The ordinary game and the sandbox have an inventory each, but there is one set of storages. What belongs to
// the place that isn't played is put away in the save.
#pragma once

#include "game/items/ContainersFactory.hpp"

namespace game::items {

enum class HideAndReturnPlace { SingleGame, Sandbox };
NAMES(HideAndReturnPlace, SingleGame, Sandbox)

class HideAndReturnInventoryManager {
 public:
  using Storages = std::map<std::string, std::shared_ptr<IStorage>>;

  HideAndReturnInventoryManager(save::IDataService& dataService, const Items& items)
      : _dataService(dataService), _items(items) {}

  /// Puts away what the storages hold, for `old`, and brings back what was put away for `current`, if there
  /// is any.
  void Fire(HideAndReturnPlace current, HideAndReturnPlace old, const Storages& storages);

 private:
  void Hide(HideAndReturnPlace place, const Storages& storages);
  void Return(HideAndReturnPlace place, const Storages& storages);

  save::IDataService& _dataService;
  const Items& _items;
};

}  // namespace game::items
