// Components for objects that only some platforms have, that outlive their scene, or that restart together.
// Nothing in the game uses this file at present.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/World.hpp"

namespace game::ui {

enum class Platform { Any, Android, Ios, Metro };
NAMES(Platform, Any, Android, Ios, Metro)

/// Takes its object out of the scene unless the platform is listed.
class SceneObjectActivator : public engine::Component {
 private:
  void OnCreated() override;

  std::vector<Platform> enabledIn;
  Platform current = Platform::Android;
  bool destroy = true;  // false: only switched off

  FIELDS(SceneObjectActivator, enabledIn, current, destroy)
};

/// The first object with this component outlives its scene, at the top of which it has to stand. Later ones
/// destroy themselves at once.
class Persistent : public engine::Component {
 private:
  void OnCreated() override;
};

/// All objects with this component restart together, at the end of a frame in which restarts aren't blocked.
/// Each of their components that has an operation "Restart" runs that operation.
class Restartable : public engine::Component {
 public:
  static constexpr const char* METHOD = "Restart";

  static void Invoke();  // from anywhere in the scene
  void TryToRestart() { Run(DelayedRestart()); }
  static void Block();
  static void Unblock();

 private:
  engine::Routine DelayedRestart();
};

/// An object known by name, for lists in the scene.
struct NamedSceneObject {
  std::string Name;
  engine::Ref<engine::Object> Go;
  FIELDS(NamedSceneObject, Name, Go)
};

struct BehaviourUtils {
  /// The component on the object of this name; both are made when missing.
  template <class T>
  static T& GetOrAddComponentTo(const std::string& rootName) {
    engine::Object* const root = engine::World::FindByName(rootName);
    return (root ? *root : engine::Object::Make(rootName)).template FindOrAdd<T>();
  }
  /// The component of the scene, or a new one on an object of its own. `name` renames only the object of an
  /// existing component.
  template <class T>
  static T& InstantiateIfNotExists(engine::Object* root, const std::string& name = "") {
    T* const existing = engine::World::Find<T>();
    if (!existing) return engine::Object::Make("", root).template Add<T>();
    if (!name.empty()) existing->Owner().SetName(name);
    return *existing;
  }
};

struct SceneObjectHelper {
  /// Puts `children` below the parent, at its very position and on its layer.
  static void Add(engine::Object& parent, engine::Object& children);
};

}  // namespace game::ui
