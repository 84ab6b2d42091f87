// The colours of skins and tinted icons.
#pragma once

#include "engine/base/Color.hpp"

namespace game::ui {

enum class ColorType { Blue, Red, DarkBlue, Green, Yellow, White, Black, Invisible };
NAMES(ColorType, Blue, Red, DarkBlue, Green, Yellow, White, Black, Invisible)

constexpr engine::Color kGold{1, 196 / 255.f, 77 / 255.f};  // of dublons, whose icon is white

inline engine::Color ToColor(ColorType type) {
  switch (type) {
    case ColorType::Blue:
      return engine::Color::FromBytes(22, 119, 201);
    case ColorType::Red:
      return engine::Color::FromBytes(127, 0, 0);
    case ColorType::DarkBlue:
      return engine::Color::FromBytes(11, 31, 119);
    case ColorType::Green:
      return engine::Color::FromBytes(9, 93, 23);
    case ColorType::Yellow:
      return engine::Color::FromBytes(156, 117, 2);
    case ColorType::White:
      return engine::Color::FromBytes(218, 218, 218);
    case ColorType::Black:
      return engine::Color::FromBytes(6, 6, 8);
    case ColorType::Invisible:
      break;
  }
  return {0, 0, 0, 0};
}

}  // namespace game::ui
