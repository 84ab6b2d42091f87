// Requests to the server of the leaderboards. Each kind is an object of its own, and derives from this.
// Whoever asks hears exactly once, at the latest after half a minute.
#pragma once

#include <functional>
#include <string>

#include "engine/container/Bound.hpp"
#include "engine/network/Http.hpp"

namespace game::leaderboards {

enum class TopTableIOResult { Ok, NoInet, Error };

class ServerBaseCommand : public engine::Alive {
 protected:
  using OnText = std::function<void(const std::string& text, TopTableIOResult result)>;

  /// Without a network the answer is there before this returns.
  void Get(const std::string& path, OnText tell);

 private:
  engine::Http& _http = engine::Bound();
  const std::string& _server = engine::Bound("LeaderboardsUrl");  // with a slash at its end
};

}  // namespace game::leaderboards
