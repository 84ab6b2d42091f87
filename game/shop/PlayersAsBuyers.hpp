// Players who count as buyers see fewer films and free offers.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/base/Ref.hpp"

namespace game::shop {

class PlayersAsBuyers : public engine::Alive {
 public:
  static inline engine::Lasting<bool> IsBuyer{false};

  PlayersAsBuyers();

  void Refresh() { IsBuyer = CheckForBuyer(); }
  /// True for players who have paid. In countries where people buy more, also true for all below a certain
  /// level.
  bool CheckForBuyer() const;

 private:
  void OnLevelUp(int level);

  int _playerLevel = 0;
};

}  // namespace game::shop
