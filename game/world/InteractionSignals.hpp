// Signals of things in the world that can be examined or used.
#pragma once

#include <string>

#include "engine/container/Signal.hpp"

namespace game::world {

class InteractionObjectComponent;

enum class InteractionAction { IWasBorn, CameToArea, IDestroyed };
struct InteractionSignal : engine::Signal<InteractionObjectComponent&, InteractionAction> {};
struct InteractionEnable : engine::Signal<std::string> {};  // brings waiting objects of this uid into play

}  // namespace game::world
