#include "engine/graphics/Shadows.hpp"

#include <epoxy/gl.h>

#include <glm/gtc/matrix_transform.hpp>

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
  Draw(_view, 0);
  const glm::vec3 finer(_closer.z, _closer.z, 1), middle(_closer.x * 2, _closer.y * 2, 0);
  Draw(glm::translate(glm::scale(glm::mat4(1), finer), -middle) * _view, kSide);
  glDisable(GL_POLYGON_OFFSET_FILL);
}

void Shadows::Draw(const glm::mat4& view, int left) {
  glViewport(left, 0, kSide, kSide);
  _casters.GatherDepth(view, _layers);
  _casters.DrawDepth(view);
}

}  // namespace engine
