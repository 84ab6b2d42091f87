#include "tools/pictures/Drawings.hpp"

#include <map>
#include <regex>
#include <sstream>
#include <stdexcept>

#include "engine/scene/Authored.hpp"
#include "engine/storage/Files.hpp"

namespace {

constexpr int kIcon = 128, kIconDrawn = 512;  // pixels a side, and units a side in the drawing of an icon

std::string ReadDrawing(const engine::Path& name) {
  const auto svg = engine::files::Read(engine::files::Authored(name));
  if (!svg) throw std::runtime_error("there is no data/" + name.string());
  return *svg;
}

std::string IconOf(const std::string& name) { return ReadDrawing("icons/" + name + ".svg"); }

engine::Bitmap Draw(const std::string& svg, int side = 0) {
  static const std::regex kUnknown(
      R"re(<(filter|mask|text|use)\b|Gradient [^>]*(x|y|r)[12]?="(0?\.\d+|1)")re");
  if (std::smatch found; std::regex_search(svg, found, kUnknown))
    throw std::runtime_error("drawings can't have " + found.str() + ", and gradients tell places in \"%\"");
  engine::Bitmap picture = engine::RasterizeSvg(svg, side);
  if (picture.IsEmpty()) throw std::runtime_error("this is no drawing: " + svg.substr(0, 200));
  return picture;
}

std::string Attribute(const std::string& svg, const std::string& name) {
  const size_t at = svg.find(" " + name + "=\"");
  if (at == std::string::npos) return "";
  const size_t from = at + name.size() + 3;
  return svg.substr(from, svg.find('"', from) - from);
}

std::vector<float> Numbers(const std::string& text) {
  std::istringstream words(text);
  return {std::istream_iterator<float>(words), {}};
}

/// Puts an icon on a drawing, in the colour and the place that the drawing gives to icons.
std::string PutOn(const std::string& drawing, const std::string& icon) {
  const std::vector<float> room = Numbers(Attribute(drawing, "data-icon"));
  if (room.size() != 3)
    throw std::runtime_error("a drawing has no room for icons: " + drawing.substr(0, 200));
  std::ostringstream placed;
  placed << drawing.substr(0, drawing.rfind("</svg>")) << "<g fill=\"" << Attribute(drawing, "color")
         << "\" transform=\"translate(" << room[0] << ' ' << room[1] << ") scale(" << room[2] / kIconDrawn
         << ")\"><path d=\"" << Attribute(icon, "d") << "\"/></g></svg>";
  return placed.str();
}

}  // namespace

std::vector<Drawn> DrawSprites() {
  std::vector<Drawn> sprites;
  for (const std::string& file : engine::files::AuthoredIn("sprites")) {
    const std::string svg = ReadDrawing("sprites/" + file);
    sprites.push_back({{engine::Path(file).stem()}, Draw(svg), Numbers(Attribute(svg, "data-border"))});
  }

  const auto json = engine::ReadAuthored("icons.json", engine::RaiseMistake);
  std::map<std::string, std::vector<std::string>> names;
  for (const std::string& file : engine::files::AuthoredIn("icons"))
    if (file.ends_with(".svg")) names[engine::Path(file).stem()].push_back(engine::Path(file).stem());
  for (const auto& [name, icon] : json->at("named").items())
    if (icon != name) names[icon].push_back(name);
  for (const auto& [icon, called] : names) sprites.push_back({called, Draw(IconOf(icon), kIcon)});

  for (const auto& [drawing, icons] : json->at("on").items())
    for (const auto& [name, icon] : icons.items())
      sprites.push_back({{name}, Draw(PutOn(ReadDrawing("sprites/" + drawing + ".svg"), IconOf(icon)))});
  return sprites;
}

std::vector<Drawn> DrawWindowPictures() {
  std::vector<Drawn> pictures;
  for (const std::string& file : engine::files::AuthoredIn("sprites/windows"))
    pictures.push_back({{engine::Path(file).stem()}, Draw(ReadDrawing("sprites/windows/" + file))});
  return pictures;
}

engine::Bitmap DrawWindowIcon() { return Draw(ReadDrawing("icon.svg")); }
