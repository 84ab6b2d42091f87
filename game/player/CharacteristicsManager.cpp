#include "game/player/CharacteristicsManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SettingsPrefs.hpp"

namespace game::player {
namespace {

struct Saved {
  struct Data {
    std::string Uid;
    int Value = 0;
    core::Range Range;
    FIELDS(Data, Uid, Value, Range)
  };

  std::vector<Data> Datas;
  FIELDS(Saved, Datas)
};

}  // namespace

CharacteristicsManager::CharacteristicsManager()
    : _saveKey(core::SettingsPrefs::GetKey("CharacteristicSaveLoad")) {
  engine::Bound<core::PauseSettings>().Listen(this, &CharacteristicsManager::OnPause);
  engine::Bound<core::ScreenStateChange>().Listen(this, &CharacteristicsManager::OnScreenState);
}

ICharacteristic* CharacteristicsManager::Find(const std::string& uid) const {
  const auto found = std::find_if(_characteristics.begin(), _characteristics.end(),
                                  [&](const auto& each) { return each.first == uid; });
  return found == _characteristics.end() ? nullptr : found->second.get();
}

ICharacteristic* CharacteristicsManager::GetCharacteristic(const std::string& uid) {
  if (!Find(uid)) {
    AddFixed();
    Begin();
  }
  ICharacteristic* const found = Find(uid);
  if (!found) engine::LogError("[CharacteristicsManager] can't find characteristic '" + uid + "'");
  return found;
}

void CharacteristicsManager::Change(const std::string& uid, const ChangesData& data) {
  if (!Find(uid)) Load();
  ICharacteristic* const characteristic = GetCharacteristic(uid);
  if (!characteristic || IsHeldBack(uid, data.Source)) return;
  const int before = characteristic->Value();
  characteristic->Change(data);
  Show(uid, *characteristic);
  const int change = characteristic->Value() - before;
  if (uid == PlayerStatus::HEALTH && change < 0) _damage.Fire(data.Source, change);
}

/// Whether to ignore a change. In the tutorial hunger, thirst and temperature don't change by themselves. On
/// the map and during a pause only a new level changes health.
bool CharacteristicsManager::IsHeldBack(const std::string& uid, const std::string& source) const {
  if (uid == PlayerStatus::HEALTH) return (_isOnMap || _isPause) && source != kLevelUp;
  if (core::Lessons::TutorialDone) return false;
  if (uid == TEMPERATURE) return source == "Time";
  return (uid == PlayerStatus::HUNGER || uid == PlayerStatus::THIRST) && source == uid;
}

void CharacteristicsManager::Show(const std::string& uid, const ICharacteristic& characteristic) {
  Status* const status = _statuses.GetStatus(uid);
  if (!status) return;
  status->Maximum = characteristic.Max();
  status->Value = std::min(characteristic.Value(), characteristic.Max());
}

void CharacteristicsManager::AddCharacteristic(const std::string& uid, int value) {
  const CharacteristicData* const data = Find(uid) ? nullptr : _data.Get(uid);
  if (!data) return;
  CharacteristicData added = *data;
  added.Value = value;
  Add(added);
  Begin();
}

void CharacteristicsManager::Add(const CharacteristicData& data) {
  if (Find(data.Uid)) return;
  auto made = ICharacteristic::Create(data, [this](const std::string& state) { _changed.Fire(state); });
  Show(data.Uid, *_characteristics.emplace_back(data.Uid, std::move(made)).second);
}

/// Begins the new characteristics. All must exist before, because their first intervals may begin effects on
/// each other.
void CharacteristicsManager::Begin() {
  while (_begun < _characteristics.size()) _characteristics[_begun++].second->Begin();
}

void CharacteristicsManager::AddFixed() {
  for (const char* uid : {TEMPERATURE, "Armor", "Energy", "EnergyTimer"}) {
    const CharacteristicData* const data = Find(uid) ? nullptr : _data.Get(uid);
    if (data) Add(*data);
  }
}

void CharacteristicsManager::Create() {
  const save::PlayerJson* const player = _players.GetPlayerJson();
  const bool isNewGame = player && player->RespawnType == save::RespawnType::NewGame;
  for (const Status& status : _statuses.Statuses) {
    const CharacteristicData* const data = _data.Get(status.Uid());
    if (!data) continue;
    CharacteristicData added = *data;
    added.Value = isNewGame ? status.Start() : status.Value;
    added.CommonRange.Max = status.Maximum;
    Add(added);
  }
  AddFixed();
}

void CharacteristicsManager::New() {
  _characteristics.clear();
  _begun = 0;
  Create();
  Begin();
}

void CharacteristicsManager::Load() {
  if (std::exchange(_isLoaded, true)) return;
  const auto saved = _dataService.GetObject<Saved>(_saveKey);
  if (!saved || saved->Datas.empty()) return New();
  save::PlayerJson* const player = _players.GetPlayerJson();
  const bool isRespawned = player && std::exchange(player->ToCharacteristic, false);
  for (const Saved::Data& each : saved->Datas) LoadSaved(each.Uid, each.Value, each.Range.Max, isRespawned);
  Create();  // adds characteristics that the save lacks
  Begin();
}

/// Takes the value from the save, but after a death only that of energy. The range comes from the table, or
/// from the status, whose maximum grows with the level. A larder raises that maximum again later, so the
/// value may exceed the present maximum, up to the saved one.
void CharacteristicsManager::LoadSaved(const std::string& uid, int value, int hadMax, bool isRespawned) {
  const CharacteristicData* const data = _data.Get(uid);
  if (!data) return;
  CharacteristicData added = *data;
  const Status* const status = _statuses.GetStatus(uid);
  if (status) added.CommonRange.Max = status->Maximum;
  const bool isKept = !isRespawned || uid == "Energy" || uid == "EnergyTimer";
  if (isRespawned && status)
    added.Value = status->Value;
  else if (isKept && !data->NotRange)
    added.Value = std::clamp(value, added.CommonRange.Min, std::max(added.CommonRange.Max, hadMax));
  Add(added);
}

void CharacteristicsManager::Save() {
  if (_characteristics.empty()) return;
  Saved saved;
  for (const auto& [uid, characteristic] : _characteristics)
    saved.Datas.push_back({uid, characteristic->Kept(), {characteristic->Min(), characteristic->Max()}});
  _dataService.SetObject(_saveKey, saved);
}

std::string CharacteristicsManager::GetInfo(const std::string& uid) const {
  const ICharacteristic* const found = Find(uid);
  if (!found) return "";
  const std::string state = found->CurrentState() ? found->CurrentState()->Name : "";
  if (uid == TEMPERATURE)
    return engine::Format("{0}({1})[{2}.{3}]:{4}", uid, state, found->Min(), found->Max(), found->Value());
  return engine::Format("{0}({1}):{2}", uid, state, found->Value());
}

std::string CharacteristicsManager::GetAllInfo() const {
  std::string all;
  for (const auto& each : _characteristics) all += GetInfo(each.first) + "  ";
  return all;
}

}  // namespace game::player
