#include "game/leaderboards/ServerBaseCommand.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"

namespace game::leaderboards {

void ServerBaseCommand::Get(const std::string& path, OnText tell) {
  constexpr double kLongest = 30;  // seconds
  if (_http.GetReachability() == engine::Reachability::None) return tell("", TopTableIOResult::NoInet);
  const std::string url = _server + path;
  _http.Send({.Url = url, .TimeOut = kLongest}, this,
             [url, tell = std::move(tell)](const engine::HttpAnswer& answer) {
               if (!answer.IsError()) return tell(answer.Body, TopTableIOResult::Ok);
               engine::LogError(engine::Format("[Poldra] Error request [{0}, {1}]", url, answer.Error));
               tell("", TopTableIOResult::Error);
             });
}

}  // namespace game::leaderboards
