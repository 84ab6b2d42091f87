#include "engine/graphics/Shadows.hpp"

#include <epoxy/gl.h>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/Frustum.hpp"

namespace engine {

bool Shadows::Fits(const Surroundings& seen, LayerMask layers) const {
  const glm::vec4 middle = glm::inverse(seen.toShadow) * glm::vec4(0, 0, 0, 1);
  return _layers.bits == layers.bits && glm::dot(_way, seen.keyWay) > 0.9999f &&
         glm::length(glm::vec2(_view * middle)) < 0.08f;  // 2 m
}

void Shadows::Map(Surroundings& seen, LayerMask layers, bool isDue) {
  _depth.Depth().Use(1);
  if (!seen.hasShadows) return;
  if (!isDue && Fits(seen, layers)) {
    seen.toShadow = _view;
    seen.closer = _closer;
    return;
  }
  _view = seen.toShadow;
  _closer = seen.closer;
  _way = seen.keyWay;
  _layers = layers;
  _depth.Use();
  glClear(GL_DEPTH_BUFFER_BIT);
  glEnable(GL_POLYGON_OFFSET_FILL);
  glPolygonOffset(1.5f, 2);
  const auto finer = [&](float times) {
    const glm::vec3 middle(_closer.x * 2, _closer.y * 2, 0);
    return glm::translate(glm::scale(glm::mat4(1), {times, times, 1}), -middle) * _view;
  };
  constexpr float kEdge = 1.05f;  // where shaders begin to look at the large map
  const Frustum onFiner(finer(_closer.z * kEdge));
  Draw(_view, 0, &onFiner);  // nobody looks there for what the finer map shows
  Draw(finer(_closer.z), kSide);
  glDisable(GL_POLYGON_OFFSET_FILL);
}

void Shadows::Draw(const glm::mat4& view, int left, const Frustum* except) {
  glViewport(left, 0, kSide, kSide);
  _casters.GatherDepth(view, _layers, except);
  _casters.DrawDepth(view);
}

}  // namespace engine
