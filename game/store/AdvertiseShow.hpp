// Films that the player watches for a reward.
#pragma once

#include <functional>
#include <string>

#include "engine/base/Log.hpp"

namespace game::store {

class AdvertiseShow {
 public:
  enum class Result { Success, NoInternet, NoAdvertise, Fail, Close, GlobalError };

  /// Only a success earns the reward.
  void ShowVideo(const std::string& /*place*/, std::function<void(Result)> /*onComplete*/,
                 const std::string& /*addAnalyticsData*/ = "") {
    engine::NotBuilt("films for a reward");
  }
};

}  // namespace game::store
