// Where the player is, as far as it changes the game: offers and waits by the country's tier, the law on
// personal data, and the server for downloads.
#pragma once

#include <functional>
#include <optional>

#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/startup/Online.hpp"

namespace game::startup {

struct GeoData {
  std::string coutry, city, ip;
  float latitude = 0, longitude = 0;
  int tier = 1;  // 1 to 3
  bool gdpr = true;
  std::string fs;  // the first part of the download server's name
  FIELDS(GeoData, coutry, city, ip, latitude, longitude, tier, gdpr, fs)
};

class Geo {
 public:
  static inline engine::Lasting<core::TierType> Tier{core::TierType::Tier1};
  static inline engine::Lasting<bool> IsTierKnown{false};  // the service has told the tier
  static inline engine::Lasting<std::string> Prefix{"fs"};

  /// Asks an online service where the player is. `onData` gets nothing when the answer is missing or
  /// unreadable.
  void GetWebData(engine::Ref<engine::Alive> owner,
                  std::function<void(const std::optional<GeoData>&)> onData);
  /// Tells whether the player's data is under the European law, which also holds when the service doesn't
  /// answer.
  void GetGdpr(engine::Ref<engine::Alive> owner, std::function<void(bool)> onGdpr);

 private:
  static std::optional<GeoData> Take(const engine::HttpResponse& response);

  engine::Http& _http = engine::Bound();
  const OnlineSettings& _settings = engine::Bound();
};

}  // namespace game::startup
