#pragma once

#include "engine/base/Log.hpp"
#include "engine/container/Signal.hpp"

namespace game::map {

struct RemoteDoveFree : engine::Signal<bool> {};  // nobody lives on the strangers' dove any more

class ExitFromRemoteDoveManager {
 public:
  void ReturnFromDove() { engine::NotBuilt("doves of strangers"); }
};

}  // namespace game::map
