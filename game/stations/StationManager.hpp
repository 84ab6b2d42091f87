// The stations that stand on the dove. They come to life when their construction is built or loaded; one that
// is removed gives back all that lay in it.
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

/// What whoever builds the dove knows of stations.
struct IStationStarter {
  virtual ~IStationStarter() = default;
  /// Brings a station to life that was just built or loaded.
  virtual void InitializeStation(UIStationComponent& component) = 0;
};

class StationManager : public IStationStarter {
 public:
  StationManager();

  StationInstance* Current = nullptr;  // the one whose window is open, or was opened last

  /// Every one of that type, such as "SmallChest".
  std::vector<StationInstance*> FindStations(const std::string& type) const;
  /// Every one of that kind, such as "ChestExtendable".
  std::vector<StationInstance*> FindInstancesByKind(const std::string& kind) const;
  /// How many of a thing lie in all chests, and which has the most, or "".
  std::pair<int, std::string> FindInChests(const std::string& thing) const;
  /// How many lie in the chests of each type.
  std::map<std::string, int> CountInChests(const std::string& thing) const;
  StationInstance* FindInstance(const std::string& uid) const;  // none when it doesn't stand
  StationInstance* FindStatusStorage(const std::string& type) const;
  const std::vector<engine::Owned<StationInstance>>& GetAllStations() const { return _stations; }
  static bool IsStationGrowerFull(StationInstance& station);

  void InitializeStation(UIStationComponent& component) override;
  /// Gives it its own mark back, after something else was marked there.
  void InitMarker(engine::Object& station);

  /// Opens the first that has it ready, or else that can make it and has room, at its recipe. What is picked
  /// by hand is only looked at.
  void Open(const std::string& type, const std::string& recipe);
  void OpenUid(const std::string& uid);
  /// No window opens while the shark eats the floor, but what is ripe can be harvested.
  bool MayOpen(const UIStationComponent& component) const;
  /// Says why a press opens nothing now.
  void Refuse() const;
  void OpenInstance(StationInstance& station, const std::string& recipe);
  void ShowUpgradable(const std::string& recipe);
  /// Makes it the current one, if it stands.
  void SetStatusStorage(const std::string& type);
  void OpenPrevChest();
  /// The player's vitals follow what stands, its levels and his skills.
  void RefreshStatus();

  // For notices while the player is away: what each station makes last, and its next level.
  std::vector<StationWithTime> GetStationTimes() const;
  std::vector<StationWithTime> GetStationUpgradeTimes() const;

 private:
  void Load(StationInstance& station);
  void FitSize(items::IStorage& storage, const items::Storage::Settings& settings);
  void FitUpgrade(const StationInstance& station);
  void Mark(UIStationComponent& component, StationInstance& station);
  void Tap(UIStationComponent& component);
  void AddProcess(StationInstance& station);
  /// What a storage of food or water adds to the player's maximum.
  static int BonusOf(const StationInstance& storage);

  void OnRemoved(UIStationComponent& component);
  void OnOpen(UIStationComponent& component);
  void OpenWindow(const StationInstance& station, const std::string& recipe);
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
  const float _distance;  // at which marks show

  std::vector<engine::Owned<StationInstance>> _stations;  // in the order in which they came
  std::vector<const StationInstance*> _open;  // since the play screen was left: one may lie below another
  std::map<std::string, int> _given;          // to each vital's maximum, so far
  std::string _previousChest;
  std::optional<double> _attackStart;  // while a shark attacks
  bool _isSwimming = false;
};

}  // namespace game::stations
