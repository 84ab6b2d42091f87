// Pictures in memory, and the sprites that the interface and the scene show.
#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Color.hpp"

namespace engine {

/// An RGBA picture. Rows run from the bottom up.
struct Bitmap {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;

  bool IsEmpty() const { return pixels.empty(); }
  std::uint8_t* At(int x, int y) { return &pixels[4 * (static_cast<size_t>(y) * width + x)]; }

  /// Empty when the bytes are no PNG or JPEG, or when a side has more than `largest` pixels.
  static Bitmap Decode(const std::string& bytes, unsigned largest = 8192);
  std::string Png() const;
  std::string Jpeg(int quality = 95) const;
};

class Texture;

/// A named part of a texture, or a whole one.
struct Sprite {
  std::string name;
  std::shared_ptr<Texture> texture;
  glm::vec2 from{0}, to{1};  // texture coordinates of the lower left and upper right corner
  glm::vec2 size{0};         // in pixels
  glm::vec4 border{0};       // left, bottom, right, top in pixels: what doesn't stretch
};
using SpriteRef = std::shared_ptr<const Sprite>;  // in authored files the sprite's name
void ReadValue(JsonReader& reader, SpriteRef& sprite);
void WriteValue(JsonWriter& writer, SpriteRef& sprite);

/// Null for an unknown name.
SpriteRef FindSprite(const std::string& name);
/// The sprite to show in place of one that is missing.
SpriteRef MissingSprite();
/// A sprite that shows the whole picture, with a texture of its own.
SpriteRef MakeSprite(std::string name, const Bitmap& picture);

}  // namespace engine
