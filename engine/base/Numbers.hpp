// Rounding and angles, and numbers that are read and written the same way in every locale.
#pragma once

#include <charconv>
#include <cmath>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// The nearest whole number; halves go to the even neighbour: 2.5 to 2, 3.5 to 4.
inline double Round(double value) { return std::nearbyint(value); }

/// The whole text as a number, or none: "12 " and "12a" are no numbers.
template <class T>
std::optional<T> ToNumber(std::string_view text) {
  if (text.starts_with('+')) text.remove_prefix(1);
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

/// The shortest text that reads back equal: "5", "2.5", "0.99".
template <class T>
std::string NumberText(T number) {
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, number).ptr};
}

/// The number with at most so many significant digits: "0.3333", "1.25e+07".
template <class T>
std::string NumberText(T number, int digits) {
  char text[64];
  return {text, std::to_chars(text, text + sizeof text, number, std::chars_format::general, digits).ptr};
}

/// The number that `count` bytes of a file hold, four at most, the highest byte first.
inline std::uint32_t BigEndian(std::string_view bytes, size_t at, int count) {
  std::uint32_t number = 0;
  for (int i = 0; i < count; ++i) number = number << 8 | static_cast<std::uint8_t>(bytes[at + i]);
  return number;
}

/// The same angle from 0 up to 360 degrees.
inline float WrapAngle(float degrees) {
  const float angle = std::fmod(degrees, 360.f);
  return angle < 0 ? (angle + 360.f < 360.f ? angle + 360.f : 0.f) : angle;
}

}  // namespace engine
