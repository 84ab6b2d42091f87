// Long lists of records are written as tables, one row a line with tabs between the cells.
#pragma once

#include "engine/base/Json.hpp"

namespace engine {

/// Puts the rows of `data/tables/items.tsv` where { "table": "items" } stands.
void FillTables(Json& json, const std::string& file, const TellMistake& tell);

}  // namespace engine
