// The sprites that the build draws: white ones share a picture ("sheet"), each coloured one has its own.
#pragma once

#include "engine/base/Fields.hpp"
#include "engine/graphics/Bitmap.hpp"
#include "engine/storage/Files.hpp"

namespace engine {

constexpr char kWhiteSheet[] = "white";

/// The file of a sheet, for `files::Made`.
inline Path SheetFile(const std::string& sheet) { return Path("sheets") / (sheet + ".png"); }

/// Where a sprite lies on its sheet, in pixels from the upper left.
struct SpritePlace {
  std::string name, sheet;
  int x = 0, y = 0, width = 0, height = 0;
  std::vector<float> border;  // left, bottom, right, top; often empty
  FIELDS(SpritePlace, name, sheet, x, y, width, height, border)
};

/// The picture of an SVG drawing, in its own size or as a square with this `side`. Filters are left out, and
/// gradients have to give their positions in "%". Empty when `svg` is no such drawing.
Bitmap RasterizeSvg(const std::string& svg, int side = 0);

}  // namespace engine
