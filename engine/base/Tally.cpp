#include "engine/base/Tally.hpp"

namespace engine {
namespace {

auto& Kinds() {
  static auto& kinds = *new std::map<std::string, std::function<Counts()>>;
  return kinds;
}

}  // namespace

Tally::Tally(std::string kind, std::function<Counts()> count) {
  Kinds().emplace(std::move(kind), std::move(count));
}

std::map<std::string, Counts> Tally::All() {
  std::map<std::string, Counts> all;
  for (const auto& [kind, count] : Kinds()) all.emplace(kind, count());
  return all;
}

}  // namespace engine
