#include "engine/scene/World.hpp"

#include <algorithm>
#include <unordered_map>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Tally.hpp"
#include "engine/container/Signal.hpp"
#include "engine/scene/SeparateWorld.hpp"

namespace engine {

struct World::State {
  std::unordered_map<int, std::unique_ptr<Object>> objects;
  std::vector<Object*> roots;
  int lastId = 0;

  std::vector<Component*> lists[3];  // null where a component has left, until the list runs again
  bool holes[3] = {};

  std::vector<Ref<Object>> ending;
  std::vector<Ref<Component>> endingComponents;
  struct Later {
    Ref<Object> object;
    double due;
  };
  std::vector<Later> endingLater;
  // Ended objects and components stay in memory until the frame is over: a loop further up may still use
  // them.
  std::vector<std::unique_ptr<Object>> goneObjects;
  std::vector<std::unique_ptr<Component>> goneComponents;

  class Routines routines;
};

namespace {

const Tally kObjects("objects", [] {
  Counts counts;
  World::EachInMemory([&](const Object& object) {
    const std::string name = object.Name().substr(0, object.Name().find('('));
    ++counts[(object.IsTemplate() ? "template " : "") + name];
  });
  return counts;
});
const Tally kComponents("components", [] {
  Counts counts;
  World::EachInMemory([&](const Object& object) {
    for (const auto& component : object.Components()) ++counts[component->Type().name];
  });
  return counts;
});
const Tally kRoutines("routines", [] { return Counts{{"", World::Routines().Count()}}; });

}  // namespace

World::State& World::Now() {
  static auto& state = *new State;
  return state;
}

const std::vector<Object*>& World::Roots() { return Now().roots; }
Routines& World::Routines() { return Now().routines; }

Object::Object(std::string name) : _id(++World::Now().lastId), _name(std::move(name)) {}
Object::~Object() = default;

Object& Object::Born(std::string name, Object* parent, Birth birth) {
  std::unique_ptr<Object> made(new Object(std::move(name)));
  Object& object = *made;
  World::Now().objects.emplace(object._id, std::move(made));
  object._asleep = birth == Birth::Asleep;
  object._template = birth == Birth::Template;
  object.Attach(parent);
  object.Refresh();
  return object;
}

Object& Object::Make(std::string name, Object* parent) { return Born(std::move(name), parent, Birth::Awake); }
Object& Object::MakeAsleep(std::string name, Object* parent) {
  return Born(std::move(name), parent, Birth::Asleep);
}

void Object::Attach(Object* parent) {
  _parent = parent;
  if (parent) _template = parent->_template;
  if (!_template || parent) (parent ? parent->_children : World::Now().roots).push_back(this);
}

void Object::Detach() {
  std::erase(_parent ? _parent->_children : World::Now().roots, this);
  _parent = nullptr;
}

void Object::Destroy() {
  if (std::exchange(_ending, true)) return;
  World::Now().ending.emplace_back(this);
}

void Object::DestroyAfter(double gameSeconds) {
  World::Now().endingLater.push_back({this, clock::Game() + gameSeconds});
}

void Object::DestroyNow() {
  if (!_leaving) World::End(*this);
}

void Object::KeepBetweenScenes() {
  if (_parent) throw std::logic_error(_name + " has a parent and can't outlive its scene");
  _kept = true;
  auto& roots = World::Now().roots;
  std::stable_partition(roots.begin(), roots.end(), [](const Object* root) { return root->_kept; });
}

void Component::Destroy() { World::Now().endingComponents.emplace_back(this); }

Object* World::FindById(int id) {
  const auto object = Now().objects.find(id);
  return object == Now().objects.end() ? nullptr : object->second.get();
}

void World::Each(const std::function<void(Object&)>& visit, Search search) {
  const auto walk = [&](const auto& self, const std::vector<Object*>& objects) -> void {
    for (size_t index = 0; index < objects.size(); ++index) {
      Object& object = *objects[index];
      if (!object._active && search == Search::Active) continue;
      visit(object);
      self(self, object._children);
    }
  };
  walk(walk, Now().roots);
}

void World::EachInMemory(const std::function<void(const Object&)>& visit) {
  for (const auto& [id, object] : Now().objects) visit(*object);
}

Object* World::FindByName(std::string_view name, Search search) {
  Object* found = nullptr;
  Each(
      [&](Object& object) {
        if (!found && object._name == name) found = &object;
      },
      search);
  return found;
}

std::vector<Object*> World::FindAllByTag(std::string_view tag) {
  std::vector<Object*> found;
  Each([&](Object& object) {
    if (object._tag == tag) found.push_back(&object);
  });
  return found;
}

Object* World::FindByTag(std::string_view tag) {
  const auto found = FindAllByTag(tag);
  return found.empty() ? nullptr : found.front();
}

void World::Enlist(Component& component, List list) {
  component._places[list] = static_cast<int>(Now().lists[list].size());
  Now().lists[list].push_back(&component);
}

void World::Register(Component& component) {
  if (!component._started) return Enlist(component, Starting);
  if (component._type->Has(CallbackKind::Frame)) Enlist(component, Frame);
  if (component._type->Has(CallbackKind::LateFrame)) Enlist(component, LateFrame);
}

void World::Unregister(Component& component) {
  for (int list = 0; list < 3; ++list) {
    const int place = std::exchange(component._places[list], -1);
    if (place < 0) continue;
    Now().lists[list][place] = nullptr;
    Now().holes[list] = true;
  }
}

void World::Run(List list, void (Component::*callback)()) {
  std::vector<Component*>& components = Now().lists[list];
  const size_t count = components.size();  // components that join meanwhile begin with the next frame
  for (size_t index = 0; index < count; ++index) {
    Component* const component = components[index];
    if (!component) continue;
    const SeparateWorld::Visit there(SeparateWorld::WorldOf(component->Owner()));
    try {
      (component->*callback)();
    } catch (const std::exception& error) {
      LogException(component->_type->name + " on " + component->_owner->_name, error);
    }
  }
  if (!std::exchange(Now().holes[list], false)) return;
  std::erase(components, nullptr);
  for (size_t index = 0; index < components.size(); ++index)
    components[index]->_places[list] = static_cast<int>(index);
}

void World::FrameCallbacks() {
  std::vector<Component*>& starting = Now().lists[Starting];
  for (size_t index = 0; index < starting.size(); ++index) {  // components that join meanwhile start now, too
    Component* const component = starting[index];
    if (!component) continue;
    component->_places[Starting] = -1;
    component->_started = true;
    const SeparateWorld::Visit there(SeparateWorld::WorldOf(component->Owner()));
    Object::Guard(*component, [&] { component->OnStarted(); });
    Unregister(*component);  // `OnStarted` may have switched the component off and on
    if (component->_running) Register(*component);
  }
  starting.clear();
  Run(Frame, &Component::OnFrame);
}

void World::LateFrameCallbacks() { Run(LateFrame, &Component::OnLateFrame); }

void World::EndComponent(Component& component) {
  if (component._ended) return;
  component._enabled = false;
  component.Refresh();
  component.StopRoutines();
  if (std::exchange(component._created, false)) Object::Guard(component, [&] { component.OnDestroyed(); });
  component._ended = true;
  component.EndLife();
  AnySignal::Forget(dynamic_cast<void*>(&component), component._type->size);
}

void World::MarkEnding(Object& object) {
  object._ending = object._leaving = true;
  for (Object* child : object._children) MarkEnding(*child);
}

void World::TellOfEnd(Object& object) {
  for (size_t index = 0; index < object._components.size(); ++index) {
    Component& component = *object._components[index];
    if (std::exchange(component._created, false)) Object::Guard(component, [&] { component.OnDestroyed(); });
  }
  for (size_t index = 0; index < object._children.size(); ++index) TellOfEnd(*object._children[index]);
}

void World::Free(Object& object) {
  if (std::exchange(object._ended, true)) return;
  for (const auto& component : object._components) EndComponent(*component);
  object.EndLife();
  const auto owned = Now().objects.find(object._id);
  Now().goneObjects.push_back(std::move(owned->second));
  Now().objects.erase(owned);
  for (Object* child : object._children) Free(*child);
}

void World::End(Object& object) {
  // All callbacks run while the tree is still whole. Only then its objects are freed.
  MarkEnding(object);
  object._active = false;
  object.Refresh();
  TellOfEnd(object);
  object.Detach();
  Free(object);
}

void World::EndFrame() {
  State& now = Now();
  for (const State::Later& later : now.endingLater)
    if (later.object && clock::Game() >= later.due) later.object->Destroy();
  std::erase_if(now.endingLater,
                [](const State::Later& later) { return !later.object || later.object->_ending; });

  while (!now.ending.empty() || !now.endingComponents.empty()) {
    for (const Ref<Component>& component : std::exchange(now.endingComponents, {})) {
      if (!component) continue;
      Component& ending = *component;
      EndComponent(ending);
      auto& siblings = ending._owner->_components;
      const auto place = std::find_if(siblings.begin(), siblings.end(),
                                      [&](const auto& sibling) { return sibling.get() == &ending; });
      now.goneComponents.push_back(std::move(*place));
      siblings.erase(place);
    }
    for (const Ref<Object>& object : std::exchange(now.ending, {}))
      if (object) object->DestroyNow();
  }
  now.goneComponents.clear();
  now.goneObjects.clear();
}

void World::Wake(const std::vector<Ref<Object>>& objects) {
  for (const auto step : {&Object::Rise, &Object::Create, &Object::Enable})
    for (Object* object : objects)
      if (object && !object->_template) (object->*step)();
}

void World::Clear(bool all) {
  // The second round ends objects that callbacks of the first one have made.
  for (int round = 0; round < 2; ++round) {
    const auto roots = Now().roots;
    for (Object* root : roots)
      if (all || !root->_kept) root->DestroyNow();
    EndFrame();
  }
}

}  // namespace engine
