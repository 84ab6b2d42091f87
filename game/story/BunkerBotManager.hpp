#pragma once

#include "engine/base/Log.hpp"
#include "game/story/BunkerBaseView.hpp"
#include "game/story/BunkersData.hpp"

namespace game::story {

class BunkerBotManager {
 public:
  bool CreateBot(const std::string& uid, const BunkerBaseView& view, const std::function<void()>&) {
    if (view.HasPlaceForBot() && _bunkersData.Get(uid).Bot.Type != enemies::EnemyActionType::None)
      engine::NotBuilt("guards of bunkers");
    return false;
  }
  void Destroy() {}

 private:
  const BunkersData& _bunkersData = engine::Bound();
};

}  // namespace game::story
