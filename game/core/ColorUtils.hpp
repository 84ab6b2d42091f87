// Colours by hue, and as bytes. Nothing in the game uses them at present.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "engine/base/Color.hpp"

namespace game::core {

struct Color32 {
  std::uint8_t r = 0, g = 0, b = 0, a = 0;
  bool operator==(const Color32&) const = default;
};

struct ColorUtils {
  static void ClearPixels(std::span<Color32> pixels) { SetPixels(pixels, {}); }
  static void SetWhitePixels(std::span<Color32> pixels) { SetPixels(pixels, {255, 255, 255, 255}); }
  static void SetPixels(std::span<Color32> pixels, Color32 color);

  /// Hue, saturation and value, each 0 to 1.
  static glm::vec3 RGBToHSV(const engine::Color& color);
  static Color32 HsvToRgb(float hue, float saturation, float value);
  /// The same hue, dark where the colour is light.
  static Color32 GetLightReverseColor(const engine::Color& color);

  static std::string GetHex(Color32 color);          // "#RRGGBB"
  static Color32 FromHex(const std::string& color);  // opaque white for what is no colour
  static Color32 GetRandom();
  /// Colours that follow each other differ clearly in hue.
  static Color32 GetRandomColor();
};

}  // namespace game::core
