#include "engine/graphics/SkyOcclusion.hpp"

#include <epoxy/gl.h>

#include <glm/gtc/matrix_transform.hpp>

namespace engine {
namespace {

// Each pixel holds its own height and those of its neighbours to the right, above and diagonally between
// them. So a shader that mixes the four reads the map once. Four reads take long without a graphics card.
const char* const kSoften = R"(
in vec2 place;
uniform sampler2D Drawn;
out vec4 color;

void main() {
  ivec2 here = ivec2(gl_FragCoord.xy), last = textureSize(Drawn, 0) - 1;
  vec4 high = vec4(0.0);
  for (int z = -1; z <= 2; ++z) {
    vec4 row;
    for (int x = -1; x <= 2; ++x)
      row[x + 1] = 1.0 - texelFetch(Drawn, clamp(here + ivec2(x, z), ivec2(0), last), 0).r;
    vec2 soft = row.xy + 2.0 * row.yz + row.zw;
    high += soft.xyxy * max(2.0 - abs(float(z) - vec4(0.0, 0.0, 1.0, 1.0)), 0.0) / 16.0;
  }
  vec2 edge = 1.0 - smoothstep(0.4, 0.5, abs(place - 0.5));
  vec2 next = 1.0 - smoothstep(0.4, 0.5, abs(place + 1.0 / vec2(last + 1) - 0.5));
  color = high * vec2(edge.x, next.x).xyxy * vec2(edge.y, next.y).xxyy;
}
)";

}  // namespace

SkyOcclusion::SkyOcclusion() : _soften(kSoften), _depth({kSide, kSide}), _roofs({kSide, kSide}) {
  glBindTexture(GL_TEXTURE_2D, _roofs.Color()->Id());
  for (const unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
    glTexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST);  // shaders mix the pixels
}

void SkyOcclusion::Map(ViewUniforms& seen, LayerMask layers, bool isDue) {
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
  const glm::mat4 view = glm::orthoLH_NO(-radius, radius, -radius, radius, -ViewUniforms::kRoof, 0.f) *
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
