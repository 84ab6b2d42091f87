// A service by itself, with collaborators that a test has made. It ends before them and leaves them alone.
//   const auto exit = MadeOf<TimeExit>(time, As<IDataService>(data));
#pragma once

#include <type_traits>

#include "engine/container/Container.hpp"

/// Gives a collaborator as the interface T.
template <class T>
T& As(std::type_identity_t<T>& given) {
  return given;
}

/// Makes a T. Collaborators that aren't given come from the scene.
template <class T, class... Given>
engine::Owned<T> MadeIn(engine::Container& scene, Given&... given) {
  engine::Container container(&scene);
  // Without `Transient` this container would dispose of the given collaborators.
  (container.BindInstance(given).Transient(), ...);
  return container.New<T>();
}

template <class T, class... Given>
engine::Owned<T> MadeOf(Given&... given) {
  engine::Container nothing;
  return MadeIn<T>(nothing, given...);
}
