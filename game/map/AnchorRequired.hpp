// What each place where the dove can lie asks for. Nothing in the game reads it at present.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/RecordNames.hpp"

namespace game::map {

struct AnchorRequirement {
  core::ItemName Uid;
  bool IsConstructions = false;  // it has to stand on the dove
  bool IsCost = false;           // it is used up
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
  /// The first thing; for an unknown anchor that of the first one. None when there is nothing.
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
