#pragma once

#include <string>

#include "engine/container/Signal.hpp"

namespace game::leaderboards {

enum class TypeSenders {
  Name,             // the text is the player's new name
  StartTournament,  // the text is the tournament's number
  Erased            // in a save: this request has arrived
};

/// Sends a text to the server of the leaderboards, and tries again when that fails.
struct SendSignal : engine::Signal<TypeSenders, std::string> {};

}  // namespace game::leaderboards
