#include "engine/graphics/Shadows.hpp"

#include <epoxy/gl.h>

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/Frustum.hpp"
#include "engine/graphics/StaticBatches.hpp"

namespace engine {

namespace {

/// How far the shadow of something a metre high moves on the ground between two directions to the light.
float Moved(const glm::vec3& before, const glm::vec3& now) {
  const auto shadow = [](const glm::vec3& way) { return glm::vec2(way.x, way.z) / std::max(way.y, 0.05f); };
  return glm::distance(shadow(before), shadow(now));
}

}  // namespace

bool Shadows::Fits(const ViewUniforms& seen, LayerMask layers) const {
  const glm::vec4 middle = glm::inverse(seen.toShadow) * glm::vec4(0, 0, 0, 1);
  return _layers.bits == layers.bits && glm::dot(_way, seen.keyWay) > 0.9999f &&
         glm::length(glm::vec2(_view * middle)) < 0.08f;  // 2 m
}

void Shadows::Map(ViewUniforms& seen, LayerMask layers, bool isDue) {
  _depth.Depth().Use(1);
  if (!seen.hasShadows) return;
  constexpr float kSeen = 0.005f;  // metres; nobody sees that shadows have moved by less
  const bool fits = Fits(seen, layers);
  const bool isStill = fits && _version == TheStaticBatches().Version() && Moved(_way, seen.keyWay) < kSeen;
  if (isStill || (fits && !isDue)) {
    seen.toShadow = _view;
    seen.closer = _closer;
  }
  if (fits && !isDue) return;
  if (!isStill) {
    _view = seen.toShadow;
    _closer = seen.closer;
    _way = seen.keyWay;
    _layers = layers;
    _version = TheStaticBatches().Version();
    _static.Use();
    glClear(GL_DEPTH_BUFFER_BIT);
    Draw(ModelRenderer::Casters::Static);
  }
  _static.CopyDepthTo(_depth);
  _depth.Use();
  Draw(ModelRenderer::Casters::Dynamic);
}

void Shadows::Draw(ModelRenderer::Casters casters) {
  const auto finer = [&](float times) {
    const glm::vec3 middle(_closer.x * 2, _closer.y * 2, 0);
    return glm::translate(glm::scale(glm::mat4(1), {times, times, 1}), -middle) * _view;
  };
  const auto draw = [&](const glm::mat4& view, int left, const Frustum* except) {
    glViewport(left, 0, kSide, kSide);
    _casters.GatherDepth(view, _layers, casters, except);
    _casters.DrawDepth(view);
  };
  constexpr float kEdge = 1.05f;  // shaders change to the large map a little inside the finer one's edge
  const Frustum onFiner(finer(_closer.z * kEdge));
  glEnable(GL_POLYGON_OFFSET_FILL);
  glPolygonOffset(1.5f, 2);
  draw(_view, 0, &onFiner);  // without what the finer map has
  draw(finer(_closer.z), kSide, nullptr);
  glDisable(GL_POLYGON_OFFSET_FILL);
}

}  // namespace engine
