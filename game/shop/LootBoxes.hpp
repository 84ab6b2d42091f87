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
  std::string Icon;  // of its place; a rare prize has another one
  bool IsAvailable = true;
  FIELDS(LootBoxItemEntry, Name, Count, Chance, Icon, IsAvailable)

  bool IsRare() const { return Icon != "superbox_cell"; }
};
struct LootBoxModel {
  std::string Uid;
  int WithoutRepeat = 0;  // so many openings a prize stays away
  std::vector<LootBoxItemEntry> Items;
  FIELDS(LootBoxModel, Uid, WithoutRepeat, Items)
};
struct LootBoxes {
  std::vector<LootBoxModel> List;
  FIELDS(LootBoxes, List)

  /// None for an unknown kind. A product is named by its kind and a number, such as "SailorBox.5".
  const LootBoxModel* GetLootBox(const std::string& marketUid) const {
    const auto found = std::ranges::find(List, marketUid.substr(0, marketUid.find('.')), &LootBoxModel::Uid);
    return found == List.end() ? nullptr : &*found;
  }
};

}  // namespace game::shop
