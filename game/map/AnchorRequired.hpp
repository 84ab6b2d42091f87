// What the dove needs to lie at each of its anchors. Nothing in the game reads it at present.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/RecordNames.hpp"

namespace game::map {

struct AnchorRequirement {
  core::ItemName Uid;
  bool IsConstructions = false;  // the item has to stand on the dove
  bool IsCost = false;           // the item is used up
  int Count = 0, Food = 0, Water = 0;
  FIELDS(AnchorRequirement, Uid, IsConstructions, IsCost, Count, Food, Water)
};

struct AnchorRequiredModel {
  int Uid = 0;
  std::vector<AnchorRequirement> Requirements;
  FIELDS(AnchorRequiredModel, Uid, Requirements)
};

class AnchorRequired {
 public:
  /// The anchor's first requirement, or null. An unknown anchor has the requirement of the first anchor.
  const AnchorRequirement* GetRequirements(int anchor) const {
    if (_anchors.empty()) return nullptr;
    const auto found = std::ranges::find(_anchors, anchor, &AnchorRequiredModel::Uid);
    const auto& requirements = (found == _anchors.end() ? _anchors.front() : *found).Requirements;
    return requirements.empty() ? nullptr : &requirements.front();
  }
  void Clear() { _anchors.clear(); }

 private:
  std::vector<AnchorRequiredModel> _anchors;
  FIELDS(AnchorRequired, _anchors)
};

}  // namespace game::map
