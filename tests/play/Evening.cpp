// Plays by itself, with the keys and taps of anybody else, and writes down how the evening went:
//   time 20x
//   evening 60 7            # an hour, with the dice of number 7
#include <algorithm>

#include "engine/app/Hands.hpp"
#include "engine/app/Script.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "game/player/Movement.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/QuestManager.hpp"
#include "tests/play/Errands.hpp"
#include "tests/play/Logbook.hpp"
#include "tests/play/Surroundings.hpp"
#include "tests/play/Voyage.hpp"

namespace evening {

using namespace game;
using engine::RealSeconds;
using items::Recipe;

// Does one errand after another. Live asks Next for the most pressing one, awaits it and, if it
// throws, lets its name rest for a while. Choosing also fills _wanted with what is missing, and
// Tidy, Work, Hook and the voyage go by that, so the order of the questions in Next matters.
class Castaway {
 public:
  Routine Live(double minutes);

 private:
  struct Errand {
    // Also the key in _rests, so it names the thing concerned: one meal in vain doesn't keep him
    // from another.
    std::string Name;
    std::function<Routine()> Do;
  };

  Errand Next();
  std::optional<Errand> Distress();  // what can't wait
  std::optional<Errand> Quest();
  std::optional<Errand> Tidy();  // makes room
  std::optional<Errand> Answer(const std::string& condition);
  std::optional<Errand> SetOut();
  std::optional<Errand> Work();
  std::optional<Errand> Craft(const Recipe& aim);
  Errand Hook();

  std::string Meal() const;
  const Recipe* Workshop() const;
  /// What has to be made first, itself, or none while something for it is missing, which is wanted then.
  const Recipe* Ready(const Recipe& recipe);
  bool Rests(const std::string& errand) { return _log.Minutes() < _rests[errand]; }
  /// Unless it was in vain a moment ago.
  std::optional<Errand> If(bool isNeeded, const std::string& name, std::function<Routine()> act) {
    // Callers may pass an act that would be senseless without the need, since it is dropped here
    // and never run.
    return isNeeded && !Rests(name) ? std::optional(Errand{name, std::move(act)}) : std::nullopt;
  }

