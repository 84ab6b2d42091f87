// Signals of the game scene: what the screen shows and takes, and how far the tutorial is.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Text.hpp"
#include "engine/container/Signal.hpp"
#include "game/core/ScreenState.hpp"

namespace game::hud {
struct ItemAdd;
}

namespace game::core {

struct OnInterfaceInitialized : engine::Signal<> {};
struct ScreenStateChange : engine::Signal<ScreenState> {};
struct OpenWindow : engine::Signal<std::string, bool> {};  // which, whether it opens
struct LockInput : engine::Signal<float> {};               // seconds
struct PressButton : engine::Signal<TypeButtons> {};
struct SwitchToSlot : engine::Signal<int> {};
struct HideBeltBar : engine::Signal<bool> {};

struct ScreenMessage : engine::Signal<hud::ItemAdd> {};

struct TutorialStepDone : engine::Signal<std::string> {};
struct TutorialDone : engine::Signal<> {};

// Nothing in the game fires these at present.
struct AddMessage : engine::Signal<std::string, std::string> {};
struct ShowMessage : engine::Signal<std::string, std::vector<engine::FormatValue>> {};
struct HideMessage : engine::Signal<> {};
struct TimeHideMessage : engine::Signal<float> {};
struct TutorialQuestStart : engine::Signal<std::string> {};
struct TestAdvSwitch : engine::Signal<bool> {};

}  // namespace game::core
