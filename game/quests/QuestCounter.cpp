#include "game/quests/QuestCounter.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/hud/DaysManager.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/AvailablePlacesManager.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/save/GameDataSaver.hpp"

namespace game::quests {

bool QuestCounter::IsPast(const std::string& key) const {
  constexpr std::string_view kLevel = "level.up", kDay = "day.", kEnd = "quest.end.";
  if (key.starts_with(kEnd)) return _gameData && _gameData->Contain(key);
  if (key.starts_with(kDay))
    return (_gameData && _gameData->Contain(kAhead)) ||
           _dataService.GetInt(hud::DaysManager::SAVE_KEY) >=
               engine::ToNumber<int>(key.substr(kDay.size())).value_or(0);
  if (!key.starts_with(kLevel) || !_experience) return false;
  const auto level = engine::ToNumber<int>(key.substr(kLevel.size()));
  return level && _experience->PlayerLevel() >= *level;
}

double QuestCounter::Count(const QuestConditionEntry& condition, double baseline) const {
  if (IsPast(condition.Key)) return condition.Value;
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
