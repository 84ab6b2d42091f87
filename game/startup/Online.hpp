// The addresses of the game's online services. A server inside the game itself stands in for services without
// an address in the settings, and keeps its data in the player's folder.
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
  std::string FeedbackUrl;    // with https
  FIELDS(OnlineSettings, CloudSave, TimeUrl, GeoUrl, CrossPromoUrl, FileServer, FeedbackUrl)
};

class Online : public engine::script::IDelaysAnswers {
 public:
  Online();
  ~Online() override;

  OnlineSettings& Settings() { return _settings; }
  std::string& Leaderboards() { return _leaderboards; }
  /// The server inside the game; null when the settings have an address for each service.
  server::LocalServer* Server() { return _server ? &*_server : nullptr; }
  bool IsDelaying(int port) const override;

 private:
  engine::Http& _http = engine::Bound();
  OnlineSettings _settings;
  std::string _leaderboards;
  std::optional<server::LocalServer> _server;
};

}  // namespace game::startup
