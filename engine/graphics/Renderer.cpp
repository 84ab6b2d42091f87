#include "engine/graphics/Renderer.hpp"

#include <epoxy/gl.h>

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/app/Window.hpp"
#include "engine/graphics/Antialiasing.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/EffectsRenderer.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/graphics/ModelRenderer.hpp"
#include "engine/graphics/OcclusionCulling.hpp"
#include "engine/graphics/Ocean.hpp"
#include "engine/graphics/Painter.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/graphics/Shadows.hpp"
#include "engine/graphics/Sky.hpp"
#include "engine/graphics/SkyOcclusion.hpp"
#include "engine/graphics/StaticBatches.hpp"
#include "engine/graphics/VisibleTriangles.hpp"
#include "engine/interface/Opaque.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Object.hpp"
#include "engine/scene/SeparateWorld.hpp"

namespace engine {

RenderScene& TheRenderScene() {
  static RenderScene& scene = *new RenderScene;
  return scene;
}

namespace {

const char* const kCopy = R"(
in vec2 place;
uniform sampler2D Drawn;
out vec4 color;

void main() { color = texture(Drawn, place); }
)";

/// The maps of the shadows and of the roofs around a camera.
struct Maps {
  Shadows shadows;
  SkyOcclusion skyOcclusion;
};

/// Everything that drawing needs, once for the whole process. Never freed, as the window may close first.
struct Studio {
  ModelRenderer models;
  OcclusionCulling culling;
  VisibleTriangles visible;
  UniformBlock block{sizeof(ViewUniforms)};
  Maps player;
  std::unique_ptr<Maps> others;  // for cameras with their own target, which would spoil the player's maps
  int othersDrawn = 0;           // frame in which `others` were last drawn
  Sky sky;
  Ocean ocean;
  EffectsRenderer effects;
  std::unique_ptr<FrameBuffer> world;  // what the screen will show
  FrameBuffer::Kind kind{};            // of `world`
  Antialiasing antialiasing;
  const Texture* shown = nullptr;  // texture of the world, perhaps with smoothed edges
  FullscreenPass copy{kCopy};
  std::vector<Covered> covered;                             // areas that windows cover
  std::vector<std::pair<const Camera*, glm::mat4>> panels;  // cameras whose panels are still to be drawn
  std::vector<std::pair<const Camera*, glm::mat4>> seen;    // which cameras drew the world, with their views
  int triangles = 0;
  int picture = 0;           // counts the frames that draw the world
  bool isSeenAgain = false;  // the world is shown as in the frame before
  ViewUniforms before;       // of the camera that drew last
};

Studio& TheStudio() {
  static Studio& studio = *new Studio;
  return studio;
}

bool isAntialiased = true;
float renderScale = 1;
bool isSlowCard = false;

void ClearAll(const FrameBuffer& target) {
  target.Use();
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Wipe(const Camera& camera, const ViewUniforms& seen) {
  glm::vec4 color = camera.Clear ? camera.Background.Vector() : glm::vec4(0);
  if (camera.Clear && camera.Background.a <= 0)
    color = glm::vec4(glm::sqrt(glm::vec3(seen.sea)), 1);  // the sea's colour, which shines through the water
  glClearColor(color.r, color.g, color.b, color.a);
  glClear(GL_DEPTH_BUFFER_BIT | GL_COLOR_BUFFER_BIT);
}

/// Moves all depths to the nearest part of the range: everything then covers what other cameras have drawn,
/// and keeps its own order.
glm::mat4 BeforeAll(const glm::mat4& projection) {
  constexpr float kPart = 0.005f;  // of the range of depths
  return glm::translate(glm::mat4(1), {0, 0, kPart - 1}) * glm::scale(glm::mat4(1), {1, 1, kPart}) *
         projection;
}

/// Fills the depth under windows with the nearest value, so that the card doesn't shade what they hide.
void Cover(const std::vector<Covered>& areas, const glm::vec2& pixels) {
  const glm::vec2 part = pixels / glm::vec2(Window::Size());
  glEnable(GL_SCISSOR_TEST);
  glClearDepth(0);
  for (const auto& [start, size, owner] : areas) {
    const glm::ivec2 from = glm::ceil(glm::vec2(start) * part), to = glm::vec2(start + size) * part;
    glScissor(from.x, from.y, to.x - from.x, to.y - from.y);
    glClear(GL_DEPTH_BUFFER_BIT);
  }
  glClearDepth(1);
  glDisable(GL_SCISSOR_TEST);
}

/// Whether the camera shows any lit model, which needs the maps. The figure beside the backpack doesn't, as
/// its materials are unlit.
bool NeedsMaps(const Camera& camera) {
  const auto isLit = [](const MaterialRef& material) { return material && material->Look != Look::Unlit; };
  return std::ranges::any_of(TheRenderScene().models, [&](const Model* model) {
    return camera.Layers.Has(model->Owner().Layer()) && std::ranges::any_of(model->GetMaterials(), isLit);
  });
}

/// Draws the maps of shadows, roofs and shores. They take turns from frame to frame, as most things stand
/// still, and shadows come twice as often. A camera with a target of its own needs them all in the same
/// frame.
void DrawMaps(Studio& studio, ViewUniforms& seen, const Camera& camera, bool isForItself) {
  const auto isDue = [&](int turn) { return isForItself || studio.picture % 6 == turn; };
  if (isForItself) {
    studio.othersDrawn = studio.picture;
    if (!studio.others) studio.others = std::make_unique<Maps>();
  }
  Maps& maps = isForItself ? *studio.others : studio.player;
  // With a card, models that move have sharp shadows on them, which would flicker if the map were old.
  maps.shadows.Map(seen, camera.Layers, HasGraphicsCard() || isDue(0) || isDue(3));
  maps.skyOcclusion.Map(seen, camera.Layers, isDue(1));
  if (seen.water && camera.Layers.Has(seen.water->Owner().Layer()))
    studio.ocean.MapShores(seen, camera.Layers, isDue(5));
}

/// Takes over the maps of the camera that drew before, if both are at the same place.
bool TakesOver(const ViewUniforms& before, ViewUniforms& seen) {
  if (glm::distance(before.eye, seen.eye) > 0.1f) return false;
  seen.toShadow = before.toShadow;
  seen.closer = before.closer;
  seen.above = before.above;
  return true;
}

bool IsSmaller(const FrameBuffer& world) { return world.Size() != Window::Size(); }

void DrawCamera(const Camera& camera, const FrameBuffer& target, bool over, bool isForItself) {
  const SeparateWorld::Visit there(SeparateWorld::WorldOf(camera.Owner()));
  Studio& studio = TheStudio();
  const glm::vec2 pixels = target.Size();
  const glm::mat4 projection = camera.Projection(pixels);
  const bool isBefore = over && !camera.Clear;
  ViewUniforms seen = ViewUniforms::Of(camera, isBefore ? BeforeAll(projection) : projection);

  const bool isPlayers = !over && !isForItself;  // the player's camera, whose view changes slowly
  const bool isSpared = isPlayers && studio.kind == FrameBuffer::Kind::Screen && !HasGraphicsCard();
  if (isSpared) studio.visible.Hold(seen);

  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  glDisable(GL_BLEND);
  if (isForItself ? NeedsMaps(camera) : !isBefore || !TakesOver(studio.before, seen))
    DrawMaps(studio, seen, camera, isForItself);
  studio.before = seen;
  studio.block.Fill(&seen);
  studio.block.Use();

  target.Use();
  if (isPlayers) studio.culling.Mark(seen.eye);
  BatchCulling culling = isPlayers ? BatchCulling::Models : BatchCulling::None;
  if (isSpared) culling = studio.visible.Look(seen, camera.Layers, target, studio.models);
  if (!isBefore) Wipe(camera, seen);
  if (!isForItself) Cover(studio.covered, pixels);
  studio.models.Gather(seen, camera.Layers, culling);
  studio.models.DrawStaticBatches();
  if (culling == BatchCulling::Models) studio.culling.Ask(seen);
  studio.models.Draw(ModelRenderer::Pass::Solid);
  studio.triangles += studio.models.Triangles();
  Flush();  // the card draws the models while the sea is prepared
  const bool hasSea = seen.water && camera.Layers.Has(seen.water->Owner().Layer());
  if (hasSea) studio.ocean.Draw(*seen.water, seen);
  if (camera.Clear && camera.Background.a <= 0 && TheEnvironment().Sky)
    studio.sky.Draw(seen, camera.Far, hasSea, !isForItself && IsSmaller(target) ? renderScale : 1);
  studio.effects.Gather(seen, camera.Layers, studio.models.Panes());
  studio.models.Draw(ModelRenderer::Pass::Transparent, [&](float pane) { studio.effects.Draw(false, pane); });
  studio.effects.Draw(false);
  studio.models.Draw(ModelRenderer::Pass::Over);
  studio.effects.Draw(true);
  if (isForItself || !IsSmaller(target))
    Canvas::DrawInWorld(camera, seen.toClip);
  else
    studio.panels.emplace_back(&camera, seen.toClip);
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
}

/// Sets up the frame buffer that the world is drawn into. If it isn't multisampled, a filter smooths edges
/// later.
void Prepare(Studio& studio, Renderer::Multisampling multisampling) {
  const glm::ivec2 whole = Window::Size();
  const bool isPhoto = multisampling == Renderer::Multisampling::Always;
  const glm::ivec2 size =
      isPhoto ? whole : glm::max(glm::ivec2(glm::round(glm::vec2(whole) * renderScale)), 1);
  const bool isByCard = isAntialiased && size == whole && (isPhoto || (HasGraphicsCard() && !isSlowCard));
  const auto kind = isByCard ? FrameBuffer::Kind::Multisampled : FrameBuffer::Kind::Screen;
  if (!studio.world || studio.world->Size() != size || kind != studio.kind)
    studio.world = std::make_unique<FrameBuffer>(size, kind);
  studio.kind = kind;
}

/// Whether to show the world as in the frame before. On a slow machine it is drawn only in every other frame
/// while a window covers a part of it, unless the view changes.
bool CanBeSeenAgain(Studio& studio) {
  std::vector<std::pair<const Camera*, glm::mat4>> seen;
  for (const Camera* camera : Camera::Running())
    if (!camera->Target()) seen.emplace_back(camera, camera->Projection(Window::Size()) * camera->View());
  const bool isSame = seen == std::exchange(studio.seen, seen);
  const bool isSlow = !HasGraphicsCard() || IsSmaller(*studio.world);
  return isSame && isSlow && !studio.covered.empty() && !studio.isSeenAgain;
}

/// Shows the world on the whole screen. If it was drawn smaller, the panels in it are drawn now, at their
/// full size.
void ShowWorld(Studio& studio) {
  if (studio.kind == FrameBuffer::Kind::Multisampled) {
    studio.world->CopyToScreen();
    FrameBuffer::UseScreen();
    return;
  }
  if (!studio.isSeenAgain)
    studio.shown = isAntialiased ? &studio.antialiasing.Smooth(*studio.world) : studio.world->Color().get();
  FrameBuffer::UseScreen();
  const bool isSmaller = IsSmaller(*studio.world);
  studio.copy.Draw(*studio.shown, isSmaller);
  if (!isSmaller) return;
  Painter::SetDepths(&studio.world->Depth());
  for (const auto& [camera, toClip] : studio.panels) Canvas::DrawInWorld(*camera, toClip);
  Painter::SetDepths(nullptr);
}

}  // namespace

void Renderer::Draw(const Camera& camera, const FrameBuffer& target) {
  DrawCamera(camera, target, false, true);
}

void Renderer::SetAntialiasing(bool on) { isAntialiased = on; }

void Renderer::SetRenderScale(float part, bool swings) {
  renderScale = part;
  isSlowCard = swings;
}

void Renderer::DrawFrame(const std::function<void()>& interface, Multisampling multisampling) {
  Studio& studio = TheStudio();
  studio.triangles = 0;
  TheStaticBatches().Join();
  const FrameBuffer* const before = studio.world.get();
  Prepare(studio, multisampling);
  std::vector<Covered> covered = Opaque::Areas();
  const bool isNew = covered != studio.covered || studio.world.get() != before;
  if (covered != studio.covered) studio.culling.Forget();
  studio.covered = std::move(covered);
  studio.isSeenAgain = CanBeSeenAgain(studio) && !isNew;
  if (!studio.isSeenAgain) {
    ++studio.picture;
    studio.panels.clear();
  }

  bool isFirst = !studio.isSeenAgain;
  for (const Camera* camera : Camera::Running()) {
    if (const FrameBuffer* own = camera->Target()) {
      DrawCamera(*camera, *own, false, true);
      own->Resolve();
    } else if (!studio.isSeenAgain) {
      DrawCamera(*camera, *studio.world, !isFirst, false);
      isFirst = false;
    }
  }
  if (isFirst) ClearAll(*studio.world);
  constexpr int kKept = 600;  // frames
  if (studio.picture > studio.othersDrawn + kKept) studio.others = nullptr;
  ShowWorld(studio);
  if (interface) interface();
}

Bitmap Renderer::Screenshot() { return FrameBuffer::ReadScreen(); }

void Renderer::HurryBatching(int frames) { TheStaticBatches().Hurry(frames); }

int Renderer::DrawnTriangles() { return TheStudio().triangles; }

}  // namespace engine
