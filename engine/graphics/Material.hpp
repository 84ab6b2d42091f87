// How a surface looks. Materials are shared by name: changing one changes all models that use it.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/graphics/Bitmap.hpp"

namespace engine {

enum class Look {
  Lit,          // sun, ambient light and fog on flat faces
  Unlit,        // its colours as they are
  Transparent,  // lit, and blended with what lies behind by its alpha
  Glow,         // unlit, added to what lies behind
  SeenThrough,  // drawn over everything that stands before it
  Outline,      // the surface with a rim of "_OutlineColor", "_Outline" wide
  Rim,          // only the rim of an Outline
  Water,
};
NAMES(Look, Lit, Unlit, Transparent, Glow, SeenThrough, Outline, Rim, Water)

class Material {
 public:
  std::string Name;
  engine::Look Look = engine::Look::Lit;
  std::map<std::string, Color> Colors;        // such as "_Color", which tints everything
  std::map<std::string, float> Numbers;       // such as "_Outline"
  std::map<std::string, SpriteRef> Pictures;  // such as "_MainTex"
  std::map<std::string, glm::vec2> Offsets;   // of a texture, in parts of its size

  Color GetColor(const std::string& name = "_Color") const;  // white when unset
  float GetNumber(const std::string& name, float usual = 0) const;
  void SetColor(const Color& color) { Colors["_Color"] = color; }
  const Sprite* Picture() const;  // "_MainTex", or null
  /// Whether the surface is lit and opaque, and has no texture, as with most materials.
  bool IsPlain() const;
};
using MaterialRef = std::shared_ptr<Material>;  // in authored files the material's name
void ReadValue(JsonReader& reader, MaterialRef& material);
void WriteValue(JsonWriter& writer, MaterialRef& material);

/// The shared material of `data/resources/Materials/<name>.json`:
///   { "Look": "Outline", "_Color": "#ffcc66", "_Outline": 0.02 }
/// Without such a file, a plain white material and an error in the log. For "", just the white material.
MaterialRef FindMaterial(const std::string& name);

}  // namespace engine
