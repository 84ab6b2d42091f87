// Many pictures side by side in one, with a list of where each lies.
#pragma once

#include "engine/graphics/Sheets.hpp"
#include "engine/storage/Files.hpp"

struct Drawn {
  std::vector<std::string> names;
  engine::Picture picture{};
  std::vector<float> border{};
};

using Places = std::vector<engine::SpritePlace>;

/// Writes the sheet as FOLDER/NAME.png and adds the places of what is on it.
bool WriteSheet(const engine::Path& folder, const std::string& name, std::vector<Drawn> drawn,
                Places& places);
/// Sorted by name. Two of one name are a runtime_error.
bool WriteList(const engine::Path& file, Places places);
