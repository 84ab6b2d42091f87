// What can be in boxes, nets and the like, and how often.
#pragma once

#include "game/items/ItemGenerator.hpp"

namespace game::world {

struct DropContainerModel {
  struct Contents {
    std::vector<items::ItemEntry> Items;
    FIELDS(Contents, Items)
  };

  std::string Uid;
  Contents Content;
  FIELDS(DropContainerModel, Uid, Content)
};

class DropContainers {
 public:
  struct ItemWithQuantity {
    std::string Item;
    int Quantity = 0;
  };

  /// None, and a line in the log, for an unknown one.
  const DropContainerModel* Get(const std::string& uid) const;
  /// So many different ones of them, each with its quantity.
  std::vector<ItemWithQuantity> GetPrizes(const std::string& uid, int count) const;
  /// One thing of those, which may be "Nothing".
  std::optional<ItemWithQuantity> GetRandomPizeFromContainer(const std::string& uid) const;

 private:
  std::vector<DropContainerModel> _containers;
  FIELDS(DropContainers, _containers)
};

}  // namespace game::world
