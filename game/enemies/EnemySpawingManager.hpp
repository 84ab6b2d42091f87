// Keeps a shark around the dove, or around that of strangers while the player visits them. The body of a dead
// shark stays for a while, and then the next shark comes.
#pragma once

#include <optional>

#include "engine/base/Clock.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/core/Stepable.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/hud/SharkDetectorManager.hpp"

namespace game::enemies {

class EnemySpawingManager : public core::IStepable {
 public:
  EnemySpawingManager();

  bool IsPaused() const override { return _isPaused; }
  void Step() override;
  /// Sends the shark to this circle. Sharks that come later swim there, too.
  void SendShark(const glm::vec3& center, float radius);
  /// Lets the next shark come after `delay` seconds. Nothing in the game calls this at present.
  void SharkRestart(float delay) { _timeFindShark = engine::clock::Game() + delay; }

 private:
  void OnPauseInGame(bool isPause) { _isPaused = isPause; }
  void OnEnemyDestroy(IEnemyManager& enemy, bool isDespawned);
  std::vector<IEnemyManager*> Sharks(bool isAlive) const;
  void RemoveBodies();
  void CreateShark();

  EnemyFabric& _enemyFabric = engine::Bound();
  const core::ExtraSettings& _extraSettings = engine::Bound();
  hud::SharkDetectorManager& _sharkDetector = engine::Bound();
  core::AlertsHide& _alertsHide = engine::Bound();
  std::optional<double> _timeFindShark = 0.1;  // game time, like `_timeDestroyShark`
  std::optional<double> _timeDestroyShark;
  glm::vec3 _center{0};  // of the shark's circle, zero at home
  float _radius = 0;     // of a circle elsewhere
  bool _isPaused = false;
};

}  // namespace game::enemies
