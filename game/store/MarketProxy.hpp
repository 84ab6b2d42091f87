// The game's door to the store.
#pragma once

#include "engine/base/Lasting.hpp"

namespace game::store {

struct MarketProxy {
  static inline engine::Lasting<bool> IS_ONE_BUY{false};  // the player has bought something, ever
};

}  // namespace game::store
