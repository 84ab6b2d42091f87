// What the player has crafted by hand or built in this life.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"

namespace game::core {

class CraftSaver {
 public:
  CraftSaver();

  void Add(const std::string& uid);
  bool IsContain(const std::string& uid) const;

 private:
  struct ItemForSave {
    std::string Uid;
    FIELDS(ItemForSave, Uid)
  };

  IDataService& _dataService = engine::Bound();
  std::string _saveKey;
  std::vector<ItemForSave> _items;
};

}  // namespace game::core
