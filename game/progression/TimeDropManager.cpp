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
  for (const SaveValue& each : _list) Left(each.Unique);  // corrects starts that lie in the future
}

auto TimeDropManager::Find(const std::string& unique) -> SaveValue* {
  const auto found = std::ranges::find(_list, unique, &SaveValue::Unique);
  if (found == _list.end()) return nullptr;
  if (core::ClampToNow(found->Timestamp)) Save();
  return &*found;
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
  SetTimestamp(unique, std::max<core::Ticks>(0, GetTimestamp(unique) - seconds * kTicksPerSecond));
}

void TimeDropManager::SetTimestamp(const std::string& unique, core::Ticks timestamp) {
  SaveValue* const found = Find(unique);
  if (!found) return;
  found->Timestamp = timestamp;
  Save();
}

void TimeDropManager::SetDuration(const std::string& unique, std::int64_t seconds) {
  SaveValue* const found = Find(unique);
  if (!found) return;
  found->Duration = seconds;
  Save();
}

core::Ticks TimeDropManager::Left(const std::string& unique) {
  const SaveValue* const found = Find(unique);
  if (!found || found->Timestamp == 0) return 0;
  return std::max<core::Ticks>(0,
                               found->Timestamp + found->Duration * kTicksPerSecond - engine::clock::Local());
}

int TimeDropManager::GetRemainingTime(const std::string& unique) {
  return static_cast<int>(Left(unique) / kTicksPerSecond);
}

core::Ticks TimeDropManager::GetTimestamp(const std::string& unique) {
  const SaveValue* const found = Find(unique);
  return found ? found->Timestamp : 0;
}

int TimeDropManager::GetDuration(const std::string& unique) {
  const SaveValue* const found = Find(unique);
  return found ? static_cast<int>(found->Duration) : 0;
}

}  // namespace game::progression
