#include "game/leaderboards/ServerBaseCommand.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"

namespace game::leaderboards {

ServerCommandPath& ServerCommandPath::AddCommand(const std::string& key, const std::string& value) {
  _builder += (_form.empty() ? "" : "&") + key + "=" + engine::PercentEncode(value);
  _form.emplace_back(key, value);
  return *this;
}

void ServerBaseCommand::Get(const std::string& path, OnText tell) {
  Ask({.Url = _server + path}, std::move(tell));
}

void ServerBaseCommand::Post(const std::string& path, engine::HttpRequest::Pairs form, OnResult tell) {
  Ask({.Url = _server + path, .Method = engine::HttpMethod::Post, .Form = std::move(form)},
      [tell = std::move(tell)](const std::string&, TopTableIOResult result) {
        if (tell) tell(result);
      });
}

void ServerBaseCommand::Ask(engine::HttpRequest request, OnText tell) {
  if (_http.GetReachability() == engine::Reachability::None) return tell("", TopTableIOResult::NoInet);
  _asked.push_back({std::move(request), std::move(tell), engine::clock::Real()});
  if (_asked.size() == 1) SendNext();
}

void ServerBaseCommand::SendNext() {
  constexpr double kLongest = 30, kLeast = 0.1;  // seconds
  Asked& next = _asked.front();
  next.Request.TimeOut = std::max(kLongest - (engine::clock::Real() - next.Time), kLeast);
  _http.Send(next.Request, this, [this](const engine::HttpResponse& response) { OnResponse(response); });
}

void ServerBaseCommand::OnResponse(const engine::HttpResponse& response) {
  const Asked asked = std::move(_asked.front());
  _asked.pop_front();
  if (!_asked.empty()) SendNext();

  const bool isPost = asked.Request.Method == engine::HttpMethod::Post;
  if (isPost ? response.Status == 200 : !response.IsError())
    return asked.Tell(response.Body, TopTableIOResult::Ok);
  engine::LogError(engine::Format("[Poldra] Error request [{0}, {1}]", asked.Request.Url, response.Error));
  asked.Tell("", TopTableIOResult::Error);
}

}  // namespace game::leaderboards
