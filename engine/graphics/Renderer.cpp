#include "engine/graphics/Renderer.hpp"

#include <epoxy/gl.h>

#include "engine/app/Window.hpp"
#include "engine/graphics/Blocks.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Crowd.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/graphics/Hidden.hpp"
#include "engine/graphics/Ocean.hpp"
#include "engine/graphics/Quads.hpp"
#include "engine/graphics/Shadows.hpp"
#include "engine/graphics/Shelter.hpp"
#include "engine/graphics/Sky.hpp"
#include "engine/graphics/Stage.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Apart.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

Stage& TheStage() {
  static Stage& stage = *new Stage;
  return stage;
}

namespace {

// Where bright meets dark, mixes pixels along the edge between them. Green alone tells well enough.
const char* const kEdges = R"(
uniform sampler2D Drawn;
out vec4 color;

vec3 At(ivec2 pixel) { return texelFetch(Drawn, pixel, 0).rgb; }

void main() {
  ivec2 here = clamp(ivec2(gl_FragCoord.xy), ivec2(1), textureSize(Drawn, 0) - 2);  // has neighbours
  float falling = At(here + ivec2(-1, 1)).g - At(here + ivec2(1, -1)).g;
  float rising = At(here + 1).g - At(here - 1).g;
  vec2 along = vec2(falling + rising, falling - rising);
  ivec2 aside = ivec2(along * min(1.6 / (max(abs(along.x), abs(along.y)) + 0.001), 12.0));
  color = vec4(0.4 * At(here) + 0.3 * (At(here + aside) + At(here - aside)), 1.0);
}
)";

/// What one process needs for all its pictures. It stays, as the graphics card may be gone before it.
struct Studio {
  Crowd crowd;
  Hidden hidden;
  UniformBlock block{sizeof(Surroundings)};
  Shadows shadows;
  Shelter shelter;
  Sky sky;
  Ocean ocean;
  Quads quads;
  std::unique_ptr<FrameBuffer> smooth;  // what the screen will show
  bool isFiltered = false;              // by `edges`, where no card smooths them
  Filter edges{kEdges};
  int triangles = 0;
  int picture = 0;      // counts them
  Surroundings before;  // of the camera that drew last
};

Studio& TheStudio() {
  static Studio& studio = *new Studio;
  return studio;
}

void Use(const FrameBuffer* target) {
  if (target)
    target->Use();
  else
    FrameBuffer::UseScreen();
}

bool isSmooth = true;

void ClearAll(const FrameBuffer* target) {
  Use(target);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Wipe(const Camera& camera, const Surroundings& seen, bool over) {
  glm::vec4 color = camera.Clear ? camera.Background.Vector() : glm::vec4(0);
  if (camera.Clear && camera.Background.a <= 0)
    color = glm::vec4(glm::sqrt(glm::vec3(seen.sea)), 1);  // shines through the water
  glClearColor(color.r, color.g, color.b, color.a);
  glClear(GL_DEPTH_BUFFER_BIT | (over && !camera.Clear ? 0 : GL_COLOR_BUFFER_BIT));
}

/// Most things stand still, so the maps of their surroundings take turns. Shadows move most. A picture for
/// itself needs them all.
void DrawMaps(Studio& studio, Surroundings& seen, const Camera& camera, bool isForItself) {
  const auto isDue = [&](int turn) { return isForItself || studio.picture % 6 == turn; };
  studio.shadows.Map(seen, camera.Layers, isDue(0) || isDue(3));
  studio.shelter.Map(seen, camera.Layers, isDue(1));
  if (seen.water && camera.Layers.Has(seen.water->Owner().Layer()))
    studio.ocean.MapShores(seen, camera.Layers, isDue(5));
}

/// What a camera shows `over` another from the same place stands in the same shadows.
bool TakesOver(const Surroundings& before, Surroundings& seen) {
  if (glm::distance(before.eye, seen.eye) > 0.1f) return false;
  seen.toShadow = before.toShadow;
  seen.closer = before.closer;
  seen.above = before.above;
  return true;
}

void DrawCamera(const Camera& camera, const FrameBuffer* target, bool over, bool isForItself) {
  const Apart::Visit there(Apart::WorldOf(camera.Owner()));
  Studio& studio = TheStudio();
  const glm::vec2 pixels = target ? target->Size() : Window::Size();
  Surroundings seen = Surroundings::Of(camera, camera.Projection(pixels));

  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  glDisable(GL_BLEND);
  if (!over || camera.Clear || !TakesOver(studio.before, seen)) DrawMaps(studio, seen, camera, isForItself);
  studio.before = seen;
  studio.block.Fill(&seen);
  studio.block.Use();

  Use(target);
  Wipe(camera, seen, over);
  const bool isPlayers = !over && !isForItself;  // who looks from nearly the same place again and again
  if (isPlayers) studio.hidden.Mark(seen.eye);
  studio.crowd.Gather(seen, camera.Layers, !isPlayers);
  studio.crowd.DrawStanding();
  if (isPlayers) studio.hidden.Ask(seen);
  studio.crowd.Draw(Crowd::Pass::Solid);
  studio.triangles += studio.crowd.Triangles();
  Flush();  // while the sea is prepared, these are drawn
  if (seen.water && camera.Layers.Has(seen.water->Owner().Layer())) studio.ocean.Draw(*seen.water, seen);
  if (camera.Clear && camera.Background.a <= 0 && TheEnvironment().Sky) studio.sky.Draw(seen, camera.Far);
  studio.crowd.Draw(Crowd::Pass::Clear);
  studio.quads.Gather(seen, camera.Layers);
  studio.quads.Draw(false);
  studio.crowd.Draw(Crowd::Pass::Over);
  studio.quads.Draw(true);
  Canvas::DrawInWorld(camera, camera.Projection(pixels) * camera.View());
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
}

}  // namespace

void Renderer::Draw(const Camera& camera, const FrameBuffer& target) {
  DrawCamera(camera, &target, false, true);
}

void Renderer::SetSmooth(bool smooth) { isSmooth = smooth; }

void Renderer::DrawFrame(const std::function<void()>& interface, Edges edges) {
  Studio& studio = TheStudio();
  studio.triangles = 0;
  ++studio.picture;
  TheBlocks().Join();
  const bool filter = edges != Edges::Smooth && !HasGraphicsCard();
  if (!isSmooth)
    studio.smooth = nullptr;
  else if (!studio.smooth || studio.smooth->Size() != Window::Size() || filter != studio.isFiltered)
    studio.smooth = std::make_unique<FrameBuffer>(
        Window::Size(), filter ? FrameBuffer::Kind::Picture : FrameBuffer::Kind::Smooth);
  studio.isFiltered = filter;

  bool isFirst = true;
  for (const Camera* camera : Camera::Running()) {
    if (const FrameBuffer* own = camera->Target()) {
      DrawCamera(*camera, own, false, true);
      own->Settle();
    } else {
      DrawCamera(*camera, studio.smooth.get(), !isFirst, false);
      isFirst = false;
    }
  }
  if (isFirst) ClearAll(studio.smooth.get());
  if (studio.smooth && !filter) studio.smooth->CopyToScreen();
  FrameBuffer::UseScreen();
  if (studio.smooth && filter) studio.edges.Draw(*studio.smooth->Color());
  if (interface) interface();
}

Picture Renderer::Screenshot() { return FrameBuffer::ReadScreen(); }

void Renderer::PrepareInTheDark(int pictures) { TheBlocks().Hurry(pictures); }

int Renderer::DrawnTriangles() { return TheStudio().triangles; }

}  // namespace engine
