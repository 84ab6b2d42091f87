// Limits how many workshops work at the same time. Each holds a place while it works.
#pragma once

#include <algorithm>

#include "engine/container/LifeCycle.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/GameTimer.hpp"
#include "game/hud/StatusBar.hpp"
#include "game/stations/StationInstance.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::analytics {
class AnalyticsPoldra;
}
namespace game::construction {
class NewBuildProxyHelper;
}

namespace game::stations {

/// An offer of a place for one more working station, and how long the place lasts.
struct ProcessTimer {
  int Time = 0;  // seconds
  int Cost = 0;  // dublons; 0: a film
  FIELDS(ProcessTimer, Time, Cost)
};

struct ProcessesSettings {
  int StartLimit = 6;
  int MaxFinish = 8;  // with this many places, no more timed ones are sold
  std::vector<ProcessTimer> Timers;
  FIELDS(ProcessesSettings, StartLimit, MaxFinish, Timers)
};

/// Places that were bought for one more workshop each. They are gone as soon as the other places suffice.
class ProcessesExtendedManager {
 public:
  void Load() { _purchased = _dataService.GetInt(kKey); }
  int ProcessesPurchased() const { return _purchased; }
  void PurchaseExtendedProcess() { Set(_purchased + 1); }
  void EndExtendedProcess() {
    if (_purchased > 0) Set(_purchased - 1);
  }
  void CorrectExtendedProcesses(int number) { Set(number); }

 private:
  static constexpr const char* kKey = "processes.extended.purchased";
  void Set(int number);

  core::IDataService& _dataService = engine::Bound();
  int _purchased = 0;
};

class ProcessesManager : public engine::IInitializable, public engine::ITickable {
 public:
  /// A place that was bought for some time, as it is saved.
  struct PurchasedProcesses {
    int Id = 0;  // index in the settings' `Timers`
    int TimerId = 0;
    FIELDS(PurchasedProcesses, Id, TimerId)
  };

  ProcessesManager();

  void Initialize() override;
  void Tick() override;  // checks every two seconds which stations are done

  /// Gives the station one place, however much it makes at the same time.
  void AddProcess(StationInstance& station);
  void RemoveProcess(StationInstance& station);
  void Correct();

  bool IsLimit() const { return GetCurrent() >= GetMax() + _extended.ProcessesPurchased(); }
  bool IsGeneratorBuild() const;
  int GetCurrent() const { return static_cast<int>(_working.size()); }
  int GetMax() const { return _data.Max; }
  int GetFree() const { return std::max(0, GetMax() - GetCurrent()); }
  int GetMaxFinish() const { return _settings.MaxFinish; }

  const std::vector<ProcessTimer>& GetTimers() const { return _settings.Timers; }
  const std::vector<PurchasedProcesses>& GetPurchasedProcesses() const { return _data.PurchasedIds; }
  int GetSecondsLeft(const PurchasedProcesses& place) const {
    return _timers.GetRemainingTimeInInteger(place.TimerId);
  }
  void BuyProcess(int timer);

 private:
  struct Data {
    int Max = 0;
    std::vector<PurchasedProcesses> PurchasedIds;
    std::vector<int> ProcessesIds;  // read by older versions of the game
    FIELDS(Data, Max, PurchasedIds, ProcessesIds)
  };

  void Load();
  void Save();
  void SetMax();
  void RefreshProcesses();
  void ShowProcesses();
  void OnEndTimer(int timer);
  void OnBought(int timer);

  const ProcessesSettings& _settings = engine::Bound();
  ProcessesExtendedManager& _extended = engine::Bound();
  construction::NewBuildProxyHelper& _dove = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  core::GameTimer& _timers = engine::Bound();
  core::DublonSignals& _dublons = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  engine::Ref<hud::UIHudStatusBar> _statusBar = engine::Bound();

  std::vector<engine::Ref<StationInstance>> _working;
  Data _data;
  bool _isLoaded = false;
  double _nextUpdate = 0;  // on the real clock
};

/// Offers one more place when all are taken.
class ProcessesWindowsStarter {
 public:
  bool IsLimitProcesses() const { return _processes.IsLimit(); }
  /// The window shows `item`, unless it is "".
  void Show(const std::string& item = "") { ShowWithRepeat(nullptr, item); }
  /// Calls `repeat` once there is a place.
  void ShowWithRepeat(std::function<void()> repeat, const std::string& item);

 private:
  void ShowMore();
  void OnBuyExtendedProcess();
  void Repeat();

  ui::WindowsController& _windows = engine::Bound();
  const items::Items& _items = engine::Bound();
  ProcessesExtendedManager& _extended = engine::Bound();
  ProcessesManager& _processes = engine::Bound();
  std::function<void()> _repeat;
};

}  // namespace game::stations
