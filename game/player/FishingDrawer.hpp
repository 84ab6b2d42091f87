// The line of the rod. Its float flies out, lies on the waves and tells by its movement, rings and sounds
// what the fish below it does.
#pragma once

#include <functional>

#include "engine/audio/Audio.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/scene/Layers.hpp"

namespace engine::physics {
struct Hit;
}
#include "game/player/Projectile.hpp"

namespace game::player {

class FishingDrawer : public engine::Component {
 public:
  using Action = std::function<void()>;

  /// `onCollide` runs when the float lands on the water, `onMiss` when it misses the water, and `onEnd` when
  /// the line comes in, for whatever reason.
  void Listen(Action onCollide, Action onMiss, Action onEnd);

  /// Casts the float from the tip of the rod, along the view.
  void Drop();
  void Disable();
  bool IsFishing() const { return _isFishing; }

  /// Tells how near a fish is: 0 is far away, from 1 on the fish bites.
  void SetFishNearness(float nearness);
  /// Tilts the float, because the player pulls.
  void Strain() { _isStrained = true; }

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void OnLateFrame() override;

  void Fly(float seconds);
  void Land(const engine::physics::Hit& hit);
  void Swim(float seconds);
  void MoveFish(float seconds);
  void Nibble();
  void Ring(float width);
  engine::Routine HangLine();
  void BendLine(float seconds);

  engine::Ref<engine::Line> _line;
  engine::Ref<engine::Object> _float, _fish;
  engine::Ref<engine::Particles> _splash;
  std::vector<engine::Ref<engine::WorldSprite>> _rings;  // on the water, used in turn
  engine::Ref<engine::AudioSource> _voice, _tension;
  float _speed = 20, _gravity = 9;
  engine::LayerMask _mask = engine::LayerMask::Default();
  FIELDS(FishingDrawer, _line, _float, _fish, _splash, _rings, _voice, _tension, _speed, _gravity, _mask)

  Action _onCollide, _onMiss, _onEnd;
  engine::Ref<engine::Object> _startPosition;  // the tip of the rod
  glm::vec3 _velocity{0};
  bool _isFishing = false, _flying = false, _isStrained = false;

  float _nearness = 0, _nibbleIn = 0;  // `_nibbleIn`: seconds until the fish nibbles again
  float _dip = 0, _dipSpeed = 0;       // the float's height above its resting place, in metres
  float _way = 0;                      // the angle of the fish around the float, in degrees
  float _slack = 0;                    // of the line, 0 to 1
  size_t _nextRing = 0;
};

}  // namespace game::player
