#include "game/player/ArmsDrawer.hpp"

#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"
#include "game/bundles/Resources.hpp"
#include "game/player/FishingDrawer.hpp"
#include "game/player/HookDrawer.hpp"
#include "game/player/ThingInHand.hpp"

namespace game::player {
namespace {

constexpr const char* kHands = "Hands";

void SetLayer(engine::Object& tree, int layer) {
  tree.SetLayer(layer);
  for (engine::Object* child : tree.Children()) SetLayer(*child, layer);
}

}  // namespace

COMPONENT(ArmsDrawer)

void ArmsDrawer::Inject(engine::Container& container, const items::ArmsData& tools,
                        core::RoutineHost& routines, HookDrawer* hook, FishingDrawer* fishing) {
  _container = &container;
  _db = &tools;
  _routineHost = routines;
  _hook = hook;
  _fishingDrawer = fishing;
}

void ArmsDrawer::OnCreated() {
  if (_db) BuildTools();
}

void ArmsDrawer::BuildTools() {
  for (const items::Tools& tool : _db->List) {
    engine::Object* const original =
        tool.Name == kHands ? nullptr
                            : bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Tools, tool.Name);
    engine::Object* model = nullptr;
    if (original) {
      model = &engine::Instantiate(*_container, *original, tool.InLeftHand ? _handLeft : _handRight);
      model->SetActive(false);
      SetLayer(*model, Owner().Layer());
    }
    _tools.push_back({tool.Name, model, tool.Draw, tool.Use, tool.DelayDamage, tool.AnimationTime});
  }
}

void ArmsDrawer::OnEnabled() {
  _isDrawing = false;
  DisableCurrentObject();
}

void ArmsDrawer::OnDisabled() {
  StopRoutines();
  _isCanSwitch = true;
  IsAnimate = false;  // static flags outlast the scene
  IsPickUpAction = false;
}

auto ArmsDrawer::Find(const std::string& uid) -> const ToolsSettings* {
  const auto tool =
      std::find_if(_tools.begin(), _tools.end(), [&](const ToolsSettings& each) { return each.Name == uid; });
  return tool == _tools.end() ? nullptr : &*tool;
}

void ArmsDrawer::Draw(const std::string& uid) {
  const ToolsSettings* const tool = _current = Find(uid);
  if (_isDrawing || !_isCanSwitch) return;
  const auto show = [this, uid] { ActivateObject(uid); };
  using enum items::TypeTools;
  const items::TypeTools pose = tool ? tool->Draw : uid.empty() ? Idle : Hammer;  // `Hammer` for other items
  if (uid == kHands || !_animator || !_animator->PlayIdle(pose, show, uid)) show();
  if (uid.empty()) return;
  IsAnimate = false;
  CancelAction();
  _isDrawing = true;
}

/// Shows this tool or thing and no other.
void ArmsDrawer::ActivateObject(const std::string& uid) {
  if (uid != _last) HoldThing(uid);
  _last = uid;
  _current = nullptr;
  for (const ToolsSettings& tool : _tools) {
    if (!tool.ObjectMesh) continue;
    tool.ObjectMesh->SetActive(tool.Name == uid);
    if (tool.Name == uid) _current = &tool;
  }
}

/// Puts a thing that is no tool into the hand, in place of the last thing. Tools hang in the hand already.
void ArmsDrawer::HoldThing(const std::string& uid) {
  if (_thing) _thing->Destroy();
  _thing = uid.empty() || Find(uid) ? nullptr : PutInHand(*_container, uid, *_handRight);
  if (_thing) SetLayer(*_thing, Owner().Layer());
}

void ArmsDrawer::CancelAction() {
  if (_hook) {
    _hook->StopPress();
    _hook->Reset();
  }
  if (_animator) _animator->EndHook();
  if (_fishingDrawer) _fishingDrawer->Disable();
  _routine.Stop();
  _alwaysAction = false;
  ShowHidden();
}

void ArmsDrawer::ShowHidden() {
  if (const auto hidden = std::exchange(_hidden, std::nullopt)) ActivateObject(*hidden);
}

