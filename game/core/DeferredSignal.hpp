// A signal for results that may come before anybody listens, such as an answer during start-up. Nothing in
// the game uses one at present.
#pragma once

#include <vector>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/base/Type.hpp"
#include "engine/container/LifeCycle.hpp"
#include "engine/container/Signal.hpp"

namespace game::core {

/// Keeps what is fired while nobody listens. The next who listens is told all of it, before `Listen` returns.
template <class Payload>
class DeferredSignal : public engine::Signal<Payload>, public engine::ILateDisposable {
 public:
  /// When the listener fails to take what was kept, it doesn't listen and nothing is lost.
  template <class Listener, class Owner, class... Taken>
  void Listen(Listener* listener, void (Owner::*method)(Taken...)) {
    for (size_t index = 0; index < _awaits.size(); ++index) {
      const Payload payload = _awaits[index];  // the listener may fire again meanwhile
      (listener->*method)(payload);
    }
    _awaits.clear();
    engine::Signal<Payload>::Listen(listener, method);
  }

  void Fire(Payload payload) {
    if (this->HasListeners())
      engine::Signal<Payload>::Fire(std::move(payload));
    else
      _awaits.push_back(std::move(payload));
  }

  void LateDispose() override {
    const std::string name = engine::ReadableName(typeid(*this));
    if (std::exchange(_hasDisposed, true))
      throw engine::SignalError("Tried to dispose signal '" + name + "' twice");
    if (!_awaits.empty()) engine::LogWarning("NO listners added at all");
    if (this->HasListeners())
      engine::LogWarning(engine::Format("Found {0} methods still added to signal '{1}'.  Methods: Undefined",
                                        this->CountListeners(), name));
  }

 private:
  std::vector<Payload> _awaits;
  bool _hasDisposed = false;
};

}  // namespace game::core
