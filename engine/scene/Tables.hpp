// Long lists of records are written as tables, one row a line with tabs between the cells.
#pragma once

#include "engine/base/Json.hpp"

namespace engine {

/// Puts the rows of `data/tables/items.tsv` where { "table": "items" } stands.
void FillTables(Json& json, const std::string& file, const TellMistake& tell);
/// The table, and in it the row, that the value at `place` comes from. The row is named by its first cell.
/// None when the value stands in the file itself.
std::optional<JsonReader::Data::Author> FindRow(const Json& written, const Json& filled,
                                                const std::string& place);

}  // namespace engine
