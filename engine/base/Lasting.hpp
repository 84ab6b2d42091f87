// Values that outlive their services, such as static members. Tests reset all of them between two cases.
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
  /// For the end of a scene.
  static void ResetThoseOfScene() {
    for (LastingValue* value : Values())
      if (value->_isOfScene) value->Reset();
  }

 protected:
  explicit LastingValue(bool isOfScene) : _isOfScene(isOfScene) { Values().push_back(this); }
  ~LastingValue() { std::erase(Values(), this); }
  LastingValue(const LastingValue&) = delete;
  virtual void Reset() = 0;

 private:
  static std::vector<LastingValue*>& Values() {
    static auto& values = *new std::vector<LastingValue*>;
    return values;
  }

  const bool _isOfScene;
};

/// `inline Lasting<bool> SandboxEnabled{false};` outlives its scene.
template <class T, bool kIsOfScene = false>
class Lasting : LastingValue {
 public:
  explicit Lasting(T start = {}) : LastingValue(kIsOfScene), _start(start), _value(std::move(start)) {}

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

/// `inline OfScene<bool> IsLesson{false};` begins anew in each scene.
template <class T>
using OfScene = Lasting<T, true>;

}  // namespace engine
