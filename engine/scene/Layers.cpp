#include "engine/scene/Layers.hpp"

#include <array>

#include "engine/base/Log.hpp"
#include "engine/scene/Authored.hpp"

namespace engine {
namespace {

constexpr int kLayers = 32;

const std::array<std::string, kLayers>& Names() {
  static const auto names = [] {
    std::array<std::string, kLayers> read;
    const Json json = ReadAuthored("layers.json").value_or(Json::object());
    if (json.empty()) LogError("no layers in layers.json");
    for (const auto& [name, number] : json.items()) {
      const size_t layer = number.is_number_unsigned() ? number.get<size_t>() : kLayers;
      if (layer < kLayers && read[layer].empty())
        read[layer] = name;
      else
        LogError("layers.json: " + name + ": expected a free number below 32, found " + number.dump());
    }
    return read;
  }();
  return names;
}

}  // namespace

int LayerNumber(std::string_view name) {
  for (int layer = 0; layer < kLayers; ++layer)
    if (!name.empty() && Names()[layer] == name) return layer;
  return -1;
}

const std::string& LayerName(int layer) {
  static const std::string none;
  return layer >= 0 && layer < kLayers ? Names()[layer] : none;
}

LayerMask::LayerMask(std::initializer_list<std::string_view> names) {
  for (const std::string_view name : names)
    if (const int layer = LayerNumber(name); layer >= 0) bits |= 1u << layer;
}

void ReadValue(JsonReader& reader, LayerMask& mask) {
  if (reader.IsNone()) return;
  if (!reader.IsList()) {
    std::int64_t bits = mask.bits;
    reader.Take(bits);
    mask.bits = static_cast<std::uint32_t>(bits);
    return;
  }
  mask.bits = 0;
  for (size_t index = 0; index < reader.Size(); ++index) {
    reader.Enter(index);
    std::string name;
    reader.Take(name);
    if (LayerNumber(name) < 0) reader.Complain("the name of a layer");
    mask.bits |= LayerMask({name}).bits;
    reader.Leave();
  }
}

void WriteValue(JsonWriter& writer, LayerMask& mask) { writer.Put(static_cast<std::int64_t>(mask.bits)); }

}  // namespace engine
