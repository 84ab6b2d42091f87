#include "game/leaderboards/TournamentsManager.hpp"

#include <algorithm>

#include "game/core/TimeUtil.hpp"

namespace game::leaderboards {
namespace {

using core::Ticks, engine::clock::kTicksPerDay;

constexpr Ticks kHour = 3600 * engine::clock::kTicksPerSecond;

/// Empty for a time that is over.
std::string TimeText(Ticks left) { return left < 0 ? "" : core::TimeUtil::GetHMS(left); }

}  // namespace

void TournamentsManager::Initialize() {
  if (auto info = _dataService.GetObject<InfoTournaments>(SAVE_KEY)) {
    _info = std::move(*info);
  } else {
    PlanFirst();
    Save();
  }
}

void TournamentsManager::Save() {
  _dataService.SetObject(SAVE_KEY, _info);
  _dataService.Save(false);
}

void TournamentsManager::SetTime(Ticks time) {
  _currentTime = time;
  _timeOnDeviceInMomentGetTime = engine::clock::Steady();
  MendTimes();
  if (_info.Current != 0 && _currentTime >= _info.EndTimeCurrent) EndCurrent();
  if (_info.Current == 0) StartPlanned();
}

/// Shortens waits that are longer than they were at their start. The save may come from a device that has
/// asked a server whose clock was years ahead.
void TournamentsManager::MendTimes() {
  const auto notAfter = [this](Ticks& time, int hours) {
    if (time <= _currentTime + hours * kHour) return;
    time = _currentTime + hours * kHour;
    Save();
  };
  if (const TournamentValue* const current = _info.Current ? _data.Get(_info.Current) : nullptr)
    notAfter(_info.EndTimeCurrent, current->ActionTime);
  for (PlannedTournament& each : _info.Planned)
    if (const TournamentValue* const next = _data.Get(each.N); next && !next->StartAfter.empty())
      notAfter(each.TimeToStart, std::ranges::max(next->StartAfter, {}, &TournamentStartAfter::Time).Time);
}

void TournamentsManager::EndCurrent() {
  _info.LastEnded = std::exchange(_info.Current, 0);
  for (const TournamentValue* const next : _data.GetAfter(_info.LastEnded)) {
    const auto after = std::ranges::find(next->StartAfter, _info.LastEnded, &TournamentStartAfter::N);
    _info.Planned.push_back({next->Uid, _currentTime + after->Time * kHour});
  }
  if (_info.Planned.empty() && !_data.Get(_info.LastEnded)) PlanFirst();  // nothing follows an unknown uid
  Save();
}

void TournamentsManager::StartPlanned() {
  const bool hadAny = !_info.Planned.empty();
  std::erase_if(_info.Planned, [this](const PlannedTournament& each) { return !_data.Get(each.N); });
  if (hadAny && _info.Planned.empty()) PlanFirst();
  const auto due = std::ranges::find_if(
      _info.Planned, [this](const PlannedTournament& each) { return each.TimeToStart < _currentTime; });
  if (due == _info.Planned.end()) return;
  const TournamentValue* const next = _data.Get(due->N);
  if (!next) return;
  _info.Planned.erase(due);
  _info.Current = next->Uid;
  _info.LastEnded = 0;
  _info.EndTimeCurrent = _currentTime / kTicksPerDay * kTicksPerDay + next->ActionTime * kHour;
  _info.ReceivedIndexPrizes.clear();
  Save();
  Announce();
}

void TournamentsManager::Announce() {
  _sendSignal.Fire(TypeSenders::StartTournament, std::to_string(_info.Current));
}

std::string TournamentsManager::GetEndTimeCurrentTournament() const {
  return TimeText(_info.EndTimeCurrent - Now());
}

std::string TournamentsManager::GetStartTimeNewTournament() const {
  if (_info.Planned.empty()) return "";
  return TimeText(std::ranges::min(_info.Planned, {}, &PlannedTournament::TimeToStart).TimeToStart - Now());
}

int TournamentsManager::GetHoursToEndCurrentTournament() const {
  return static_cast<int>((_info.EndTimeCurrent - Now()) / kHour) + 1;
}

const TournamentValue* TournamentsManager::Shown() const {
  return ShownTournament() ? _data.Get(ShownTournament()) : nullptr;
}

std::vector<TournamentPrize> TournamentsManager::GetPrizesForTournament() const {
  const TournamentValue* const shown = Shown();
  return shown ? shown->Prizes : std::vector<TournamentPrize>();
}

std::vector<int> TournamentsManager::GetTakenPrizes() const {
  return ShownTournament() ? _info.ReceivedIndexPrizes : std::vector<int>();
}

std::string TournamentsManager::GetTournamentName() const {
  const TournamentValue* const shown = Shown();
  return shown ? shown->Name : "";
}

std::vector<int> TournamentsManager::GetReachable(int myScore) const {
  const std::vector<TournamentPrize> prizes = GetPrizesForTournament();
  std::vector<int> reachable;
  for (int index = 0; index < static_cast<int>(prizes.size()); ++index)
    if (myScore >= prizes[index].Score && !std::ranges::count(_info.ReceivedIndexPrizes, index))
      reachable.push_back(index);
  return reachable;
}

std::vector<TournamentPrize> TournamentsManager::GetPrizesForTake(int myScore) {
  const std::vector<TournamentPrize> prizes = GetPrizesForTournament();
  std::vector<TournamentPrize> taken;
  for (const int index : GetReachable(myScore)) {
    taken.push_back(prizes[index]);
    _info.ReceivedIndexPrizes.push_back(index);
  }
  _dataService.SetObject(SAVE_KEY, _info);
  return taken;
}

}  // namespace game::leaderboards
