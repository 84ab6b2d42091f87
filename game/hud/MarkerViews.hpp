// The views of marks in the scene: an icon on a stick from near, and a dot from farther away or while the
// player walks.
#pragma once

#include <functional>

#include "engine/container/Signal.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/physics/Collider.hpp"
#include "engine/scene/Tween.hpp"
#include "game/hud/IClick.hpp"

namespace game::hud {

class AbstractSpriteMarker : public engine::Component {
 public:
  void SetDistance(float max, float min);  // metres between which the view shows; hides the view for now
  bool IsInRange(float sqrDistance) const {
    return _minSqrDistance < sqrDistance && sqrDistance < _maxSqrDistance;
  }
  bool IsShown() const { return _show; }
  void UnShow() {
    if (_show) Show(false);
  }
  void ChangeOn(bool on) { Owner().SetActive(on); }
  virtual glm::vec3 GetPivotPosition() const { return Owner().Position(); }

 protected:
  virtual void Show(bool on) = 0;

  float _minSqrDistance = 0, _maxSqrDistance = 0;
  bool _show = false;
};

/// A flat dot, with a rim that spreads and fades every few seconds.
class DotMarker : public AbstractSpriteMarker {
 public:
  void SetThrough(bool on);  // whether the dot is seen through things in front of it
  void RimEnable(bool on) { _hasRim = on; }
  /// Shows or hides the dot, depending on the distance to the camera.
  virtual void LookAt(float sqrDistance);

 protected:
  void Show(bool on) override;

  float _alpha = 0.3f;
  float _maxRim = 4;  // how many times as wide as the dot the rim gets

 private:
  void SetAlpha(float alpha);
  void Pulse();

  float _time = 0.2f;  // seconds to fade in or out
  bool _hasRim = true;
  double _shownAt = 0;
  engine::Ref<engine::WorldSprite> _dot, _rim;
  engine::RunningTween _fade;
  FIELDS(DotMarker, _alpha, _maxRim, _time, _dot, _rim)
};

/// A dot that can be tapped, and that may grow with the distance so that one sees it from afar.
class DotListenMarker : public DotMarker, public IClick {
 public:
  void SetScaling() { _isScaling = true; }
  void SeOffCollider() { _isTappable = false; }
  void LookAt(float sqrDistance) override;

  void Listen(std::function<void()> onClick) { _onClick = std::move(onClick); }
  void Unlisten() { _onClick = nullptr; }
  void AddListen(std::function<void()> onClick);
  void Click(bool always) override;

 private:
  void Show(bool on) override;

  bool _isScaling = false, _isTappable = true;
  std::function<void()> _onClick;
  engine::Ref<engine::Collider> _collider;
  FIELDS_AFTER(DotMarker, DotListenMarker, _collider)
};

/// Whether a mark shows its icon alone, or all that it has to tell.
enum class StateMarker { Initial, Extended };

/// An icon on a stick. Both grow out of the marked thing and sink back into it.
class AbstractListenMarker : public AbstractSpriteMarker, public IClick {
 public:
  virtual void SetIcon(const std::string& iconName) = 0;
  void SetStickLength(float length, bool onMinHeight);
  void SetStick(bool on);
  glm::vec3 GetPivotPosition() const override { return _headTransform->Position(); }

  /// Shows the mark when it is near enough and turns it to the camera. `direction` leads from the camera to
  /// the head, `uvCoord` is the head's position in parts of the screen. Returns whether the mark is shown.
  bool PostLookAt(const glm::vec3& direction, float sqrMagnitude, const glm::vec3& uvCoord);

  void Listen(std::function<void()> onClick) { _onClick = std::move(onClick); }
  void Unlisten() { _onClick = nullptr; }
  void AddListen(std::function<void()> onClick);
  void Click(bool always) override;

  virtual StateMarker GetState() const { return StateMarker::Initial; }
  engine::Signal<StateMarker> StateChanged;

  // Seconds that the mark waits before it opens.
  float GetTimer() const { return _timer; }
  void SetTimer(float seconds) { _timer = seconds; }

 protected:
  void OnCreated() override;
  void Show(bool on) override;
  /// Sets the alpha of the head's two parts, which appear one after the other.
  virtual void Fade(float first, float second) = 0;
  /// Called in each frame while the mark is shown. Returns which part of the stick's alpha is left at this
  /// position on the screen.
  virtual float Turn(const glm::vec3& /*uvCoord*/) { return 1; }
  /// Whether the mark closes while it lies behind the player, and opens anew afterwards.
  virtual bool ClosesBehind() const { return true; }
  /// Whether the part of the head that appears first also fades first.
  virtual bool ClosesInOrder() const { return true; }

  engine::Ref<engine::Object> _headTransform;

 private:
  void Open(float seconds);
  void FadeStick();

  engine::Ref<engine::WorldSprite> _stick;
  engine::Ref<engine::Collider> _collider;
  float _timer = 0;
  float _timeFade = 0.2f, _timeStick = 1;  // seconds in which a part of the head and the stick appear
  float _minHeightStick = 0.2f, _stickAlpha = 0.6f;
  FIELDS(AbstractListenMarker, _headTransform, _stick, _collider, _timer, _timeFade, _timeStick,
         _minHeightStick, _stickAlpha)

  std::function<void()> _onClick;
  float _length = 0;
  bool _hasStick = true;
  float _opened = 0;  // seconds that the mark has been opening
  float _closedFrom = 0;
  float _seen = 1;
  engine::RunningTween _opening;
};

/// Keeps its object turned to the player.
class RotateToPlayer : public engine::Component {
 public:
  static constexpr const char* TAG = "Player";

 private:
  void OnCreated() override;
  void OnFrame() override;

  engine::Ref<engine::Object> _player;
};

class SpriteMarker : public AbstractListenMarker {
 public:
  void SetIcon(const std::string& iconName) override;
  void SetThrough(bool on) { _icon->SeenThrough = _back->SeenThrough = on; }

 private:
  void Fade(float icon, float back) override;
  bool ClosesBehind() const override { return false; }
  bool ClosesInOrder() const override { return false; }

  engine::Ref<engine::WorldSprite> _icon, _back;
  float _backAlpha = 0;
  FIELDS_AFTER(AbstractListenMarker, SpriteMarker, _icon, _back, _backAlpha)
};

}  // namespace game::hud
