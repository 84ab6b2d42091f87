#include "game/player/UIGameWorldRaycast.hpp"

#include <algorithm>
#include <bit>

#include "engine/app/Window.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/hud/ControlButtons.hpp"
#include "game/hud/Crosshair.hpp"
#include "game/hud/HudMarkers.hpp"
#include "game/player/Pickup.hpp"

namespace game::player {
namespace {

constexpr float kFar = 40;       // metres
constexpr float kFlight = 0.8f;  // seconds from the throw until the hook is there

/// The time to turn the view before a throw. A finger points anywhere, the mouse is aimed already.
float TurnBeforeThrow() { return engine::Window::IsMouseCaptured() ? 0.12f : 0.8f; }

/// Whether the item stays where it is, as the items of the first lessons do.
bool IsMoored(const PickableComponent& item) {
  return item.Uid() == "TutorialBox" || item.Uid() == "TutorialThatch";
}

}  // namespace

COMPONENT(UIGameWorldRaycast)

void UIGameWorldRaycast::Inject(Signals& signals, const FloatingItemsManager::Settings& drift,
                                HookDrawer& hook, MovementController& movement, hud::HudBeltManager& belt,
                                world::SpawningResOnIslandManager& resources, ArmsDrawer& arms,
                                const Station::Settings& stations, BlockWhenMoveOnDove& blocker,
                                core::SharkAttacked& sharkAttacked, construction::ReplaceSignals& replace,
                                hud::ReplacePanel& replacePanel, FishingDrawer& fishing,
                                const enemies::CheckAggressiveEnemyNear& danger, const DamageManager& damage,
                                const ActivityController& activities,
                                const stations::StationManager& stationManager,
                                const world::DropContainerManager& boxes,
                                const hud::SceneMarkerSystem& marks) {
  _signals = &signals;
  _settings = &drift;
  _hook = &hook;
  _movementController = &movement;
  _belt = &belt;
  _spawningResOnIslandManager = &resources;
  _armsDrawer = &arms;
  _blocker = &blocker;
  _replacePanel = replacePanel;
  _fishing = fishing;
  _danger = &danger;
  _damage = &damage;
  _activities = &activities;
  _stationManager = &stationManager;
  _boxes = &boxes;
  _marks = &marks;
  const auto listen = [this](auto& signal, auto method) {
    signal.Leave(this, method);
    signal.Listen(this, method);
  };
  listen(sharkAttacked, &UIGameWorldRaycast::Attaked);
  listen(replace.Init, &UIGameWorldRaycast::OnBuild);
  listen(replace.Craft, &UIGameWorldRaycast::OnBuild);
  listen(replace.Reset, &UIGameWorldRaycast::OnReset);
  MakeRules(stations);
}

void UIGameWorldRaycast::MakeRules(const Station::Settings& stations) {
  const auto rule = [this](int layer, float distance, Action action) {
    _rules[layer] = {distance, std::move(action)};
  };
  const auto by = [this](bool (UIGameWorldRaycast::*tap)(engine::Object&)) {
    return [this, tap](engine::Object& object, float) { return (this->*tap)(object); };
  };
  using Raycast = UIGameWorldRaycast;
  _rules.clear();
  rule(engine::LayerNumber("UI"), kFar, by(&Raycast::TapMarker));  // as far as marks are seen
  _stations = stations.RayCastLayer;
  for (unsigned layers = _stations.bits; layers; layers &= layers - 1)
    rule(std::countr_zero(layers), stations.Distance, by(&Raycast::TapStation));
  rule(engine::LayerNumber("ResOnIslandExisting"), stations.Distance, by(&Raycast::TapStation));  // plants
  rule(engine::LayerNumber("Item"), kFar,
       [this](engine::Object& object, float distance) { return TapItem(object, distance); });
  rule(engine::LayerNumber("ResOnIsland"), kFar, [this](engine::Object& object, float) {
    _spawningResOnIslandManager->PressOnAnyMarker(object);
    return true;
  });
  rule(engine::LayerNumber("DropContainer"), kFar, by(&Raycast::TapContainer));
  rule(engine::LayerNumber("Enemy"), kFar, by(&Raycast::TapEnemy));
  rule(engine::LayerNumber("Default"), kFar, by(&Raycast::TapPreview));
}

bool UIGameWorldRaycast::IsArmed() const {
  const items::ThingClass held =
      engine::Asset<items::Items>("Items").Get(_armsDrawer->CurrentUse(), false).Kind;
  return held == items::ThingClass::Weapon || held == items::ThingClass::LongrangedWeapon;
}

/// Whether a fight comes first. Swimmers can't fight, but may take what floats beside them.
bool UIGameWorldRaycast::IsInDanger() const {
  return !_movementController->IsSwim() && _danger->IsAggressiveEnemyNear();
}

bool UIGameWorldRaycast::IsFighting() const {
  if (!_signals || _isBuild || _fishing->IsFishing()) return false;
  return IsInDanger() || (IsArmed() && _damage->IsInReach(_armsDrawer->CurrentUse()));
}

bool UIGameWorldRaycast::IsGathering() const {
  return _signals && engine::Window::IsMouseCaptured() && !_isBuild && _activities->RepeatsWhileHeld();
}

/// With the mouse captured, a press in a fight strikes at once, and again as long as it is held. So does a
/// press at a tree.
void UIGameWorldRaycast::OnPointerDown(engine::PointerEvent&) {
  _isStriking = engine::Window::IsMouseCaptured() && IsFighting();
  const bool isGathering = !_isStriking && IsGathering();
  _hasStruck = _isStriking || isGathering;
  if (_hasStruck)
    _signals->PressButton.Fire(isGathering ? core::TypeButtons::First : core::TypeButtons::Active);
}

void UIGameWorldRaycast::OnPointerUp(engine::PointerEvent&) { _isStriking = false; }

void UIGameWorldRaycast::OnFrame() {
  const engine::Camera* const camera = engine::Camera::Main();
  if (engine::Input::WentDown("E") && engine::Window::IsMouseCaptured() && _signals && !_isBuild && camera)
    Use(camera->CenterRay());
  if ((_isStriking || hud::UIActionButton::IsHeld) && _activities->IsReady() && IsFighting())
    _signals->PressButton.Fire(core::TypeButtons::Active);
}

/// Presses the mark under the crosshair, if it is one for the key. Returns whether it was.
bool UIGameWorldRaycast::PressMark() {
  const auto controls = engine::Pointer::ControlsAt(glm::vec2(engine::Window::Size()) / 2.f);
  const auto* const mark = controls.empty() ? nullptr : controls.front()->FindAbove<hud::UIMarkerPanel>();
  if (!mark || !mark->Source()->IsForKey) return false;
  engine::Pointer::Press(*controls.front());
  return true;
}

/// Uses what is under the crosshair, else what needs no exact aim: what the first button offers, what has a
/// mark, or an item that glows. Ashore, distant things under the crosshair come after those with a mark.
void UIGameWorldRaycast::Use(const engine::physics::Ray& ray) {
  constexpr float kNear = 4;
  const float reach = Reach();
  const bool isAshore = _movementController->IsOnIsland();
  if (Take(ray, isAshore ? std::min(reach, kNear) : reach)) return;
  if (_activities->IsBlinkingIcon()) return _signals->PressButton.Fire(core::TypeButtons::First);
  if (_blocker->IsBlock() || _fishing->IsFishing()) return;
  if (IsInDanger()) {
    const auto* const station = stations::UIStationComponent::InSight(ray, kNear, _stations);
    if (station && !_stationManager->MayOpen(*station)) _stationManager->Refuse();
    return;
  }
  if (PressMark() || _marks->UseNearestThing() || (isAshore && Take(ray, reach))) return;
  if (engine::Object* const item = hud::Crosshair::Found(*_belt)) TapItem(*item, 0);
}

void UIGameWorldRaycast::OnClick(engine::PointerEvent& event) {
  constexpr float kDrag = 15;
  if (!_signals || _hasStruck || event.Distance() >= kDrag) return;
  // A click with the mouse captured also uses the item in the hand.
  const bool isHeld = engine::Window::IsMouseCaptured();
  if (isHeld && _isBuild) return _replacePanel->Act();
  const engine::Camera* const camera = engine::Camera::Main();
  const bool isTaken = camera && Take(camera->ToRay(event.position), Reach());
  if (isTaken || !isHeld) return;
  // What the crosshair offers comes before the item in the hand.
  const bool isOffered = _activities->IsBlinkingIcon();
  _signals->PressButton.Fire(isOffered ? core::TypeButtons::First : core::TypeButtons::Active);
}

/// How far away a tap uses things. With the mouse captured the reach is shorter where the player may have to
/// fight, so that a blow that misses sends nobody to a tree behind the enemy.
float UIGameWorldRaycast::Reach() const {
  if (!engine::Window::IsMouseCaptured()) return kFar;
  if (IsInDanger()) return 0;
  return IsArmed() && (_sharkAttack || _movementController->IsOnIsland()) ? Pickup::kReach : kFar;
}

bool UIGameWorldRaycast::Take(const engine::physics::Ray& ray, float reach) {
  if (_blocker->IsBlock() || _fishing->IsFishing()) return false;
  constexpr size_t kHits = 5;
  constexpr float kNear = 1;  // metres; things so close behind the first get the tap if it declines
  static const engine::LayerMask kGround{"Island"};
  engine::LayerMask mask = kGround;
  for (const auto& [layer, rule] : _rules) mask.bits |= 1u << layer;
  std::vector<engine::physics::Hit> hits = engine::physics::RaycastAll(ray, reach, mask);
  const auto isGround = [](const engine::physics::Hit& hit) { return kGround.Has(hit.HitObject().Layer()); };
  hits.erase(std::ranges::find_if(hits, isGround), hits.end());  // nothing behind the ground can be tapped
  std::erase_if(hits, [&](const engine::physics::Hit& hit) { return !core::IsSeen(hit, ray.from); });
  // Nobody uses what stands on another storey. Nets, which lie on the layer of floors, are reached over the
  // edge.
  static const engine::LayerMask kFloors{"Foundation"}, kBoxes{"DropContainer"};
  bool isBehindFloor = false;
  std::erase_if(hits, [&](const engine::physics::Hit& hit) {
    const engine::Object& object = hit.HitObject();
    const bool isStation = object.Find<stations::UIStationComponent>();
    const bool isLow = kFloors.Has(object.Layer());
    if (_stations.Has(object.Layer()) && !isStation) {
      isBehindFloor |= isLow;
      return true;
    }
    const bool isOnFloor = (isStation && !isLow) || kBoxes.Has(object.Layer());
    return hit.distance > _rules.at(object.Layer()).MaxDistance || (isBehindFloor && isOnFloor);
  });
  stations::UIStationComponent::KeepMet(hits, ray);
  if (hits.size() > kHits) hits.resize(kHits);
  std::erase_if(hits, [first = hits.empty() ? 0 : hits.front().distance](const engine::physics::Hit& hit) {
    return hit.distance - first >= kNear;
  });
  const auto act = [&](const engine::physics::Hit& hit) {
    return _rules.at(hit.HitObject().Layer()).Do(hit.HitObject(), hit.distance);
  };
  const auto tapThing = [&](const engine::physics::Hit& hit) { return TapThing(hit.HitObject()); };
  if (std::ranges::any_of(hits, act) || std::ranges::any_of(hits, tapThing)) return true;
  // Not in danger: a blow that misses must not lead the player out of a room.
  const auto* const upClose = IsInDanger() ? nullptr : InteractionClickCatcher::AroundPlayer();
  return upClose && TapThing(upClose->Owner());
}

bool UIGameWorldRaycast::TapMarker(engine::Object& object) {
  auto* const marker = object.FindAbove<hud::IClick>();
  if (marker) marker->Click(false);
  return marker;
}

/// Presses the mark of a thing that a finger has tapped. A captured mouse has the crosshair for that.
bool UIGameWorldRaycast::TapThing(engine::Object& object) {
  auto* const thing = object.Find<InteractionClickCatcher>();
  if (!thing || !thing->IsUsable() || engine::Window::IsMouseCaptured()) return false;
  thing->Ineract(false);
  return true;
}

bool UIGameWorldRaycast::TapStation(engine::Object& object) {
  auto* const station = object.FindAbove<stations::UIStationComponent>();
  if (!station || core::SaveSwitches::SandboxEnabled || _isBuild) return false;
  if (!_stationManager->MayOpen(*station)) return _stationManager->Refuse(), false;
  if (station->Station == "LotteryBox" && !core::Lessons::IS_END_RADAR_QUEST) {
    _signals->Alerts.Fire("LuckyBoxWaits");
    return true;
  }
  _armsDrawer->ShowPickUpAction([this, tapped = engine::Ref(station)] {
    if (tapped) _signals->OpenStation.Fire(*tapped);
  });
  return true;
}

bool UIGameWorldRaycast::TapItem(engine::Object& object, float distance) {
  auto* const item = object.Find<PickableComponent>();
  if (!item || _isBuild) return false;
  const bool isForHook =
      !_movementController->IsOnIsland() && !_movementController->IsSwim() &&
      glm::distance(_movementController->GetPosition(), object.Position()) > Pickup::kReach;
  if (isForHook && distance >= HookDrawer::kReach) return false;
  const glm::vec3 aim = AimAt(*item);
  if (isForHook && !IsOverDove(aim))
    HookPickable(*item, aim);
  else
    _signals->DoPickup.Fire(*item);
  return true;
}

bool UIGameWorldRaycast::TapContainer(engine::Object& object) {
  auto* const container = object.Find<world::DropContainerComponent>();
  if (!container) return false;
  if (!_boxes->MayOpen(*container)) return _boxes->Refuse(), false;
  if (_boxes->IsOverboard(object)) {
    _signals->Alerts.Fire("SwimThere");
    return true;
  }
  _signals->AutoMove.Fire(object.Position(), 2.15f, 0.75f, [this, tapped = engine::Ref(container)] {
    _armsDrawer->ShowPickUpAction([=, this] {
      if (tapped) _signals->PickupDrop.Fire(*tapped);
    });
  });
  return true;
}

/// Attacks a tapped enemy. With a captured mouse the player fights from where he stands.
bool UIGameWorldRaycast::TapEnemy(engine::Object& object) {
  if (engine::Window::IsMouseCaptured()) return false;
  auto* const enemy = object.FindAbove<enemies::IDamageView>();
  if (enemy) AttackEnemy(*enemy);
  return enemy;
}

bool UIGameWorldRaycast::TapPreview(engine::Object& object) {
  if (object.Tag() != "BuildPreview") return false;
  _signals->PressButton.Fire(core::TypeButtons::First);
  return true;
}

void UIGameWorldRaycast::AttackEnemy(enemies::IDamageView& enemy) {
  if (_isBuild) return;
  constexpr float kTurn = 0.1f;
  const WeaponModel* const weapon = _belt->PressCellWeapon();
  const engine::Object* const target = enemy.ViewDamage();
  if (!weapon || (!_movementController->IsOnIsland() && !_sharkAttack)) {
    if (target) _signals->LookAt.Fire(target->Position(), kTurn);
    return;
  }
  if (!target) {
    Run(DoHit());
    return;
  }
  const float more = weapon->Range <= 1.1f && _sharkAttack ? 0.5f : 0;  // the shark keeps its distance
  _signals->AutoMove.Fire(target->Position(), weapon->Range + more, kTurn, [this] { Run(DoHit()); });
}

engine::Routine UIGameWorldRaycast::DoHit() {
  co_await engine::NextFrame{};
  _signals->PressButton.Fire(core::TypeButtons::Active);
}

/// Where the item will have drifted when the hook gets there.
glm::vec3 UIGameWorldRaycast::AimAt(const PickableComponent& item) const {
  const glm::vec3 drift = IsMoored(item) ? glm::vec3(0) : _settings->Speed * (TurnBeforeThrow() + kFlight);
  return item.Owner().Position() - drift;
}

/// Whether the dove lies at `place`, so that a hook would only hit the planks.
bool UIGameWorldRaycast::IsOverDove(const glm::vec3& place) {
  constexpr float kAround = 0.5f, kAbove = 3;
  const engine::physics::Ray down{place + glm::vec3(0, kAbove, 0), {0, -1, 0}};
  return engine::physics::SweepSphere(kAround, down, kAbove, engine::LayerMask{"Foundation"}).has_value();
}

void UIGameWorldRaycast::HookPickable(const PickableComponent& item, const glm::vec3& aim) {
  const int index = _belt->GetHookIndex();
  if (index < 0) return;
  if (!IsMoored(item)) _hook->DropSpeed = 1.7f;
  _signals->SwitchToSlot.Fire(index);
  Run(DoAction(aim, TurnBeforeThrow()));
}

engine::Routine UIGameWorldRaycast::DoAction(glm::vec3 point, float pauseTime) {
  _signals->LookAt.Fire(point, pauseTime);
  co_await engine::Seconds{pauseTime};
  _signals->PressButton.Fire(core::TypeButtons::Active);
}

}  // namespace game::player
