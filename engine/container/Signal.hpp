// Typed events. A signal is a class of its own, named for what happened:
//   struct ConstructionCreate : engine::Signal<std::string> {};
#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstring>
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace engine {

/// A handler that listens twice, or leaves without having listened.
struct SignalError : std::logic_error {
  using std::logic_error::logic_error;
};

class AnySignal {
 public:
  AnySignal() = default;
  AnySignal(const AnySignal&) = delete;
  virtual ~AnySignal() = default;

  /// Takes every handler of an object that is about to go out of all signals, those of its bases and members
  /// too. Whoever owns the object calls it before the destructor. Answers how many there were.
  static size_t Forget(const void* object, size_t size);

  /// Learns of its listener's end for as long as anybody keeps it, a firing under way too.
  struct Listening {
    Listening(const void* listener, AnySignal* signal);
    Listening(const Listening&) = delete;
    ~Listening();

    const std::byte* const listener;
    AnySignal* signal;  // none once it has left
    bool gone = false;
  };

 protected:
  [[noreturn]] void Refuse(const std::type_info& listener, const char* why) const;

 private:
  /// A listener has gone.
  virtual void DropGone() = 0;
};

/// Ends an object made by `new` so that no signal calls it any more.
struct Discard {
  template <class T>
  void operator()(T* object) const {
    if (!object) return;
    if constexpr (std::is_polymorphic_v<T>)
      Forget(dynamic_cast<void*>(object));  // which may be more than a T
    else
      Forget(object);
    delete object;
  }

 private:
  static void Forget(void* object);
};

/// Holds a part of a service that listens to signals by itself: `_panel = Owned<Panel>(new Panel(pause))`.
template <class T>
using Owned = std::unique_ptr<T, Discard>;

template <class... Payload>
class Signal : public AnySignal {
 public:
  ~Signal() override {
    for (const auto& handler : _handlers) handler->signal = nullptr;
  }

  template <class Listener, class Owner, class... Taken>
  void Listen(Listener* listener, void (Owner::*method)(Taken...)) {
    Owner* owner = listener;
    const Method identity = Identify(method);
    if (Find(owner, identity) != _handlers.end()) Refuse(typeid(Owner), " already listens to ");
    _handlers.push_back(std::make_shared<Handler>(
        owner, this, identity, [=](const Payload&... payload) { (owner->*method)(payload...); }));
  }

  template <class Listener, class Owner, class... Taken>
  void Unlisten(Listener* listener, void (Owner::*method)(Taken...)) {
    if (!Leave(listener, method)) Refuse(typeid(Owner), " does not listen to ");
  }

  /// Like Unlisten, for those who may never have listened. Answers whether they had.
  template <class Listener, class Owner, class... Taken>
  bool Leave(Listener* listener, void (Owner::*method)(Taken...)) {
    Owner* owner = listener;
    const auto handler = Find(owner, Identify(method));
    if (handler == _handlers.end()) return false;
    (*handler)->signal = nullptr;
    _handlers.erase(handler);
    return true;
  }

  bool HasListeners() const { return !_handlers.empty(); }
  size_t CountListeners() const { return _handlers.size(); }

  /// Calls the handlers of this moment, first come first served. One that leaves meanwhile is still called,
  /// one whose object is gone never. An exception ends the firing and reaches the sender.
  void Fire(Payload... payload) {
    const auto handlers = _handlers;
    for (const auto& handler : handlers)
      if (!handler->gone) handler->call(payload...);
  }

 private:
  using Method = std::array<std::byte, 2 * sizeof(void*)>;
  struct Handler : Listening {
    Handler(const void* listener, AnySignal* signal, const Method& method,
            std::function<void(const Payload&...)> call)
        : Listening(listener, signal), method(method), call(std::move(call)) {}
    Method method;
    std::function<void(const Payload&...)> call;
  };

  template <class Pointer>
  static Method Identify(Pointer method) {
    static_assert(sizeof method == sizeof(Method));
    Method identity;
    std::memcpy(identity.data(), &method, sizeof method);
    return identity;
  }

  auto Find(const void* listener, const Method& method) {
    return std::find_if(_handlers.begin(), _handlers.end(), [&](const auto& handler) {
      return handler->listener == listener && handler->method == method;
    });
  }

  void DropGone() override {
    std::erase_if(_handlers, [](const auto& handler) { return handler->gone; });
  }

  std::vector<std::shared_ptr<Handler>> _handlers;
};

}  // namespace engine
