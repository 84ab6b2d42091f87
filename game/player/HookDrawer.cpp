#include "game/player/HookDrawer.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "engine/scene/World.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/FloatingItemComponent.hpp"
#include "game/player/HandTags.hpp"
#include "game/player/MovementController.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::player {
namespace {

/// The edge of the floor that a straight rope would go through; none if there is no floor between.
std::optional<glm::vec3> EdgeBetween(const glm::vec3& hand, const glm::vec3& hook) {
  constexpr float kThin = 0.05f, kAbove = 0.02f;  // metres: thinner than a floor; above the planks
  const auto floor = engine::physics::Raycast({hand, hook - hand}, glm::distance(hand, hook), {"Foundation"});
  if (!floor) return std::nullopt;
  const glm::vec3 outside(hook.x, floor->point.y - kThin, hook.z);
  const glm::vec3 inward(hand.x - hook.x, 0, hand.z - hook.z);
  const auto edge = engine::physics::Raycast({outside, inward}, glm::length(inward), {"Foundation"});
  if (!edge) return std::nullopt;
  return edge->point + glm::vec3(0, kThin + kAbove, 0);
}

}  // namespace

COMPONENT(HookDrawer)

void HookDrawer::Inject(core::AddSpecialItem& getSpecial, core::AlertsShow& alerts,
                        MovementController& movement, core::StatisticsHappened& statistics,
                        analytics::AnalyticsManager& analytics) {
  _getSpecial = &getSpecial;
  _eventMessage = &alerts;
  _movement = &movement;
  _statistics = &statistics;
  _analytics = &analytics;
}

void HookDrawer::OnCreated() { Owner().SetActive(false); }
void HookDrawer::OnEnabled() { Run(HangRope()); }

/// Draws the rope at the end of each frame, when the hand has moved too.
engine::Routine HookDrawer::HangRope() {
  for (;;) {
    co_await engine::EndOfFrame();
    const glm::vec3 from = _hand ? _hand->Position() : Owner().Position(), to = _mesh->Owner().Position();
    _line->Points = {from, to};
    if (const auto edge = EdgeBetween(from, to)) _line->Points.insert(_line->Points.begin() + 1, *edge);
  }
}

void HookDrawer::Listen(std::function<void(float)> onCollide, std::function<void()> onMiss) {
  _onCollide = std::move(onCollide);
  _onMiss = std::move(onMiss);
}

void HookDrawer::PressStart() {
  switch (_state) {
    case HookState::None:
      TakeMeshFromHand();
      _state = HookState::Drop;
      break;
    case HookState::Drop:
      _hookStartPullDist = HookDistanceAtCamInV2();
      _state = HookState::Pull;
      break;
    case HookState::Pull:
      _pull = true;
  }
}

float HookDrawer::Press() {
  if (_state == HookState::Drop) return _force = 1;
  if (_state == HookState::None || _hookStartPullDist < 0.2f) return _force = 0;
  return _force = HookDistanceAtCamInV2() / _hookStartPullDist;
}

/// Gives the hook the mesh of the tool in hand.
void HookDrawer::TakeMeshFromHand() {
  const auto* const arms = engine::World::Find<ArmsDrawer>();
  const engine::Object* const held = arms ? arms->Current() : nullptr;
  if (!held || held->Name() == _objectName) return;
  const auto* const model = held->FindBelow<engine::Model>();
  if (!model) return;
  _objectName = held->Name();
  _mesh->SetMesh(model->GetMesh());
  _mesh->SetMaterials(model->GetMaterials());
}

void HookDrawer::Drop(const std::string& hookUid) {
  const auto* const camera = engine::Camera::Main();
  const auto* const hand = engine::World::Find<HandTag>();
  if (_state != HookState::Drop || !camera) return;  // the throw has been given up
  const auto rope = std::find_if(_hookMaterials.begin(), _hookMaterials.end(),
                                 [&](const HookMaterials& each) { return each.HookUid == hookUid; });
  _line->Material = rope == _hookMaterials.end() ? _defaultHookMaterial : rope->Material;
  _hand = hand ? &hand->Owner() : &camera->Owner();
  Owner().SetPosition(_hand->Position());
  Owner().SetRotation(camera->Owner().Rotation());
  _load->SetLocalPosition({0, 0, 0});
  const float skill = progression::SkillEffectsManager::GetSkillEffectCoefFromDictionary(
      progression::SkillEffectType::ThrowHook);
  _velocity =
      Owner().Rotation() * glm::vec3(0, 0.25f, DropSpeed) * _speed * _force * ((skill - 1) * 0.66f + 1);
  _flying = true;
  Owner().SetActive(true);
  _statistics->Fire("hook.drop", 1);
}

