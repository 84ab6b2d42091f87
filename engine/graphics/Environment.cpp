#include "engine/graphics/Environment.hpp"

#include "engine/graphics/RenderScene.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/SeparateWorld.hpp"

namespace engine {

COMPONENT(Light)
COMPONENT(Water)

/// The environment of a separate small world, which `SeparateWorld` makes.
class OwnAir : public Component {
 public:
  Environment Air;
  FIELDS(OwnAir, Air)
};
COMPONENT(OwnAir)

Environment& TheEnvironment() {
  static Environment environment;
  return SeparateWorld::Here() ? SeparateWorld::Here()->FindOrAdd<OwnAir>().Air : environment;
}

void Light::OnEnabled() { TheRenderScene().lights.push_back(this); }
void Light::OnDisabled() { std::erase(TheRenderScene().lights, this); }
void Water::OnEnabled() { TheRenderScene().waters.push_back(this); }
void Water::OnDisabled() { std::erase(TheRenderScene().waters, this); }

}  // namespace engine
