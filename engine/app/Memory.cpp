#include "engine/app/Memory.hpp"

#include <malloc.h>
#include <unistd.h>

#include <fstream>

#include "engine/app/Script.hpp"
#include "engine/base/Tally.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/storage/SettingsStore.hpp"

namespace engine {
namespace {

const Tally kMemory("kilobytes in use", [] { return Counts{{"", mallinfo2().uordblks / 1000}}; });

const Tally kSaved("saved bytes", [] {
  Counts counts;
  if (const auto* const settings = Scenes::RunServices().Try<SettingsStore>())
    for (const std::string& key : settings->Keys()) counts[key] += key.size() + settings->GetText(key).size();
  return counts;
});

const script::Report kHeld("held", [] {
  std::string text = "megabytes " + std::to_string(HeldMegabytes());
  for (const auto& [kind, counts] : Tally::All()) {
    std::int64_t sum = 0;
    for (const auto& [name, count] : counts) sum += count;
    text += ", " + kind + ' ' + std::to_string(sum);
  }
  return text;
});

/// Tells the counts that have grown since this report was last asked for.
const script::Report kGrown("grown", [] {
  static std::map<std::string, Counts> before;
  std::string text;
  auto now = Tally::All();
  for (const auto& [kind, counts] : now)
    for (const auto& [name, count] : counts)
      if (const auto was = before[kind][name]; count > was)
        text += kind + ' ' + name + ": " + std::to_string(was) + " -> " + std::to_string(count) + '\n';
  before = std::move(now);
  return text;
});

}  // namespace

int HeldMegabytes() {
  std::ifstream counts("/proc/self/statm");
  long whole = 0, held = 0;  // pages
  counts >> whole >> held;
  return static_cast<int>(held * sysconf(_SC_PAGESIZE) / 1'000'000);
}

}  // namespace engine
