#include "game/startup/Online.hpp"

#include "engine/scene/Asset.hpp"

namespace game::startup {

Online::Online(engine::Http& http) : _http(http), _settings(engine::Asset<OnlineSettings>("OnlineSettings")) {
  const bool isSet = engine::ToText(_settings) != engine::ToText(OnlineSettings());
  if (isSet) return;
  const server::Addresses& own = _server.emplace(engine::files::Saved() / "online.db").GetAddresses();
  _settings = {.CloudSave = {.Prod = {own.SaveUrl, own.GetStatusUrl, own.GetDataUrl, own.GetSaveUrl}},
               .TimeUrl = own.TimeUrl,
               .GeoUrl = own.GeoUrl,
               .FileServer = own.FileServer};
  // It answers on a machine without a network, too.
  http.SetReachability(engine::Reachability::Local);
}

Online::~Online() {
  if (_server) _http.SetReachability(std::nullopt);
}

bool Online::IsDelaying(int port) const { return _server && _server->IsHolding(port); }

}  // namespace game::startup
