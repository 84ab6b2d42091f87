#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/app/Window.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Painter.hpp"
#include "engine/interface/Hover.hpp"
#include "engine/interface/Opaque.hpp"
#include "engine/interface/Roles.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Canvas)

namespace {

constexpr float kShine = 1.2f;  // brightness of a control under the mouse

std::vector<Canvas*> canvases;

std::vector<const Object*> Ancestry(const Object& object) {
  std::vector<const Object*> line;
  for (const Object* each = &object; each; each = each->Parent()) line.insert(line.begin(), each);
  return line;
}

/// Whether `first` comes earlier in the tree. Later objects are drawn in front.
bool IsBefore(const Object& first, const Object& second) {
  const auto one = Ancestry(first), other = Ancestry(second);
  const auto [here, there] = std::mismatch(one.begin(), one.end(), other.begin(), other.end());
  if (here == one.end() || there == other.end()) return one.size() < other.size();
  return (*here)->SiblingIndex() < (*there)->SiblingIndex();
}

}  // namespace

void Canvas::OnCreated() {
  Owner().FindOrAdd<Rect>();
  Fit();
}

void Canvas::OnEnabled() {
  canvases.push_back(this);
  Fit();
}

void Canvas::OnDisabled() {
  std::erase(canvases, this);
  _isLaidOut = false;
}

const Camera* Canvas::Eye() {
  const Camera* eye = nullptr;
  for (const Camera* camera : Camera::Running())
    if (!camera->Target()) eye = camera;
  return eye;
}

std::vector<Canvas*> Canvas::All() {
  std::vector<Canvas*> all;
  if (const Camera* const camera = Eye()) all = SeenBy(*camera);
  const size_t inWorld = all.size();
  for (Canvas* canvas : canvases)
    if (canvas->Where == Place::Screen) all.push_back(canvas);
  std::sort(all.begin() + inWorld, all.end(), [](const Canvas* one, const Canvas* other) {
    return one->Order != other->Order ? one->Order < other->Order : IsBefore(one->Owner(), other->Owner());
  });
  return all;
}

std::vector<Canvas*> Canvas::SeenBy(const Camera& camera) {
  std::vector<std::pair<float, Canvas*>> seen;
  for (Canvas* canvas : canvases)
    if (canvas->Where == Place::World && camera.Layers.Has(canvas->Owner().Layer()))
      seen.emplace_back(-glm::dot(canvas->Owner().Position(), camera.Owner().Forward()), canvas);
  std::stable_sort(seen.begin(), seen.end(), [](const auto& one, const auto& other) {
    return std::pair(one.second->Order, one.first) < std::pair(other.second->Order, other.first);
  });
  std::vector<Canvas*> order;
  for (const auto& [distance, canvas] : seen) order.push_back(canvas);
  return order;
}

float Canvas::Scale() const {
  // At 2 pixels a unit texts are sharp from nearby. Farther away the graphics card makes them smaller.
  if (Where == Place::World) return 2;
  const glm::vec2 fits = glm::vec2(Window::Size()) / Reference;
  return std::max(0.01f, Match < 0 ? std::min(fits.x, fits.y) : glm::mix(fits.x, fits.y, Match));
}

void Canvas::Fit() {
  if (Where == Place::World) return;
  Rect& rect = *Owner().Find<Rect>();
  const glm::vec2 pixels = Window::Size();
  const float scale = Scale();
  rect.AnchorMin = rect.AnchorMax = glm::vec2(0.5f);
  rect.Size = pixels / scale;
  const Object* const parent = Owner().Parent();
  const glm::vec3 local = glm::vec3(scale) / (parent ? parent->Scale() : glm::vec3(1));
  const glm::vec3 place(pixels * rect.Pivot, 0);
  if (Owner().LocalScale() != local) Owner().SetLocalScale(local);
  if (Owner().Position() != place) Owner().SetPosition(place);
}

void Canvas::LayOutAll() {
  for (Canvas* canvas : std::vector(canvases)) {
    canvas->Fit();
    LayOutNow(canvas->Owner());
    canvas->_isLaidOut = true;
  }
}

