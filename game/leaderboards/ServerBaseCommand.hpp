// Requests to the server of the leaderboards. Each kind is an object of its own, which derives from this and
// has one request under way at a time; the others wait for their turn. Each request gets exactly one answer,
// at the latest after about half a minute.
#pragma once

#include <deque>
#include <functional>
#include <string>

#include "engine/container/Bound.hpp"
#include "engine/network/Http.hpp"

namespace game::leaderboards {

enum class TopTableIOResult { Ok, NoInet, Error };

using OnResult = std::function<void(TopTableIOResult result)>;

/// A path with its query, and a form of the same pairs.
class ServerCommandPath {
 public:
  explicit ServerCommandPath(const std::string& path) : _builder(path + "?") {}

  ServerCommandPath& AddCommand(const std::string& key, const std::string& value);
  ServerCommandPath& AddCommand(const std::string& key, std::int64_t value) {
    return AddCommand(key, std::to_string(value));
  }
  const std::string& ToString() const { return _builder; }
  const engine::HttpRequest::Pairs& Form() const { return _form; }

 private:
  std::string _builder;
  engine::HttpRequest::Pairs _form;
};

class ServerBaseCommand : public engine::Alive {
 protected:
  using OnText = std::function<void(const std::string& text, TopTableIOResult result)>;

  // Without a network `tell` is called before these return.
  void Get(const std::string& path, OnText tell);
  void Post(const std::string& path, engine::HttpRequest::Pairs form, OnResult tell);

 private:
  struct Asked {
    engine::HttpRequest Request;
    OnText Tell;
    double Time;  // real seconds
  };

  void Ask(engine::HttpRequest request, OnText tell);
  void SendNext();
  void OnResponse(const engine::HttpResponse& response);

  engine::Http& _http = engine::Bound();
  const std::string& _server = engine::Bound("LeaderboardsUrl");  // with a slash at its end
  std::deque<Asked> _asked;                                       // the first request is under way
};

}  // namespace game::leaderboards
