// Smooths the edges of a frame that was drawn without multisampling.
#pragma once

#include "engine/graphics/Gl.hpp"

namespace engine {

class Antialiasing {
 public:
  /// The frame with its pixels mixed along edges. Without a graphics card this also replaces the colours of
  /// `drawn`.
  const Texture& Smooth(const FrameBuffer& drawn);

 private:
  const Texture& SmoothByCard(const FrameBuffer& drawn);
  void SmoothHere(const FrameBuffer& drawn);

  std::unique_ptr<FullscreenPass> _pass;
  std::unique_ptr<FrameBuffer> _byCard;
  std::vector<std::uint32_t> _drawn, _smooth;  // some rows of the frame
};

}  // namespace engine
