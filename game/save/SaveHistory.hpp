// Whether the game of another device continues the one of this device. Clocks can't tell that: they differ,
// and are set back. So a game carries the uploads of other devices that it came from, by device and time.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/Storage.hpp"
#include "game/save/CloudSave.hpp"

namespace game::save {

class SaveDataManager;

class SaveHistory {
 public:
  static constexpr const char* KEY = "save.history";      // stored with the game, so uploads carry it
  static constexpr const char* SEEN_KEY = "seen.saves";   // the uploads that this device has decided about
  static constexpr const char* TAKEN_KEY = "taken.save";  // the upload that this device goes on with

  bool HasSeen(const GetDataOutputData& save) const;
  void See(const std::vector<GetDataOutputData>& saves);
  /// Whether `save` goes on from the game of this device, so that nothing played here is missing in it.
  bool IsContinuedBy(const GetDataOutputData& save, const SaveDataList& content) const;
  /// Notes that the game of this device is now the one of this upload.
  void Take(const GetDataOutputData& save);

 private:
  using Uploads = core::SerializableDictionary<std::string>;  // times by device

  core::IDataService& _data = engine::Bound();
  engine::SettingsStore& _settings = engine::Bound();
  SaveDataManager& _saves = engine::Bound();
  LoginProxy& _logins = engine::Bound();
};

}  // namespace game::save
