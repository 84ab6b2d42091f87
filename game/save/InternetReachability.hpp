// Whether it is worth asking a server at all.
#pragma once

#include "engine/network/Http.hpp"

namespace game::save {

struct IInternetReachability {
  virtual ~IInternetReachability() = default;
  virtual bool IsInternetNotAvailable() const = 0;
};

class ApplicationInternetReachability : public IInternetReachability {
 public:
  explicit ApplicationInternetReachability(engine::Http& http) : _http(http) {}

  bool IsInternetNotAvailable() const override {
    return _http.GetReachability() == engine::Reachability::None;
  }

 private:
  engine::Http& _http;
};

}  // namespace game::save
