// Where the services keep their data. All rows but those of tournaments have a checksum, and a row that was
// damaged on the disk is deleted. Otherwise a damaged password would shut the player out for good.
#pragma once

#include <functional>

#include "engine/storage/Database.hpp"

namespace server {

/// Opens the file. Without one, or when it can't be used, the data lies in memory.
engine::Database OpenTables(const engine::Path& file);

/// `change` writes to one row and returns its number. The change reaches the disk together with the row's new
/// checksum, or not at all.
void WriteRow(engine::Database& database, const char* table, const std::function<std::int64_t()>& change);

}  // namespace server
