// The game's pages on social networks. Their addresses are fetched from the file server once a run, so they
// can change without a new version of the game.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/startup/Online.hpp"
#include "game/startup/SocialButtons.hpp"
#include "game/ui/Language.hpp"

namespace game::startup {

class SocialManager : public engine::IInitializable, public engine::Alive {
 public:
  struct SettingsJson {
    std::string Id, Url;
    FIELDS(SettingsJson, Id, Url)
  };
  struct SettingsList {
    std::vector<SettingsJson> List;
    FIELDS(SettingsList, List)
  };

  void Initialize() override { Download(); }
  void Download();
  /// "" for an unknown network.
  std::string GetUrl(const std::string& social) const;
  /// The networks that players of this language use, as far as they have an address.
  std::vector<std::string> GetNetworks() const;
  /// None for unreadable JSON, which is logged.
  static std::optional<SettingsList> GetListFromJson(const std::string& json);

 private:
  void OnDownloaded(const engine::HttpResponse& response);

  const SocialButtonSettings& _settings = engine::Bound();
  const OnlineSettings& _addresses = engine::Bound();
  engine::Http& _http = engine::Bound();
  save::IInternetReachability& _internetReachability = engine::Bound();
  const ui::ILocalizationLanguage& _language = engine::Bound();
  std::optional<SettingsList> _list;  // none until downloaded; `_settings` stands in
};

}  // namespace game::startup
