/*
 * Keeps a diary on standard output by comparing the game with what was seen at the last look. Look
 * gathers level, place, buildings, workshops, carried things and quests, and hands what differs to
 * News, which first accounts for a long quiet stretch and then begins a new one. AddTime feeds the
 * sums from which that account and the summary in Close are told.
 */
#include "tests/play/Logbook.hpp"

#include <algorithm>
#include <cstdio>
#include <vector>

#include "engine/base/Clock.hpp"
#include "tests/play/Household.hpp"
#include "tests/play/Surroundings.hpp"

namespace evening {
namespace {

/// The most first, without what is hardly worth telling.
template <class Number>
std::string Tell(const std::map<std::string, Number>& numbers, double least, const char* format) {
  // The number comes first in the pair so that the sort goes by it; names decide only between
  // equal numbers.
  std::vector<std::pair<Number, std::string>> sorted;
  for (const auto& [name, number] : numbers)
    if (number >= least) sorted.emplace_back(number, name);
  std::ranges::sort(sorted, std::greater());
  std::string text;
  for (const auto& [number, name] : sorted) {
    char figure[32];
    std::snprintf(figure, sizeof figure, format, double(number));
    text += (text.empty() ? "" : ", ") + name + figure;
  }
  return text;
}

std::set<std::string> Workshops() {
  std::set<std::string> workshops;
  // Stations at level 0 are left out, and GetLevel 1 is told as "level 2". As the level is part of
  // the text, an upgrade counts as a new name in NoteNew.
  for (const auto& station : The<game::stations::StationManager>().GetAllStations())
    if (station->GetLevel() > 0)
      workshops.insert(station->Name() + " level " + std::to_string(station->GetLevel() + 1));
  return workshops;
}

std::map<std::string, int> Belongings() {
  std::map<std::string, int> things = Stored();
  for (const auto& [thing, number] : Carried()) things[thing] += number;
  return things;
}

}  // namespace

Logbook::Logbook(bool isTalkative) : _start(engine::clock::Real()), _isTalkative(isTalkative) {}

double Logbook::Minutes() const { return (engine::clock::Real() - _start) / 60; }

void Logbook::Note(const std::string& what) {
  std::printf("%6.1f  %s\n", Minutes(), what.c_str());
  std::fflush(stdout);
}

void Logbook::AddTime(const std::string& errand, const std::string& aim, double seconds) {
  if (_isTalkative && std::exchange(_errand, errand) != errand) Note("          . " + errand);
  // "hook plank" gives "hook"; an errand without a space is taken whole, since substr stops at the
  // end.
  const std::string kind = errand.substr(0, errand.find(' '));
  _times[kind] += seconds / 60;
  _since[errand] += seconds / 60;
  if (kind == "hook") _waits[aim.empty() ? "something to do" : aim] += seconds / 60;
}

void Logbook::News(const std::string& what) {
  // This comes first because the quiet stretch ended before this news, and has to stand above it.
  NoteLongest();
  Note(what);
}

/// What the time went into when there was nothing new for long.
void Logbook::NoteLongest() {
  constexpr double kLong = 5;
  if (const double minutes = Minutes() - _last; minutes > kLong)
    Note("--- nothing new for " + std::to_string(int(minutes)) + " min: " + Tell(_since, 0.3, " %.1f"));
  // The stretch starts anew even when it was too short to tell, so several news in one look give
  // one account at most.
  _last = Minutes();
  _since.clear();
}

void Logbook::NoteNew(const std::string& kind, const Names& now, Names* known) {
  // Known names are never removed, so a thing that was lost and found again is no news.
  for (const std::string& each : now)
    if (known->insert(each).second) News(kind + " " + each);
}

void Logbook::Look() {
  if (!IsAtSea()) return;
  const int level = Level();
  // The first look finds _level at 0 and only remembers the level.
  if (level > _level && _level > 0) News("LEVEL " + std::to_string(level));
  _level = level;
  const std::string place = Place();
  if (std::exchange(_place, place) != place) News("at " + place);
  NoteNew("built", Built(), &_built);
  NoteNew("has", Workshops(), &_workshops);
  Names owned;
  for (const auto& [thing, number] : Carried()) owned.insert(thing);
  NoteNew("first", owned, &_owned);
  const Names quests = RunningQuests();
  // A quest that was running at the last look and is missing now counts as done, once, thanks to
  // _ended.
  for (const std::string& quest : _quests)
    if (!quests.contains(quest) && _ended.insert(quest).second) News("done " + quest);
  _quests = quests;
}

void Logbook::Close() {
  NoteLongest();
  std::printf("hooked for: %s\n", Tell(_waits, 0.2, " %.1f min").c_str());
  std::printf("did: %s\n", Tell(_times, 0.2, " %.1f min").c_str());
  if (IsAtSea()) std::printf("too much of: %s\n", Tell(Belongings(), 20, " %.0f").c_str());
  if (IsAtSea()) std::printf("has: %s\n", Tell(Belongings(), 1, " %.0f").c_str());
}

}  // namespace evening
