#pragma once

namespace engine {

/// The memory that the program uses. Without a graphics card that includes textures and framebuffers.
int HeldMegabytes();

}  // namespace engine
