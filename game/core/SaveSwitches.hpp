// The two switches of the save manager that the whole game reads.
#pragma once

#include "engine/base/Lasting.hpp"

namespace game::core {

struct SaveSwitches {
  /// The sandbox runs: a dove and an inventory of their own.
  static inline engine::Lasting<bool> SandboxEnabled{false};
  /// Uploads wait until this device is known to own the cloud save. The game is saved here all the same.
  static inline engine::Lasting<bool> StopSave{false};
};

}  // namespace game::core
