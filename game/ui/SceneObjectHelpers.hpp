// Shows, hides and clears objects. Those to show or hide may be missing or gone.
#pragma once

#include "engine/scene/Object.hpp"

namespace game::ui {

struct SceneObjectHelpers {
  static void SetActive(engine::Object* object, bool active) {
    if (object) object->SetActive(active);
  }
  static void SetActive(const engine::Component* component, bool active) {
    if (component) component->Owner().SetActive(active);
  }
  static void Activate(engine::Object* object) { SetActive(object, true); }
  static void Activate(const engine::Component* component) { SetActive(component, true); }
  static void Deactivate(engine::Object* object) { SetActive(object, false); }
  static void Deactivate(const engine::Component* component) { SetActive(component, false); }
  /// Shows `one` when `first` is true, and `other` when not.
  static void ShowEither(engine::Object* one, engine::Object* other, bool first) {
    SetActive(one, first);
    SetActive(other, !first);
  }
};

struct TransformHelpers {
  /// The path of an object for the log, such as "Backpack.Panel.Cells.", without the scene's root.
  static std::string PathOf(const engine::Object& object) {
    return object.Parent() ? PathOf(*object.Parent()) + object.Name() + "." : "";
  }
  /// Takes all children off the object at once. They are destroyed when the frame ends.
  static void DestroyChildren(engine::Object& node) {
    while (!node.Children().empty()) {
      engine::Object& child = *node.Children().front();
      child.SetActive(false);  // the child of an inactive object would wake up at the top of the scene
      child.SetParent(nullptr);
      child.Destroy();
    }
  }
};

}  // namespace game::ui
