#include "game/store/VideoWatchSaver.hpp"

#include <algorithm>

namespace game::store {
namespace {

constexpr const char* SAVE_KEY = "skills.watched.video";

template <class List>
auto Find(List& list, const std::string& key) {
  return std::find_if(list.begin(), list.end(), [&](const auto& value) { return value.Key == key; });
}

}  // namespace

VideoWatchSaver::VideoWatchSaver() {
  if (auto watched = _dataService.GetList<WatchValue>(SAVE_KEY)) _watched = std::move(*watched);
  for (WatchValue& each : _watched) each.WatchCount = std::max(each.WatchCount, 0);
}

void VideoWatchSaver::AddWatch(const std::string& key) {
  const auto value = Find(_watched, key);
  ++(value == _watched.end() ? _watched.emplace_back(WatchValue{key}) : *value).WatchCount;
  Save();
}

void VideoWatchSaver::Remove(const std::string& start) {
  if (std::erase_if(_watched, [&](const WatchValue& each) { return each.Key.starts_with(start); }) > 0)
    Save();
}

void VideoWatchSaver::Save() {
  _dataService.SetList(SAVE_KEY, _watched);
  _dataService.Save(false);
}

int VideoWatchSaver::GetWatchCount(const std::string& key) const {
  const auto value = Find(_watched, key);
  return value == _watched.end() ? 0 : value->WatchCount;
}

}  // namespace game::store
