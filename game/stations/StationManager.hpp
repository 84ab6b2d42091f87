// All stations on the dove, each from when its construction is built or loaded until it is removed.
#pragma once

#include <map>

#include "game/core/AlertSignals.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/hud/StationProgress.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/player/Characteristics.hpp"
#include "game/quests/EnabledButtonsInTutorialManager.hpp"
#include "game/shop/MailManager.hpp"
#include "game/stations/OlderStations.hpp"
#include "game/stations/StationClose.hpp"
#include "game/stations/StationInstance.hpp"
#include "game/stations/StationWithTime.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::hud {
class SceneMarkerSystem;
class StationProgressManager;
}  // namespace game::hud
namespace game::leaderboards {
class LeadersBoardWindowStarter;
}
namespace game::player {
class ArmsDrawer;
}

namespace game::stations {

class CatcherManager;
class CollectorManager;
class ProcessesManager;

/// The part of `StationManager` that the code for building needs.
struct IStationStarter {
  virtual ~IStationStarter() = default;
  /// Makes the station of a construction that was just built or loaded.
  virtual void InitializeStation(UIStationComponent& component) = 0;
};

class StationManager : public IStationStarter {
 public:
  StationManager();

  StationInstance* Current = nullptr;  // the station that was opened last

  /// All stations of this type, such as "SmallChest".
  std::vector<StationInstance*> FindStations(const std::string& type) const;
  /// All stations of this kind, such as `ChestExtendable`.
  std::vector<StationInstance*> FindInstancesByKind(StationKind kind) const;
  /// How many of this item lie in all chests, and the uid of the chest that has the most, or "".
  std::pair<int, std::string> FindInChests(const std::string& thing) const;
  /// How many of this item lie in the chests of each type.
  std::map<std::string, int> CountInChests(const std::string& thing) const;
  StationInstance* FindInstance(const std::string& uid) const;  // null when the dove has none
  StationInstance* FindStatusStorage(const std::string& type) const;
  const std::vector<engine::Owned<StationInstance>>& GetAllStations() const { return _stations; }
  static bool IsStationGrowerFull(StationInstance& station);

  void InitializeStation(UIStationComponent& component) override;
  /// Gives the object the station's own mark back, after the story has marked it.
  void InitMarker(engine::Object& station);

  /// Opens a station of this type at the recipe for `item`. Prefers a station that has the item ready, then
  /// one that can make it, then one with room. For fish nets, traps and ripe plants only turns the view to
  /// the station.
  void Open(const std::string& type, const std::string& item);
  void OpenUid(const std::string& uid);
  /// False while the player swims, builds or moves a construction. During a shark's attack, true only for
  /// ripe plants.
  bool MayOpen(const UIStationComponent& component) const;
  /// Tells the player that the water or the shark is in the way.
  void Refuse() const;
  void OpenInstance(StationInstance& station, const std::string& item);
  void ShowUpgradable(const std::string& item);
  /// Makes the larder, water tank or canopy of this type the current station, if the dove has one.
  void SetStatusStorage(const std::string& type);
  void OpenPrevChest();
  /// Updates the player's vitals to the larders, water tanks and canopies on the dove, to their levels and to
  /// the player's skills.
  void RefreshStatus();

  // For push notifications: how long each station needs for its last product, and for its upgrade.
  std::vector<StationWithTime> GetStationTimes() const;
  std::vector<StationWithTime> GetStationUpgradeTimes() const;

 private:
  void Load(StationInstance& station);
  void FitSize(items::IStorage& storage, const items::Storage::Settings& settings);
  void FitUpgrade(const StationInstance& station);
  void Mark(UIStationComponent& component, StationInstance& station);
  void Tap(UIStationComponent& component);
  void AddProcess(StationInstance& station);
  /// What a larder or water tank adds to the maximum of the player's vital.
  static int BonusOf(const StationInstance& storage);

  void OnRemoved(UIStationComponent& component);
  void OnOpen(UIStationComponent& component);
  void OpenWindow(const StationInstance& station, const std::string& item);
  void LookAt(const StationInstance& station);

  void OnSwimming(bool isSwimming) { _isSwimming = isSwimming; }
  void OnSharkAttacked(bool isAttacked);
  void OnPause(bool isPause);
  void OnSkill(progression::SkillEffectType skill);

  engine::Container& _container = engine::Bound();
  const Stations& _types = engine::Bound();
  items::ContainersFactory& _factory = engine::Bound();
  ProcessesManager& _processes = engine::Bound();
  CollectorManager& _collectors = engine::Bound();
  CatcherManager& _catchers = engine::Bound();
  ConverterFromStationUpgradableToSequence& _converter = engine::Bound();
  shop::MailManager& _mail = engine::Bound();
  hud::SceneMarkerSystem& _markers = engine::Bound();
  hud::StationProgressManager& _progress = engine::Bound();
  engine::All<hud::IDataSourceForStationProgress> _progressSources = engine::Bound();
  engine::Ref<player::ArmsDrawer> _arms = engine::Bound<player::ArmsDrawer*>();
  player::ICharacteristicManager& _characteristics = engine::Bound();
  core::GameTimer& _timers = engine::Bound();
  core::OnBackFull& _onBackFull = engine::Bound();
  core::PlayerLookAt& _lookAt = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  leaderboards::LeadersBoardWindowStarter& _leadersBoard = engine::Bound();
  quests::EnabledButtonsInTutorialManager& _lessons = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  core::OpenStation& _openStation = engine::Bound();
  core::GrowerDropMarkerClick& _harvest = engine::Bound();
  core::ScreenStateChange& _screenState = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  std::shared_ptr<core::IObserverLite<bool>> _useActivity = core::kUseActivity.Read();
  const float _distance;  // metres from which marks are seen

  std::vector<engine::Owned<StationInstance>> _stations;  // in the order in which they were built or loaded
  std::vector<const StationInstance*> _open;  // opened since the play screen was left; one may cover another
  std::map<std::string, int> _given;          // what larders and water tanks add to each vital's maximum
  std::string _previousChest;
  std::optional<double> _attackStart;  // game time; none without an attack
  bool _isSwimming = false;
};

}  // namespace game::stations
