// Nets that gather by themselves, one thing after the other, until they are full. They go on while the player
// is away. What drifts into one meanwhile comes on top.
#pragma once

#include <map>

#include "engine/container/Life.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/stations/StationInstance.hpp"
#include "game/stations/StationWithTime.hpp"
#include "game/world/DropContainers.hpp"

namespace game::stations {

class CollectorManager : public engine::ITickable {
 public:
  static constexpr const char* SAVE_KEY = "save.collectors.all";

  CollectorManager();

  void Create(StationInstance& station);
  void Remove(const StationInstance& station);
  void Tick() override;  // looks twice a second

  // By the station's uid.
  int GetSizeCollector(const std::string& uid) const;          // how many things it holds
  int GetSizeLevel(const std::string& uid) const;              // from 1
  float GetSecondReadyResource(const std::string& uid) const;  // for one thing
  int GetTimeLevel(const std::string& uid) const;              // how fast it is
  int GetQuantityItemsInCollector(const std::string& uid) const;
  int SumItemsInOpenCells(const std::string& uid) const { return GetQuantityItemsInCollector(uid); }
  std::shared_ptr<items::IStorage> GetStorage(const std::string& uid) const;  // what it has gathered
  std::string GetDropContainerUid(const std::string& uid) const;              // the table it draws from
  std::string RandomItem(const std::string& table) const;                     // "" without one
  bool IsCollectorFull(const std::string& uid) const;
  bool IsCollectorAlmostFull(const std::string& uid) const;  // and will be in some seconds
  int GetTimeToNext(const std::string& uid) const;           // seconds since it began on the next thing
  int GetRemainingTimeToNext(const std::string& uid) const;
  /// Before a full one is emptied or enlarged: the time for which it was full doesn't count.
  void RestartTimeForFull(const std::string& uid);
  void AddItem(const std::string& uid, int count);
  /// Only when more than that fits.
  void AddIfHaveSize(const std::string& uid, int count);
  /// For so many of each together. None in what is no net of this dove.
  bool HasRoomFor(const std::string& uid, const std::map<std::string, int>& things) const;
  std::vector<StationWithTime> GetPushInfo() const;

 private:
  struct CollectorManufactureData {
    std::string Uid;
    core::Ticks StartTime = 0;  // of the thing that it gathers now
    FIELDS(CollectorManufactureData, Uid, StartTime)
  };
  struct DataSave {
    std::vector<CollectorManufactureData> Data;
    FIELDS(DataSave, Data)
  };

  StationInstance* Find(const std::string& uid) const;
  CollectorManufactureData* FindData(const std::string& uid);
  const CollectorManufactureData* FindData(const std::string& uid) const;
  void Store();
  void Save();
  void OnCollect(std::string uid, const items::Item& item, int count);
  void CheckCollector(CollectorManufactureData& data);
  bool AddOne(StationInstance& station);
  int GetRoom(const std::string& uid) const;
  float GetRemainingTime(const std::string& uid) const;  // until it is full
  void SetTimeStamp(StationInstance& station) const;

  core::IDataService& _dataService = engine::Bound();
  const core::ExtraSettings& _settings = engine::Bound();
  const world::DropContainers& _dropContainers = engine::Bound();
  const items::Items& _items = engine::Bound();
  DataSave _data;
  std::vector<StationInstance*> _stations;
  double _nextLook = 0;  // on the game's clock
};

}  // namespace game::stations
