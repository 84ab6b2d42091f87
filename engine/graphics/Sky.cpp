#include "engine/graphics/Sky.hpp"

#include <epoxy/gl.h>

#include "engine/graphics/Surroundings.hpp"

namespace engine {
namespace {

const char* const kAirVertex = R"(
layout(location = 0) in vec2 corner;
out vec3 way;

void main() {
  way = Ahead.xyz + corner.x * Right.xyz + corner.y * Up.xyz;
  gl_Position = vec4(corner, 1.0, 1.0);
}
)";

const char* const kAirFragment = R"(
in vec3 way;
out vec4 color;

void main() {
  vec3 to = normalize(way);
  vec3 light = Air(to);
  float sun = dot(to, SunWay.xyz), moon = dot(to, MoonWay.xyz);
  light = mix(light, vec3(1.0, 0.97, 0.9), smoothstep(0.99915, 0.99945, sun) * step(0.001, SunGlow.r));
  light = mix(light, vec3(0.9, 0.93, 1.0), smoothstep(0.99925, 0.9995, moon) * step(0.001, MoonGlow.r));
  float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  color = vec4(Finish(light) + (grain - 0.5) / 255.0, 1.0);
}
)";

}  // namespace

Sky::Sky()
    : _air(std::string(kSurroundings) + kAirVertex, std::string(kSurroundings) + kAirFragment),
      _corners({Vertices::Field::Vec2}) {
  _corners.Fill(std::vector<glm::vec2>{{-1, -1}, {3, -1}, {-1, 3}});
}

void Sky::Draw() const {
  glDisable(GL_CULL_FACE);
  glDepthMask(GL_FALSE);
  _air.Use();
  _corners.Draw();
  glDepthMask(GL_TRUE);
  glEnable(GL_CULL_FACE);
}

}  // namespace engine
