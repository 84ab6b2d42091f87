// Where the game's online services answer. When the settings name no server, one runs inside the game itself,
// with its data in the player's folder: the cloud save and its like work without any. It also hands out what
// belongs to the game, unless there is a file server.
#pragma once

#include <optional>

#include "engine/app/Script.hpp"
#include "engine/container/Bound.hpp"
#include "engine/network/Http.hpp"
#include "game/save/CloudSave.hpp"
#include "server/LocalServer.hpp"

namespace game::startup {

struct OnlineSettings {
  save::SaveToServerSettings CloudSave;
  std::string TimeUrl;
  std::string GeoUrl;
  std::string CrossPromoUrl;  // a folder with our other games, with a slash at its end
  std::string FileServer;     // host and port
  FIELDS(OnlineSettings, CloudSave, TimeUrl, GeoUrl, CrossPromoUrl, FileServer)
};

class Online : public engine::script::IDelaysAnswers {
 public:
  Online();
  ~Online() override;

  OnlineSettings& Settings() { return _settings; }
  std::string& Leaderboards() { return _leaderboards; }
  /// The one inside the game, none when the settings name a file server.
  server::LocalServer* Server() { return _server ? &*_server : nullptr; }
  bool IsDelaying(int port) const override;

 private:
  engine::Http& _http = engine::Bound();
  OnlineSettings _settings;
  std::string _leaderboards;
  std::optional<server::LocalServer> _server;
};

}  // namespace game::startup
