// What somebody does who plays: keys, taps and looks around. Scripts play by these, and whoever plays by
// itself. Each fails when what it needs doesn't come within some seconds.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <optional>
#include <string>

#include "engine/scene/Routine.hpp"

namespace engine::script {

/// On a screen of 1080 x 720, from the upper left.
glm::vec2 PointAt(double x, double y);

Routine Frames(int count);
Routine Hold(std::string keys, double seconds);  // "W" or "W+Space"
Routine Tap(glm::vec2 point, double seconds = 0);
Routine Press(std::string name, std::optional<double> seconds = {});
Routine Point(std::string name);
Routine Slide(glm::vec2 start, glm::vec2 end, std::optional<std::string> picture = {});
Routine Drag(std::string from, std::string to, std::optional<std::string> picture);
/// Into build/shots/, unless the name tells a folder.
Routine Shot(std::string name);

/// Where the view goes, in degrees to the right and up.
glm::vec2 Heading();
/// Moves the mouse until the view has arrived, whatever the player's sensitivity is.
Routine LookAt(std::function<glm::vec2()> goal);
Routine LookAtPlace(std::function<glm::vec3()> place);

}  // namespace engine::script
