#include "game/startup/Geo.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"

namespace game::startup {
namespace {

constexpr double kTimeOut = 7;  // seconds

bool IsHostLabel(const std::string& text) {
  return !text.empty() && text.size() < 64 && std::ranges::all_of(text, [](char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
           (letter >= '0' && letter <= '9') || letter == '-';
  });
}

}  // namespace

void Geo::GetWebData(engine::Ref<engine::Alive> owner,
                     std::function<void(const std::optional<GeoData>&)> onData) {
  _http.Send({.Url = _settings.GeoUrl, .TimeOut = kTimeOut}, owner,
             [onData = std::move(onData)](const engine::HttpResponse& response) { onData(Take(response)); });
}

void Geo::GetGdpr(engine::Ref<engine::Alive> owner, std::function<void(bool)> onGdpr) {
  GetWebData(owner, [onGdpr = std::move(onGdpr)](const std::optional<GeoData>& data) {
    onGdpr(!data || data->gdpr);
  });
}

/// Takes over the answer's tier and server, as far as they are valid.
std::optional<GeoData> Geo::Take(const engine::HttpResponse& response) {
  const auto data = response.IsError() ? std::nullopt : engine::FromText<GeoData>(response.Body);
  if (!data) {
    engine::LogError("[Poldra] Geo Error in GetGdpr, message = " +
                     (response.IsError() ? response.Error : "unreadable answer"));
    return std::nullopt;
  }
  if (data->tier >= 1 && data->tier <= 3) {
    Tier = static_cast<core::TierType>(data->tier - 1);
    IsTierKnown = true;
  }
  if (IsHostLabel(data->fs)) Prefix = data->fs;
  return data;
}

}  // namespace game::startup
