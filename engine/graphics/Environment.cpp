#include "engine/graphics/Environment.hpp"

#include "engine/graphics/RenderScene.hpp"
#include "engine/scene/Apart.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Light)
COMPONENT(Water)

/// The environment of a separate small world, which `Apart` makes.
class OwnAir : public Component {
 public:
  Environment Air;
  FIELDS(OwnAir, Air)
};
COMPONENT(OwnAir)

Environment& TheEnvironment() {
  static Environment environment;
  return Apart::Here() ? Apart::Here()->FindOrAdd<OwnAir>().Air : environment;
}

void Light::OnEnabled() { TheRenderScene().lights.push_back(this); }
void Light::OnDisabled() { std::erase(TheRenderScene().lights, this); }
void Water::OnEnabled() { TheRenderScene().waters.push_back(this); }
void Water::OnDisabled() { std::erase(TheRenderScene().waters, this); }

}  // namespace engine
