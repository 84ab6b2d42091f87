// What the server of the leaderboards knows about players.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/leaderboards/ServerBaseCommand.hpp"

namespace game::leaderboards {

/// Who the player is for the server.
struct UserData {
  std::int64_t Id = 0;
  std::string Password;  // given out with the id; never logged nor shown
  FIELDS(UserData, Id, Password)
};

/// A row of a table, or the player's own place.
struct TopTableValue {
  std::int64_t Id = 0;
  int Place = 0;  // from 1; 0 while the player isn't in that table yet
  std::string Name;
  int Score = 0;
  FIELDS(TopTableValue, Id, Place, Name, Score)
};
using TopTableRows = std::vector<TopTableValue>;  // the best one first

// What comes with any other result than `Ok` is empty.
using OnUser = std::function<void(const UserData& user, const std::string& name, TopTableIOResult result)>;
using OnTable = std::function<void(const TopTableRows& rows, TopTableIOResult result)>;
using OnPlace = std::function<void(const TopTableValue& place, TopTableIOResult result)>;

}  // namespace game::leaderboards
