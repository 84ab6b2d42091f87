// Events at places of the map, which run for a while and end with a reward. Their rewards and prices are
// chosen at random when `GetEvent` is first called.
#pragma once

#include <deque>

#include "engine/base/Color.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/RecordNames.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::map {

struct EventSetting {
  std::string Uid;
  std::vector<core::ItemName> Reward;  // an event draws up to three of them
  int MinTime = 0, MaxTime = 0;        // minutes
  int Hunger = 0, Thirst = 0;          // what it costs the player
  FIELDS(EventSetting, Uid, Reward, MinTime, MaxTime, Hunger, Thirst)
};

struct EventData {
  std::string Uid;
  bool IsStart = false;
  std::int64_t EndTime = 0;  // local time in seconds
  std::vector<std::string> Rewards;
  int DublonPrice = 0;
  int Hunger = 0, Thirst = 0;  // not stored
};

class LocationEventsSetting {
 public:
  const EventSetting* Get(const std::string& uid) const;
  int GetRandomItemAmount() { return Draw(_itemRandomSpawn); }
  int GetRandomEventTime() { return Draw(_timeRandomSpawn); }

 private:
  int Draw(const engine::Curve& curve);

  std::vector<EventSetting> _events;
  engine::Curve _itemRandomSpawn, _timeRandomSpawn;
  int _seed = 0;
  FIELDS(LocationEventsSetting, _events, _itemRandomSpawn, _timeRandomSpawn)
};

class MapEventsManager {
 public:
  MapEventsManager();

  EventData* GetEvent(const std::string& uid);  // null if the settings don't have it
  bool IsEventStarted() const;
  void StartEvent(const std::string& uid);
  void QuickFinishEvent(const std::string& uid);
  void FinishEvent(const std::string& uid);
  int GetRandomAmount() { return _settings.GetRandomItemAmount(); }
  void Clear();
  void Save();

 private:
  EventData* Find(const std::string& uid);
  EventData* Generate(const EventSetting& setting);

  core::IDataService& _dataService = engine::Bound();
  LocationEventsSetting& _settings = engine::Bound();
  core::BaseTimeProvider& _timeProvider = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  std::deque<EventData> _events;
  int _seed = 0;
};

}  // namespace game::map
