#include "game/core/SettingsPrefs.hpp"

#include "engine/base/Log.hpp"
#include "engine/scene/Asset.hpp"

namespace game::core {

std::string SettingsPrefs::GetKey(const std::string& prefClass) {
  for (const PrefKey& key : engine::Asset<SettingsPrefs>("SettingsPrefs").Keys)
    if (key.Pref == prefClass) return key.Key;
  engine::LogError("[SettingsPrefs] can't find pref = " + prefClass);
  return "";
}

}  // namespace game::core
