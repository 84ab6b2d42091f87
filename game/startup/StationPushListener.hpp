// Schedules the device's notifications for while nobody plays: what will be ready when, and calls to come
// back.
#pragma once

#include "game/analytics/PushManager.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/map/MapPointToString.hpp"
#include "game/map/PathController.hpp"
#include "game/player/Characteristics.hpp"
#include "game/stations/CollectorManager.hpp"
#include "game/stations/CraftStudiedInfoManager.hpp"
#include "game/stations/StationManager.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Localization.hpp"
#include "game/world/DublonChest.hpp"

namespace game::startup {

class StationPushListener {
 public:
  StationPushListener();

 private:
  void OnAppPaused(bool isPaused);
  void OnRest(bool rests);
  /// Schedules all messages, as the game stands now.
  void CreatePushes();

  void TellStations();
  void TellStation(int& id, const stations::StationWithTime& station);
  void TellStudy();
  void TellJourney();
  void TellFreeCoins();
  void ComeBack();
  void TellSeaChest();
  void TellEnergy();
  void TellUpgrades();
  void TellNets();
  void TellDublonChests();
  void Send(int id, const std::string& title, const std::string& message, std::int64_t delay);

  analytics::IPushController& _pushes = engine::Bound<analytics::PushManager>().Controller;
  stations::StationManager& _stations = engine::Bound();
  const stations::CraftStudiedInfoManager& _study = engine::Bound();
  const stations::CollectorManager& _nets = engine::Bound();
  const world::DublonChestWindowStarter& _dublonChests = engine::Bound();
  const map::PathController& _paths = engine::Bound();
  const map::MapPointToString& _pointToString = engine::Bound();
  player::ICharacteristicManager& _characteristics = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
};

}  // namespace game::startup
