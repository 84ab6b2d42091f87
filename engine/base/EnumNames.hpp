// Enumerators by name, for stored keys, texts and authored files:
//   enum class DayState { Day, Night };
//   NAMES(DayState, Day, Night)
#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <utility>

#define FIELDS_EACH(macro, ...) __VA_OPT__(FIELDS_EXPAND(FIELDS_NEXT(macro, __VA_ARGS__)))
#define FIELDS_NEXT(macro, first, ...) macro(first) __VA_OPT__(FIELDS_AGAIN FIELDS_PARENS(macro, __VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_NEXT
#define FIELDS_PARENS ()
#define FIELDS_EXPAND(...) FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(__VA_ARGS__))))
#define FIELDS_EXPAND3(...) FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(__VA_ARGS__))))
#define FIELDS_EXPAND2(...) FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(__VA_ARGS__))))
#define FIELDS_EXPAND1(...) __VA_ARGS__

#define NAMES(Type, ...)                                                                                     \
  [[maybe_unused]] constexpr auto EnumeratorsOf(Type) {                                                      \
    using Enumeration = Type;                                                                                \
    return std::to_array<std::pair<Enumeration, std::string_view>>({FIELDS_EACH(NAMES_ENTRY, __VA_ARGS__)}); \
  }
#define NAMES_ENTRY(name) {Enumeration::name, #name},

namespace engine {

template <class T>
concept HasNames = requires(T value) {
  EnumeratorsOf(value);
};

/// The enumerator's name as it stands in the code, "" when it has none.
template <HasNames T>
constexpr std::string_view NameOf(T value) {
  for (const auto& [enumerator, name] : EnumeratorsOf(value))
    if (enumerator == value) return name;
  return "";
}

/// The enumerator of exactly this name, case included.
template <HasNames T>
constexpr std::optional<T> FromName(std::string_view name) {
  for (const auto& [enumerator, known] : EnumeratorsOf(T{}))
    if (known == name) return enumerator;
  return std::nullopt;
}

}  // namespace engine
