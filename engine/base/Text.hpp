// Texts are UTF-8. Letters change case by rules that know every language of the game.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

std::string Upper(const std::string& text);
std::string Lower(const std::string& text);
/// Every word begins with a capital.
std::string Title(const std::string& text);

inline bool Contains(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

std::u32string CodePoints(std::string_view text);  // bad bytes become U+FFFD
std::string FromCodePoints(std::u32string_view points);
bool IsLetter(char32_t point);
bool IsDigit(char32_t point);
bool IsSpace(char32_t point);  // the no-break space too

/// Thrown for a placeholder without a value, a brace without its other half, or an unknown number form.
struct FormatError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct FormatValue : std::variant<std::string, std::int64_t, double> {
  FormatValue(std::string text) : variant(std::move(text)) {}
  FormatValue(const char* text) : variant(std::string(text)) {}
  template <class T>
  requires std::is_arithmetic_v<T> FormatValue(T number) : variant(Number(number)) {}

 private:
  template <class T>
  static variant Number(T number) {
    if constexpr (std::is_integral_v<T>)
      return static_cast<std::int64_t>(number);
    else
      return static_cast<double>(number);
  }
};

/// Fills "{0}", "{0:D2}" (two digits at least, a minus sign before them) and "{0:00}". "{{" is a brace.
std::string FormatValues(std::string_view text, const std::vector<FormatValue>& values);
template <class... Values>
std::string Format(std::string_view text, const Values&... values) {
  return FormatValues(text, {FormatValue(values)...});
}

}  // namespace engine
