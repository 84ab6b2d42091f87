// What the analytics are told of the game, one operation for each event.
#pragma once

#include <string>

#include "engine/base/Log.hpp"
#include "game/save/PlayerJson.hpp"

namespace game::analytics {

class AnalyticsPoldra {
 public:
  /// What the player died of, and how they came back.
  void SendDeathEvent(const std::string&, save::RespawnType) { engine::NotBuilt("analytics of deaths"); }
};

}  // namespace game::analytics
