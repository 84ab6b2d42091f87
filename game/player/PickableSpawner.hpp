// Decides when something drifts by, what it is and where.
#pragma once

#include "engine/base/Color.hpp"
#include "engine/container/Bound.hpp"
#include "engine/scene/Layers.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/PlayerPosition.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Stepable.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/player/PoolManager.hpp"

namespace game::player {

class PickableSpawner : public core::ILateStepable {
 public:
  struct Settings {
    engine::Curve Curve{{{0, 0}, {1, 1}}, true};  // the chance of a place from -0.5, left, to 0.5, right
    float Width = 100;
    int MaxSpawnObjects = 25;  // how many come at most, until the count is renewed
    float Min = 4, Max = 10;   // seconds between two things
    int AtOnce = 0;            // how many are near the dove at the start
    FIELDS(Settings, Curve, Width, MaxSpawnObjects, Min, Max, AtOnce)

    double Next() const;
  };
  using OnSpawn = std::function<void(PickableComponent&)>;

  PickableSpawner();

  /// `onSpawn` gets everything that is made, before it is put into its place.
  void Listen(OnSpawn onSpawn) { _onSpawn = std::move(onSpawn); }

  bool IsPaused() const override { return _isPause; }
  void LateStep() override;

  /// Returns none when the pool makes nothing, such as at its cap.
  engine::Object* InstantiateItem(const items::IPickable& kind, bool forMining,
                                  std::function<void()> destroyed = nullptr);
  engine::Object* SpawnItem(bool forMining);
  /// Makes a special item at `position`, or anywhere for (0, 0, 0). If the pool is full, the next special
  /// item takes `position`.
  void SpawnSpecialItem(std::string uid, glm::vec3 position);

 private:
  void OnPause(bool isPaused);
  void SpawnNear();
  void TestSpawn(std::string uid);
  bool IsAtAnchor() const { return _playerPosition->Value() == core::PositionType::Anchor; }

  float GetPosition() const;
  glm::vec3 CheckItem(bool forMining) const;
  glm::vec3 GetNewPosition(const glm::vec3& place, bool forMining) const;
  glm::vec3 GetPositionForSpawn(bool forMining);

  const Settings& _settings = engine::Bound();
  PoolManager& _pool = engine::Bound();
  items::ItemGenerator& _generator = engine::Bound();
  construction::NewBuildProxyHelper& _dove = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _playerPosition;
  OnSpawn _onSpawn;

  bool _isPause = false, _hasBegun = false;
  double _next, _timeDifference = 0;  // the latter is the rest of the wait, during a pause
  int _pauseForNotMining = 0;
  std::optional<glm::vec3> _lastNeedPosition;  // for the next special item, since the last one found no room
  float _lastX = 0;
};

}  // namespace game::player