void ArmsDrawer::Disable() {
  _isDrawing = false;
  _isCanSwitch = true;
  IsAnimate = false;
  if (_animator) _animator->EndHook();
}

void ArmsDrawer::DisableCurrentObject() {
  _isCanSwitch = true;
  Draw("");
}

bool ArmsDrawer::Use(Action end, Action start, float seconds) {
  if (!_current) return false;
  const bool throws = _current->Use == items::TypeArmsAnimation::HookDrop;
  if (_animator && throws && _animator->GetHookState()) return false;
  if (_animator) _animator->PlayUse(_current->Use, 1);
  Start(std::move(end), std::move(start), seconds == 0 ? _current->DelayDamage : seconds);
  return true;
}

bool ArmsDrawer::Use(const std::string& uid, Action end, Action start) {
  _current = Find(uid);
  return Use(std::move(end), std::move(start));
}

bool ArmsDrawer::UseWithAlwaysAction(Action end, Action start, float seconds) {
  _alwaysAction = true;
  return Use(std::move(end), std::move(start), seconds);
}

bool ArmsDrawer::UseWithAlwaysAction(const std::string& uid, Action end, Action start) {
  _alwaysAction = true;
  return Use(uid, std::move(end), std::move(start));
}

bool ArmsDrawer::UseWeapon(const std::string& uid, Action end, float seconds, Action start) {
  if (CurrentUse() != uid) Draw(uid);
  if (!_current) return false;
  using enum items::TypeArmsAnimation;
  if (_animator)
    _animator->PlayUse(_current->Use == Slash ? Slash : Attack,
                       seconds > 0 ? _current->AnimationTime / seconds : 1);
  Start(std::move(end), std::move(start), _current->DelayDamage * seconds);
  return true;
}

void ArmsDrawer::Start(Action end, Action start, float delay) {
  Delay = delay;
  _routine =
      _routineHost->StartRoutine(CompleteAction(std::move(end), std::move(start), delay, CurrentUse()));
}

engine::Routine ArmsDrawer::CompleteAction(Action end, Action start, float delay, std::string tool) {
  IsAnimate = true;
  if (start) start();
  Reload.Fire(delay);
  co_await engine::Seconds{delay};
  if (CurrentUse() == tool || _alwaysAction || !_isDrawing) {
    _alwaysAction = false;
    if (end) end();
  }
  IsAnimate = false;
  if (!_hidden) co_return;
  co_await engine::Seconds{Find(kHands)->AnimationTime - delay};  // the hand comes back
  ShowHidden();
}

void ArmsDrawer::HurryBack() {
  if (!_hidden || IsAnimate || _alwaysAction) return;  // not before the hand has taken its thing
  _routine.Stop();
  ShowHidden();
}

bool ArmsDrawer::ShowPickUpAction(Action end) {
  HurryBack();
  if (_hidden) return false;
  if (_animator) _animator->Switch();  // ends a change of tools that is under way
  CancelAction();
  const std::string held = _last;
  ActivateObject("");
  _hidden = held;
  _isDrawing = true;
  UseWithAlwaysAction(kHands, std::move(end));
  IsPickUpAction = true;
  engine::Later(1, [] { IsPickUpAction = false; }).RealTime();
  return true;
}

IShooter* ArmsDrawer::GetShooter() {
  engine::Object* const model = Current();
  IShooter* const shooter = model ? model->FindBelow<IShooter>() : nullptr;
  if (shooter) engine::Inject(*_container, *model);
  return shooter;
}

/// Throws the hook out of the hand, which stays empty until the hook is back.
void ArmsDrawer::DrawHook() {
  if (!_current || !_hook) return;
  const std::string hook = _current->Name;
  if (_current->ObjectMesh) _current->ObjectMesh->SetActive(false);
  Run(ShowHookAgain(hook));
  _hook->Drop(hook);
}

engine::Routine ArmsDrawer::ShowHookAgain(std::string hook) {
  co_await engine::Until{[this] { return !_hook || !_hook->IsFlying(); }};
  if (CurrentUse() == hook && _current->ObjectMesh) _current->ObjectMesh->SetActive(true);
}

}  // namespace game::player
