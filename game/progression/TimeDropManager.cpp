#include "game/progression/TimeDropManager.hpp"

#include <algorithm>

#include "game/world/DropContainers.hpp"

namespace game::progression {
namespace {

constexpr const char* SAVE_KEY = "time.drop.save";
using engine::clock::kTicksPerSecond;

}  // namespace

TimeDropManager::TimeDropManager() {
  if (auto saved = _dataService.GetList<SaveValue>(SAVE_KEY)) _list = std::move(*saved);
  for (SaveValue& each : _list) {
    if (each.Timestamp <= engine::clock::Local()) continue;
    each.Timestamp = engine::clock::Local();  // the clock was set back, and nobody waits longer for it
    _dataService.SetList(SAVE_KEY, _list);
  }
}

auto TimeDropManager::Find(const std::string& unique) const -> const SaveValue* {
  const auto found = std::ranges::find(_list, unique, &SaveValue::Unique);
  return found == _list.end() ? nullptr : &*found;
}

void TimeDropManager::Save() {
  _dataService.SetList(SAVE_KEY, _list);
  _dataService.Save(false);
}

void TimeDropManager::Create(const std::string& unique, const std::string& dropUid) {
  std::erase_if(_list, [&](const SaveValue& each) { return each.Unique == unique; });
  _list.push_back({unique, engine::clock::Local(), _dropContainers.Get(dropUid).ReadyTime});
  Save();
}

void TimeDropManager::Remove(const std::string& unique) {
  if (std::erase_if(_list, [&](const SaveValue& each) { return each.Unique == unique; }) > 0) Save();
}

void TimeDropManager::ReduceTime(const std::string& unique, int seconds) {
  const auto found = std::ranges::find(_list, unique, &SaveValue::Unique);
  if (found == _list.end()) return;
  found->Timestamp = std::max<engine::clock::Ticks>(0, found->Timestamp - seconds * kTicksPerSecond);
  Save();
}

engine::clock::Ticks TimeDropManager::Left(const std::string& unique) const {
  const SaveValue* const found = Find(unique);
  if (!found || found->Timestamp == 0) return 0;
  return std::max<engine::clock::Ticks>(
      0, found->Timestamp + found->Duration * kTicksPerSecond - engine::clock::Local());
}

bool TimeDropManager::IsEndTime(const std::string& unique) const { return Left(unique) == 0; }

int TimeDropManager::GetRemainingTime(const std::string& unique) const {
  return static_cast<int>(Left(unique) / kTicksPerSecond);
}

int TimeDropManager::GetDuration(const std::string& unique) const {
  const SaveValue* const found = Find(unique);
  return found ? static_cast<int>(found->Duration) : 0;
}

}  // namespace game::progression
