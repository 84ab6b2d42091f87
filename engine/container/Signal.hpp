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

 protected:
  /// `Drop` is called when the listener goes, unless `Release` came first.
  static void Remember(const std::byte* listener, AnySignal* signal);
  static void Release(const std::byte* listener, AnySignal* signal);
  [[noreturn]] void Refuse(const std::type_info& listener, const char* why) const;

 private:
  virtual void Drop(const std::byte* listener) = 0;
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
    for (const auto& handler : _handlers) Release(handler->listener, this);
  }

  template <class Listener, class Owner, class... Taken>
  void Listen(Listener* listener, void (Owner::*method)(Taken...)) {
    Owner* owner = listener;
    const Method identity = Identify(method);
    if (Find(owner, identity) != _handlers.end()) Refuse(typeid(Owner), " already listens to ");
    _handlers.push_back(std::make_shared<Handler>(
        Handler{Address(owner), identity, [=](const Payload&... payload) { (owner->*method)(payload...); }}));
    Remember(Address(owner), this);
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
    _handlers.erase(handler);
    Release(Address(owner), this);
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
  struct Handler {
    const std::byte* listener;
    Method method;
    std::function<void(const Payload&...)> call;
    bool gone = false;
  };

  static const std::byte* Address(const void* object) { return static_cast<const std::byte*>(object); }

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

  void Drop(const std::byte* listener) override {
    std::erase_if(_handlers, [=](const auto& handler) {
      if (handler->listener != listener) return false;
      return handler->gone = true;
    });
  }

  std::vector<std::shared_ptr<Handler>> _handlers;
};

}  // namespace engine
