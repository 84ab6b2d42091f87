#include "engine/graphics/Renderer.hpp"

#include <epoxy/gl.h>

#include "engine/app/Window.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Crowd.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/graphics/Ocean.hpp"
#include "engine/graphics/Quads.hpp"
#include "engine/graphics/Shelter.hpp"
#include "engine/graphics/Sky.hpp"
#include "engine/graphics/Stage.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

Stage& TheStage() {
  static Stage& stage = *new Stage;
  return stage;
}

namespace {

// Where bright meets dark, mixes pixels along the edge between them.
const char* const kEdges = R"(
in vec2 place;
uniform sampler2D Drawn;
out vec4 color;

float Bright(int x, int y) {
  return dot(texelFetch(Drawn, max(ivec2(gl_FragCoord.xy) + ivec2(x, y), 0), 0).rgb, vec3(0.3, 0.6, 0.1));
}

void main() {
  float falling = Bright(-1, 1) - Bright(1, -1), rising = Bright(1, 1) - Bright(-1, -1);
  vec2 along = vec2(falling + rising, falling - rising);
  along *= min(1.0 / (min(abs(along.x), abs(along.y)) + 0.04), 1.5 / (max(abs(along.x), abs(along.y)) + 0.001));
  along /= vec2(textureSize(Drawn, 0));
  color = 0.5 * (texture(Drawn, place + 0.5 * along) + texture(Drawn, place - 0.5 * along));
}
)";

/// What one process needs for all its pictures. It stays, as the graphics card may be gone before it.
struct Studio {
  Crowd crowd, casters;
  FrameBuffer shadows{{1024, 1024}, FrameBuffer::Kind::Depth};
  UniformBlock block{sizeof(Surroundings)};
  Shelter shelter;
  Sky sky;
  Ocean ocean;
  Quads quads;
  std::unique_ptr<FrameBuffer> smooth;  // what the screen will show
  bool isFiltered = false;              // by `edges`, where no card smooths them
  Filter edges{kEdges};
  int triangles = 0;
};

Studio& TheStudio() {
  static Studio& studio = *new Studio;
  return studio;
}

bool HasGraphicsCard() {
  const std::string name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return name.find("llvmpipe") == name.npos && name.find("softpipe") == name.npos;
}

void Use(const FrameBuffer* target) {
  if (target)
    target->Use();
  else
    FrameBuffer::UseScreen();
}

void DrawShadows(Studio& studio, const Surroundings& seen, const Camera& camera) {
  studio.casters.GatherDepth(seen.toShadow, camera.Layers);
  studio.shadows.Use();
  glClear(GL_DEPTH_BUFFER_BIT);
  glEnable(GL_POLYGON_OFFSET_FILL);
  glPolygonOffset(1.5f, 2);
  studio.casters.DrawDepth(seen.toShadow);
  glDisable(GL_POLYGON_OFFSET_FILL);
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

}  // namespace

void Renderer::Draw(const Camera& camera, const FrameBuffer* target, bool over) {
  Studio& studio = TheStudio();
  const glm::vec2 pixels = target ? target->Size() : Window::Size();
  const Surroundings seen = Surroundings::Of(camera, camera.Projection(pixels));
  studio.block.Fill(&seen);
  studio.block.Use();

  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  glDisable(GL_BLEND);
  if (seen.hasShadows) DrawShadows(studio, seen, camera);
  studio.shadows.Depth().Use(1);
  studio.shelter.Map(seen, camera.Layers);

  Use(target);
  Wipe(camera, seen, over);
  studio.crowd.Gather(seen, camera.Layers);
  studio.crowd.Draw(Crowd::Pass::Solid);
  studio.triangles += studio.crowd.Triangles();
  if (seen.water && camera.Layers.Has(seen.water->Owner().Layer()))
    studio.ocean.Draw(*seen.water, seen, camera.Layers, [&] { Use(target); });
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

void Renderer::SetSmooth(bool smooth) { isSmooth = smooth; }

void Renderer::DrawFrame(const std::function<void()>& interface, Edges edges) {
  static const bool hasCard = HasGraphicsCard();
  Studio& studio = TheStudio();
  studio.triangles = 0;
  const bool filter = edges != Edges::Smooth && !hasCard;
  if (!isSmooth)
    studio.smooth = nullptr;
  else if (!studio.smooth || studio.smooth->Size() != Window::Size() || filter != studio.isFiltered)
    studio.smooth = std::make_unique<FrameBuffer>(
        Window::Size(), filter ? FrameBuffer::Kind::Picture : FrameBuffer::Kind::Smooth);
  studio.isFiltered = filter;

  bool isFirst = true;
  for (const Camera* camera : Camera::Running()) {
    if (const FrameBuffer* own = camera->Target()) {
      Draw(*camera, own);
      own->Settle();
    } else {
      Draw(*camera, studio.smooth.get(), !isFirst);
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

int Renderer::DrawnTriangles() { return TheStudio().triangles; }

}  // namespace engine
