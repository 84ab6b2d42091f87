// What the running program holds, to find what grows in a long game. Whoever keeps things for long counts them:
//   const Tally kTweens("tweens", [] { return Counts{{"", Running().size()}}; });
// The scripts' reports `held` and `grown` show it.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>

namespace engine {

using Counts = std::map<std::string, std::int64_t>;  // by name

class Tally {
 public:
  Tally(std::string kind, std::function<Counts()> count);

  static std::map<std::string, Counts> All();  // by kind
};

}  // namespace engine