void HookDrawer::OnLateFrame() {
  const float seconds = engine::clock::Delta();
  if (_flying) Fly(seconds);
  if (!_flying && Owner().IsActive()) Catch();
  if (_pull) PullBack(seconds);
  _wake->SetActive(_pull);
}

void HookDrawer::Fly(float seconds) {
  const auto hit = player::MoveProjectile(Owner(), _velocity, _gravity, seconds, _maskHit);
  if (hit) return Land(*hit);
  if (IsProjectileLost(Owner())) _onMiss();
}

void HookDrawer::Land(const engine::physics::Hit& hit) {
  DropSpeed = 1;
  _flying = false;
  Owner().SetPosition(hit.point);
  const std::string& tag = hit.HitObject().Tag();
  if (tag == "Water" || tag == "Item") {
    Owner().SetAngles({0, Owner().Angles().y, 0});  // or the hook would tip over what it catches
    _splash->PlayAt(hit.point);
    if (_onCollide) _onCollide(HookDistanceAtCamInV2());
  } else {
    if (_onMiss) _onMiss();
    _eventMessage->Fire("HookNotEnoughDistance");
  }
}

void HookDrawer::Catch() {
  for (engine::Collider* const collider : engine::physics::OverlapSphere(Owner().Position(), 1, _mask)) {
    engine::Object& object = collider->Owner();
    auto* const pickable = object.Find<PickableComponent>();
    if (!pickable || !pickable->IsPickable || _movement->IsOnIsland()) continue;
    _pickable.push_back(pickable);
    pickable->IsPickable = false;
    pickable->Disable();
    if (auto* const floating = object.Find<FloatingItemComponent>()) floating->SetEnabled(false);
    object.SetParent(_load, engine::Object::Keep::World);
    engine::Tween(object).MoveLocal({0, 0, 0}, 0.4);
  }
}

void HookDrawer::PullBack(float seconds) {
  const auto* const camera = engine::Camera::Main();
  if (!camera) return;
  const glm::vec3 from = Owner().Position(), eyes = camera->Owner().Position();
  const glm::vec3 way = glm::vec3(eyes.x, from.y, eyes.z) - from;
  const float left = glm::length(way), step = _speed / _hookBackSpeed * seconds;
  Owner().SetPosition(left <= step ? from + way : from + way * (step / left));
  LiftOver(eyes, seconds);
}

/// The hook itself is pulled along below the floors. Its visible part is lifted over them.
void HookDrawer::LiftOver(const glm::vec3& eyes, float seconds) {
  constexpr float kBefore = 1.4f, kAbove = 0.1f;  // metres: before the edge, and above the planks
  constexpr float kRise = 15;                     // how quickly the visible part rises
  const glm::vec3 here = Owner().Position(), way(eyes.x - here.x, 0, eyes.z - here.z);
  const glm::vec3 ahead = here + way * std::min(kBefore / std::max(glm::length(way), 1e-3f), 1.f);
  const auto floor =
      engine::physics::Raycast({{ahead.x, eyes.y, ahead.z}, {0, -1, 0}}, eyes.y - here.y, {"Foundation"});
  const float height = floor ? floor->point.y + kAbove - here.y : 0, before = _load->LocalPosition().y;
  _load->SetLocalPosition({0, before + (height - before) * (1 - std::exp(-kRise * seconds)), 0});
}

float HookDrawer::HookDistanceAtCamInV2() const {
  const auto* const camera = engine::Camera::Main();
  if (!camera) return 0;
  const glm::vec3 way = camera->Owner().Position() - Owner().Position();
  return glm::length(glm::vec2(way.x, way.z));
}

std::vector<std::string> HookDrawer::Take() {
  const auto caught = std::exchange(_pickable, {});
  const bool wasOut = Owner().IsActiveItself();
  Reset();
  if (wasOut) _statistics->Fire("hook.take." + std::to_string(caught.size()), 1);
  if (!caught.empty() && caught.front()) TellLesson(caught.front()->Uid());
  std::vector<std::string> uids;
  for (const auto& pickable : caught) {
    if (!pickable) continue;
    const std::string uid = pickable->Uid();
    const bool isSpecial = pickable->IsSpecial();
    pickable->Destroy();
    if (isSpecial)
      _getSpecial->Fire(uid);
    else
      uids.push_back(uid);
  }
  return uids;
}

/// Tells the analytics what the player catches in the first lessons.
void HookDrawer::TellLesson(const std::string& caught) {
  if (caught == "TutorialThatch")
    _analytics->Event("dove.thatch.collect." + std::to_string(_currentTutorialThatch++));
  if (caught == "TutorialBox") _analytics->Event("box.done");
}

void HookDrawer::Reset() {
  HookDefaulState();
  _flying = false;
  _wake->SetActive(false);
  Owner().SetActive(false);
}

void HookDrawer::HookDefaulState() {
  _pull = false;
  _state = HookState::None;
}

}  // namespace game::player
