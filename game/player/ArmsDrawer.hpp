// The first-person hands. They hold the item of the selected belt cell, and show how the player uses it.
// Activities pass functions that run at the start of an animation and when it takes effect.
#pragma once

#include "engine/base/Lasting.hpp"
#include "game/core/RoutineHost.hpp"
#include "game/items/ArmsData.hpp"
#include "game/player/HandsAnimator.hpp"
#include "game/player/IShooter.hpp"

namespace game::player {

class HookDrawer;
class FishingDrawer;

class ArmsDrawer : public engine::Component {
 public:
  using Action = std::function<void()>;

  static inline engine::Lasting<bool> IsAnimate{false};       // an action is under way
  static inline engine::Lasting<bool> IsPickUpAction{false};  // for a second after a pick-up began
  static inline engine::Lasting<float> Delay{0.f};  // seconds from the start of the last action to its effect
  static inline engine::Signal<float> Reload;       // fires the `Delay` of each action that begins

  void Inject(engine::Container& container, const items::ArmsData& tools, core::RoutineHost& routines,
              HookDrawer* hook, FishingDrawer* fishing);

  /// Takes the item into the hand, or nothing for "". Only tools can be used.
  void Draw(const std::string& uid);
  /// From now on another tool may be drawn.
  void Disable();
  void DisableCurrentObject();

  /// Uses the tool in hand. False without a tool, or while its hook is out. `start` runs at once, `end` when
  /// the animation takes effect, unless another tool was drawn meanwhile. 0 seconds is the tool's own delay.
  bool Use(Action end, Action start = {}, float seconds = 0);
  bool Use(const std::string& uid, Action end, Action start = {});
  /// Like `Use`, but `end` also runs if `Draw` has meanwhile asked for a tool that the hands can't take yet.
  bool UseWithAlwaysAction(Action end, Action start = {}, float seconds = 0);
  bool UseWithAlwaysAction(const std::string& uid, Action end, Action start = {});
  /// Strikes once with the tool `uid`, which takes `seconds`.
  bool UseWeapon(const std::string& uid, Action end, float seconds, Action start = {});
  /// Makes the current blow falter, because it has hit something.
  void PlayHitStop() {
    if (_animator) _animator->PlayHitStop();
  }
  /// Reaches out with the bare hand. False while the bare hand still reaches out.
  bool ShowPickUpAction(Action end);
  bool IsPicking() const { return _hidden.has_value(); }  // from reaching out until the bare hand is back
  /// Brings the tool back at once, if the bare hand has already picked its thing up.
  void HurryBack();

  IShooter* GetShooter();
  std::string CurrentUse() const { return _current ? _current->Name : ""; }
  engine::Object* Current() const { return _current ? _current->ObjectMesh.Get() : nullptr; }
  bool IsCanSwitch() const { return _isCanSwitch; }
  bool IsDrawing() const { return _isDrawing; }

 private:
  struct ToolsSettings {
    std::string Name;
    engine::Ref<engine::Object> ObjectMesh;
    items::TypeTools Draw;
    items::TypeArmsAnimation Use;
    float DelayDamage, AnimationTime;
  };

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  void BuildTools();
  const ToolsSettings* Find(const std::string& uid);
  void ActivateObject(const std::string& uid);
  void HoldThing(const std::string& uid);
  void CancelAction();
  void ShowHidden();
  void Start(Action end, Action start, float delay);
  engine::Routine CompleteAction(Action end, Action start, float delay, std::string tool);
  engine::Routine ShowHookAgain(std::string hook);

  // The animations call these.
  void DrawHook();
  void CanSwitch(bool can) { _isCanSwitch = can; }

  engine::Ref<engine::Object> _handRight, _handLeft;
  engine::Ref<HandsAnimator> _animator;

  engine::Container* _container = nullptr;
  const items::ArmsData* _db = nullptr;
  engine::Ref<core::RoutineHost> _routineHost;
  engine::Ref<HookDrawer> _hook;
  engine::Ref<FishingDrawer> _fishingDrawer;

  std::vector<ToolsSettings> _tools;
  const ToolsSettings* _current = nullptr;
  engine::Ref<engine::Object> _thing;  // what is held, if it is no tool
  std::string _last;                   // what the hand shows
  std::optional<std::string> _hidden;  // the item that is put away during a pick-up
  bool _isDrawing = false, _isCanSwitch = true, _alwaysAction = false;
  engine::RunningRoutine _routine;

  FIELDS(ArmsDrawer, _handRight, _handLeft, _animator)
  OPERATIONS(ArmsDrawer, DrawHook, CanSwitch)
};

}  // namespace game::player
