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

std::vector<std::string> SocialManager::GetNetworks() const {
  const bool isRussian = _language.CurrentLanguage() == ui::Language::Russian;
  std::vector<std::string> networks = {isRussian ? "Vk" : "Facebook", "Instagram", "Discord"};
  std::erase_if(networks, [this](const std::string& network) { return GetUrl(network).empty(); });
  return networks;
}

void SocialManager::Download() {
  if (_internetReachability.IsInternetNotAvailable()) return;
  _http.Send({.Url = "http://" + _addresses.FileServer + "/Poldra/Social.json", .TimeOut = kTimeOut}, this,
             [this](const engine::HttpResponse& response) { OnDownloaded(response); });
}

void SocialManager::OnDownloaded(const engine::HttpResponse& response) {
  if (response.IsError()) return engine::LogError("[Poldra] Error in DownloadJson error = " + response.Error);
  if (auto list = GetListFromJson(response.Body)) _list = std::move(list);
}

auto SocialManager::GetListFromJson(const std::string& json) -> std::optional<SettingsList> {
  auto list = engine::FromText<SettingsList>(json);
  if (!list) engine::LogError("[Poldra] [SocialManager] Error in Json !!! exception = unreadable");
  return list;
}

}  // namespace game::startup
