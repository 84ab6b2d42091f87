// The root of a bunker's template in `data/resources/Bunkers/`: where the player comes in and what can be
// looted.
#pragma once

#include "engine/scene/Object.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::story {

class BunkerBaseView : public engine::Component {
 public:
  glm::vec3 PlayerStartPosition() const { return _playerStartPosition->Position(); }
  glm::vec3 PlayerStartLook() const { return _playerStartLook->Position(); }
  engine::Object& EnterDoor() const { return *_enterDoor; }
  engine::Object* ExitDoor() const { return _exitDoor; }
  bool HasPlaceForBot() const { return static_cast<bool>(_botPlace); }
  glm::vec3 GetBotPlace() const { return _botPlace->Position(); }
  const std::vector<engine::Ref<world::DropContainerComponent>>& GetContainers() const {
    return _dropContainers;
  }
  const std::vector<engine::Ref<player::BunkerPickableComponent>>& GetOncePickable() const {
    return _oncePickables;
  }

  glm::vec3 BunkerSize{20, 4, 20};  // the space around the root in which the guard can walk

 private:
  engine::Ref<engine::Object> _playerStartPosition, _playerStartLook;
  engine::Ref<engine::Object> _enterDoor;  // where the player has come in and leaves again
  engine::Ref<engine::Object> _exitDoor;   // another door, or null
  engine::Ref<engine::Object> _botPlace;   // null in a bunker without a guard
  std::vector<engine::Ref<world::DropContainerComponent>> _dropContainers;
  std::vector<engine::Ref<player::BunkerPickableComponent>> _oncePickables;
  FIELDS(BunkerBaseView, BunkerSize, _playerStartPosition, _playerStartLook, _enterDoor, _exitDoor, _botPlace,
         _dropContainers, _oncePickables)
};

/// The bunker below Knocking Rock.
class Bunker1View : public BunkerBaseView {
 public:
  FIELDS_AFTER(BunkerBaseView, Bunker1View)
};

}  // namespace game::story
