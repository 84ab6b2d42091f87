// What tells one type from another at run time.
#pragma once

#include <string>
#include <typeinfo>

namespace engine {

/// Stands for a class, which may be only declared, so a file that binds a service needs no header of what the
/// service asks for. Types are compared by address.
struct Type {
  const char* signature;

  std::string Name() const;  // "game::items::Storage"
};
template <class T>
inline constexpr const char* SignatureOf() {
  return __PRETTY_FUNCTION__;
}
template <class T>
inline constexpr Type kType{SignatureOf<T>()};

std::string ReadableName(const std::type_info& type);

/// How many steps of inheritance lead from `type` up to `base`. 0 for the same type, -1 when `type` doesn't
/// derive from `base`.
int StepsToBase(const std::type_info& type, const std::type_info& base);

}  // namespace engine
