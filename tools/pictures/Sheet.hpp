// Writes sheets of pictures, and a list that tells where each picture lies. White pictures share a sheet, and
// each of the others has its own.
#pragma once

#include "engine/graphics/Sheets.hpp"
#include "engine/storage/Files.hpp"

struct Drawn {
  std::vector<std::string> names;
  engine::Bitmap picture{};
  std::vector<float> border{};
};

using Places = std::vector<engine::SpritePlace>;

/// Writes the sheet that all white pictures share, and adds their places.
bool WriteWhite(const engine::Path& folder, std::vector<Drawn> drawn, Places& places);
/// Writes each picture to a sheet of its own.
bool WriteColored(const engine::Path& folder, const std::vector<Drawn>& drawn, Places& places);
/// Writes the list, sorted by name. Throws when two sprites have the same name.
bool WriteList(const engine::Path& file, Places places);
