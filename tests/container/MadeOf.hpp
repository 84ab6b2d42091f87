// A service by itself, with collaborators that a test has made.
#pragma once

#include "engine/container/Container.hpp"

template <class T, class... Given>
engine::Owned<T> MadeOf(Given&... given) {
  engine::Container container;
  (container.BindInstance(given), ...);
  return container.New<T>();
}
