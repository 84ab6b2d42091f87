// How cells and storages lie in a save. The names are short because there are hundreds of cells.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"

namespace game::core {

struct CellData {
  std::string U;   // the item
  int Q = 0;       // how many
  int D = 0;       // their durability
  bool B = false;  // the cell is blocked
  FIELDS(CellData, U, Q, D, B)
};

struct StorageJson {
  std::string U;  // the storage
  std::vector<CellData> C;
  FIELDS(StorageJson, U, C)
};

}  // namespace game::core
