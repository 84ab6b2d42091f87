#include "engine/graphics/Material.hpp"

#include "engine/base/Log.hpp"
#include "engine/scene/Authored.hpp"

namespace engine {
namespace {

/// Properties stand beside the look under their own names: { "Look": "Glow", "_Color": "#ffcc66" }
void ReadProperties(const Json& json, const std::string& file, Material& material) {
  JsonReader reader(StrictData(json, file));
  for (const auto& [name, value] : json.items()) {
    if (name == "Look") {
      reader("Look", material.Look);
    } else if (value.is_number()) {
      reader(name.c_str(), material.Numbers[name]);
    } else if (value.is_array()) {
      reader(name.c_str(), material.Offsets[name]);
    } else if (value.is_string() && value.get<std::string>().starts_with('#')) {
      reader(name.c_str(), material.Colors[name]);
    } else {
      reader(name.c_str(), material.Pictures[name]);
    }
  }
}

MaterialRef LoadMaterial(const std::string& name) {
  const auto material = std::make_shared<Material>();
  material->Name = name;
  if (name.empty()) return material;
  const std::string file = "resources/Materials/" + name + ".json";
  if (const auto json = ReadAuthored(file))
    ReadProperties(*json, file, *material);
  else
    LogError("There is no material \"" + name + "\"");
  return material;
}

}  // namespace

Color Material::GetColor(const std::string& name) const {
  const auto color = Colors.find(name);
  return color == Colors.end() ? Color() : color->second;
}

const Sprite* Material::Picture() const {
  const auto picture = Pictures.find("_MainTex");
  return picture == Pictures.end() ? nullptr : picture->second.get();
}

bool Material::IsPlain() const { return Look == Look::Lit && !Picture() && GetColor().a >= 1; }

float Material::GetNumber(const std::string& name, float usual) const {
  const auto number = Numbers.find(name);
  return number == Numbers.end() ? usual : number->second;
}

MaterialRef FindMaterial(const std::string& name) {
  static auto& materials = *new std::map<std::string, MaterialRef>;
  MaterialRef& material = materials[name];
  if (!material) material = LoadMaterial(name);
  return material;
}

void ReadValue(JsonReader& reader, MaterialRef& material) {
  std::string name;
  reader.Take(name);
  material = reader.IsNone() ? nullptr : FindMaterial(name);
}

void WriteValue(JsonWriter& writer, MaterialRef& material) {
  writer.Put(material ? material->Name : std::string());
}

}  // namespace engine
