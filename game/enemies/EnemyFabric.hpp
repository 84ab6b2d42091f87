// All living enemies of the scene.
#pragma once

#include <string>

#include "engine/base/Log.hpp"
#include "engine/scene/Object.hpp"

namespace game::enemies {

struct IEnemyManager {
  virtual ~IEnemyManager() = default;
  virtual engine::Object* GetObject() const = 0;  // its body
};

class EnemyFabric {
 public:
  /// The first one whose kind has this in its name, or none.
  IEnemyManager* GetEnemy(const std::string& /*uid*/) const {
    engine::NotBuilt("enemies");
    return nullptr;
  }
};

}  // namespace game::enemies
