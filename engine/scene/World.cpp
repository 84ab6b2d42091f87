#include "engine/scene/World.hpp"

#include <algorithm>
#include <unordered_map>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/container/Signal.hpp"

namespace engine {

struct World::State {
  std::unordered_map<int, std::unique_ptr<Object>> objects;
  std::vector<Object*> roots;
  int lastId = 0;

  std::vector<Component*> lists[3];  // holes are none until the next run of the list
  std::vector<Component*> starting;

  std::vector<Ref<Object>> ending;
  std::vector<Ref<Component>> endingComponents;
  struct Later {
    Ref<Object> object;
    double due;
  };
  std::vector<Later> endingLater;
  // What has ended stays in memory until the frame is over: a loop further up may still hold it.
  std::vector<std::unique_ptr<Object>> goneObjects;
  std::vector<std::unique_ptr<Component>> goneComponents;

  class Routines routines;
};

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
  _ending = true;
  if (!_ended) World::End(*this);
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

void World::Register(Component& component) {
  if (!component._started) return Now().starting.push_back(&component);
  constexpr Hook kHooks[] = {Hook::Frame, Hook::LateFrame, Hook::PhysicsStep};
  for (int list = 0; list < 3; ++list) {
    if (!component._type->Has(kHooks[list])) continue;
    component._places[list] = static_cast<int>(Now().lists[list].size());
    Now().lists[list].push_back(&component);
  }
}

void World::Unregister(Component& component) {
  for (int list = 0; list < 3; ++list)
    if (const int place = std::exchange(component._places[list], -1); place >= 0)
      Now().lists[list][place] = nullptr;
  if (!component._started) std::erase(Now().starting, &component);
}

void World::Run(List list, void (Component::*callback)()) {
  std::vector<Component*>& components = Now().lists[list];
  const size_t count = components.size();  // who comes meanwhile begins with the next frame
  for (size_t index = 0; index < count; ++index) {
    Component* const component = components[index];
    if (!component) continue;
    try {
      (component->*callback)();
    } catch (const std::exception& error) {
      LogException(component->_type->name + " on " + component->_owner->_name, error);
    }
  }
  size_t kept = 0;
  for (size_t index = 0; index < components.size(); ++index) {
    if (!components[index]) continue;
    components[kept] = components[index];
    components[kept]->_places[list] = static_cast<int>(kept);
    ++kept;
  }
  components.resize(kept);
}

void World::PhysicsStepCallbacks() { Run(PhysicsStep, &Component::OnPhysicsStep); }

void World::FrameCallbacks() {
  State& now = Now();
  while (!now.starting.empty()) {
    const auto starting = std::exchange(now.starting, {});
    for (Component* component : starting) {
      if (!component->_running || component->_started) continue;
      component->_started = true;
      Object::Guard(*component, [&] { component->OnStarted(); });
      if (component->_running) Register(*component);
    }
  }
  Run(Frame, &Component::OnFrame);
}

void World::LateFrameCallbacks() { Run(LateFrame, &Component::OnLateFrame); }

void World::EndComponent(Component& component) {
  if (component._ended) return;
  component._enabled = false;
  component.Refresh();
  component.StopRoutines();
  if (component._created) Object::Guard(component, [&] { component.OnDestroyed(); });
  component._ended = true;
  component.EndLife();
  AnySignal::Forget(dynamic_cast<void*>(&component), component._type->size);
}

void World::End(Object& object) {
  object._active = false;
  object.Refresh();
  // All callbacks first, while the tree is whole; only then anybody goes.
  std::vector<Object*> tree;
  const auto collect = [&](const auto& self, Object& each) -> void {
    tree.push_back(&each);
    for (Object* child : each._children) self(self, *child);
  };
  collect(collect, object);
  for (Object* each : tree) {
    each->_ending = true;
    for (size_t index = 0; index < each->_components.size(); ++index) {
      Component& component = *each->_components[index];
      if (component._created && !component._ended) Object::Guard(component, [&] { component.OnDestroyed(); });
      component._created = false;
    }
  }
  object.Detach();
  State& now = Now();
  for (Object* each : tree) {
    if (std::exchange(each->_ended, true)) continue;
    for (const auto& component : each->_components) EndComponent(*component);
    each->EndLife();
    const auto owned = now.objects.find(each->_id);
    now.goneObjects.push_back(std::move(owned->second));
    now.objects.erase(owned);
  }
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
      if (object && !object->_ended) End(*object);
  }
  now.goneComponents.clear();
  now.goneObjects.clear();
}

void World::Wake(const std::vector<Ref<Object>>& objects) {
  for (Object* object : objects)
    if (object) object->Create();
  for (Object* object : objects)
    if (object) object->Wake();
}

void World::Clear(bool all) {
  const auto roots = Now().roots;
  for (Object* root : roots)
    if ((all || !root->_kept) && !root->_ended) End(*root);
  EndFrame();
}

}  // namespace engine
