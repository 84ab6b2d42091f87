// Things that take many parts and some time to open or repair.
#pragma once

#include <string>

#include "engine/base/Lasting.hpp"

namespace game::world {

class LongUnlockManager {
 public:
  static inline engine::Lasting<std::string> LockUid{};  // the one at work
};

}  // namespace game::world
