// The objects of a scene. Each has a name, a position, a parent and children, and components that give it its
// abilities. y is up, z ahead, x right; metres and degrees.
#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.hpp"

namespace engine {

/// The rotation by these angles, in the order that all objects use: first about z, then x, then y.
glm::quat FromAngles(const glm::vec3& angles);
/// The angles of a rotation, each from 0 up to 360.
glm::vec3 ToAngles(const glm::quat& turn);

/// Whether a search also looks at inactive objects.
enum class Search { Active, InactiveToo };

class Object final : public Alive {
 public:
  /// A new empty object, active, at its parent's place or at the top of the scene.
  static Object& Make(std::string name, Object* parent = nullptr);
  /// Like `Make`, but no callback of the object's components runs before `Wake`.
  static Object& MakeAsleep(std::string name, Object* parent = nullptr);
  ~Object();

  // Its identity.
  int Id() const { return _id; }  // unique among all objects of this run
  const std::string& Name() const { return _name; }
  void SetName(std::string name) { _name = std::move(name); }
  int Layer() const { return _layer; }  // of this object alone, not of its children
  void SetLayer(int layer);
  const std::string& Tag() const { return _tag; }
  void SetTag(std::string tag) { _tag = std::move(tag); }

  // The tree. Later children are drawn in front.
  Object* Parent() const { return _parent; }
  const std::vector<Object*>& Children() const { return _children; }
  Object* Child(std::string_view name) const;  // the first of that name, or none
  Object* At(std::string_view path) const;     // "Panel/Yes"; "" is the object itself
  bool IsBelow(const Object& ancestor) const;  // also true for the object itself
  enum class Keep { Local, World };
  /// Moves the object to another parent as its last child. `keep` tells whether its local placement stays or
  /// that in the world. No parent is the top of the scene. Throws for templates.
  void SetParent(Object* parent, Keep keep = Keep::Local);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // beyond the end is last
  void MoveToFirst() { SetSiblingIndex(0); }
  void MoveToLast() { SetSiblingIndex(INT32_MAX); }

  // Whether the object is active, and when it ends.
  bool IsActiveItself() const { return _active; }
  bool IsActive() const { return _activeInTree; }  // with all its parents
  void SetActive(bool active);
  /// Ends the object and all below it when the frame is over; until then it is whole.
  void Destroy();
  void DestroyAfter(double gameSeconds);
  /// Destroys the object at once: its last callbacks run inside this call.
  void DestroyNow();
  bool IsEnding() const { return _ending; }
  /// The object survives scene changes. It has to stand at the top of the scene.
  void KeepBetweenScenes();

  // Its place, seen from the parent and in the world.
  const glm::vec3& LocalPosition() const { return _localPosition; }
  void SetLocalPosition(const glm::vec3& position);
  const glm::vec3& LocalScale() const { return _localScale; }
  void SetLocalScale(const glm::vec3& scale);
  const glm::quat& LocalRotation() const { return _localRotation; }
  void SetLocalRotation(const glm::quat& rotation);
  glm::vec3 LocalAngles() const;  // each 0 up to 360; reads back what was set
  void SetLocalAngles(const glm::vec3& angles);

  const glm::vec3& Position() const { return Place().position; }
  void SetPosition(const glm::vec3& position);
  const glm::quat& Rotation() const { return Place().rotation; }
  void SetRotation(const glm::quat& rotation);
  glm::vec3 Angles() const;
  void SetAngles(const glm::vec3& angles);
  const glm::vec3& Scale() const { return Place().scale; }
  const glm::mat4& Matrix() const { return Place().matrix; }

  glm::vec3 Forward() const { return Rotation() * glm::vec3(0, 0, 1); }
  glm::vec3 Up() const { return Rotation() * glm::vec3(0, 1, 0); }
  glm::vec3 Right() const { return Rotation() * glm::vec3(1, 0, 0); }
  glm::vec3 ToWorld(const glm::vec3& localPoint) const;
  glm::vec3 ToLocal(const glm::vec3& worldPoint) const;
  void LookAt(const glm::vec3& point) { SetAngles(AnglesTowards(point)); }
  glm::vec3 AnglesTowards(const glm::vec3& point) const;

