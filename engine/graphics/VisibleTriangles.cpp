#include "engine/graphics/VisibleTriangles.hpp"

#include <epoxy/gl.h>

namespace engine {

void VisibleTriangles::Hold(ViewUniforms& seen) const {
  constexpr float kRounding = 2.4e-7f;  // relative; the error of two or three roundings
  const glm::mat4 &now = seen.toClip, &before = _view.toClip;
  const bool hasTurned = now[0] != before[0] || now[1] != before[1] || now[2] != before[2];
  if (hasTurned || glm::distance(now[3], before[3]) > kRounding * glm::length(now[3])) return;
  seen.toClip = before;
  seen.eye = {_view.eye, seen.eye.w};
}

BatchCulling VisibleTriangles::Look(const ViewUniforms& seen, LayerMask layers, const FrameBuffer& target,
                                    ModelRenderer& models) {
  constexpr int kCalm = 12;  // frames without movement, after which it pays to find the triangles
  const View view{seen.toClip, seen.eye, target.Size(), layers.bits, TheStaticBatches().Version()};
  _pictures = view == std::exchange(_view, view) ? _pictures + 1 : 0;
  if (_pictures < kCalm) return BatchCulling::Models;
  if (_pictures == kCalm) {
    glClearColor(0, 0, 0, 0);
    glClear(GL_DEPTH_BUFFER_BIT | GL_COLOR_BUFFER_BIT);
    models.Gather(seen, layers, BatchCulling::None);
    models.FindShown(target);
  }
  return BatchCulling::Triangles;
}

}  // namespace engine
