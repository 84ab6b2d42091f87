#include "game/save/ServerDataService.hpp"

#include "engine/app/Device.hpp"
#include "engine/base/Clock.hpp"
#include "engine/services/Phone.hpp"
#include "game/core/D.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/save/PlayerJson.hpp"
#include "game/save/SaveDataManager.hpp"

namespace game::save {

using core::D;

ServerDataService::ServerDataService() {
  Load();  // otherwise an early upload would lack most of the save
  if (!GetObject<PlayerJson>(PlayerJson::KEY)) _saveDataManager.SetAwaitsCloud(true);
  for (const std::string& key : _saveDataManager.GetDamagedKeys()) KeepUnreadable(key);
}

void ServerDataService::SetString(const std::string& key, const std::string& value) {
  if (!_saveDataManager.MayWrite(key)) return;
  core::MockDataService::SetString(key, value);
  _data.Add(key, value);
}

void ServerDataService::Delete(const std::string& key) {
  if (!_saveDataManager.MayWrite(key)) return;
  core::MockDataService::Delete(key);
  _data.Delete(key);
}

/// Also holds uploads until the player has decided, because the cloud may have a whole copy. The same damage
/// isn't asked about twice.
void ServerDataService::KeepUnreadable(const std::string& key) const {
  if (GetString(key + core::kUnreadable) != GetString(key)) _saveDataManager.SetAwaitsCloud(true);
  core::MockDataService::KeepUnreadable(key);
}

void ServerDataService::Save(bool upload) {
  _beforeCommit.IsPostponed = false;
  _beforeCommit.Fire();
  if (_beforeCommit.IsPostponed && !upload) return;
  // Nothing is uploaded without a player, because no other device could go on with such a save.
  if (!upload || !Has(PlayerJson::KEY) || _saveDataManager.AwaitsCloud())
    return core::MockDataService::Save(false);
  D::LogFormat("[Poldra] SererDataService Save cond = {0}", upload);
  const std::string time = std::to_string(MillisecondsOfUpload());
  // The time goes to the disk in one commit with the state, or the upload would look newer than the state
  // that it was made of. While uploads are held, nothing gets a time.
  if (!core::SaveSwitches::StopSave) _saveDataManager.Save(time);
  core::MockDataService::Save(true);
  _saveToServerManager.StartSave(GetData(time, Compression::None));
}

std::function<SaveToServerData()> ServerDataService::GetData(const std::string& time,
                                                             Compression flags) const {
  SaveToServerData upload{.amid = _loginManager.DeviceManager.GetId(),
                          .fbid = _loginManager.FbManager.GetId(),
                          .plid = _loginManager.PlatformManager.GetId(),
                          .time = time,
                          .flags = flags,
                          .version = engine::device::Version(),
                          .platform = _phone.GetFacts().Platform};
  return [upload = std::move(upload), player = GetString(PlayerJson::KEY), state = _data.GetCopy()] {
    const PlayerJson record = engine::FromText<PlayerJson>(player).value_or(PlayerJson());
    SaveToServerData whole = upload;
    whole.data = IGameData::ToJson(state);
    whole.level = record.Level;
    whole.coins = record.Dublon;
    return whole;
  };
}

void ServerDataService::Load(std::function<void(core::LoadState)> onLoad) {
  D::Log("[Poldra] ServerDataService Load");
  for (const std::string& key : _saveDataManager.GetKeys()) _data.Add(key, GetString(key));
  if (onLoad) onLoad(core::LoadState::SUCCESS);
}

void ServerDataService::Clear() {
  core::MockDataService::Clear();
  _data.Clear();
  _saveDataManager.Clear();
}

}  // namespace game::save
