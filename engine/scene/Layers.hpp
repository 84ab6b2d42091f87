// Layers sort objects for physics and cameras. `data/layers.json` names them; an object has one.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/base/Fields.hpp"

namespace engine {

/// A set of layers. In authored files it is a list of names.
struct LayerMask {
  std::uint32_t bits = 0;

  LayerMask() = default;
  explicit constexpr LayerMask(std::uint32_t bits) : bits(bits) {}
  /// Unknown names add nothing, so a mask of unknown names misses everything.
  LayerMask(std::initializer_list<std::string_view> names);
  bool Has(int layer) const { return bits >> layer & 1; }

  static constexpr LayerMask All() { return LayerMask(~0u); }
  static constexpr LayerMask Default() { return LayerMask(~(1u << 2)); }  // all but "Ignore Raycast"
};
void ReadValue(JsonReader& reader, LayerMask& mask);
void WriteValue(JsonWriter& writer, LayerMask& mask);

int LayerNumber(std::string_view name);  // -1 for an unknown name
const std::string& LayerName(int layer);

}  // namespace engine
