#include "engine/scene/Object.hpp"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>
#include <stdexcept>
#include <typeindex>
#include <unordered_map>

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"

namespace engine {
namespace {

glm::vec3 Inverse(const glm::vec3& scale) {
  return {scale.x ? 1 / scale.x : 0, scale.y ? 1 / scale.y : 0, scale.z ? 1 / scale.z : 0};
}

auto& TypesByName() {
  static auto& types = *new std::unordered_map<std::string, ComponentType*>;
  return types;
}
auto& TypesByClass() {
  static auto& types = *new std::unordered_map<std::type_index, ComponentType*>;
  return types;
}

}  // namespace

glm::quat FromAngles(const glm::vec3& angles) {
  const glm::vec3 half = glm::radians(angles);
  return glm::angleAxis(half.y, glm::vec3(0, 1, 0)) * glm::angleAxis(half.x, glm::vec3(1, 0, 0)) *
         glm::angleAxis(half.z, glm::vec3(0, 0, 1));
}

glm::vec3 ToAngles(const glm::quat& q) {
  const glm::mat3 turn = glm::mat3_cast(q);
  const float sine = glm::clamp(-turn[2][1], -1.f, 1.f);
  glm::vec3 angles;
  if (std::abs(sine) > 0.99999f)
    angles = {std::asin(sine), std::atan2(-turn[0][2], turn[0][0]), 0};
  else
    angles = {std::asin(sine), std::atan2(turn[2][0], turn[2][2]), std::atan2(turn[0][1], turn[1][1])};
  angles = glm::degrees(angles);
  return {WrapAngle(angles.x), WrapAngle(angles.y), WrapAngle(angles.z)};
}

const ComponentType* ComponentType::Find(std::string_view name) {
  const auto type = TypesByName().find(std::string(name));
  return type == TypesByName().end() ? nullptr : type->second;
}

const ComponentType& ComponentType::Of(const std::type_info& type) {
  const auto found = TypesByClass().find(type);
  if (found == TypesByClass().end()) throw std::logic_error("no COMPONENT line for " + ReadableName(type));
  return *found->second;
}

bool ComponentType::Add(ComponentType type) {
  auto* const kept = new ComponentType(std::move(type));
  kept->number = TypesByClass().size();
  if (!TypesByName().emplace(kept->name, kept).second)
    LogError("two components are called " + kept->name + "; tell them apart by their namespace");
  return TypesByClass().emplace(*kept->type, kept).second;
}

void Component::SetEnabled(bool enabled) {
  _enabled = enabled;
  Refresh();
}

void Component::Refresh() {
  const bool should = _enabled && _created && !_ended && _owner->_activeInTree;
  if (should == _running) return;
  _running = should;
  if (should) {
    World::Register(*this);
    Object::Guard(*this, [this] { OnEnabled(); });
  } else {
    World::Unregister(*this);
    Object::Guard(*this, [this] { OnDisabled(); });
  }
}

RunningRoutine Component::Run(Routine routine) {
  return _owner->IsActive() ? World::Routines().Start(this, std::move(routine)) : RunningRoutine();
}
void Component::StopRoutines() { World::Routines().StopAll(this); }

void Object::Guard(const Component& component, const std::function<void()>& call) {
  try {
    call();
  } catch (const std::exception& error) {
    LogException(component._type->name + " on " + component._owner->_name, error);
  }
}

Object* Object::Child(std::string_view name) const {
  const auto child = std::find_if(_children.begin(), _children.end(),
                                  [&](const Object* object) { return object->_name == name; });
  return child == _children.end() ? nullptr : *child;
}

Object* Object::At(std::string_view path) const {
  if (path.empty()) return const_cast<Object*>(this);
  const size_t cut = path.find('/');
  const Object* child = Child(path.substr(0, cut));
  return child ? child->At(cut == path.npos ? "" : path.substr(cut + 1)) : nullptr;
}

bool Object::IsBelow(const Object& ancestor) const {
  for (const Object* object = this; object; object = object->_parent)
    if (object == &ancestor) return true;
  return false;
}

void Object::SetParent(Object* parent, Keep keep) {
  if (parent == _parent) return;
  if (parent && parent->IsBelow(*this)) throw std::logic_error(_name + " can't be its own parent");
  if (_template || (parent && parent->_template))
    throw std::logic_error(_name + " can't change between scene and template; copy it");
  const Placement place = Place();
  Detach();
  Attach(parent);
  if (keep == Keep::World) {
    SetPosition(place.position);
    SetRotation(place.rotation);
    SetLocalScale(place.scale * (parent ? Inverse(parent->Scale()) : glm::vec3(1)));
  }
  Moved();
  Refresh();
}

int Object::SiblingIndex() const {
  const auto& siblings = _parent ? _parent->_children : World::Roots();
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  auto& siblings = _parent ? _parent->_children : const_cast<std::vector<Object*>&>(World::Roots());
  const auto place = std::find(siblings.begin(), siblings.end(), this);
  if (place == siblings.end()) return;
  siblings.erase(place);
  siblings.insert(siblings.begin() + std::clamp<int>(index, 0, static_cast<int>(siblings.size())), this);
}

void Object::SetLayer(int layer) {
  _layer = layer;
  Tell(CallbackKind::Moved, [](Component& component) { component.OnMoved(); });
}

void Object::SetActive(bool active) {
  _active = active;
  Refresh();
}

bool Object::ShouldTakePart() const {
  return _active && !_template && !_asleep && !_ended && (!_parent || _parent->_activeInTree);
}

void Object::Refresh() {
  if (ShouldTakePart() == _activeInTree) return;
  _activeInTree = !_activeInTree;
  for (size_t index = 0; index < _components.size(); ++index) {
    if (!_activeInTree) _components[index]->StopRoutines();
    _components[index]->Refresh();
  }
  const std::vector<Object*> children = _children;  // callbacks may move children, but free none
  for (Object* child : children) child->Refresh();
}

void Object::Rise() {
  _asleep = false;
  _activeInTree = ShouldTakePart();
  for (Object* child : _children) child->Rise();
}

void Object::Create() {
  for (size_t index = 0; index < _components.size() && !_ended; ++index) {
    Component& component = *_components[index];
    if (std::exchange(component._created, true)) continue;
    Guard(component, [&] { component.OnCreated(); });
  }
  if (_ended) return;
  const std::vector<Object*> children = _children;
  for (Object* child : children) child->Create();
}

void Object::Enable() {
  for (size_t index = 0; index < _components.size(); ++index) _components[index]->Refresh();
  const std::vector<Object*> children = _children;
  for (Object* child : children) child->Enable();
}

void Object::Wake() { World::Wake({this}); }

Component& Object::Add(const ComponentType& type) {
  std::unique_ptr<Component> made = type.make();
  Component& component = *made;
  component._owner = this;
  component._type = &type;
  _components.push_back(std::move(made));
  if (_template || _asleep) return component;
  component._created = true;
  Guard(component, [&] { component.OnCreated(); });
  component.Refresh();
  return component;
}

bool Object::Call(std::string_view operation, const CallArgument& argument) {
  bool called = false;
  for (size_t index = 0; index < _components.size(); ++index) {
    Component& component = *_components[index];
    if (component._ended) continue;
    Guard(component, [&] { called |= component._type->call(component, operation, argument); });
  }
  return called;
}

std::vector<Component*> Object::Hearing(CallbackKind kind) const {
  std::vector<Component*> hearing;
  for (const auto& component : _components)
    if (component->_type->Has(kind) && component->_created && !component->_ended)
      hearing.push_back(component.get());
  return hearing;
}

const Object::Placement& Object::Place() const {
  if (_placed) return _placement;
  _placed = true;
  const glm::mat4 local =
      glm::scale(glm::translate(glm::mat4(1), _localPosition) * glm::mat4_cast(_localRotation), _localScale);
  if (!_parent) {
    _placement = {_localPosition, _localScale, _localRotation, local};
    return _placement;
  }
  // The position is not taken from the matrix: a height of 0 stays exactly 0.
  const Placement& outer = _parent->Place();
  _placement.position = outer.position + outer.rotation * (outer.scale * _localPosition);
  _placement.rotation = outer.rotation * _localRotation;
  _placement.scale = outer.scale * _localScale;
  _placement.matrix = outer.matrix * local;
  return _placement;
}

void Object::Moved() {
  if (!std::exchange(_placed, false)) return;
  for (const auto& component : _components)
    if (component->_type->Has(CallbackKind::Moved) && component->_created && !component->_ended)
      component->OnMoved();
  for (Object* child : _children) child->Moved();
}

void Object::SetLocalPosition(const glm::vec3& position) {
  _localPosition = position;
  Moved();
}

void Object::SetLocalScale(const glm::vec3& scale) {
  _localScale = scale;
  Moved();
}

void Object::SetLocalRotation(const glm::quat& rotation) {
  _localRotation = rotation;
  _anglesKnown = false;
  Moved();
}

glm::vec3 Object::LocalAngles() const { return _anglesKnown ? _localAngles : ToAngles(_localRotation); }

void Object::SetLocalAngles(const glm::vec3& angles) {
  _localAngles = {WrapAngle(angles.x), WrapAngle(angles.y), WrapAngle(angles.z)};
  _localRotation = FromAngles(_localAngles);
  _anglesKnown = true;
  Moved();
}

void Object::SetPosition(const glm::vec3& position) {
  SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

void Object::SetRotation(const glm::quat& rotation) {
  SetLocalRotation(_parent ? glm::inverse(_parent->Rotation()) * rotation : rotation);
}

glm::vec3 Object::Angles() const {
  if (!_parent || _parent->Rotation() == glm::quat(1, 0, 0, 0)) return LocalAngles();
  return ToAngles(Rotation());
}

void Object::SetAngles(const glm::vec3& angles) {
  if (!_parent || _parent->Rotation() == glm::quat(1, 0, 0, 0))
    SetLocalAngles(angles);
  else
    SetRotation(FromAngles(angles));
}

glm::vec3 Object::ToWorld(const glm::vec3& localPoint) const {
  const Placement& place = Place();
  return place.position + place.rotation * (place.scale * localPoint);
}

glm::vec3 Object::ToLocal(const glm::vec3& worldPoint) const {
  const Placement& place = Place();
  return Inverse(place.scale) * (glm::inverse(place.rotation) * (worldPoint - place.position));
}

glm::vec3 Object::AnglesTowards(const glm::vec3& point) const {
  const glm::vec3 way = point - Position();
  if (glm::length(way) < 1e-6f) return Angles();
  const float flat = std::hypot(way.x, way.z);
  return glm::degrees(glm::vec3(std::atan2(-way.y, flat), std::atan2(way.x, way.z), 0));
}

void Twins::Sort() {
  std::ranges::sort(components);
  std::ranges::sort(objects);
}

Object& CopyAsleep(Object& original, Object* parent) {
  Twins twins;
  const auto copy = [&](auto& self, Object& from, Object* under, std::string name) -> Object& {
    Object& to = Object::Born(std::move(name), under, Object::Birth::Asleep);
    to._active = from._active;
    to._layer = from._layer;
    to._tag = from._tag;
    to._localPosition = from._localPosition;
    to._localRotation = from._localRotation;
    to._localScale = from._localScale;
    to._localAngles = from._localAngles;
    to._anglesKnown = from._anglesKnown;
    twins.objects.emplace_back(&from, &to);
    for (const auto& component : from._components) {
      if (component->_ended) continue;
      Component& twin = to.Add(*component->_type);
      twin._enabled = component->_enabled;
      component->_type->copy(*component, twin);
      twins.components.emplace_back(component.get(), &twin);
    }
    for (Object* child : from._children)
      if (!child->_ended) self(self, *child, &to, child->_name);
    return to;
  };
  Object& made = copy(copy, original, parent, original._name + "(Clone)");
  twins.Sort();
  for (const auto& [from, to] : twins.components) to->_type->mend(twins, *to);
  return made;
}

Object& Copy(Object& original, Object* parent) {
  Object& copy = CopyAsleep(original, parent);
  copy.Wake();
  return copy;
}

Object& Instantiate(Container& container, Object& original, Object* parent) {
  Object& copy = CopyAsleep(original, parent);
  Inject(container, copy);
  copy.Wake();
  return copy;
}

void Inject(Container& container, Object& object) {
  for (size_t index = 0; index < object.Components().size(); ++index) {
    Component& component = *object.Components()[index];
    component.Type().inject(container, component);
  }
  const std::vector<Object*> children = object.Children();
  for (Object* child : children) Inject(container, *child);
}

}  // namespace engine
