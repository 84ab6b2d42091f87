// A red mark over an enemy. A tap on it attacks the enemy.
#pragma once

#include "engine/scene/Component.hpp"
#include "game/enemies/EnemyInterfaces.hpp"
#include "game/hud/Marker.hpp"
#include "game/player/Movement.hpp"

namespace game::enemies {

class EnemyMarker : public engine::Component, public IEnemyMarker {
 public:
  void Inject(hud::ListenMarker& listen, hud::UnlistenMarker& unlisten, player::Movement* player);

  void Initialize(const std::string& uid, const std::string& icon,
                  std::function<bool()> isAggressive) override;
  void DestroyMarker() override;

 private:
  void OnLateFrame() override;
  void OnDestroyed() override { DestroyMarker(); }

  engine::Ref<engine::Object> _view;  // what the mark floats above
  float _sight = 15;                  // metres from which the mark shows; 0: from any distance
  float _minDistance = 5, _maxDistance = 10;
  glm::vec2 _scale{1, 0.5f};  // up to `_minDistance`, and from `_maxDistance` on
  glm::vec2 _delta{0, 1};     // metres above `_view`, at `_minDistance` and at `_maxDistance`
  bool _pulses = false;       // the mark also shows at the screen's edge while this enemy is at the dove
  FIELDS(EnemyMarker, _view, _sight, _minDistance, _maxDistance, _scale, _delta, _pulses)

  hud::ListenMarker* _listenMarker = nullptr;
  hud::UnlistenMarker* _unlistenMarker = nullptr;
  engine::Ref<player::Movement> _player;
  std::shared_ptr<hud::Marker> _marker;
  std::function<bool()> _isAggressive;
};

}  // namespace game::enemies
