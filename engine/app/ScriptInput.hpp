// Simulated input: presses keys, taps and looks around. The commands of scripts use these routines. A routine
// that needs an object on the screen fails when the object can't be reached within some seconds.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <optional>
#include <string>

#include "engine/scene/Routine.hpp"

namespace engine::script {

/// The pixel of a point that is given on a screen of 1080 x 720, from the upper left.
glm::vec2 PointAt(double x, double y);

Routine Frames(int count);
Routine Hold(std::string keys, double seconds);  // "W" or "W+Space"
Routine Tap(glm::vec2 point, double seconds = 0);
Routine Press(std::string name, std::optional<double> seconds = {});
Routine Point(std::string name);
Routine Slide(glm::vec2 start, glm::vec2 end, std::optional<std::string> picture = {});
Routine Drag(std::string from, std::string to, std::optional<std::string> picture);
/// Writes a screenshot into build/shots/, unless the name has a folder.
Routine Shot(std::string name);

/// The direction of the view, in degrees to the right and up.
glm::vec2 Heading();
/// Moves the mouse until the view has turned to `goal`, whatever the player's sensitivity is.
Routine LookAt(std::function<glm::vec2()> goal);
Routine LookAtPlace(std::function<glm::vec3()> place);

}  // namespace engine::script
