// Counts what the running program keeps, to find what grows in a long game. Code that keeps things for long
// adds a count:
//   const Tally kTweens("tweens", [] { return Counts{{"", Running().size()}}; });
// The scripts' reports `held` and `grown` show the counts.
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
