#include "game/hud/MarkerViews.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {
namespace {

/// Returns which part of a span has passed at `seconds`, from 0 to 1. The span begins at `from`.
float Part(float seconds, float from, float length) {
  return std::clamp((seconds - from) / length, 0.f, 1.f);
}

std::function<void()> Both(std::function<void()> first, std::function<void()> second) {
  if (!first) return second;
  return [=] {
    first();
    second();
  };
}

}  // namespace

COMPONENT(DotMarker)
COMPONENT(DotListenMarker)
COMPONENT(SpriteMarker)
COMPONENT(RotateToPlayer)

void AbstractSpriteMarker::SetDistance(float max, float min) {
  _maxSqrDistance = max * max;
  _minSqrDistance = min * min;
  UnShow();
}

void DotMarker::LookAt(float sqrDistance) {
  const bool on = IsInRange(sqrDistance);
  if (on != _show) Show(on);
  if (on) Pulse();
}

void DotMarker::SetThrough(bool on) {
  _dot->SeenThrough = _rim->SeenThrough = on;
  if (on) _alpha = 1;
}

void DotMarker::Show(bool on) {
  _show = on;
  _fade.Stop();
  _shownAt = engine::clock::Game();
  _rim->SetEnabled(on && _hasRim);
  if (on)
    _dot->SetEnabled(true);
  else
    _fade = engine::Tween(*this)
                .Value(_dot->Color.a, 0, _time, [this](float alpha) { _dot->Color.a = alpha; })
                .Then([this] { _dot->SetEnabled(false); });
}

/// Every four seconds the rim spreads for less than two, then rests.
void DotMarker::Pulse() {
  constexpr float kRound = 4, kSpread = 5.f / 3, kLeast = 0.75f;
  const auto shown = static_cast<float>(engine::clock::Game() - _shownAt);
  _dot->Color.a = _alpha * Part(shown, 0, _time);
  if (!_hasRim) return;
  const float now = std::fmod(shown, kRound);
  const float fallen = engine::Ease(engine::Easing::InOutQuad, Part(now, 0.5f, kSpread - 0.5f));
  _rim->Color.a = _alpha * Part(now, 0.3f, 0.2f) * (1 - fallen);
  _rim->Height = _dot->Height *
                 glm::mix(kLeast, _maxRim, engine::Ease(engine::Easing::InOutSine, Part(now, 0, kSpread)));
}

void DotListenMarker::LookAt(float sqrDistance) {
  constexpr float kMost = 200, kLeast = 10, kFar = 71;  // sizes `kFar` metres away and beside the camera
  constexpr float kUnit = 0.0027f;                      // metres
  if (_isScaling && IsInRange(sqrDistance)) {
    const float size = kUnit * (kLeast + std::sqrt(sqrDistance) * (kMost - kLeast) / kFar);
    _alpha = std::clamp((0.05f - size) / 0.95f + 1, 0.f, 1.f);
    const engine::Object* const parent = Owner().Parent();
    const float scale = size / (parent ? parent->Scale().x : 1);
    const float now = Owner().LocalScale().x;
    if (std::abs(scale - now) > 0.03f * now) Owner().SetLocalScale(glm::vec3(scale));
  }
  DotMarker::LookAt(sqrDistance);
}

void DotListenMarker::Show(bool on) {
  DotMarker::Show(on);
  _collider->SetEnabled(on && _isTappable);
}

void DotListenMarker::AddListen(std::function<void()> onClick) {
  _onClick = Both(std::move(_onClick), std::move(onClick));
}

void DotListenMarker::Click(bool always) {
  const std::function<void()> click = _onClick;  // a copy, since the call may destroy the mark
  if ((_show || always) && click) click();
}

void AbstractListenMarker::OnCreated() { Open(0); }

void AbstractListenMarker::SetStickLength(float length, bool onMinHeight) {
  _length = onMinHeight ? std::max(length, _minHeightStick) : length;
  _headTransform->SetLocalPosition({0, _length, 0});
}

void AbstractListenMarker::SetStick(bool on) {
  _hasStick = on;
  _stick->Owner().SetActive(on && _opened > 0);
}

bool AbstractListenMarker::PostLookAt(const glm::vec3& direction, float sqrMagnitude,
                                      const glm::vec3& uvCoord) {
  const bool isVisible = IsInRange(sqrMagnitude) && (uvCoord.z >= 0 || !ClosesBehind());
  if (isVisible != _show) Show(isVisible);
  if (!isVisible) return false;
  _stick->Owner().SetRotation(engine::FromAngles({0, glm::degrees(std::atan2(direction.x, direction.z)), 0}));
  _seen = Turn(uvCoord);
  FadeStick();
  return true;
}

void AbstractListenMarker::Show(bool on) {
  _show = on;
  _closedFrom = _opened;
  _collider->SetEnabled(on);
  _opening.Stop();
  const float goal = on ? std::max(_timeStick, 2 * _timeFade) : 0;
  _opening = engine::Tween(*this)
                 .Value(_opened, goal, std::abs(goal - _opened), [this](float seconds) { Open(seconds); })
                 .Ease(engine::Easing::Linear)
                 .After(on ? _timer : 0);
}

void AbstractListenMarker::Open(float seconds) {
  constexpr float kWidth = 0.012f;  // metres
  _opened = seconds;
  _headTransform->SetActive(seconds > 0);
  _stick->Owner().SetActive(seconds > 0 && _hasStick);
  if (seconds <= 0) return;
  const float closing = _show ? 0 : _closedFrom - seconds;  // the head is gone before the stick
  const float early = 1 - Part(closing, 0, _timeFade), late = 1 - Part(closing, _timeFade, _timeFade);
  Fade(std::min(Part(seconds, 0, _timeFade), ClosesInOrder() ? early : late),
       std::min(Part(seconds, _timeFade, _timeFade), ClosesInOrder() ? late : early));
  const float grown = Part(seconds, 0, _timeStick);
  const float length = _length * engine::Ease(engine::Easing::OutBack, grown);
  _stick->Owner().SetLocalScale({kWidth, length, 1});
  _stick->Owner().SetLocalPosition({0, length / 2, 0});
  FadeStick();
}

void AbstractListenMarker::FadeStick() {
  _stick->Color.a = _stickAlpha * _seen * Part(_opened, 0, _timeStick);
}

void AbstractListenMarker::AddListen(std::function<void()> onClick) {
  _onClick = Both(std::move(_onClick), std::move(onClick));
}

void AbstractListenMarker::Click(bool always) {
  const std::function<void()> click = _onClick;  // a copy, since the call may destroy the mark
  if ((_show || always) && click) click();
}

void RotateToPlayer::OnCreated() { _player = engine::World::FindByTag(TAG); }

void RotateToPlayer::OnFrame() {
  if (!_player) return;
  const glm::vec3 player = _player->Position();
  Owner().LookAt({player.x, Owner().Position().y, player.z});
}

void SpriteMarker::SetIcon(const std::string& iconName) {
  _icon->Sprite = ui::UIAtlases::GetSprite(iconName);
}

void SpriteMarker::Fade(float icon, float back) {
  _icon->Color.a = icon;
  _back->Color.a = _backAlpha * back;
}

}  // namespace game::hud
