// Finds the objects that the lines of a script name.
#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <string>

#include "engine/scene/Object.hpp"

namespace engine::script {

/// Finds an active object by the text that it shows, by its name or by the end of its path, such as
/// "HUD/Health". In a path a number is a child's index. Texts win over names, and objects on the screen over
/// others.
Object* Find(const std::string& name);

/// The middle of a control or of a thing in the world.
glm::vec3 MiddleOf(const Object& object);

/// The object's middle in pixels; none when it is off the screen.
std::optional<glm::vec2> PointOf(const Object& object);

/// The object that keeps a finger at `point` from reaching `object`; null when nothing does.
const Object* CoverOf(const Object& object, const glm::vec2& point);

/// For messages: what there is in place of a thing that wasn't found.
std::string TellInstead(const std::string& name);

}  // namespace engine::script
