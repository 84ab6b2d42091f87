// Small bars over whom the player looks at or has just hit.
#pragma once

#include "engine/base/Log.hpp"
#include "engine/scene/Object.hpp"

namespace game::player {

class UIHealthBarPanel : public engine::Component {
 public:
  void InitEnemy(const std::string& /*nameKey*/, const std::string& /*icon*/) {}
  void InitBot(const std::string& /*name*/, int /*level*/) {}
  /// It has just been hit, and its bar shows for a while.
  void SetShowNow(bool /*showNow*/) {}
  void Show(bool /*visible*/) {}

  float Distance = 1;  // metres from the player up to which it shows
};

class HealthBarManager {
 public:
  /// None as long as there is nowhere to show it.
  UIHealthBarPanel* Create(engine::Object& /*target*/, float /*maxHp*/) {
    engine::NotBuilt("health bars");
    return nullptr;
  }
  UIHealthBarPanel* GetPanel(const engine::Object& /*target*/) const { return nullptr; }
  void DoDamage(const engine::Object& /*target*/, float /*damage*/) { engine::NotBuilt("health bars"); }
  void Remove(const engine::Object& /*target*/) {}
};

}  // namespace game::player
