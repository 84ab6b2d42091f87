// What happened in a run, for whoever looks for a fault afterwards.
#pragma once

#include "engine/storage/Files.hpp"

namespace engine {

/// From now on the file has what the log says and, should the program fall, where. The last run's stays
/// beside it.
void KeepLog(const Path& path);

}  // namespace engine
