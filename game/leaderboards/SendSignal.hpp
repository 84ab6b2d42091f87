#pragma once

#include <string>

#include "engine/container/Signal.hpp"

namespace game::leaderboards {

enum class TypeSenders {
  Name,             // with the player's new name
  StartTournament,  // with its number
  Erased            // has arrived
};

/// The server has to hear of this, sooner or later.
struct SendSignal : engine::Signal<TypeSenders, std::string> {};

}  // namespace game::leaderboards
