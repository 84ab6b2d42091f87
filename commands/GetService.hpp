// `GetService<items::Items>()` is the service `items::Items` of the running scene.
#pragma once

#include "engine/scene/Scenes.hpp"

template <class T>
T& GetService() {
  return engine::Scenes::Services().Get<T>();
}
