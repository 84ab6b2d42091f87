// The program: its flags, and the loop that moves everything on from frame to frame.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {

/// Answers the text of this name in the player's language. For errors that end the program, maybe before the
/// game has read its texts.
using StartTexts = std::function<std::string(const std::string& name)>;

/// Plays from this scene on until somebody quits, and answers the program's exit code: 2 for a wrong flag, 1
/// for a scene or script that can't be played or a line of it that failed.
int RunApp(const std::string& firstScene, const std::vector<std::string>& arguments, const StartTexts& texts);

/// One frame, in the order that everything relies on; `seconds` is how much time has passed since the last
/// one.
void RunFrame(double seconds);

}  // namespace engine
