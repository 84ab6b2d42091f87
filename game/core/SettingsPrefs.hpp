// Under which key a service keeps its record. Services ask by a name of their own, so that a key can change
// without them.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"

namespace game::core {

struct SettingsPrefs {
  struct PrefKey {
    std::string Pref, Key;
    FIELDS(PrefKey, Pref, Key)
  };
  std::vector<PrefKey> Keys;
  FIELDS(SettingsPrefs, Keys)

  /// The key for "Player", "Builder" and so on; "" for a name that isn't listed, which the log tells.
  static std::string GetKey(const std::string& prefClass);
};

}  // namespace game::core
