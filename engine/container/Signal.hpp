// Typed events. A signal is a class of its own, named for what happened:
//   struct StoryStart : engine::Signal<std::string> {};
#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstring>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace engine {

/// Thrown for a handler that listens twice, or stops listening without having begun.
struct SignalError : std::logic_error {
  using std::logic_error::logic_error;
};

/// The part of a signal that doesn't depend on its payload, and so is compiled only once.
class AnySignal {
 public:
  AnySignal() = default;
  AnySignal(const AnySignal&) = delete;
  virtual ~AnySignal();

  bool HasListeners() const { return !_handlers.empty(); }
  size_t CountListeners() const { return _handlers.size(); }

  /// Removes all handlers of an object from all signals, and those of its bases and members. The object's
  /// owner calls this before the destructor. Returns how many handlers there were.
  static size_t Forget(const void* object, size_t size);

  /// An entry for one listener, marked as `gone` once the listener has ended. A firing under way keeps the
  /// entry.
  struct Listening {
    Listening(const void* listener, AnySignal* signal);
    Listening(const Listening&) = delete;
    ~Listening();

    const std::byte* const listener;
    AnySignal* signal;  // null once the handler has left or the signal has ended
    bool gone = false;
  };

 protected:
  using Method = std::array<std::byte, 2 * sizeof(void*)>;
  using Call = void (*)();  // really a `Signal::Passing`, which also takes the payload

  struct Handler : Listening {
    Handler(const void* listener, AnySignal* signal, const Method& method, Call call)
        : Listening(listener, signal), method(method), call(call) {}
    const Method method;
    const Call call;
  };
  using Handlers = std::vector<std::shared_ptr<Handler>>;

  const Handlers& All() const { return _handlers; }
  void Add(const void* listener, const std::type_info& type, const Method& method, Call call);
  /// Returns whether the handler had listened.
  bool Drop(const void* listener, const Method& method);
  [[noreturn]] void Refuse(const std::type_info& listener, const char* why) const;

 private:
  /// Called when a listener has ended: removes its handlers.
  virtual void DropGone();
  Handlers::iterator Find(const void* listener, const Method& method);

  Handlers _handlers;
};

/// Ends an object made by `new` so that no signal calls it any more.
struct Discard {
  template <class T>
  void operator()(T* object) const {
    if (!object) return;
    if constexpr (std::is_polymorphic_v<T>)
      Forget(dynamic_cast<void*>(object));  // the whole object, of which the T may be a part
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
  template <class Listener, class Owner, class... Taken>
  void Listen(Listener* listener, void (Owner::*method)(Taken...)) {
    Owner* const owner = listener;
    Add(owner, typeid(Owner), Identify(method), reinterpret_cast<Call>(&Pass<Owner, Taken...>));
  }

  template <class Listener, class Owner, class... Taken>
  void Unlisten(Listener* listener, void (Owner::*method)(Taken...)) {
    if (!Leave(listener, method)) Refuse(typeid(Owner), " does not listen to ");
  }

  /// Like Unlisten, but the handler needn't have listened. Returns whether it had.
  template <class Listener, class Owner, class... Taken>
  bool Leave(Listener* listener, void (Owner::*method)(Taken...)) {
    const Owner* const owner = listener;
    return Drop(owner, Identify(method));
  }

  /// Calls the handlers that listen now, in the order in which they began. A handler that leaves meanwhile is
  /// still called, but none whose object is gone. An exception ends the firing and reaches the sender.
  void Fire(Payload... payload) {
    const Handlers handlers = All();
    for (const auto& handler : handlers)
      if (!handler->gone) reinterpret_cast<Passing>(handler->call)(*handler, payload...);
  }

 private:
  using Passing = void (*)(const Handler&, const Payload&...);

  template <class Owner, class... Taken>
  static void Pass(const Handler& handler, const Payload&... payload) {
    void (Owner::*method)(Taken...);
    std::memcpy(&method, handler.method.data(), sizeof method);
    (static_cast<Owner*>(const_cast<void*>(static_cast<const void*>(handler.listener)))->*method)(payload...);
  }

  template <class Pointer>
  static Method Identify(Pointer method) {
    static_assert(sizeof method == sizeof(Method));
    Method identity;
    std::memcpy(identity.data(), &method, sizeof method);
    return identity;
  }
};

}  // namespace engine
