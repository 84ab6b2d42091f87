#include "game/startup/Online.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/ExtraSettings.hpp"

namespace game::startup {
namespace {

enum class Answers { Whole, Half, Broken, Changed, Unranged, None };
NAMES(Answers, Whole, Half, Broken, Changed, Unranged, None)

server::LocalServer& Server() {
  if (auto* const server = engine::Scenes::RunServices().Get<Online>().Server()) return *server;
  throw engine::script::Failure("a server inside the game", "addresses of others in the settings");
}

void SetTrouble(Answers answers, std::optional<double> delay, std::optional<std::string> path) {
  Server().SetTrouble({.Delay = delay.value_or(0),
                       .Status = answers == Answers::None ? 500 : 0,
                       .CutAnswer = answers == Answers::Half,
                       .BrokenAnswer = answers == Answers::Broken ? "<html>" : "",
                       .WholeAnswer = answers == Answers::Unranged,
                       .WrongByte = answers == Answers::Changed},
                      path.value_or(""));
}
const engine::script::Command kServer("server ANSWERS [DELAY] [PATH]", SetTrouble);

enum class Network { On, Off };
NAMES(Network, On, Off)

const engine::script::Command kNetwork("network On|Off", [](Network network) {
  using engine::Reachability;
  engine::Scenes::RunServices().Get<engine::Http>().SetReachability(
      network == Network::On ? Reachability::Local : Reachability::None);
});

/// As if the disk had this much left.
const engine::script::Command kRoom("room MEGABYTES", [](double megabytes) {
  engine::files::SetRoom(static_cast<std::int64_t>(megabytes * (1 << 20)));
});

const engine::script::Report kRequests("requests", [] {
  std::string requests;
  for (const std::string& request : Server().GetRequests()) requests += request + "\n";
  return requests;
});

}  // namespace

Online::Online()
    : _settings(engine::Asset<OnlineSettings>("OnlineSettings")),
      _leaderboards(engine::Bound<const core::ExtraSettings>().ServerName()) {
  if (!_settings.FileServer.empty()) return;
  const bool isSet = engine::ToText(_settings) != engine::ToText(OnlineSettings());
  const server::Addresses& own = _server.emplace(engine::files::Saved() / "online.db").GetAddresses();
  _settings.FileServer = own.FileServer;  // without it nobody would see the map
  if (isSet) return;
  _settings = {.CloudSave = {.Prod = {own.SaveUrl, own.GetStatusUrl, own.GetDataUrl, own.GetSaveUrl}},
               .TimeUrl = own.TimeUrl,
               .GeoUrl = own.GeoUrl,
               .CrossPromoUrl = own.CrossPromoUrl,
               .FileServer = own.FileServer};
  if (_leaderboards.empty()) _leaderboards = own.Leaderboards;
  // It answers on a machine without a network, too.
  _http.SetReachability(engine::Reachability::Local);
}

Online::~Online() {
  if (!_server) return;
  _http.GiveUp();  // the server would wait for requests that nobody goes on sending
  _http.SetReachability(std::nullopt);
}

bool Online::IsDelaying(int port) const { return _server && _server->IsHolding(port); }

}  // namespace game::startup
