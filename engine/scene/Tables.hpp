// Long lists of records are written as tables, one row a line with tabs between the cells.
#pragma once

#include "engine/base/Json.hpp"

namespace engine {

/// Puts the rows of `data/tables/items.tsv` where { "table": "items" } stands.
void FillTables(Json& json, const std::string& file, const TellMistake& tell);
/// The table that a place of the filled text comes from, with its row by the first cell; none for what stands
/// in the text itself.
std::optional<Reader::Data::Author> FindRow(const Json& written, const Json& filled,
                                            const std::string& place);

}  // namespace engine
