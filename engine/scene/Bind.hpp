// Components as services: those that stand in the scene, those on an object of their own, and those of
// templates.
//   BindFound<Movement>(container);
//   BindNew<RoutineHost>(container, "RoutineHost", &Owner()).AtStart();
//   BindCopy<GameTimer, ITime>(container, TimerTemplate).AtStart();
#pragma once

#include "engine/container/Container.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"

namespace engine {

/// The component in the scene, looked up at first use; on inactive objects too.
template <class T, class... Contracts>
Container::Binding BindFound(Container& container) {
  return container.BindMethod<T, Contracts...>(
      [](Container&, const Asker&) { return World::Find<T>(Search::InactiveToo); });
}

/// Injects a tree of objects that was made asleep, and wakes it. Without a parent the tree outlives its scene
/// if `container` is that of the run.
void Settle(Container& container, Component& made, const Object* parent);
/// Throws a BindingError, because the template lacks the component that is bound.
[[noreturn]] void RefuseTemplate(const std::string& name, const std::type_info& component);

/// The component on a new object of this name, below `parent` or at the top of the scene.
template <class T, class... Contracts>
Container::Binding BindNew(Container& container, const std::string& name, Ref<Object> parent = nullptr) {
  return container
      .BindMethod<T, Contracts...>(
          [=](Container&, const Asker&) { return &Object::MakeAsleep(name, parent).Add<T>(); })
      .template Then<T>([=](Container& owner, T& made) { Settle(owner, made, parent); });
}

/// The component of a new copy of a template. Other components of the copy may ask for it.
template <class T, class... Contracts>
Container::Binding BindCopy(Container& container, const TemplateRef& original, Ref<Object> parent = nullptr) {
  return container
      .BindMethod<T, Contracts...>([=](Container&, const Asker&) {
        Object* const tree = original.Get();
        if (!tree || !tree->FindBelow<T>(Search::InactiveToo)) RefuseTemplate(original.Path, typeid(T));
        return CopyAsleep(*tree, parent).FindBelow<T>(Search::InactiveToo);
      })
      .template Then<T>([=](Container& owner, T& made) { Settle(owner, made, parent); });
}

}  // namespace engine
