// What may come out of each kind of box.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/RecordNames.hpp"

namespace game::shop {

struct LootBoxItemEntry {
  core::ItemName Name;
  int Count = 0, Chance = 0;
  std::string Icon;  // the background of the prize's slot, which shows whether the prize is rare
  bool IsAvailable = true;
  FIELDS(LootBoxItemEntry, Name, Count, Chance, Icon, IsAvailable)

  bool IsRare() const { return Icon != "superbox_cell"; }
};
struct LootBoxModel {
  std::string Uid;
  int WithoutRepeat = 0;  // for how many openings a prize can't come again, at most 5
  std::vector<LootBoxItemEntry> Items;
  FIELDS(LootBoxModel, Uid, WithoutRepeat, Items)
};
struct LootBoxes {
  std::vector<LootBoxModel> List;
  FIELDS(LootBoxes, List)

  /// `marketUid` is a kind of box or a product, such as "SailorBox.5". Null for an unknown kind.
  const LootBoxModel* GetLootBox(const std::string& marketUid) const {
    const auto found = std::ranges::find(List, marketUid.substr(0, marketUid.find('.')), &LootBoxModel::Uid);
    return found == List.end() ? nullptr : &*found;
  }
};

}  // namespace game::shop
