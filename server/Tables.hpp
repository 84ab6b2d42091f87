// Where the services keep their data. Each row carries a sum of what it holds, and one in which a letter has
// changed by itself is forgotten: what it told would shut the player out for good.
#pragma once

#include <functional>

#include "engine/storage/Database.hpp"

namespace server {

/// In memory without a file, or when it can't be used.
engine::Database OpenTables(const engine::Path& file);

/// `change` writes to one row and answers its number. It reaches the disk with the row's new sum, or not at
/// all.
void WriteRow(engine::Database& database, const char* table, const std::function<std::int64_t()>& change);

}  // namespace server
