#include "engine/graphics/Shelter.hpp"

#include <epoxy/gl.h>

#include <glm/gtc/matrix_transform.hpp>

namespace engine {
namespace {

const char* const kSoften = R"(
in vec2 place;
uniform sampler2D Drawn;
out vec4 color;

void main() {
  float high = 0.0;
  for (int z = -1; z <= 1; ++z)
    for (int x = -1; x <= 1; ++x)
      high += (1.0 - texture(Drawn, place + vec2(x, z) * 1.3 / 256.0).r) * float((2 - abs(x)) * (2 - abs(z))) / 16.0;
  vec2 edge = smoothstep(0.5, 0.4, abs(place - 0.5));
  color = vec4(high * edge.x * edge.y);
}
)";

}  // namespace

Shelter::Shelter() : _soften(kSoften), _depth({256, 256}), _roofs({256, 256}) {}

void Shelter::Map(Surroundings& seen, LayerMask layers, bool isDue) {
  const bool fits = _layers.bits == layers.bits && glm::distance(_above, seen.above) < 2;
  if (!isDue && fits) {
    seen.above = _above;
    _roofs.Color()->Use(2);
    return;
  }
  _above = seen.above;
  _layers = layers;
  const float radius = 0.5f / seen.above.z;
  const glm::vec3 middle(seen.above.x, seen.above.w, seen.above.y);
  const glm::mat4 view = glm::orthoLH_NO(-radius, radius, -radius, radius, -Surroundings::kRoof, 0.f) *
                         glm::lookAtLH(middle, middle - glm::vec3(0, 1, 0), glm::vec3(0, 0, 1));
  _solid.GatherDepth(view, layers);
  _depth.Use();
  glClear(GL_DEPTH_BUFFER_BIT);
  glEnable(GL_DEPTH_CLAMP);
  _solid.DrawDepth(view);
  glDisable(GL_DEPTH_CLAMP);
  _roofs.Use();
  _soften.Draw(_depth.Depth());
  glEnable(GL_DEPTH_TEST);
  _roofs.Color()->Use(2);
}

}  // namespace engine
