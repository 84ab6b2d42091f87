#include "engine/graphics/Shadows.hpp"

#include <epoxy/gl.h>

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
    return;
  }
  _view = seen.toShadow;
  _way = seen.keyWay;
  _layers = layers;
  _casters.GatherDepth(_view, layers);
  _depth.Use();
  glClear(GL_DEPTH_BUFFER_BIT);
  glEnable(GL_POLYGON_OFFSET_FILL);
  glPolygonOffset(1.5f, 2);
  _casters.DrawDepth(_view);
  glDisable(GL_POLYGON_OFFSET_FILL);
}

}  // namespace engine
