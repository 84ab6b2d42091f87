// Calls into the platform's own part of the game, by the names of its classes and methods. The desktop has no
// such part, so other code can answer for a class:
//   native.Provide("sdk.Crashes", [&](std::string_view method, const NativeValues& arguments) { … });
//   const int count = native.Call<int>("sdk.Ads", "getCount");
#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "engine/container/Bound.hpp"
#include "engine/services/ServiceStubs.hpp"

namespace engine {

/// Objects are passed as names that stand for them.
using NativeValue = std::variant<std::monostate, bool, std::int64_t, std::string>;
using NativeValues = std::vector<NativeValue>;

class Native {
 public:
  using Answer = std::function<NativeValue(std::string_view method, const NativeValues& arguments)>;

  void Provide(std::string name, Answer answer) { _answers[std::move(name)] = std::move(answer); }

  /// Calls a method, or reads a field by its name. None when nothing was provided under `name`.
  NativeValue Call(const std::string& name, const std::string& method, const NativeValues& arguments = {});

  /// Like the other `Call`, but returns a T. False, 0 or "" when there is no answer, or one of another type.
  template <class T>
  T Call(const std::string& name, const std::string& method, const NativeValues& arguments = {}) {
    return As<T>(Call(name, method, arguments));
  }
  template <class T>
  static T As(const NativeValue& value) {
    constexpr bool isNumber = std::integral<T> && !std::same_as<T, bool>;
    using Kind = std::conditional_t<isNumber, std::int64_t, T>;
    const Kind* answer = std::get_if<Kind>(&value);
    return answer ? static_cast<T>(*answer) : T();
  }

 private:
  ServiceStubs& _stubs = Bound();
  std::map<std::string, Answer> _answers;
};

}  // namespace engine
