#include "engine/app/Memory.hpp"

#include <unistd.h>

#include <fstream>

namespace engine {

int HeldMegabytes() {
  std::ifstream counts("/proc/self/statm");
  long whole = 0, held = 0;  // pages
  counts >> whole >> held;
  return static_cast<int>(held * sysconf(_SC_PAGESIZE) / 1'000'000);
}

}  // namespace engine
