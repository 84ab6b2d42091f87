// Which tournament runs, which comes next, and which prizes the player has taken. Its time is the server's
// and moves on whenever that is heard.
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
  int Current = 0;                 // the one that runs, 0 for none
  core::Ticks EndTimeCurrent = 0;  // by the server's clock
  int LastEnded = 0;               // 0 as soon as another one runs
  std::vector<int> ReceivedIndexPrizes;
  std::vector<PlannedTournament> Planned;
  FIELDS(InfoTournaments, Current, EndTimeCurrent, LastEnded, ReceivedIndexPrizes, Planned)
};

class TournamentsManager : public engine::IInitializable {
 public:
  static constexpr const char* SAVE_KEY = "here.tournaments.sav";

  void Initialize() override;
  /// Ends and starts what is due by now, one of each at most.
  void SetTime(core::Ticks time);
  /// Has the player enter the one that runs.
  void Announce();

  bool IsTournamentNow() const { return _info.Current != 0; }
  int CurrentTournament() const { return _info.Current; }      // 0 for none
  int LastEndedTournament() const { return _info.LastEnded; }  // 0 for none
  int ShownTournament() const { return _info.Current ? _info.Current : _info.LastEnded; }

  // What is left, as "09:41:07"; empty when it is over or nothing comes.
  std::string GetEndTimeCurrentTournament() const;
  std::string GetStartTimeNewTournament() const;
  /// The whole hours that are left, and one more.
  int GetHoursToEndCurrentTournament() const;

  // About the tournament that runs, or else the last one.
  std::vector<TournamentPrize> GetPrizesForTournament() const;
  std::vector<int> GetTakenPrizes() const;  // as indices in that list
  std::string GetTournamentName() const;    // of its text

  bool IsPrizeReadyToTake(int myScore) const { return !GetReachable(myScore).empty(); }
  /// Takes the prizes that are ready. The caller has to save them: what this writes reaches the disk with
  /// them.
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
  core::Ticks _currentTime = 0;                  // as the server last told it
  core::Ticks _timeOnDeviceInMomentGetTime = 0;  // when it did, by the steady clock
  InfoTournaments _info;
};

}  // namespace game::leaderboards
