#include "game/save/SavedDove.hpp"

#include "game/construction/BuilderJson.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/SettingsPrefs.hpp"

namespace game::save {

void SavedDove::Load() {
  const bool isOrdinary = !core::SaveSwitches::SandboxEnabled;
  _backpacks.Init();

  const std::string oldKey = isOrdinary ? core::SettingsPrefs::GetKey("Builder") : "save.sandbox.building";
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
