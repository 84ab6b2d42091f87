// A thing that is used step by step: it takes, gives, opens, tells. What each step asks for stands in the
// table "interactions", in the row of its uid.
//   {"name": "Hatch", "layer": "UI", "BoxCollider": {...}, "InteractionClickCatcher": {},
//    "InteractionObjectComponent": {"Uid": "EnterLakeBunker", "MarkerPosition": "Mark", "_clickCatcher":
//    "."}, "children": [{"name": "Mark", "position": [0, 1, 0]}]}
// A trigger on the object is the area for steps with the rule `EnterArea`.
#pragma once

#include "game/player/Interactions.hpp"
#include "game/world/InteractionSignals.hpp"

namespace game::world {

/// What happens around an object: with `Step` 0 when the object comes into play, with 1 whenever its first
/// step was done.
struct StepEvent {
  struct Operation {
    engine::Ref<engine::Object> On;
    std::string Do;  // an operation of that object, such as "Open" of a door
    FIELDS(Operation, On, Do)
  };

  int Step = 0;
  std::vector<engine::Ref<engine::Object>> Show, Hide;
  std::vector<Operation> Calls;
  FIELDS(StepEvent, Step, Show, Hide, Calls)
};

class InteractionObjectComponent : public engine::Component {
 public:
  void Inject(InteractionEnable* enable, InteractionSignal* signal);

  std::string Uid;
  engine::Ref<engine::Object> MarkerPosition;  // none: the object has no mark

  /// Brings the object into play, at its first step.
  void Born();
  int GetStep() const { return _step; }
  void ClearRepeats();
  void AddRepeatsInSteps(int repeats) { _repeatsInSteps.push_back(repeats); }
  /// Counts that the step was done once. The next step begins after the last repeat.
  void IncStep();
  void SetMarkerToClickCatcher(const engine::Component& marker);
  /// Ends the use of the object, which stays where it is.
  void End();

 private:
  void OnEnabled() override {
    if (_enableOnStart) Born();
  }
  void OnDisabled() override { Tell(InteractionAction::IDestroyed); }
  void OnTriggerEnter(engine::Collider& other) override;
  void OnEnableComponent(std::string uid);
  void DoEvent(int step);
  void Tell(InteractionAction action);

  engine::Ref<player::InteractionClickCatcher> _clickCatcher;
  bool _enableOnStart = true;  // else the object waits for `InteractionEnable`
  std::vector<StepEvent> _events;
  int _step = 0;
  std::vector<int> _repeatsInSteps;  // how often each step has still to be done
  InteractionEnable* _interactionEnable = nullptr;
  InteractionSignal* _interactionSignal = nullptr;
  FIELDS(InteractionObjectComponent, Uid, MarkerPosition, _clickCatcher, _enableOnStart, _events)
  OPERATIONS(InteractionObjectComponent, Born)
};

}  // namespace game::world
