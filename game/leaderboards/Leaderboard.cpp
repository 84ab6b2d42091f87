#include "game/leaderboards/Leaderboard.hpp"

#include <algorithm>

#include "engine/base/Random.hpp"

namespace game::leaderboards {

std::string Nicknames::Next() {
  if (_left.empty())
    for (const std::string& first : _first)
      for (const std::string& last : _last) _left.push_back(first + " " + last);
  if (_left.empty()) return "";
  std::swap(_left[engine::Chance().Int(0, static_cast<int>(_left.size()))], _left.back());
  const std::string name = _left.back();
  _left.pop_back();
  return name;
}

std::vector<LeaderboardEntry> Leaderboard::Generate(int count, int playerScore) {
  constexpr float kSpread = 1.4f;
  const int least = static_cast<int>(static_cast<float>(playerScore) / kSpread);
  const int most = least == 0 ? 100 : static_cast<int>(static_cast<float>(playerScore) * kSpread);
  std::vector<LeaderboardEntry> entries(count);
  for (LeaderboardEntry& entry : entries) {
    entry.Nickname = _nicknames.Next();
    entry.Score = engine::Chance().Int(least, most + 1);
  }
  std::ranges::stable_sort(entries, std::greater(), &LeaderboardEntry::Score);

  constexpr std::int64_t kPlaces = 846, kBestScore = 30'000;
  int position = entries.empty() ? 0 : static_cast<int>(kPlaces - kPlaces * entries[0].Score / kBestScore);
  _dataService.SetInt("Entries", count);
  for (int index = 0; index < count; ++index) {
    entries[index].Position = position++;
    _dataService.SetObject(std::to_string(index), entries[index]);
  }
  return entries;
}

}  // namespace game::leaderboards
