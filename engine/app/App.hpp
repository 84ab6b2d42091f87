// The program: its flags, and the loop that moves everything on from frame to frame.
#pragma once

#include <string>
#include <vector>

namespace engine {

/// Plays from this scene on until somebody quits, and answers the program's exit code: 2 for a wrong flag, 1
/// for a scene or script that can't be played or a line of it that failed.
int RunApp(const std::string& firstScene, const std::vector<std::string>& arguments);

/// One frame, in the order that everything relies on; `seconds` is how much time has passed since the last
/// one.
void RunFrame(double seconds);

}  // namespace engine
