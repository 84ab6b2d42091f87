// Tells whether the device has a network connection.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/network/Http.hpp"

namespace game::save {

struct IInternetReachability {
  virtual ~IInternetReachability() = default;
  virtual bool IsInternetNotAvailable() const = 0;
};

class ApplicationInternetReachability : public IInternetReachability {
 public:
  bool IsInternetNotAvailable() const override {
    return _http.GetReachability() == engine::Reachability::None;
  }

 private:
  engine::Http& _http = engine::Bound();
};

}  // namespace game::save
