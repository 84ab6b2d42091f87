#include "game/core/ColorUtils.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Lasting.hpp"
#include "engine/base/Random.hpp"

namespace game::core {
namespace {

engine::Lasting<float> lastHue{0};

}  // namespace

void ColorUtils::SetPixels(std::span<Color32> pixels, Color32 color) {
  std::fill(pixels.begin(), pixels.end(), color);
}

glm::vec3 ColorUtils::RGBToHSV(const engine::Color& color) {
  const auto [r, g, b, a] = color;
  const float value = std::max({r, g, b}), range = value - std::min({r, g, b});
  if (value == 0 || range == 0) return {0, 0, value};
  float hue = value == r ? (g - b) / range : value == g ? 2 + (b - r) / range : 4 + (r - g) / range;
  hue /= 6;
  return {hue < 0 ? hue + 1 : hue, range / value, value};
}

Color32 ColorUtils::HsvToRgb(float hue, float saturation, float value) {
  const int sector = static_cast<int>(hue * 6);
  const float part = hue * 6 - static_cast<float>(sector);
  const float low = (1 - saturation) * value, falling = (1 - part * saturation) * value;
  const float rising = (1 - (1 - part) * saturation) * value;
  const auto bytes = [](float r, float g, float b) {
    return Color32{static_cast<std::uint8_t>(r * 255), static_cast<std::uint8_t>(g * 255),
                   static_cast<std::uint8_t>(b * 255), 255};
  };
  switch (sector) {
    case 0:
    case 6:
      return bytes(value, rising, low);
    case 1:
      return bytes(falling, value, low);
    case 2:
      return bytes(low, value, rising);
    case 3:
      return bytes(low, falling, value);
    case 4:
      return bytes(rising, low, value);
    case 5:
      return bytes(value, low, falling);
    default:
      return bytes(0, 0, 0);
  }
}

Color32 ColorUtils::GetLightReverseColor(const engine::Color& color) {
  const glm::vec3 hsv = RGBToHSV(color);
  return HsvToRgb(hsv.x, hsv.y, hsv.z + 0.5f > 1 ? hsv.z - 0.5f : hsv.z + 0.5f);
}

std::string ColorUtils::GetHex(Color32 color) {
  return engine::Color::FromBytes(color.r, color.g, color.b).Text().substr(0, 7);
}

Color32 ColorUtils::FromHex(const std::string& color) {
  std::string digits = color;
  std::erase(digits, '#');
  const auto read = engine::Color::FromText("#" + digits.substr(0, 6)).value_or(engine::Color());
  const auto byte = [](float part) { return static_cast<std::uint8_t>(std::lround(part * 255)); };
  return {byte(read.r), byte(read.g), byte(read.b), 255};
}

Color32 ColorUtils::GetRandom() {
  const auto draw = [] { return static_cast<std::uint8_t>(engine::Chance().Int(0, 255)); };
  const std::uint8_t red = draw(), green = draw();
  return {red, green, draw(), 255};
}

Color32 ColorUtils::GetRandomColor() {
  lastHue = std::fmod(*lastHue + engine::Chance().Float(0.2f, 0.8f), 1.f);
  return HsvToRgb(*lastHue, engine::Chance().Float(0.8f, 1), 1);
}

}  // namespace game::core
