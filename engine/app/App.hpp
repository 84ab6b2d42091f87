// The program: its flags, and the loop that moves everything on from frame to frame.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {

/// Returns the text with this name in the player's language, for an error that ends the program. Has to work
/// before the game has read its texts.
using StartTexts = std::function<std::string(const std::string& name)>;

/// Runs the program from `firstScene`, or from the scene in its arguments, until it ends. Returns the exit
/// code: 2 for a wrong flag, 1 for any other error, such as a failed line of a script.
int RunApp(const std::string& firstScene, const std::vector<std::string>& arguments, const StartTexts& texts);

/// Plays one frame, in the order that everything relies on. `seconds` have passed since the last frame.
void RunFrame(double seconds);

}  // namespace engine