/// Draws everything that a canvas shows, from back to front.
struct Canvas::DrawPass {
  void Show(const Object& object, Color tint = {1, 1, 1, 1}) {
    const Roles roles(object);
    if (roles.canvas && roles.canvas != &canvas) return;  // another canvas draws itself
    if (roles.group) tint.a *= roles.group->Alpha;
    if (tint.a <= 0) return;
    if (&object == hovered) tint = {kShine, kShine, kShine, tint.a};
    if (roles.graphic && roles.rect) {
      Painter::Reveal(object);
      roles.graphic->Draw(*roles.rect, tint);
    }
    const bool masks = roles.mask && roles.rect;
    if (masks) Painter::PushMask(object.Matrix(), roles.rect->From(), roles.rect->To());
    for (const Object* child : object.Children())
      if (child->IsActive()) Show(*child, tint);
    if (masks) Painter::PopMask();
  }

  const Canvas& canvas;
  const Object* const hovered = Hovered();
};

void Canvas::DrawAll() {
  // A new scene is drawn before its first frame, and so before it was laid out.
  if (!std::all_of(canvases.begin(), canvases.end(), [](const Canvas* canvas) { return canvas->_isLaidOut; }))
    LayOutAll();
  const glm::vec2 pixels = Window::Size();
  Painter::Begin(glm::ortho(0.f, pixels.x, 0.f, pixels.y, -10000.f, 10000.f));
  Painter::Hide(Opaque::Areas());
  for (const Canvas* canvas : All())
    if (canvas->Where == Place::Screen) DrawPass{*canvas}.Show(canvas->Owner());
  Painter::End();
}

void Canvas::DrawInWorld(const Camera& camera, const glm::mat4& view) {
  Painter::Begin(view, true);
  for (const Canvas* canvas : SeenBy(camera)) DrawPass{*canvas}.Show(canvas->Owner());
  Painter::End();
}

struct Canvas::PointerPass {
  void Find(Object& object) {
    const Roles roles(object);
    if (roles.canvas && roles.canvas != &canvas) return;
    if (roles.group && !roles.group->TakesPointer) return;
    const glm::vec2 at = roles.rect ? roles.rect->ToLocal(point, canvas) : glm::vec2(0);
    const bool isInside = roles.rect && glm::all(glm::greaterThanEqual(at, roles.rect->From())) &&
                          glm::all(glm::lessThan(at, roles.rect->To()));
    if (isInside && roles.graphic && roles.graphic->TakesPointer && roles.graphic->IsHit(*roles.rect, at))
      found.push_back(&object);
    if (roles.mask && !isInside) return;
    for (Object* child : object.Children())
      if (child->IsActive()) Find(*child);
  }

  const Canvas& canvas;
  const glm::vec2& point;
  std::vector<Object*>& found;
};

std::vector<Object*> Canvas::ControlsAt(const glm::vec2& point) {
  std::vector<Object*> found;
  for (const Canvas* canvas : All())
    if (canvas->TakesPointer) PointerPass{*canvas, point, found}.Find(canvas->Owner());
  std::reverse(found.begin(), found.end());
  return found;
}

glm::vec2 Rect::ToLocal(const glm::vec2& screenPoint) const {
  const Canvas* const canvas = Owner().FindAbove<Canvas>();
  return canvas ? ToLocal(screenPoint, *canvas) : glm::vec2(Owner().ToLocal({screenPoint, 0}));
}

glm::vec2 Rect::ToLocal(const glm::vec2& screenPoint, const Canvas& canvas) const {
  if (canvas.Where == Canvas::Place::Screen) return Owner().ToLocal({screenPoint, Owner().Position().z});
  constexpr glm::vec2 kNowhere(1e9f);
  const Camera* const camera = Canvas::Eye();
  if (!camera) return kNowhere;
  const physics::Ray ray = camera->ToRay(screenPoint);
  const glm::vec3 from = Owner().ToLocal(ray.from), way = Owner().ToLocal(ray.from + ray.direction) - from;
  const float length = -from.z / way.z;
  return length > 0 && std::isfinite(length) ? glm::vec2(from + way * length) : kNowhere;
}

bool Rect::Contains(const glm::vec2& screenPoint) const {
  const glm::vec2 at = ToLocal(screenPoint);
  return glm::all(glm::greaterThanEqual(at, From())) && glm::all(glm::lessThan(at, To()));
}

}  // namespace engine
