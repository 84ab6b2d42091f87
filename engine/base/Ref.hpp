// A weak reference: it becomes null once its object is gone.
#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <utility>

#include "engine/base/Type.hpp"

namespace engine {

/// Thrown when a reference to an absent object is used. Callers that can do without the object catch just
/// this error.
struct AbsentError : std::runtime_error {
  using std::runtime_error::runtime_error;
};
[[noreturn]] void RaiseAbsent(const Type& wanted);

/// Base of everything that a Ref may point to.
class Alive {
 public:
  Alive() = default;
  Alive(const Alive&) {}
  Alive& operator=(const Alive&) { return *this; }

 protected:
  ~Alive() { EndLife(); }

  /// From now on every Ref to this object is null.
  void EndLife() {
    if (!_life) return;
    _life->over = true;
    Life::Release(std::exchange(_life, nullptr));
  }

 private:
  template <class T>
  friend class Ref;

  struct Life {
    int holders = 1;
    bool over = false;
    const std::int64_t number = ++last;  // orders references the same way in every run

    static inline std::int64_t last = 0;

    static void Release(Life* life) {
      if (life && --life->holders == 0) delete life;
    }
  };

  Life* Share() const {
    if (!_life) _life = new Life;
    ++_life->holders;
    return _life;
  }

  mutable Life* _life = nullptr;
};

/// T may also be an interface that an Alive object has. As keys of a map, references to different objects
/// still differ when the objects are gone.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : _object(object) {
    if (!object) return;
    if constexpr (std::is_base_of_v<Alive, T>)
      _life = static_cast<const Alive*>(object)->Share();
    else
      _life = dynamic_cast<const Alive&>(*object).Share();
  }
  Ref(T& object) : Ref(&object) {}
  Ref(const Ref& other) : _object(other._object), _life(other._life) {
    if (_life) ++_life->holders;
  }
  Ref(Ref&& other) noexcept
      : _object(std::exchange(other._object, nullptr)), _life(std::exchange(other._life, nullptr)) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(_object, other._object);
    std::swap(_life, other._life);
    return *this;
  }
  ~Ref() { Alive::Life::Release(_life); }

  T* Get() const { return _life && !_life->over ? _object : nullptr; }
  explicit operator bool() const { return Get(); }
  operator T*() const { return Get(); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (T* object = Get()) return *object;
    RaiseAbsent(kType<T>);
  }

  /// The same object, whether or not it still lives.
  bool IsSame(const Ref& other) const { return _life == other._life; }
  std::strong_ordering operator<=>(const Ref& other) const {
    return (_life ? _life->number : 0) <=> (other._life ? other._life->number : 0);
  }

 private:
  T* _object = nullptr;
  Alive::Life* _life = nullptr;
};

}  // namespace engine
