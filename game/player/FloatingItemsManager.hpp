// Lets everything that floats drift past the dove, and removes it far behind.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/player/FloatingItemComponent.hpp"
#include "game/player/PickableSpawner.hpp"

namespace game::player {

class FloatingItemsManager : public core::IStepable, public engine::IInitializable {
 public:
  struct Settings {
    glm::vec3 Speed{0, 0, 1};  // metres a second; things drift in the opposite direction
    float DistanceDestroy = 50;
    FIELDS(Settings, Speed, DistanceDestroy)
  };

  FloatingItemsManager();

  /// Each scene begins with an empty sea and a new count of what comes by.
  void Initialize() override { _renew.Fire(); }
  bool IsPaused() const override { return _isPause; }
  void Step() override;

  std::vector<engine::Ref<FloatingItemComponent>> Items;

 private:
  void OnSpawn(PickableComponent& pickable);
  void OnPause(bool isPaused) { _isPause = isPaused; }

  const Settings& _settings = engine::Bound();
  core::RenewSpawnFloatingItems& _renew = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _playerPosition;
  bool _isPause = false;
};

}  // namespace game::player
