#include "game/enemies/EnemyMarker.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/enemies/Boarder.hpp"
#include "game/player/UIGameWorldRaycast.hpp"

namespace game::enemies {

COMPONENT(EnemyMarker)

void EnemyMarker::Inject(hud::ListenMarker& listen, hud::UnlistenMarker& unlisten, player::Movement* player) {
  _listenMarker = &listen;
  _unlistenMarker = &unlisten;
  _player = player;
}

void EnemyMarker::Initialize(const std::string& uid, const std::string& icon,
                             std::function<bool()> isAggressive) {
  _isAggressive = std::move(isAggressive);
  _marker = std::make_shared<hud::Marker>(
      hud::Marker{.Uid = uid + std::to_string(Owner().Id()),
                  .Icon = icon,
                  .Position = Owner().Position(),
                  .DrawDistance = _sight,
                  .Less = _sight > 0,
                  .IconColor = engine::Color::FromBytes(212, 24, 24),
                  .OnClick = [marker = engine::Ref(*this)] {
                    auto* const enemy = marker ? marker->Owner().Find<IDamageView>() : nullptr;
                    auto* const caster = engine::World::Find<player::UIGameWorldRaycast>();
                    if (enemy && caster) caster->AttackEnemy(*enemy);
                  }});
  if (_pulses)
    _marker->Pulses = [marker = engine::Ref(*this)] {
      const auto* const boarder = marker ? marker->Owner().Find<Boarder>() : nullptr;
      return boarder && boarder->IsAtDove();
    };
  _listenMarker->Fire(_marker);
}

void EnemyMarker::DestroyMarker() {
  if (const auto marker = std::exchange(_marker, nullptr)) _unlistenMarker->Fire(marker);
}

void EnemyMarker::OnLateFrame() {
  if (!_marker || !_player) return;
  _marker->IsHiddenByWalls = _sight > 0 && !_isAggressive();
  const float distance = glm::distance(_player->Position(), Owner().Position());
  const float part = glm::clamp((distance - _minDistance) / (_maxDistance - _minDistance), 0.f, 1.f);
  _marker->Scale = glm::mix(_scale.x, _scale.y, part);
  _marker->Position =
      (_view ? *_view : Owner()).Position() + glm::vec3(0, glm::mix(_delta.x, _delta.y, part), 0);
}

}  // namespace game::enemies
