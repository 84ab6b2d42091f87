// The services of the scene in which a script plays.
#pragma once

#include "engine/scene/Scenes.hpp"

template <class T>
T& The() {
  return engine::Scenes::Services().Get<T>();
}
