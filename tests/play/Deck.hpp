// How somebody walks on his own dove: round what stands there, and never into the sea.
#pragma once

#include <glm/vec3.hpp>
#include <vector>

#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"

namespace evening {

using engine::Routine;

Routine WalkTo(glm::vec3 place);  // or as near as a way leads
Routine Stroll();                 // anywhere
/// Where nothing hides it from whoever taps on it, and not again where he has tried it.
Routine GoBefore(engine::Ref<engine::Object> workshop, std::vector<glm::vec3>* tried);
/// From its middle to where to tap on it.
std::vector<glm::vec3> CornersInSight(const engine::Object& workshop);
Routine GoToEdge(engine::Ref<engine::Object> shark);  // that is nearest to it

}  // namespace evening
