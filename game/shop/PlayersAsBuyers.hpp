// Players who buy things are not asked to watch films.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/base/Ref.hpp"

namespace game::shop {

class PlayersAsBuyers : public engine::Alive {
 public:
  static inline engine::Lasting<bool> IsBuyer{false};

  PlayersAsBuyers();

  void Refresh() { IsBuyer = CheckForBuyer(); }
  /// Who lives where people buy more is expected to.
  bool CheckForBuyer() const;

 private:
  void OnLevelUp(int level);

  int _playerLevel = 0;
};

}  // namespace game::shop
