#include "game/core/Statistics.hpp"

#include <algorithm>
#include <climits>

#include "game/core/D.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::core {
namespace {

double Sum(const double& held, const double& added) { return held + added; }
StatisticEntry SumEntries(const StatisticEntry& held, const StatisticEntry& added) { return held + added; }

}  // namespace

StatisticEntry StatisticEntry::operator+(const StatisticEntry& added) const {
  StatisticEntry sum;
  sum.Total = Total + added.Total;
  sum.Average = Total / Count;  // not a number after `ClearLocalEntry`
  sum.Count = Count + 1;
  sum.Last = added.Last;
  return sum;
}

double StatisticEntry::operator[](ValueKeyEnum value) const {
  switch (value) {
    case ValueKeyEnum::Total:
      return Total;
    case ValueKeyEnum::Average:
      return Average;
    case ValueKeyEnum::Count:
      return Count;
    case ValueKeyEnum::Last:
      return Last;
  }
  throw std::out_of_range("value: " + std::to_string(static_cast<int>(value)));
}

StatisticsManager::StatisticsManager()
    : _local("Player.Statistic", engine::Bound<IDataService>(), Sum),
      _localEntries("Player.StatisticEntry", engine::Bound<IDataService>(), SumEntries),
      _globalEntries("Player.GlobalStatistic", engine::Bound<IDataService>(), SumEntries) {
  engine::Bound<StatisticsInc>().Listen(this, &StatisticsManager::OnInc);
  engine::Bound<StatisticsAdd>().Listen(this, &StatisticsManager::OnAdd);
  engine::Bound<StatisticsSet>().Listen(this, &StatisticsManager::OnSet);
}

void StatisticsManager::Start() {
  D::Log("[StatisticsManager] Initialized!");
  _local.Load();
  _localEntries.Load();
  _globalEntries.Load();
  _isLoaded = true;
}

void StatisticsManager::OnInc(std::string key) {
  if (!_isLoaded || IsBarred(key)) return;
  OnAdd(key, 1);
  _local.Add(key, 1);
  _change.Fire(key);
  FireEvent(key);
  _local.Save();
}

void StatisticsManager::OnAdd(std::string key, double value) {
  if (!_isLoaded || IsBarred(key)) return;
  _localEntries.Add(key, StatisticEntry(value));
  Announce(key);
}

void StatisticsManager::OnSet(std::string key, double value) {
  if (!_isLoaded) return;
  _localEntries.Set(key, StatisticEntry(value));
  Announce(key);
}

void StatisticsManager::Announce(const std::string& key) {
  _change.Fire(key);
  _happened.Fire(key, static_cast<int>(std::clamp<double>(GetLocalEntry(key).Total, INT_MIN, INT_MAX)));
  FireEvent(key);
}

void StatisticsManager::FireEvent(const std::string& key) {
  if (_keyEvents.contains(key)) _event.Fire(key, GetLocalEntry(key));
}

bool StatisticsManager::IsBarred(const std::string& key) const {
  return SaveSwitches::SandboxEnabled &&
         std::any_of(_earningKeys.begin(), _earningKeys.end(),
                     [&](const IEarningKeys* keys) { return keys->IsEarning(key); });
}

StatisticEntry StatisticsManager::GetLocalEntry(const std::string& key) const {
  return IsLocalEntry(key) ? _localEntries.Get(key) : StatisticEntry(Get(key));
}

void StatisticsManager::ClearLocalEntry(const std::string& key) {
  if (IsLocalEntry(key)) _localEntries.Set(key, {});
}

std::optional<StatisticEntry> StatisticsManager::GetGlobalEntry(const std::string& key) const {
  if (!_globalEntries.ContainsKey(key)) return std::nullopt;
  return _globalEntries.Get(key);
}

std::optional<StatisticEntry> StatisticsManager::GetEntry(const std::string& key) const {
  const auto global = GetGlobalEntry(key);
  if (!IsLocalEntry(key)) return global;
  const StatisticEntry local = _localEntries.Get(key);
  return global ? *global + local : local;
}

void StatisticsManager::Unlisten(const std::string& key) {
  const auto count = _keyEvents.find(key);
  if (count != _keyEvents.end() && --count->second == 0) _keyEvents.erase(count);
}

void StatisticsManager::SaveLocal() {
  _local.Save();
  _localEntries.Save();
}

void StatisticsManager::SaveGlobal() {
  for (const auto& [key, entry] : _localEntries) _globalEntries.Add(key, entry);
  for (const auto& [key, counter] : _local) _globalEntries.Add(key, StatisticEntry(counter));
  _globalEntries.Save();
}

void StatisticsManager::ClearAll() {
  _local.Clear();
  _localEntries.Clear();
  _globalEntries.Clear();
  SaveLocal();
  SaveGlobal();
}

void StatisticsManager::ClearLocal() {
  _local.Delete();
  _localEntries.Delete();
}

void StatisticsManager::RemoveKey(const std::string& key) {
  _local.Remove(key);
  _localEntries.Remove(key);
  _globalEntries.Remove(key);
  SaveLocal();
  SaveGlobal();
}

}  // namespace game::core
