// Calls the platform's own part of the game: methods by name, on one object or one class.
#pragma once

#include <string>

#include "engine/services/Native.hpp"

namespace game::core {

struct INativeBridge {
  virtual ~INativeBridge() = default;
  /// The name that stands for the object behind the bridge; "" for a class.
  virtual std::string GetObject() const = 0;
  virtual engine::NativeValue Invoke(const std::string& method,
                                     const engine::NativeValues& arguments = {}) = 0;
  virtual engine::NativeValue Get(const std::string& field) = 0;

  /// The result as a T; false, 0 or "" when there is none.
  template <class T>
  T Invoke(const std::string& method, const engine::NativeValues& arguments = {}) {
    return engine::Native::As<T>(Invoke(method, arguments));
  }
  template <class T>
  T Get(const std::string& field) {
    return engine::Native::As<T>(Get(field));
  }
};

/// One object of the platform's own part, by its name.
class AndroidBridge : public INativeBridge {
 public:
  using INativeBridge::Get;
  using INativeBridge::Invoke;

  AndroidBridge(engine::Native& native, std::string object) : _native(native), _proxy(std::move(object)) {}
  std::string GetObject() const override { return _proxy; }
  engine::NativeValue Invoke(const std::string& method, const engine::NativeValues& arguments) override {
    return _native.Call(_proxy, method, arguments);
  }
  engine::NativeValue Get(const std::string& field) override { return _native.Call(_proxy, field); }

 private:
  engine::Native& _native;
  std::string _proxy;
};

/// The static side of a class, such as "sdk.CrashReportHandler".
class AndroidStaticBridge : public AndroidBridge {
 public:
  using AndroidBridge::AndroidBridge;
  std::string GetObject() const override { return ""; }
};

/// Takes the place of a missing native part: does nothing and answers nothing.
class EditorBridge : public INativeBridge {
 public:
  using INativeBridge::Get;
  using INativeBridge::Invoke;

  std::string GetObject() const override { return ""; }
  engine::NativeValue Invoke(const std::string&, const engine::NativeValues&) override { return {}; }
  engine::NativeValue Get(const std::string&) override { return {}; }
};

}  // namespace game::core
