#include "engine/interface/Film.hpp"

#include "engine/base/Clock.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/SeparateWorld.hpp"

namespace engine {

COMPONENT(Film)

void Film::Play() {
  Stop();
  _wanted = Scene && IsRunning();
}

void Film::Stop() {
  if (_stage) _stage->Destroy();
  _stage = nullptr;
  _wanted = _ready = false;
}

void Film::OnEnabled() {
  if (PlayAtOnce) Play();
}
void Film::OnDisabled() { Stop(); }

/// Sets the film up, in the first `OnFrame` after `Play`: by then the layout has mostly given the image its
/// size.
void Film::Begin() {
  _wanted = false;
  _stage = CopyAsleep(*Scene.Get());
  _stage->FindOrAdd<SeparateWorld>();
  const SeparateWorld::Visit there(_stage);
  _end = clock::Game() + Length;
  _stage->SetPosition({1000 * (Owner().Id() % 50), 3000, 0});  // films don't see each other either
  _stage->Wake();
  const Canvas* const canvas = Owner().FindAbove<Canvas>();
  const Rect& rect = Owner().FindOrAdd<Rect>();
  Camera* const camera = _stage->FindBelow<Camera>();
  Image* const image = Owner().Find<Image>();
  if (!camera || !image || !canvas) return Stop();
  const glm::vec2 pixels = glm::vec2(rect.Width(), rect.Height()) * canvas->Scale();
  image->SetSprite(camera->DrawInto(static_cast<int>(pixels.x), static_cast<int>(pixels.y)));
}

void Film::OnFrame() {
  if (_wanted) return Begin();
  if (!_stage) return;
  if (!std::exchange(_ready, true)) Ready.Call();
  const SeparateWorld::Visit there(_stage);
  if (!_stage || clock::Game() < _end) return;
  if (!Loop) return Stop();
  _end += Length;
  _stage->SetActive(false);  // animators begin again when they are switched on
  _stage->SetActive(true);
}

}  // namespace engine
