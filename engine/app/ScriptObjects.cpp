#include "engine/app/ScriptObjects.hpp"

#include <algorithm>

#include "engine/app/Script.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/physics/Collider.hpp"
#include "engine/scene/World.hpp"

namespace engine::script {
namespace {

/// The text for comparisons: in lower case, without the tags that colour it.
std::string Plain(const std::string& text) { return Lower(TextLayout::Plain(text)); }

bool IsShown(const Label& label) {
  float alpha = label.Color.a;
  for (const Object* object = &label.Owner(); object; object = object->Parent())
    if (const auto* group = object->Find<Group>()) alpha *= group->Alpha;
  return label.IsRunning() && !label.GetText().empty() && alpha > 0.02f && PointOf(label.Owner());
}

bool IsCalled(const Object& object, std::string_view name) {
  return object.Name() == name || object.Name().substr(0, object.Name().find('(')) == name;
}

bool IsAt(const Object* object, std::string_view path) {
  for (size_t slash; object && (slash = path.rfind('/')) != std::string_view::npos;
       object = object->Parent()) {
    const std::string_view name = path.substr(slash + 1);
    if (!IsCalled(*object, name) && std::to_string(object->SiblingIndex()) != name) return false;
    path = path.substr(0, slash);
  }
  return object && IsCalled(*object, path);
}

std::string ShownTexts() {
  std::string texts;
  for (const Label* label : World::FindAll<Label>())
    if (IsShown(*label)) texts += (texts.empty() ? "\"" : ", \"") + label->GetText() + '"';
  return texts;
}

std::string ActiveChildren(const std::vector<Object*>& children) {
  std::string names;
  for (const Object* child : children)
    if (child->IsActiveItself()) names += (names.empty() ? "" : ", ") + child->Name();
  return names.empty() ? "nothing" : names;
}

void AddTree(std::string& text, const std::vector<Object*>& objects, const std::string& indent) {
  for (const Object* object : objects) {
    text += indent + object->Name() + (object->IsActiveItself() ? "\n" : " (off)\n");
    AddTree(text, object->Children(), indent + "  ");
  }
}

const Report kTexts("texts", ShownTexts);
const Report kObjects("objects", [] {
  std::string text;
  AddTree(text, World::Roots(), "");
  return text;
});

}  // namespace

Object* Find(const std::string& name) {
  const std::string text = Plain(name);
  Object* found = nullptr;
  for (const Label* label : World::FindAll<Label>())
    if (Plain(label->GetText()) == text && IsShown(*label)) found = &label->Owner();
  if (found) return found;
  World::Each([&](Object& object) {
    if (IsAt(&object, name) && (!found || PointOf(object) || !PointOf(*found))) found = &object;
  });
  return found;
}

glm::vec3 MiddleOf(const Object& object) {
  if (const auto* const rect = object.Find<Rect>()) return rect->Middle();
  const auto* const collider = object.FindBelow<Collider>();
  return collider ? collider->Bounds().center : object.Position();
}

std::optional<glm::vec2> PointOf(const Object& object) {
  glm::vec3 point = MiddleOf(object);
  const auto* const canvas = object.FindAbove<Canvas>();
  if (!canvas || canvas->Where == Canvas::Place::World) {
    const Camera* const camera = Camera::Main();
    if (!camera) return std::nullopt;
    point = camera->ToScreen(point);
    if (point.z <= 0) return std::nullopt;
  }
  const glm::vec2 size = Window::Size();
  const bool inside = point.x >= 0 && point.y >= 0 && point.x < size.x && point.y < size.y;
  return inside ? std::optional<glm::vec2>(point) : std::nullopt;
}

const Object* CoverOf(const Object& object, const glm::vec2& point) {
  const auto belongs = [&](const Object& other) { return other.IsBelow(object) || object.IsBelow(other); };
  for (const Object* control : Pointer::ControlsAt(point)) {
    if (belongs(*control)) return nullptr;
    if (!Pointer::LetsThrough(*control)) return control;
  }
  const Camera* const camera = Camera::Main();
  if (!camera || !object.FindBelow<Collider>()) return nullptr;
  const auto hit = physics::Raycast(camera->ToRay(point), camera->Far);
  return hit && !belongs(hit->HitObject()) ? &hit->HitObject() : nullptr;
}

std::string TellInstead(const std::string& name) {
  const size_t slash = name.rfind('/');
  if (slash != std::string::npos)
    if (const Object* const parent = Find(name.substr(0, slash)))
      return parent->Name() + " with " + ActiveChildren(parent->Children());
  const std::string texts = ShownTexts();
  return texts.empty() ? ActiveChildren(World::Roots()) : "the texts " + texts;
}

}  // namespace engine::script
