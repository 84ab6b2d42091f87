// Shows the ordinary arms, or those that carry a sea chest.
#pragma once

#include <vector>

#include "engine/container/Signal.hpp"
#include "engine/scene/Object.hpp"

namespace game::player {

enum class TypeArms { Ordinary, DublonChest, DublonChest2, DublonChest3, DublonChest4, DublonChest5 };
NAMES(TypeArms, Ordinary, DublonChest, DublonChest2, DublonChest3, DublonChest4, DublonChest5)

struct ArmsSwitcherSignal : engine::Signal<TypeArms> {};

class ArmsSwitcher : public engine::Component {
 public:
  void Inject(ArmsSwitcherSignal& signal) {
    signal.Leave(this, &ArmsSwitcher::Show);
    signal.Listen(this, &ArmsSwitcher::Show);
  }

 private:
  struct State {
    TypeArms Type = TypeArms::Ordinary;
    engine::Ref<engine::Object> View;
    FIELDS(State, Type, View)
  };

  void OnCreated() override { Show(TypeArms::Ordinary); }
  void Show(TypeArms type);

  std::vector<State> _states;
  FIELDS(ArmsSwitcher, _states)
};

/// Hides the arms from the player's camera. A second camera draws them, so that no wall cuts them.
class ArmsInitializer : public engine::Component {
  void OnCreated() override;
};

}  // namespace game::player
