// The tournaments: when each comes, how long it lasts, and what it gives.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/core/RecordNames.hpp"

namespace game::leaderboards {

struct TournamentStartAfter {
  int N = 0;     // the tournament after whose end this one comes
  int Time = 0;  // hours later
  FIELDS(TournamentStartAfter, N, Time)
};

struct TournamentPrize {
  int Score = 0;  // that the player needs to take the prize
  core::ItemName PrizeUid;
  int Quantity = 0;
  FIELDS(TournamentPrize, Score, PrizeUid, Quantity)
};

struct TournamentValue {
  int Uid = 0;         // above 0; elsewhere 0 stands for no tournament
  int ActionTime = 0;  // hours from the midnight before the start until the end
  std::string Name;    // key of a text
  std::vector<TournamentStartAfter> StartAfter;
  std::vector<TournamentPrize> Prizes;
  FIELDS(TournamentValue, Uid, ActionTime, Name, StartAfter, Prizes)
};

class TournamentsData {
 public:
  /// For an unknown number it logs an error and returns null.
  const TournamentValue* Get(int uid) const;
  std::vector<const TournamentValue*> GetAfter(int lastEnded) const;
  /// Leaves out tournaments without a number or length, or with unknown prizes.
  void AfterLoad();

 private:
  std::vector<TournamentValue> _res;
  FIELDS(TournamentsData, _res)
};

}  // namespace game::leaderboards
