#include "game/save/ServerDataService.hpp"

#include "engine/app/Device.hpp"
#include "engine/base/Log.hpp"
#include "engine/services/Phone.hpp"
#include "game/core/D.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/save/PlayerJson.hpp"
#include "game/save/SaveDataManager.hpp"

namespace game::save {

using core::D;

namespace {

/// A record or list that is no whole JSON. Whoever asks for it begins anew and writes over it.
bool IsTorn(const std::string& text) {
  return (text.starts_with('{') || text.starts_with('[')) && !engine::Reader(text).IsValid();
}

}  // namespace

ServerDataService::ServerDataService(engine::SettingsStore& settings, IGameData& data,
                                     core::BaseTimeProvider& timeProvider, SaveDataManager& saveDataManager,
                                     LoginProxy& loginManager, ISaveToServer& saveToServerManager,
                                     engine::Phone& phone)
    : MockDataService(settings),
      _data(data),
      _timeProvider(timeProvider),
      _saveDataManager(saveDataManager),
      _loginManager(loginManager),
      _saveToServerManager(saveToServerManager),
      _phone(phone) {
  Load();  // an upload before the game has asked for it would be half a save
}

void ServerDataService::SetString(const std::string& key, const std::string& value) {
  MockDataService::SetString(key, value);
  _data.Add(key, value);
  _saveDataManager.AddKey(key);
}

void ServerDataService::Delete(const std::string& key) {
  MockDataService::Delete(key);
  _data.Delete(key);
  _saveDataManager.Delete(key);
}

void ServerDataService::Save(bool upload) {
  // Without a player there is nothing yet that anybody could go on with.
  if (!upload || !Has(PlayerJson::KEY)) return MockDataService::Save(false);
  D::LogFormat("[Poldra] SererDataService Save cond = {0}", upload);
  const std::string time = std::to_string(_timeProvider.GetEpochTimestampMilliseconds());
  // In one commit with the state: what is in the cloud must never look newer than what it was made of.
  _saveDataManager.Save(time);
  MockDataService::Save(true);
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

void ServerDataService::Load(std::function<void(LoadState)> onLoad) {
  D::Log("[Poldra] ServerDataService Load");
  _saveDataManager.Load();
  for (const std::string& key : _saveDataManager.GetKeys()) {
    const std::string text = GetString(key), aside = key + ".unreadable";
    if (IsTorn(text) && GetString(aside) != text) {
      MockDataService::SetString(aside, text);
      engine::LogError(key + " can't be read; what was stored is kept as " + aside);
    }
    _data.Add(key, text);
  }
  if (onLoad) onLoad(LoadState::SUCCESS);
}

void ServerDataService::Clear() {
  MockDataService::Clear();
  _data.Clear();
  _saveDataManager.Clear();
}

}  // namespace game::save
