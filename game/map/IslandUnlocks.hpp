// Which islands the player may visit by now, and what the next ones ask for.
#pragma once

#include <string>
#include <vector>

#include "engine/container/Bound.hpp"

namespace game::progression {
class ExpirienceManager;
}
namespace game::save {
class GameDataSaver;
}
namespace game::ui {
class LocalizationManager;
}
namespace game::world {
class IslandCheckConditions;
class Islands;
}  // namespace game::world

namespace game::map {

class IslandsSystem;
class MapPointToString;

class IslandUnlocks {
 public:
  IslandUnlocks();

  struct Names {
    std::vector<std::string> Open, Next;
    std::vector<std::string> Needs;  // such as a level or a boat, the same for each island in `Next`
  };
  Names GetNames() const;

 private:
  const IslandsSystem& _islandsSystem = engine::Bound();
  const world::Islands& _islands = engine::Bound();
  world::IslandCheckConditions& _conditions = engine::Bound();
  const save::GameDataSaver& _story = engine::Bound();
  const progression::ExpirienceManager& _experience = engine::Bound();
  const MapPointToString& _names = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::map
