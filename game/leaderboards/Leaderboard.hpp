// A leaderboard without a server, with made-up rivals about as good as the player. Nothing uses it yet.
#pragma once

#include <string>
#include <vector>

#include "game/core/DataService.hpp"

namespace game::leaderboards {

/// Made-up names in a random order. No name comes again before all others have come.
class Nicknames {
 public:
  std::string Next();

 private:
  std::vector<std::string> _first, _last;
  std::vector<std::string> _left;
  FIELDS(Nicknames, _first, _last)
};

struct LeaderboardEntry {
  bool User = false;
  int Position = 0;
  std::string Nickname;
  int Score = 0;
  FIELDS(LeaderboardEntry, User, Position, Nickname, Score)
};

class Leaderboard {
 public:
  /// Makes up new rivals and stores them, the best one first.
  std::vector<LeaderboardEntry> Generate(int count, int playerScore);

 private:
  core::IDataService& _dataService = engine::Bound();
  Nicknames& _nicknames = engine::Bound();
};

}  // namespace game::leaderboards
