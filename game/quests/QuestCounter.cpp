#include "game/quests/QuestCounter.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/hud/DaysManager.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/AvailablePlacesManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/StationManager.hpp"

namespace game::quests {

bool QuestCounter::IsPast(const std::string& key) const {
  constexpr std::string_view kLevel = "level.up", kDay = "day.", kEnd = "quest.end.", kMended = "repair.";
  if (key.starts_with(kEnd) || key.starts_with(kMended) || key == "story.end")
    return _gameData && _gameData->Contain(key);
  if (key.starts_with(kDay))
    return (_gameData && _gameData->Contain(kAhead)) ||
           _dataService.GetInt(hud::DaysManager::SAVE_KEY) >=
               engine::ToNumber<int>(key.substr(kDay.size())).value_or(0);
  if (!key.starts_with(kLevel) || !_experience) return false;
  const auto level = engine::ToNumber<int>(key.substr(kLevel.size()));
  return level && _experience->PlayerLevel() >= *level;
}

bool QuestCounter::IsThere(const std::string& key) const {
  constexpr std::string_view kIsland = "enter.island.";
  if (key == "enter.home") return _position.IsAtHome();
  return key.starts_with(kIsland) &&
         _position.IsAshore(engine::ToNumber<int>(key.substr(kIsland.size())).value_or(0));
}

bool QuestCounter::IsAtItsBest(const std::string& key) const {
  constexpr std::string_view kUpgrade = "Upgrade.";
  if (!key.starts_with(kUpgrade)) return false;
  const std::string asked = key.substr(kUpgrade.size());
  bool isThere = false;
  for (const auto& station : _stations.GetAllStations()) {
    // "Upgrade.Station" is about stations whose upgrade takes time. The levels of a larder are just bought.
    if (asked == "Station" ? !station->Find("ProcessCount") : station->Name() != asked) continue;
    if (station->GetLevel() < std::ssize(station->Type->Upgrades)) return false;
    isThere = true;
  }
  return isThere;
}

double QuestCounter::Count(const QuestConditionEntry& condition, double baseline) const {
  const std::string& key = condition.Key;
  if (IsPast(key) || IsThere(key) || IsAtItsBest(key)) return condition.Value;
  if (!condition.InInventory) return _statistics.GetLocalEntry(condition.Key)[condition.ValueKey] - baseline;
  const std::string item = PartOf(condition.Key, -1);
  if (engine::Contains(condition.Key, "Radar.Take"))
    return _places.RegionIsOpen(engine::ToNumber<int>(item).value_or(0));
  if (!engine::Contains(condition.Key, "craft.item")) return CountInBackpack(item);
  const int built = _dove.Count(item);
  return built > 0 ? std::min<double>(built, condition.Value) : _backpacks.Count({item});
}

double QuestCounter::Baseline(const QuestConditionEntry& condition) const {
  const bool isCounted =
      condition.ValueKey != core::ValueKeyEnum::Last && _statistics.IsLocalEntry(condition.Key);
  return isCounted ? _statistics.GetLocalEntry(condition.Key)[condition.ValueKey] : 0;
}

bool QuestCounter::Has(const std::string& item) const {
  return _dove.IsBuild(item) || _backpacks.Count({item}) > 0;
}

bool QuestCounter::IsInWorkshop(const std::string& key, bool isReady) const {
  if (!engine::Contains(key, ".Take.")) return false;
  return std::ranges::any_of(_stations.GetAllStations(), [&](const auto& station) {
    const auto production = station->Name() == PartOf(key, 0) ? stations::ProductionOf(*station) : nullptr;
    return production && production->Has(PartOf(key, -1), isReady);
  });
}

int QuestCounter::FitInBackpack(const core::ThingType& thing, int amount) const {
  return _backpacks.GetLargeBackpack()->GetFitAmount(thing, amount);
}

int QuestCounter::CountInBackpack(const std::string& item) const {
  int count = 0;
  for (const items::CellRef& cell : _backpacks.GetLargeBackpack()->Storage->Cells())
    if (cell->Contains(item)) count += cell->Quantity();
  return count;
}

}  // namespace game::quests
