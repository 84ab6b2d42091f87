#include "commands/autoplayer/Logbook.hpp"

#include <algorithm>
#include <cstdio>
#include <vector>

#include "commands/autoplayer/Queries.hpp"
#include "commands/autoplayer/Stations.hpp"
#include "commands/autoplayer/Story.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/World.hpp"
#include "game/core/Statistics.hpp"
#include "game/map/IslandsSystem.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/ui/Window.hpp"

namespace autoplayer {
namespace {

/// Lists names with their numbers, the largest first. Leaves out numbers below `least`.
template <class Number>
std::string Tell(const std::map<std::string, Number>& numbers, double least, const char* format) {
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
  for (const auto& station : GetService<game::stations::StationManager>().GetAllStations())
    if (station->GetLevel() > 0)
      workshops.insert(station->Name() + " level " + std::to_string(station->GetLevel() + 1));
  return workshops;
}

/// All things that were made in this life, by hand or at a workshop that stands on the dove.
std::set<std::string> Made() {
  std::set<std::string> made;
  const auto look = [&](const std::string& thing) {
    if (GetService<game::core::StatisticsManager>().GetEntry("craft.item." + thing)) made.insert(thing);
  };
  for (const game::items::Recipe& recipe : Things().AllRecipes()) look(recipe.Uid);
  for (const auto& station : GetService<game::stations::StationManager>().GetAllStations())
    for (const game::stations::StationRecipe& recipe : station->Type->Recipes)
      look(recipe.Product()->Thing.Uid);
  return made;
}

std::set<std::string> VisitedIslands() {
  std::set<std::string> visited;
  for (const game::map::ModelIsland& island : GetService<game::map::IslandsSystem>().Islands())
    if (GetService<game::core::StatisticsManager>().GetEntry("island.arrived.1_" + std::to_string(island.Id)))
      visited.insert("Island " + std::to_string(island.Id));
  return visited;
}

std::map<std::string, int> Belongings() {
  std::map<std::string, int> things = Stored();
  for (const auto& [thing, number] : Carried()) things[thing] += number;
  return things;
}

std::string Ahead() {
  const auto& experience = GetService<game::progression::ExpirienceManager>();
  std::string text = "level " + std::to_string(Level() + 1) + " at " +
                     std::to_string(int(100 * float(experience.CurrentExpirience()) /
                                        std::max(1.f, experience.ExpirienceForLevel()))) +
                     " %";
  for (const std::string& quest : RunningQuests()) text += ", " + quest;
  return text;
}

}  // namespace

Logbook::Logbook(std::string pictures) : _start(engine::clock::Real()), _pictures(std::move(pictures)) {}

double Logbook::Minutes() const { return (engine::clock::Real() - _start) / 60; }

void Logbook::Note(const std::string& what) {
  std::printf("%6.1f  %s\n", Minutes(), what.c_str());
  std::fflush(stdout);
}

engine::Routine Logbook::NoteTrouble(std::string errand, std::string trouble) {
  Note("! " + errand + ": " + trouble.substr(0, 160));
  if (HasPictures()) co_await Shoot(errand);
}

engine::Routine Logbook::Shoot(std::string what) const {
  char minutes[16];
  std::snprintf(minutes, sizeof minutes, "%07.3f ", Minutes());
  return engine::script::Shot("build/shots/" + _pictures + "/" + minutes + what + ".png");
}

namespace {

std::string WindowTexts() {
  std::string texts;
  for (const auto* const window : engine::World::FindAll<game::ui::AbstractWindowPrefab>())
    for (const auto* const label : window->Owner().FindAllBelow<engine::Label>()) texts += label->GetText();
  return texts;
}

}  // namespace

engine::Routine Logbook::Film() {
  constexpr double kLook = 0.9, kAshore = 6;  // seconds
  std::string seen;
  double last = 0;
  for (;;) {
    co_await engine::RealSeconds{kLook};
    if (!IsInGame()) continue;
    const std::string window = IsWindowOpen() ? OpenWindow() : "", now = window.empty() ? "" : WindowTexts();
    const bool isOwn = window.starts_with("Backpack") || window.starts_with("MapComplex");  // opened by hand
    const bool isNew = !window.empty() && !isOwn && (now != seen || window.starts_with("SkipWindow"));
    const bool isAshore = window.empty() && Place() != "home" && engine::clock::Real() > last + kAshore;
    seen = now;
    if (!isNew && !isAshore) continue;
    last = engine::clock::Real();
    co_await Shoot(isNew ? window : Place());
  }
}

void Logbook::Begin(const std::string& errand) {
  if (!_pictures.empty() && std::exchange(_errand, errand) != errand) Note("          . " + errand);
}

void Logbook::AddTime(const std::string& errand, const std::string& aim, const Names& wanted,
                      double seconds) {
  if (!aim.empty() || (IsInGame() && !RunningQuests().empty())) EndIdle(seconds / 60);
  const std::string kind = errand.substr(0, errand.find(' '));
  _times[kind] += seconds / 60;
  _since[errand] += seconds / 60;
  if (kind != "hook") return;
  _waits[aim.empty() ? "something to do" : aim] += seconds / 60;
  for (const std::string& thing : wanted) _lacked[thing] += seconds / 60;
}

void Logbook::News(const std::string& what) {
  EndLull();
  Note(what);
}

void Logbook::EndLull() {
  constexpr double kLong = 5;
  const double minutes = Minutes() - _last;
  _lulls.push_back({minutes, _last, Tell(_since, 0.3, " %.1f"), IsInGame() ? Ahead() : ""});
  if (minutes > kLong)
    Note("--- nothing new for " + std::to_string(int(minutes)) + " min: " + _lulls.back().Went +
         " | ahead: " + _lulls.back().Ahead);
  _last = Minutes();
  _since.clear();
}

void Logbook::EndIdle(double busy) {
  _idle.push_back({Minutes() - busy - _busy, _busy, ""});
  _busy = Minutes();
}

void Logbook::Reach(const std::string& heading, const std::string& what) {
  auto line = std::ranges::find(_reached, heading, &std::pair<std::string, std::string>::first);
  if (line == _reached.end()) line = _reached.insert(line, {heading, ""});
  line->second += (line->second.empty() ? "" : ", ") + what + " " + std::to_string(int(Minutes()));
}

void Logbook::NoteNew(const std::string& kind, const Names& now, Names* known) {
  for (const std::string& each : now)
    if (known->insert(each).second && _hasLooked) {
      News(kind + " " + each);
      Reach(kind, each);
    }
}

void Logbook::Look() {
  if (!IsInGame()) return;
  const int level = Level();
  if (level > _level && _hasLooked) {
    News("LEVEL " + std::to_string(level));
    Reach("level", std::to_string(level) + ":");
  }
  _level = level;
  const std::string offer = OpenOffer();
  if (std::exchange(_offer, offer) != offer && !offer.empty()) {
    Note("offered " + offer);
    Reach("offered", offer);
  }
  const std::string place = Place();
  if (std::exchange(_place, place) != place) Note("at " + place);
  for (const auto& [thing, number] : Carried())
    if (_owned.insert(thing).second && _hasLooked) Note("first " + thing);
  const Names quests = RunningQuests();
  for (const std::string& quest : _quests)
    if (!quests.contains(quest) && _ended.insert(quest).second) Note("done " + quest);
  _quests = quests;
  NoteNew("island", VisitedIslands(), &_islands);
  NoteNew("made", Made(), &_made);
  NoteNew("has", Workshops(), &_workshops);
  NoteNew("story", BegunOfStory(), &_begunOfStory);
  NoteNew("told", EndedOfStory(), &_endedOfStory);
  _hasLooked = true;
}

void Logbook::PrintLulls(const char* heading, std::vector<Lull> lulls) const {
  constexpr size_t kMost = 8;
  constexpr double kLeast = 0.5;  // minutes
  std::ranges::sort(lulls, std::greater(), &Lull::Minutes);
  for (size_t rank = 0; rank < std::min(kMost, lulls.size()) && lulls[rank].Minutes > kLeast; ++rank)
    std::printf("%-8s %.1f min from minute %.0f: %s | %s\n", heading, lulls[rank].Minutes, lulls[rank].Start,
                lulls[rank].Went.c_str(), lulls[rank].Ahead.c_str());
}

/// The minutes at which things were reached, the longest lulls, and the share of each occupation.
void Logbook::PrintTable() const {
  std::printf("\n");
  for (const auto& [heading, line] : _reached) std::printf("%-8s %s\n", heading.c_str(), line.c_str());
  PrintLulls("lull", _lulls);
  PrintLulls("no aim", _idle);
  double sum = 0;
  for (const auto& [errand, minutes] : _times) sum += minutes;
  std::map<std::string, double> shares;
  for (const auto& [errand, minutes] : _times) shares[errand] = 100 * minutes / std::max(sum, 1e-3);
  std::printf("share    %s\n", Tell(shares, 1, " %.0f %%").c_str());
}

void Logbook::Close() {
  EndLull();
  EndIdle();
  std::printf("\nhooked for: %s\n", Tell(_waits, 0.2, " %.1f min").c_str());
  std::printf("lacked: %s\n", Tell(_lacked, 0.5, " %.1f min").c_str());
  if (IsInGame()) std::printf("too much of: %s\n", Tell(Belongings(), 20, " %.0f").c_str());
  if (IsInGame()) std::printf("has: %s\n", Tell(Belongings(), 1, " %.0f").c_str());
  PrintTable();
}

}  // namespace autoplayer
