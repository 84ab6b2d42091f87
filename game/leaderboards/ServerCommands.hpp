// The requests to the server of the leaderboards, with a class for each kind.
#pragma once

#include "game/leaderboards/TopTable.hpp"

namespace game::leaderboards {

class ServerCreateId : public ServerBaseCommand {
 public:
  static constexpr const char* URL = "poldra/player/generate";

  /// The server gives a name to a player without one.
  void Run(const std::string& name, const OnUser& onCreate);
};

class ServerSendName : public ServerBaseCommand {
 public:
  static constexpr const char* URL = "poldra/player/save";

  void Run(const UserData& user, const std::string& name, const OnResult& result);
};

class ServerSendScore : public ServerBaseCommand {
 public:
  static constexpr const char* URL = "poldra/player/save";

  void Run(const UserData& user, int score, const OnResult& result);
};

class ServerGetTop : public ServerBaseCommand {
 public:
  static constexpr const char *URL_GLOBAL = "poldra/player/top", *URL_TOURNAMENT = "poldra/tournament/top";

  void RunGlobal(const OnTable& result);
  void RunTournament(int tournament, const OnTable& result);

 private:
  void Run(const std::string& path, const OnTable& result);
};

class ServerGetMyPlace : public ServerBaseCommand {
 public:
  static constexpr const char *URL_GLOBAL = "poldra/player/position",
                              *URL_TOURNAMENT = "poldra/tournament/position";

  void RunGlobal(const UserData& user, const OnPlace& result);
  void RunTournament(int tournament, const UserData& user, const OnPlace& result);

 private:
  void Run(const std::string& path, const UserData& user, const OnPlace& result);
};

class ServerStartTournament : public ServerBaseCommand {
 public:
  static constexpr const char* URL = "poldra/tournament/start";

  void Run(int tournament, int hours, const UserData& user, const OnResult& result);
};

}  // namespace game::leaderboards
