// Smooth edges for a picture whose edges no graphics card smoothed while it was drawn.
#pragma once

#include "engine/graphics/Gl.hpp"

namespace engine {

class Smoother {
 public:
  /// The same picture with its pixels mixed where bright meets dark. It may have replaced that in `drawn`.
  const Texture& Smooth(const FrameBuffer& drawn);

 private:
  const Texture& SmoothByCard(const FrameBuffer& drawn);
  void SmoothHere(const FrameBuffer& drawn);

  std::unique_ptr<Filter> _filter;
  std::unique_ptr<FrameBuffer> _byCard;
  std::vector<std::uint32_t> _drawn, _smooth;  // some rows
};

}  // namespace engine
