// Players who buy things are not asked to watch films.
#pragma once

#include "engine/base/Lasting.hpp"

namespace game::shop {

struct PlayersAsBuyers {
  static inline engine::Lasting<bool> IsBuyer{false};
};

}  // namespace game::shop
