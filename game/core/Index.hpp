#pragma once

#include <algorithm>
#include <string>

#include "engine/base/Fields.hpp"

namespace game::core {

/// An island: the archipelago and the number in it, both from 1.
struct Index {
  static constexpr int MAX_ISLANDS_IN_ARCHIPELAGO = 34;

  Index() = default;
  Index(int archipelago, int island)
      : Arcipelago(archipelago),
        Archipelago(archipelago),
        Island(std::min(island, MAX_ISLANDS_IN_ARCHIPELAGO)) {}

  int Arcipelago = 0;  // the same as `Archipelago`; saves keep both
  int Archipelago = 0;
  int Island = 0;

  std::string GetUid() const { return std::to_string(Archipelago) + "." + std::to_string(Island); }
  bool operator==(const Index& other) const {
    return Archipelago == other.Archipelago && Island == other.Island;
  }
  static Index GetTutorial() { return {1, 1}; }
  bool IsTutorial() const { return *this == GetTutorial() && Arcipelago == 1; }

  FIELDS(Index, Arcipelago, Archipelago, Island)
};

}  // namespace game::core
