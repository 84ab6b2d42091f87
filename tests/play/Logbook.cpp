#include "tests/play/Logbook.hpp"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <vector>

#include "engine/base/Clock.hpp"
#include "tests/play/Surroundings.hpp"

namespace evening {

Logbook::Logbook() : _start(engine::clock::Real()) {}

double Logbook::Minutes() const { return (engine::clock::Real() - _start) / 60; }

void Logbook::Note(const std::string& what) {
  std::printf("%6.1f  %s\n", Minutes(), what.c_str());
  std::fflush(stdout);
}

void Logbook::Doing(const std::string& errand) {
  if (std::getenv("EVENING_TRACE") && std::exchange(_errand, errand) != errand) Note("          . " + errand);
}

void Logbook::NoteNew(const std::string& kind, const std::set<std::string>& now,
                      std::set<std::string>& known) {
  for (const std::string& each : now)
    if (known.insert(each).second) Note(kind + " " + each);
}

void Logbook::Look() {
  if (!IsAtSea()) return;
  const int level = Level();
  if (level > _level && _level > 0) Note("LEVEL " + std::to_string(level));
  _level = level;
  const std::string place = Place();
  if (std::exchange(_place, place) != place) Note("at " + place);
  NoteNew("built", Built(), _built);
  const std::set<std::string> quests = RunningQuests();
  for (const std::string& quest : _quests)
    if (!quests.contains(quest) && _ended.insert(quest).second) Note("done " + quest);
  _quests = quests;
}

void Logbook::Close() const {
  std::vector<std::pair<double, std::string>> waits;
  for (const auto& [thing, seconds] : _waits) waits.emplace_back(seconds / 60, thing);
  std::ranges::sort(waits, std::greater());
  std::printf("waited for");
  for (const auto& [minutes, thing] : waits)
    if (minutes > 0.2) std::printf(" %s %.1f min,", thing.c_str(), minutes);
  std::printf("\nhas");
  if (IsAtSea())
    for (const auto& [thing, number] : Carried()) std::printf(" %s %d,", thing.c_str(), number);
  std::printf("\n");
}

}  // namespace evening
