#include "game/stations/ProcessesManager.hpp"

#include <algorithm>

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/stations/BuyMoreWindow.hpp"
#include "game/stations/ProcessesExtendedWindow.hpp"

namespace game::stations {
namespace {

constexpr double kPause = 2;  // seconds between checks which stations are done

bool IsWorking(const StationInstance& station) {
  if (station.Kind() == StationKind::Sequence)
    return std::ranges::any_of(station.FindAll("Status"), [](const StationInstance::Entry& state) {
      return state->Value == static_cast<int>(CellState::Producing);
    });
  if (!station.HasCells() || station.Kind() == StationKind::StationBonfire) return false;
  const auto starts = station.FindAll("Timestamp"), lengths = station.FindAll("Duration");
  for (size_t place = 0; place < std::min(starts.size(), lengths.size()); ++place)
    if (lengths[place]->Value != 0 && starts[place]->Value + lengths[place]->Value > engine::clock::Local())
      return true;
  return false;
}

}  // namespace

void ProcessesExtendedManager::Set(int number) {
  if (number == _purchased) return;
  _purchased = number;
  _dataService.SetInt(kKey, number);
  _dataService.Save(false);
}

ProcessesManager::ProcessesManager() {
  engine::Bound<core::EndGameTimer>().Listen(this, &ProcessesManager::OnEndTimer);
}

void ProcessesManager::Initialize() {
  Load();
  RefreshProcesses();  // only now the dove is complete, maybe with a generator
}

/// Reads the saved places once. Stations need them while the dove is still being loaded, before `Initialize`.
void ProcessesManager::Load() {
  if (std::exchange(_isLoaded, true)) return;
  _extended.Load();
  _data = _dataService.GetObject("data.processes", Data());
  const auto kinds = static_cast<int>(GetTimers().size());
  std::erase_if(_data.PurchasedIds, [=](const auto& place) { return place.Id < 0 || place.Id >= kinds; });
  RefreshProcesses();
}

void ProcessesManager::Save() {
  _dataService.SetObject("data.processes", _data);
  _dataService.Save(false);
}

void ProcessesManager::Tick() {
  if (engine::clock::Real() < _nextUpdate) return;
  _nextUpdate = engine::clock::Real() + kPause;
  RefreshProcesses();
  Correct();
}

void ProcessesManager::AddProcess(StationInstance& station) {
  if (std::ranges::any_of(_working, [&](const auto& each) { return each == &station; })) return;
  _working.push_back(station);
  Correct();
}

void ProcessesManager::RemoveProcess(StationInstance& station) {
  if (std::erase_if(_working, [&](const auto& each) { return each == &station; }) > 0) Correct();
}

void ProcessesManager::Correct() {
  Load();
  std::erase_if(_working, [](const auto& station) { return !station || !IsWorking(*station); });
  _extended.CorrectExtendedProcesses(std::max(0, GetCurrent() - GetMax()));
  ShowProcesses();
}

bool ProcessesManager::IsGeneratorBuild() const { return _dove.IsBuild("Generator"); }

void ProcessesManager::SetMax() {
  _data.Max = _settings.StartLimit + IsGeneratorBuild() + static_cast<int>(_data.PurchasedIds.size());
}

/// Counts the places anew, because a generator may have been built or removed.
void ProcessesManager::RefreshProcesses() {
  if (!_isLoaded) return;
  const int before = _data.Max;
  SetMax();
  if (_data.Max != before) Save();
  ShowProcesses();
}

void ProcessesManager::ShowProcesses() {
  if (_statusBar) _statusBar->SetProcesses(GetCurrent(), GetMax());
}

void ProcessesManager::BuyProcess(int timer) {
  if (GetMax() >= GetMaxFinish() || timer < 0 || timer >= static_cast<int>(GetTimers().size())) return;
  _dublons.DublonSubtract.Fire({.Value = GetTimers()[timer].Cost,
                                .OnEnough = [this, timer] { OnBought(timer); },
                                .Placement = "buy_process"});
}

void ProcessesManager::OnBought(int timer) {
  const int seconds = GetTimers()[timer].Time;
  _data.PurchasedIds.push_back({timer, _timers.Start(static_cast<float>(seconds), false, false)});
  SetMax();
  Save();
  ShowProcesses();
  _analytics.BuyProcess(std::to_string(seconds / (60 * 60)));
}

void ProcessesManager::OnEndTimer(int timer) {
  Load();
  if (std::erase_if(_data.PurchasedIds, [=](const auto& each) { return each.TimerId == timer; }) == 0) return;
  SetMax();
  Save();
  ShowProcesses();
}

void ProcessesWindowsStarter::ShowWithRepeat(std::function<void()> repeat, const std::string& item) {
  _repeat = std::move(repeat);
  _windows.Window<ProcessesExtendedWindowManager, ProcessesExtendedWindowValue>().Fire(
      {.IsForDublons = true,
       .Item = item.empty() ? nullptr : _items.Get(core::ThingType{item}),
       .OnBuy = [this] { OnBuyExtendedProcess(); },
       .OnMore = [this] { ShowMore(); }});
}

void ProcessesWindowsStarter::ShowMore() {
  _windows.Window<BuyMoreManager, ui::Action>().Fire([this] { Repeat(); });
}

void ProcessesWindowsStarter::OnBuyExtendedProcess() {
  _extended.PurchaseExtendedProcess();
  Repeat();
}

void ProcessesWindowsStarter::Repeat() {
  if (const auto repeat = std::exchange(_repeat, nullptr)) repeat();
}

}  // namespace game::stations
