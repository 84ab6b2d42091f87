// The game's places on social networks. Their addresses can change without a new game: once a run the list is
// fetched from the file server.
#pragma once

#include "engine/container/Life.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/startup/Online.hpp"
#include "game/startup/SocialButtons.hpp"

namespace game::startup {

class SocialManager : public engine::IInitializable, public engine::Alive {
 public:
  SocialManager(const SocialButtonSettings& settings, const OnlineSettings& addresses, engine::Http& http,
                save::IInternetReachability& internetReachability)
      : _settings(settings),
        _addresses(addresses),
        _http(http),
        _internetReachability(internetReachability) {}

  void Initialize() override { Download(); }
  /// "" for an unknown network.
  std::string GetUrl(const std::string& social) const;

 private:
  struct SettingsJson {
    std::string Id, Url;
    FIELDS(SettingsJson, Id, Url)
  };
  struct SettingsList {
    std::vector<SettingsJson> List;
    FIELDS(SettingsList, List)
  };

  void Download();
  void OnDownloaded(const engine::HttpAnswer& answer);

  const SocialButtonSettings& _settings;
  const OnlineSettings& _addresses;
  engine::Http& _http;
  save::IInternetReachability& _internetReachability;
  std::optional<SettingsList> _list;  // none until it has arrived: the game's own holds
};

}  // namespace game::startup
