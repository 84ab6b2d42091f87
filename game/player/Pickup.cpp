#include "game/player/Pickup.hpp"

#include "engine/base/Clock.hpp"
#include "game/core/AudioPlayer.hpp"

namespace game::player {

Pickup::Pickup() {
  auto& replaceSignals = engine::Bound<construction::ReplaceSignals>();
  engine::Bound<core::DoPickup>().Listen(this, &Pickup::ActPickup);
  engine::Bound<core::Swimming>().Listen(this, &Pickup::OnSwimming);
  replaceSignals.Init.Listen(this, &Pickup::OnBuild);
  replaceSignals.Craft.Listen(this, &Pickup::OnBuild);
  replaceSignals.Reset.Listen(this, &Pickup::OnBuildEnd);
}

bool Pickup::Check() {
  if (_isBuildNow) return false;
  constexpr int kCalls = 20;       // the ray is cast once in so many calls
  constexpr double kPause = 0.33;  // seconds, or after this time on a slow machine
  if (++_pauseForActual < kCalls && engine::clock::Real() < _nextRay) return _previousActual;
  _pauseForActual = 0;
  _nextRay = engine::clock::Real() + kPause;
  _current = _caster.SphereCast<PickableComponent>(_settings.Distance, _settings.RayCastLayer);
  if (!_current) _current = _caster.CastParent<PickableComponent>(_settings.Distance, MarkerMask());
  return _previousActual = _current && CanTake(*_current);
}

bool Pickup::CanTake(const PickableComponent& pickable) const {
  if (_isSwim && pickable.Kind == items::TypeGeneratedItems::Special) return false;
  const auto* const inBunker = dynamic_cast<const BunkerPickableComponent*>(&pickable);
  return !inBunker || inBunker->IsComponentEnable;
}

void Pickup::Act(const items::Item*) { Take(_current); }

void Pickup::ActPickup(PickableComponent& pickable) {
  constexpr float kStop = kReach - 0.1f, kTurn = 0.2f;
  const engine::Ref<PickableComponent> tapped = pickable;
  const glm::vec3& place = pickable.Owner().Position();
  if (glm::distance(_movement.Position(), place) > kReach)
    _autoMove.Fire(place, kStop, kTurn, [this, tapped] { Take(tapped); });
  else
    Take(tapped);
}

void Pickup::Take(engine::Ref<PickableComponent> pickable) {
  if (!_isBuildNow && pickable) _armsDrawer.ShowPickUpAction([=, this] { FirePickUp(pickable); });
}

void Pickup::FirePickUp(engine::Ref<PickableComponent> taken) {
  if (!taken || !taken->Owner().IsActive()) return;
  const std::string uid = taken->Uid();
  if (taken->IsSpecial()) {
    taken->Destroy();
    _addSpecialItem.Fire(uid);
    return;
  }
  _pickables.Take(uid, true, [this, taken] {
    _getPickable.Fire(taken->Owner().Id());
    core::AudioPlayer::PlayInScene(core::SoundType::Move);
    taken->Destroy();
  });
}

}  // namespace game::player
