// Components are made by copying templates, so they can't ask in a constructor. Those that need services have
// one `void Inject(Pause& pause, HintManager* hints)`: a reference must be bound, a pointer may be none.
// A service with an id is asked for inside `Inject`: `engine::Bound<IStorage>("belt")`.
// An object can be injected again at any time, so an `Inject` that listens calls `Leave` first.
#pragma once

#include "engine/container/Container.hpp"

namespace engine {

template <class Parameter>
struct Give;
template <class T>
struct Give<T&> {
  static T& From(Container& container, const Asker& asker) { return container.Get<T>("", asker); }
};
template <class T>
struct Give<T*> {
  static T* From(Container& container, const Asker& asker) { return container.Try<T>("", asker); }
};
template <class T>
struct Give<All<T>> {
  static All<T> From(Container& container, const Asker& asker) { return container.GetAll<T>(asker); }
};

/// Calls the object's `Inject`, if it has one.
template <class T>
void InjectInto(Container& container, T& object) {
  if constexpr (requires { &T::Inject; }) {
    const Asker asker{&typeid(T), &container};
    const Container::Making making(asker);
    [&]<class Owner, class... Parameters>(void (Owner::*inject)(Parameters...)) {
      (object.*inject)(Give<Parameters>::From(container, asker)...);
    }(&T::Inject);
  }
}

}  // namespace engine
