// Everything in the scene that can be seen. Components enter it when they are switched on and leave it when
// they are switched off; the renderer draws what it finds.
#pragma once

#include <vector>

namespace engine {

struct RenderScene {
  std::vector<class Model*> models;
  std::vector<class Camera*> cameras;
  std::vector<class Light*> lights;
  std::vector<class Water*> waters;
  std::vector<class Particles*> particles;
  std::vector<class Line*> lines;
  std::vector<class WorldSprite*> sprites;
  std::vector<class WorldText*> texts;
};
RenderScene& TheRenderScene();

}  // namespace engine