  // Its components. T may be a class or an interface. The first in order wins.
  /// `OnCreated` of the new component has run when this returns, still without services. `Inject` gives them.
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(ComponentType::Of(typeid(T))));
  }
  Component& Add(const ComponentType& type);
  template <class T>
  T* Find() const {
    for (const auto& component : _components)
      if (T* found = As<T>(*component)) return found;
    return nullptr;
  }
  template <class T>
  T& FindOrAdd() {
    T* const found = Find<T>();
    return found ? *found : Add<T>();
  }
  /// Searches the object itself, even when switched off, then the objects below it, depth first.
  template <class T>
  T* FindBelow(Search search = Search::Active) const {
    if (T* found = Find<T>()) return found;
    for (const Object* child : _children)
      if (child->_active || search == Search::InactiveToo)
        if (T* found = child->FindBelow<T>(search)) return found;
    return nullptr;
  }
  template <class T>
  std::vector<T*> FindAllBelow(Search search = Search::Active) const {
    std::vector<T*> found;
    Collect(found, search);
    return found;
  }
  /// Searches the object itself, then its parents, the nearest first.
  template <class T>
  T* FindAbove() const {
    for (const Object* object = this; object; object = object->_parent)
      if (T* found = object->Find<T>()) return found;
    return nullptr;
  }
  const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

  /// Calls an operation by name on every component that has it. Returns whether any has.
  bool Call(std::string_view operation, const CallArgument& argument = {});
  /// Runs `call` for each component that overrides the callback, logging exceptions. Returns whether any
  /// does.
  template <class Function>
  bool Tell(CallbackKind kind, Function call) {
    bool told = false;
    for (Component* component : Hearing(kind)) {
      told = true;
      Guard(*component, [&] { call(*component); });
    }
    return told;
  }

  /// Starts an object that was made asleep: now its callbacks run.
  void Wake();

  /// A template is a tree of objects that never runs; code may read, change and inject it.
  bool IsTemplate() const { return _template; }

 private:
  friend class Component;
  friend class World;
  friend Object& CopyAsleep(Object& original, Object* parent);
  friend class TemplateLoader;

  struct Placement {
    glm::vec3 position{0}, scale{1};
    glm::quat rotation{1, 0, 0, 0};
    glm::mat4 matrix{1};
  };

  enum class Birth { Awake, Asleep, Template };
  explicit Object(std::string name);
  static Object& Born(std::string name, Object* parent, Birth birth);
  static void Guard(const Component& component, const std::function<void()>& call);
  template <class T>
  static T* As(Component& component) {
    return component._ended ? nullptr : CastTo<T>(component);
  }
  template <class T>
  void Collect(std::vector<T*>& found, Search search) const {
    for (const auto& component : _components)
      if (T* match = As<T>(*component)) found.push_back(match);
    for (const Object* child : _children)
      if (child->_active || search == Search::InactiveToo) child->Collect(found, search);
  }
  std::vector<Component*> Hearing(CallbackKind kind) const;
  const Placement& Place() const;
  void Moved();
  void Attach(Object* parent);
  void Detach();
  bool ShouldTakePart() const;
  void Refresh();
  // Waking goes through the whole tree three times, so that every object knows whether it is active before
  // the first `OnCreated`, and every component is created before the first `OnEnabled`.
  void Rise();
  void Create();
  void Enable();

  int _id;
  int _layer = 0;
  std::string _name, _tag;
  Object* _parent = nullptr;
  std::vector<Object*> _children;
  std::vector<std::unique_ptr<Component>> _components;

  glm::vec3 _localPosition{0}, _localScale{1}, _localAngles{0};
  glm::quat _localRotation{1, 0, 0, 0};
  bool _anglesKnown = true;
  mutable bool _placed = false;
  mutable Placement _placement;

  bool _active = true;
  bool _activeInTree = false;
  bool _template = false;
  bool _asleep = false;   // made, but its callbacks wait for its services
  bool _ending = false;   // destroyed, and ends with this frame
  bool _leaving = false;  // its last callbacks run
  bool _ended = false;
  bool _kept = false;
};

/// Copies an object with all below it, as it is now. References within the original point into the copy. The
/// copy isn't injected. It is named "Name(Clone)", and its `OnCreated` runs before this returns.
Object& Copy(Object& original, Object* parent = nullptr);
/// Like `Copy`, but with every component injected before its `OnCreated`.
Object& Instantiate(Container& container, Object& original, Object* parent = nullptr);
/// Injects every component of the tree, inactive ones too.
void Inject(Container& container, Object& object);

/// Like `Copy`, but no callback of the copy runs before `Wake`, so that it can be changed first.
Object& CopyAsleep(Object& original, Object* parent = nullptr);

}  // namespace engine
