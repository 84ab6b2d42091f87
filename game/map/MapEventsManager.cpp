#include "game/map/MapEventsManager.hpp"

#include <algorithm>
#include <climits>

#include "engine/base/Random.hpp"

namespace game::map {
namespace {

constexpr const char *kEvents = "Map.Events", *kSeed = "Map.Events.Seed";

struct EventJson {
  std::string U;
  bool S = false;
  std::int64_t T = 0;
  std::vector<std::string> R;
  int D = 0;
  FIELDS(EventJson, U, S, T, R, D)
};

struct EventsStarted {
  std::vector<EventJson> _jsons;
  FIELDS(EventsStarted, _jsons)
};

}  // namespace

const EventSetting* LocationEventsSetting::Get(const std::string& uid) const {
  const auto setting =
      std::find_if(_events.begin(), _events.end(), [&](const EventSetting& each) { return each.Uid == uid; });
  return setting == _events.end() ? nullptr : &*setting;
}

int LocationEventsSetting::Draw(const engine::Curve& curve) {
  engine::Random random(_seed);
  _seed = _seed + 1 < INT_MAX ? _seed + 1 : 0;
  return static_cast<int>(curve.At(random.Float(0, 1)));
}

MapEventsManager::MapEventsManager() : _seed(_dataService.GetInt(kSeed)) {
  for (const EventJson& json : _dataService.GetObject(kEvents, EventsStarted())._jsons)
    _events.push_back({json.U, json.S, json.T, json.R, json.D});
}

EventData* MapEventsManager::Find(const std::string& uid) {
  const auto event =
      std::find_if(_events.begin(), _events.end(), [&](const EventData& each) { return each.Uid == uid; });
  return event == _events.end() ? nullptr : &*event;
}

EventData* MapEventsManager::GetEvent(const std::string& uid) {
  if (EventData* const event = Find(uid)) return event;
  const EventSetting* const setting = _settings.Get(uid);
  return setting ? Generate(*setting) : nullptr;
}

EventData* MapEventsManager::Generate(const EventSetting& setting) {
  EventData event;
  event.Uid = setting.Uid;
  std::vector<std::string> left(setting.Reward.begin(), setting.Reward.end());
  int price = 0;
  for (int i = 0; i < 3 && !left.empty(); ++i) {
    engine::Random random(++_seed);
    const auto item = left.begin() + random.Int(0, static_cast<int>(left.size()));
    event.Rewards.push_back(*item);
    std::erase(left, std::string(*item));
    price += engine::Chance().Int(5, 11);
  }
  event.DublonPrice = price > 6 ? price / 2 : 3;
  event.Hunger = setting.Hunger;
  event.Thirst = setting.Thirst;
  _events.push_back(std::move(event));
  Save();
  return &_events.back();
}

bool MapEventsManager::IsEventStarted() const {
  return std::any_of(_events.begin(), _events.end(), [](const EventData& each) { return each.IsStart; });
}

void MapEventsManager::StartEvent(const std::string& uid) {
  const EventSetting* const setting = _settings.Get(uid);
  EventData* const event = Find(uid);
  if (!setting || !event) return;
  event->EndTime = _timeProvider.GetSeconds() + engine::Chance().Int(setting->MinTime, setting->MaxTime) * 60;
  event->IsStart = true;
  Save();
}

void MapEventsManager::QuickFinishEvent(const std::string& uid) {
  if (EventData* const event = Find(uid)) event->EndTime = _timeProvider.GetSeconds();
}

void MapEventsManager::FinishEvent(const std::string& uid) {
  std::erase_if(_events, [&](const EventData& each) { return each.Uid == uid; });
}

void MapEventsManager::Clear() {
  _events.clear();
  _dataService.Delete(kEvents);
}

void MapEventsManager::Save() {
  EventsStarted stored;
  for (const EventData& each : _events)
    stored._jsons.push_back({each.Uid, each.IsStart, each.EndTime, each.Rewards, each.DublonPrice});
  _dataService.SetObject(kEvents, stored);
  _dataService.SetInt(kSeed, _seed);
  _players.Save();
}

}  // namespace game::map
