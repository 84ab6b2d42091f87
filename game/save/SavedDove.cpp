#include "game/save/SavedDove.hpp"

#include "game/save/SaveSwitches.hpp"
#include "game/save/SettingsPrefs.hpp"

namespace game::save {

void SavedDove::Load() {
  const bool isOrdinary = !SaveSwitches::SandboxEnabled;
  _backpacks.Init();

  const std::string oldKey = isOrdinary ? SettingsPrefs::GetKey("Builder") : "save.sandbox.building";
  if (const auto old = _dataService.GetObject<construction::BuilderJson>(oldKey)) {
    _builder.Convert(*old, isOrdinary);
    _dataService.Delete(oldKey);
  } else {
    _builder.Load(isOrdinary);
  }
  _rating.Send();
  if (!isOrdinary) _inventory.Load();
}

}  // namespace game::save
