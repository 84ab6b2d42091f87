// Colours, curves of numbers and gradients of colours. Files can hold all three.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"

namespace engine {

/// Written in authored files as "#RRGGBB", "#RRGGBBAA" or a name such as "red".
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  static Color FromBytes(int red, int green, int blue, int alpha = 255) {
    return {red / 255.f, green / 255.f, blue / 255.f, alpha / 255.f};
  }
  /// "#RRGGBB", "#RRGGBBAA" or one of the names that texts use, such as "red"; none for anything else.
  static std::optional<Color> FromText(std::string_view text);
  std::string Text() const;  // "#RRGGBBAA"

  bool operator==(const Color&) const = default;
  glm::vec4 Vector() const { return {r, g, b, a}; }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  Color operator*(const Color& other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
};
Color Mix(const Color& from, const Color& to, float part);
void ReadValue(JsonReader& reader, Color& color);
void WriteValue(JsonWriter& writer, Color& color);  // {"r", "g", "b", "a"}

/// A number that changes from key to key, straight or smoothly. Before the first and after the last key it
/// stays the same.
struct Curve {
  struct Key {
    float Time = 0, Value = 0;
    FIELDS(Key, Time, Value)
  };
  std::vector<Key> Keys;
  bool Smooth = false;

  float At(float time) const;  // 0 without keys
  FIELDS(Curve, Keys, Smooth)
};

/// Colours mixed between keys in order of time.
struct Gradient {
  struct Key {
    float Time = 0;
    Color Value;
    FIELDS(Key, Time, Value)
  };
  std::vector<Key> Keys;

  Color At(float time) const;  // white without keys
  FIELDS(Gradient, Keys)
};

}  // namespace engine
