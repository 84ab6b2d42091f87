// The log of a run as a file, in which faults can be found afterwards.
#pragma once

#include "engine/storage/Files.hpp"

namespace engine {

/// From now on the log is also written to this file, with the call stack if the program crashes. The file of
/// the last run is kept beside it.
void KeepLog(const Path& path);

}  // namespace engine
