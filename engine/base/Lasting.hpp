// A value that outlives its scene, such as a static member. Tests reset all of them between two cases.
#pragma once

#include <utility>
#include <vector>

namespace engine {

class LastingValue {
 public:
  /// Puts every lasting value of the program back to what it began with.
  static void ResetAll() {
    for (LastingValue* value : Values()) value->Reset();
  }

 protected:
  LastingValue() { Values().push_back(this); }
  ~LastingValue() { std::erase(Values(), this); }
  LastingValue(const LastingValue&) = delete;
  virtual void Reset() = 0;

 private:
  static std::vector<LastingValue*>& Values() {
    static auto& values = *new std::vector<LastingValue*>;
    return values;
  }
};

/// `inline Lasting<bool> SandboxEnabled{false};`
template <class T>
class Lasting : LastingValue {
 public:
  explicit Lasting(T start = {}) : _start(start), _value(std::move(start)) {}

  operator T&() { return _value; }
  T& operator*() { return _value; }
  T* operator->() { return &_value; }
  Lasting& operator=(T value) {
    _value = std::move(value);
    return *this;
  }

 private:
  void Reset() override { _value = _start; }

  const T _start;
  T _value;
};

}  // namespace engine
