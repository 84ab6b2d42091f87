// Knows which tournament runs, which comes next, and which prizes the player has taken. Tournaments start and
// end only when the server has told its time.
#pragma once

#include "engine/container/Container.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/leaderboards/SendSignal.hpp"
#include "game/leaderboards/TournamentsData.hpp"

namespace game::leaderboards {

struct PlannedTournament {
  int N = 0;
  core::Ticks TimeToStart = 0;  // by the server's clock
  FIELDS(PlannedTournament, N, TimeToStart)
};

struct InfoTournaments {
  int Current = 0;                 // the running tournament, 0 for none
  core::Ticks EndTimeCurrent = 0;  // by the server's clock
  int LastEnded = 0;               // 0 as soon as another tournament runs
  std::vector<int> ReceivedIndexPrizes;
  std::vector<PlannedTournament> Planned;
  FIELDS(InfoTournaments, Current, EndTimeCurrent, LastEnded, ReceivedIndexPrizes, Planned)
};

class TournamentsManager : public engine::IInitializable {
 public:
  static constexpr const char* SAVE_KEY = "here.tournaments.sav";

  void Initialize() override;
  /// Takes the server's time. Ends the running tournament and starts the next one if that is due.
  void SetTime(core::Ticks time);
  /// Lets the player enter the running tournament.
  void Announce();

  bool IsTournamentNow() const { return _info.Current != 0; }
  int CurrentTournament() const { return _info.Current; }      // 0 for none
  int LastEndedTournament() const { return _info.LastEnded; }  // 0 for none
  int ShownTournament() const { return _info.Current ? _info.Current : _info.LastEnded; }

  /// Whether the server has closed the last tournament, too. It hears of its end in whole hours, rounded up.
  bool IsLastClosed() const { return Now() > _info.EndTimeCurrent + 3600 * engine::clock::kTicksPerSecond; }

  // The time until this end or start, such as "09:41:07". "" when it has passed or isn't known.
  std::string GetEndTimeCurrentTournament() const;
  std::string GetStartTimeNewTournament() const;
  /// The whole hours that are left, plus one.
  int GetHoursToEndCurrentTournament() const;

  // These are about the running tournament, or else about the last one.
  std::vector<TournamentPrize> GetPrizesForTournament() const;
  std::vector<int> GetTakenPrizes() const;  // indices in `GetPrizesForTournament`
  std::string GetTournamentName() const;    // key of a text

  bool IsPrizeReadyToTake(int myScore) const { return !GetReachable(myScore).empty(); }
  /// Takes the prizes that are ready. The caller has to save these prizes. That also saves that they were
  /// taken.
  std::vector<TournamentPrize> GetPrizesForTake(int myScore);

 private:
  const TournamentValue* Shown() const;
  std::vector<int> GetReachable(int myScore) const;
  core::Ticks Now() const { return _currentTime + engine::clock::Steady() - _timeOnDeviceInMomentGetTime; }
  void MendTimes();
  void EndCurrent();
  void StartPlanned();
  void PlanFirst() { _info.Planned = {{1, 0}}; }
  void Save();

  const TournamentsData& _data = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  SendSignal& _sendSignal = engine::Bound();
  core::Ticks _currentTime = 0;                  // the time that the server last told
  core::Ticks _timeOnDeviceInMomentGetTime = 0;  // when the server told that time, by the steady clock
  InfoTournaments _info;
};

}  // namespace game::leaderboards