  Logbook _log;
  // Made from _log, which therefore has to be declared before it.
  Voyage _voyage{_log};
  // Valid for one choice only: Next empties it, then Answer and Ready fill it.
  std::set<std::string> _wanted;
  // What he is after at the moment; the log books the time spent on hooking under it.
  std::string _aim;
  std::map<std::string, double> _rests;  // errands in vain are left alone until that minute
};

Routine Castaway::Live(double minutes) {
  constexpr double kRest = 1;  // minutes
  co_await BeginLessons();
  // The time is only looked at between errands, so the last one may run past the end.
  while (_log.Minutes() < minutes) {
    _log.Look();
    const double start = engine::clock::Real();
    const Errand errand = Next();
    std::string trouble;
    _log.Doing(errand.Name);
    try {
      co_await errand.Do();
    } catch (const std::exception& failure) {
      // Only the text is kept here, because a handler may not contain co_await, and the clearing
      // up below needs one.
      trouble = failure.what();
    }
    if (errand.Name == "hook") _log.AddWait(_aim, engine::clock::Real() - start);
    if (!trouble.empty()) {
      _log.Note("! " + errand.Name + ": " + trouble.substr(0, 160));
      // Failed at minute 12, it is left alone until 13. Errands that Next or Distress return
      // without asking If or Rests are tried again regardless.
      _rests[errand.Name] = _log.Minutes() + kRest;
      // An open window or a half placed building would otherwise be the first thing Distress
      // answers next time.
      if (IsAtSea() && (IsWindowOpen() || IsBuilding())) co_await engine::script::Hold("Escape", 0);
    }
    // Lets a frame pass even if the errand was over at once, or the loop could spin without the
    // game going on.
    co_await engine::NextFrame();
  }
  _log.Close();
}

// The first that applies wins. Outside the sea scene nothing else is asked, and away from home the
// voyage goes on before any crafting, work or setting out.
Castaway::Errand Castaway::Next() {
  if (engine::Scenes::ActiveName() == "GameOver") return {"wake up", WakeUp};
  if (!IsAtSea()) return {"wait", []() -> Routine { co_await RealSeconds{0.5}; }};
  _wanted.clear();
  _aim = "something to do";
  if (const auto errand = Distress()) return *errand;
  if (const auto errand = Quest()) return *errand;
  if (const auto errand = Tidy()) return *errand;
  if (Place() != "home") return {"ashore", [this] { return _voyage.GoOn(_wanted); }};
  // Only when the quests want nothing does he build for himself. Craft may return none and yet
  // fill _wanted, which Work and Hook then use.
  if (quests::EventQuestStarter::TutorialDone && _wanted.empty())
    if (const auto errand = Craft(*Workshop())) return *errand;
  if (const auto errand = Work()) return *errand;
  if (const auto errand = SetOut()) return *errand;
  return Hook();
}

std::optional<Castaway::Errand> Castaway::Distress() {
  const std::string hand = Hand(), meal = Meal();
  if (auto errand =
          If(!hand.empty() && hand != "Controll.Action", "hand " + hand, [=] { return FollowHand(hand); }))
    return errand;
  if (IsBuilding()) return Errand{"build", Build};
  if (IsWindowOpen()) return Errand{"answer", AnswerWindow};
  if (The<player::Movement>().IsSwimming()) return Errand{"climb", ClimbAboard};
  // If this fight is resting, he goes on to the meal below instead of being stuck with the enemy.
  if (engine::Object* const enemy = Enemy())
    if (auto errand = If(true, "fight " + enemy->Name(), [one = engine::Ref(enemy)] { return Fight(one); }))
      return errand;
  return If(!meal.empty(), "eat " + meal, [=] { return Handle(meal, "Use"); });
}

// Returns the first errand that any visible condition gives. Conditions that give none may still
// leave wants behind, and those of several quests add up.
std::optional<Castaway::Errand> Castaway::Quest() {
  for (const quests::QuestEntry& quest : The<quests::QuestManager>().Started()) {
    if (quest.Row->Quiet || quest.Row->Tab != quests::QuestTabType::Normal) continue;
    for (const quests::QuestConditionEntry& condition : quest.Row->Conditions)
      if (auto errand = condition.Visible ? Answer(condition.Key) : std::nullopt) return errand;
    if (!_wanted.empty()) _aim = quest.Uid;
  }
  return std::nullopt;
}

std::optional<Castaway::Errand> Castaway::Tidy() {
  if (Carried().contains("StartBackpack"))
    if (auto errand = If(true, "wear a backpack", [] { return Handle("StartBackpack", "Put on"); }))
      return errand;
  // A thing is thrown away only if he is laden and has none at all of something wanted.
  const bool isInTheWay =
      std::ranges::any_of(_wanted, [](const std::string& thing) { return Count(thing) == 0; });
  if (!isInTheWay || !IsLaden()) return std::nullopt;
  std::string least;
  const auto carried = Carried();
  // Looks for the smallest pile that nobody wants: of 9 leaves, 2 ropes and 5 planks the ropes go,
  // unless they are wanted. The first in order wins a tie.
  for (const auto& [thing, number] : carried)
    if (!_wanted.contains(thing) && (least.empty() || number < carried.at(least))) least = thing;
  return If(!least.empty(), "throw away " + least, [=, this] {
    _log.Note("is laden and throws away " + least);
    return Handle(least, "Throw away");
  });
}

/// What to do about it now, or none while only the sea can help.
std::optional<Castaway::Errand> Castaway::Answer(const std::string& condition) {
  using quests::PartOf;
  const std::string thing = PartOf(condition, -1);
  const bool isHome = Place() == "home";
  if (condition.starts_with("craft.item.")) {
    const Recipe* const recipe = Things().GetRecipeWithResultItem(thing);
    return isHome && recipe && IsOpen(*recipe) ? Craft(*recipe) : std::nullopt;
  }
  if (condition.starts_with("item.add.")) {
    // At home the thing is only noted as wanted, so there is no plant and the If below gives none;
    // elsewhere he gathers one that grows there.
    if (isHome) _wanted.insert(thing);
    engine::Object* const plant = isHome ? nullptr : Growing(thing);
    return If(plant, "gather " + thing, [one = engine::Ref(plant)] { return Use(one); });
  }
  if (condition.starts_with("player.open.")) {
    engine::Object* const box = Box(thing);
    return If(box, "open " + thing, [one = engine::Ref(box)] { return Use(one); });
  }
  if (condition.starts_with("open.station.")) {
    engine::Object* const station = Station(thing);
    return If(isHome && station, "open " + thing, [one = engine::Ref(station)] { return Use(one); });
  }
  if (condition.starts_with("enter.island.") || condition.starts_with("island.arrived.") ||
      condition == "EnemyTutorialAnchor.enter")
    return If(isHome && Station("Radar"), "sail to " + condition, [] { return Sail("Pins/Selected"); });
  return If(condition == "home.arrived" && !isHome, "sail home", [] { return Sail("Pins/Home"); });
}

/// Fetches what was lost, or goes where something new is to be found, with room for it.
std::optional<Castaway::Errand> Castaway::SetOut() {
  const bool hasBoat = Built().contains("Boat") || Count("Boat") > 0;
  if (!quests::EventQuestStarter::TutorialDone || !Station("Radar") || !hasBoat) return std::nullopt;
  // Laden, he doesn't even ask for a goal, as there would be no room for what he finds.
  const auto goal = IsLaden() ? std::nullopt : _voyage.Goal();
  return If(goal.has_value(), "set out", [=, this] { return _voyage.SetOut(*goal); });
}

// The first thing carried that helps a feeling below 45, or an empty text if there is none. What
// costs health is passed over, even when it would still hunger.
std::string Castaway::Meal() const {
  constexpr int kLow = 45;
  for (const auto& [thing, number] : Carried()) {
    const items::OnConsume& gives = Things().Get(thing).OnConsume;
    if (gives.Health < 0) continue;
    if (gives.Hunger > 0 && Feeling("Hunger") < kLow) return thing;
    if (gives.Thirst > 0 && Feeling("Thirst") < kLow) return thing;
    if (gives.Health > 0 && Feeling("Health") < kLow) return thing;
  }
  return "";
}

std::optional<Castaway::Errand> Castaway::Work() {
  for (const auto& station : The<stations::StationManager>().GetAllStations()) {
    const std::string name = "work at " + station->Name();
    // The rest is asked first, so a station where work was in vain is passed over for the next
    // one.
    if (!Rests(name) && (HasReady(*station) || Workable(*station, _wanted)))
      return Errand{name, [one = &*station] { return evening::Work(one); }};
  }
  return std::nullopt;
}

/// The next one, the cheapest first, and then floors.
const Recipe* Castaway::Workshop() const {
  const std::set<std::string> built = Built();
  // Counts pieces, whatever they are: 4 of one thing and 2 of another cost 6.
  const auto price = [](const Recipe& recipe) {
    int sum = 0;
    for (const core::Ingredient& need : recipe.Ingredients) sum += need.Amount;
    return sum;
  };
  const Recipe* next = nullptr;
  for (const Recipe& recipe : Things().AllRecipes())
    if (recipe.Kind == items::RecipeClass::Stations && IsOpen(recipe) && !built.contains(recipe.Uid) &&
        (!next || price(recipe) < price(*next)))
      next = &recipe;
  return next ? next : Things().GetRecipe("ThatchFoundation");
}

// Goes down through the parts. If a workshop needs a rope he hasn't got, and the leaves for it are
// there, the rope's recipe comes back first. If the leaves are missing too and no recipe makes
// them, they are wanted and the result is null. It relies on no missing part needing itself in the
// end.
const Recipe* Castaway::Ready(const Recipe& recipe) {
  if (IsFree(recipe)) return &recipe;
  bool isComplete = true;
  for (const core::Ingredient& need : recipe.Ingredients) {
    if (Count(need.Thing.Uid) >= need.Amount) continue;
    isComplete = false;
    // Doesn't stop at the first lack, so that one pass collects the other raw things as well.
    const Recipe* const part = Things().GetRecipeWithResultItem(need.Thing.Uid);
    const Recipe* const first = part ? Ready(*part) : nullptr;
    if (first) return first;
    if (!part) _wanted.insert(need.Thing.Uid);
  }
  return isComplete ? &recipe : nullptr;
}

std::optional<Castaway::Errand> Castaway::Craft(const Recipe& aim) {
  _aim = aim.Uid;
  const Recipe* const ready = Ready(aim);
  // The name is put together before If looks at the need, hence the question whether there is a
  // recipe to name.
  return If(ready, ready ? "make " + ready->Uid : "", [=] { return Make(ready); });
}

Castaway::Errand Castaway::Hook() {
  if (engine::Object* const thing = Afloat(_wanted))
    return {"hook", [thing = engine::Ref(thing)] { return evening::Hook(thing); }};
  // With nothing afloat he waits a little under the same name, so Live counts this as time spent
  // on hooking too.
  return {"hook", []() -> Routine { co_await RealSeconds{0.3}; }};
}

const engine::script::Command kEvening("evening MINUTES [DICE]",
                                       [](double minutes, std::optional<int> dice) -> Routine {
                                         // Without a number the dice start from 1, so runs don't
                                         // differ by their seed unless asked to.
                                         engine::Chance().Seed(dice.value_or(1));
                                         Castaway castaway;
                                         co_await castaway.Live(minutes);
                                       });

}  // namespace evening
