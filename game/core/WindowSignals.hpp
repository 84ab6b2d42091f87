// Signals about windows, the pauses that they cause, and sharks.
#pragma once

#include <string>

#include "engine/container/Signal.hpp"

namespace game::core {

struct OnBack : engine::Signal<> {};             // close the top window
struct OnBackFull : engine::Signal<> {};         // close everything above the scene's base window
struct Pause : engine::Signal<bool> {};          // true while more than the base window is open
struct PauseSettings : engine::Signal<bool> {};  // true while world time, vitals and effects stand still
struct SharkAttacked : engine::Signal<bool> {};  // whether a shark now attacks the dove

// Nothing in the game fires these at present.
/// Like `OnBack`, with the name of the window that closes itself.
struct OnBackWindow : engine::Signal<std::string> {};
struct SharkDoveAttack : engine::Signal<> {};

}  // namespace game::core
