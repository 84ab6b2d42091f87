// Pictures side by side in one or each by itself, with a list of where they lie.
#pragma once

#include "engine/graphics/Sheets.hpp"
#include "engine/storage/Files.hpp"

struct Drawn {
  std::vector<std::string> names;
  engine::Picture picture{};
  std::vector<float> border{};
};

using Places = std::vector<engine::SpritePlace>;

/// Writes the sheet that all white ones share, and adds their places.
bool WriteWhite(const engine::Path& folder, std::vector<Drawn> drawn, Places& places);
/// Writes each to a sheet of its own.
bool WriteColored(const engine::Path& folder, const std::vector<Drawn>& drawn, Places& places);
/// Sorted by name. Two of one name are a runtime_error.
bool WriteList(const engine::Path& file, Places places);
