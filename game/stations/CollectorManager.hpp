// Drift nets. They gather one item after the other until they are full, also while the player is away. Debris
// that drifts into a net is added.
#pragma once

#include <map>

#include "engine/container/LifeCycle.hpp"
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
  void Tick() override;  // works twice a second

  // `uid` is always the station's.
  int GetSizeCollector(const std::string& uid) const;          // how many items fit in
  int GetSizeLevel(const std::string& uid) const;              // from 1
  float GetSecondReadyResource(const std::string& uid) const;  // seconds for one item
  int GetTimeLevel(const std::string& uid) const;              // the level of the net's speed, from 0
  int GetQuantityItemsInCollector(const std::string& uid) const;
  int SumItemsInOpenCells(const std::string& uid) const { return GetQuantityItemsInCollector(uid); }
  std::shared_ptr<items::IStorage> GetStorage(const std::string& uid) const;  // what the net has gathered
  std::string GetDropContainerUid(const std::string& uid) const;              // the net's loot table
  std::string RandomItem(const std::string& table) const;                     // "" when the table gives none
  bool IsCollectorFull(const std::string& uid) const;
  bool IsCollectorAlmostFull(const std::string& uid) const;  // the last item comes within 20 s
  int GetTimeToNext(const std::string& uid) const;           // seconds spent on the next item so far
  int GetRemainingTimeToNext(const std::string& uid) const;
  /// Has to be called before a full net is emptied or enlarged, because the time while it was full doesn't
  /// count.
  void RestartTimeForFull(const std::string& uid);
  void AddItem(const std::string& uid, int count);
  /// Adds `count` items, but only if there is room for more.
  void AddIfHaveSize(const std::string& uid, int count);
  /// Whether all `things` fit in together. The map gives the number of each. False for an unknown net.
  bool HasRoomFor(const std::string& uid, const std::map<std::string, int>& things) const;
  std::vector<StationWithTime> GetPushInfo() const;

 private:
  struct CollectorManufactureData {
    std::string Uid;
    core::Ticks StartTime = 0;  // of the item that is being gathered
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
  float GetRemainingTime(const std::string& uid) const;  // seconds until the net is full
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
