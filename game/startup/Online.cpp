#include "game/startup/Online.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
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

void SetFault(Answers answers, std::optional<double> delay, std::optional<std::string> path) {
  Server().SetFault({.Delay = delay.value_or(0),
                     .Status = answers == Answers::None ? 500 : 0,
                     .CutAnswer = answers == Answers::Half,
                     .BrokenAnswer = answers == Answers::Broken ? "<html>" : "",
                     .WholeAnswer = answers == Answers::Unranged,
                     .WrongByte = answers == Answers::Changed},
                    path.value_or(""));
}
const engine::script::Command kServer("server ANSWERS [DELAY] [PATH]", SetFault);

enum class Network { On, Off };
NAMES(Network, On, Off)

const engine::script::Command kNetwork("network On|Off", [](Network network) {
  using engine::Reachability;
  engine::Scenes::RunServices().Get<engine::Http>().SetReachability(
      network == Network::On ? Reachability::Local : Reachability::None);
});

/// Lets scripts pretend that the disk has this much room left.
const engine::script::Command kRoom("room MEGABYTES", [](double megabytes) {
  engine::files::SetRoom(static_cast<std::int64_t>(megabytes * (1 << 20)));
});

const engine::script::Report kRequests("requests", [] {
  std::string requests;
  for (const std::string& request : Server().GetRequests()) requests += request + "\n";
  return requests;
});

/// Whether the game reaches its own server. A firewall, or a system without a loopback address, may prevent
/// it.
bool IsAnswering(engine::Http& http, const std::string& url) {
  constexpr double kLongest = 5;  // seconds, for a busy machine
  const engine::HttpCall call = http.Send({.Url = url, .Method = engine::HttpMethod::Head});
  const double end = engine::clock::Measured() + kLongest;
  while (!call.IsDone() && engine::clock::Measured() < end) http.Poll(0.01);
  return call.IsDone() && !call.Response().IsNetworkError();
}

}  // namespace

Online::Online()
    : _settings(engine::Asset<OnlineSettings>("OnlineSettings")),
      _leaderboards(engine::Bound<const core::ExtraSettings>().ServerName()) {
  const auto isUnset = [](const auto& record) {
    return engine::ToText(record) == engine::ToText(std::decay_t<decltype(record)>());
  };
  using Own = server::Addresses;
  const std::pair<std::string&, std::string Own::*> addresses[] = {
      {_leaderboards, &Own::Leaderboards},      {_settings.TimeUrl, &Own::TimeUrl},
      {_settings.GeoUrl, &Own::GeoUrl},         {_settings.CrossPromoUrl, &Own::CrossPromoUrl},
      {_settings.FileServer, &Own::FileServer}, {_settings.FeedbackUrl, &Own::FeedbackUrl}};
  const auto isMissing = [](const auto& each) { return each.first.empty(); };
  if (!isUnset(_settings.CloudSave) && std::ranges::none_of(addresses, isMissing)) return;

  const Own& own = _server.emplace(engine::files::Saved() / "online.db").GetAddresses();
  // The game's own server answers on a machine without a network, too.
  if (isUnset(_settings))
    _http.SetReachability(IsAnswering(_http, own.Leaderboards) ? engine::Reachability::Local
                                                               : engine::Reachability::None);
  if (isUnset(_settings.CloudSave))
    _settings.CloudSave.Prod = {own.SaveUrl, own.GetStatusUrl, own.GetDataUrl, own.GetSaveUrl};
  for (const auto& [address, name] : addresses)
    if (address.empty()) address = own.*name;
}

Online::~Online() {
  if (!_server) return;
  _http.AbortAll();  // the server would wait for requests that nobody goes on sending
  _http.SetReachability(std::nullopt);
}

bool Online::IsDelaying(int port) const { return _server && _server->IsDelaying(port); }

}  // namespace game::startup
