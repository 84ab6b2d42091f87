#include "game/startup/SocialManager.hpp"

#include "engine/base/Log.hpp"

namespace game::startup {
namespace {

constexpr double kTimeOut = 5;  // seconds

}  // namespace

std::string SocialManager::GetUrl(const std::string& social) const {
  if (!_list) return _settings.GetUrl(social);
  const auto link = std::ranges::find(_list->List, social, &SettingsJson::Id);
  return link == _list->List.end() ? "" : link->Url;
}

void SocialManager::Download() {
  if (_internetReachability.IsInternetNotAvailable()) return;
  _http.Send({.Url = "http://" + _addresses.FileServer + "/Poldra/Social.json", .TimeOut = kTimeOut}, this,
             [this](const engine::HttpAnswer& answer) { OnDownloaded(answer); });
}

void SocialManager::OnDownloaded(const engine::HttpAnswer& answer) {
  if (answer.IsError()) return engine::LogError("[Poldra] Error in DownloadJson error = " + answer.Error);
  if (auto list = GetListFromJson(answer.Body)) _list = std::move(list);
}

auto SocialManager::GetListFromJson(const std::string& json) -> std::optional<SettingsList> {
  auto list = engine::FromText<SettingsList>(json);
  if (!list) engine::LogError("[Poldra] [SocialManager] Error in Json !!! exception = unreadable");
  return list;
}

}  // namespace game::startup
