// Finds on the screen what a line of a script names, as somebody would who looks at it.
#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <string>

#include "engine/scene/Object.hpp"

namespace engine::script {

/// Something active by the text that it shows, its name or the end of its path, such as "HUD/Health". In a
/// path a number stands for the child at this place, from 0. Texts come first, then whatever is furthest in
/// front.
Object* Find(const std::string& name);

/// The middle of a control or of a thing in the world.
glm::vec3 MiddleOf(const Object& object);

/// Where to press it, in pixels; none when it is out of sight.
std::optional<glm::vec2> PointOf(const Object& object);

/// What keeps a finger at this point from the object; none when nothing does.
const Object* CoverOf(const Object& object, const glm::vec2& point);

/// For messages: what there is in place of a thing that wasn't found.
std::string TellInstead(const std::string& name);

}  // namespace engine::script
