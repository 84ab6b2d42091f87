#include "game/world/DestroyTimeStorage.hpp"

#include "engine/base/Numbers.hpp"
#include "game/story/BunkersData.hpp"
#include "game/world/IslandTables.hpp"

namespace game::world {
namespace {

constexpr const char* kKey = "destroy.times.save";

}  // namespace

DestroyTimeStorage::DestroyTimeStorage() : _times(_dataService.GetObject(kKey, Times())) {
  for (const auto& [place, since] : _times) SecondsRemaining(place);  // moves starts in the future to now
}

int DestroyTimeStorage::GetId(const std::string& place) {
  const size_t point = place.find('.');
  return point == place.npos ? -1 : engine::ToNumber<int>(place.substr(point + 1)).value_or(-1);
}

bool DestroyTimeStorage::IsUsed(const std::string& place) const {
  const auto found = _times.find(place);
  return found != _times.end() && found->second != 0;
}

int DestroyTimeStorage::GetTimeToRegenerate(const std::string& place) const {
  const int island = GetId(place);
  return island < 0 ? _bunkers.GetRegenerationTime(place) : _islands.Get({1, island}).TimeLive;
}

std::int64_t DestroyTimeStorage::SecondsRemaining(const std::string& place) {
  if (!IsUsed(place)) return -1;
  std::int64_t& since = _times.at(place);
  const std::int64_t now = _time.GetSeconds();
  if (core::ClampToNow(since, now)) Save();
  return since + 60 * std::int64_t{GetTimeToRegenerate(place)} - now;
}

void DestroyTimeStorage::SetDestroyTime(const std::string& place) {
  if (IsUsed(place)) return;
  _times[place] = _time.GetSeconds();
  Save();
}

void DestroyTimeStorage::ResetDestroyTime(const std::string& place) {
  _times[place] = 0;
  Save();
}

void DestroyTimeStorage::Save() {
  _dataService.SetObject(kKey, _times);
  _dataService.Save(false);
}

}  // namespace game::world
