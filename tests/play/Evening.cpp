// Plays by itself, with the keys and taps of anybody else, and writes down how the evening went:
//   time 20x
//   evening 60 7            # an hour, with the dice of number 7
#include "engine/app/Hands.hpp"
#include "engine/app/Script.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "game/player/Movement.hpp"
#include "game/quests/QuestManager.hpp"
#include "tests/play/Errands.hpp"
#include "tests/play/Logbook.hpp"
#include "tests/play/Surroundings.hpp"

namespace evening {

using namespace game;
using engine::RealSeconds;
using items::Recipe;

class Castaway {
 public:
  Routine Live(double minutes);

 private:
  struct Errand {
    std::string Name;
    std::function<Routine()> Do;
  };

  Errand Next();
  std::optional<Errand> Distress();  // what can't wait
  std::optional<Errand> Work();
  std::optional<Errand> Craft();
  Errand Hook();

  std::string Meal() const;
  const Recipe* Aim() const;
  /// What has to be made first, itself, or none while something for it is missing, which is wanted then.
  const Recipe* Ready(const Recipe& recipe);
  bool Rests(const std::string& errand) { return _log.Minutes() < _rests[errand]; }

  Logbook _log;
  std::set<std::string> _wanted;
  std::string _aim;
  std::map<std::string, double> _rests;  // errands in vain are left alone until that minute
};

Routine Castaway::Live(double minutes) {
  constexpr double kRest = 1;  // minutes
  co_await BeginLessons();
  while (_log.Minutes() < minutes) {
    _log.Look();
    const double start = engine::clock::Real();
    const Errand errand = Next();
    std::string trouble;
    try {
      co_await errand.Do();
    } catch (const std::exception& failure) {
      trouble = failure.what();
    }
    if (errand.Name == "hook") _log.AddWait(_aim, engine::clock::Real() - start);
    if (!trouble.empty()) {
      _log.Note("! " + errand.Name + ": " + trouble.substr(0, 160));
      _rests[errand.Name] = _log.Minutes() + kRest;
      if (IsAtSea() && (IsWindowOpen() || IsBuilding())) co_await engine::script::Hold("Escape", 0);
    }
    co_await engine::NextFrame();
  }
  _log.Close();
}

Castaway::Errand Castaway::Next() {
  if (engine::Scenes::ActiveName() == "GameOver") return {"wake up", WakeUp};
  if (!IsAtSea()) return {"wait", []() -> Routine { co_await RealSeconds{0.5}; }};
  if (const auto errand = Distress()) return *errand;
  if (const auto errand = Craft()) return *errand;  // finds out what is wanted
  if (const auto errand = Work()) return *errand;
  return Hook();
}

std::optional<Castaway::Errand> Castaway::Distress() {
  const std::string hand = Hand();
  if (!hand.empty() && hand != "Controll.Action" && !Rests("hand " + hand))
    return Errand{"hand " + hand, [=] { return FollowHand(hand); }};
  if (IsBuilding()) return Errand{"build", Build};
  if (IsWindowOpen()) return Errand{"answer", AnswerWindow};
  if (The<player::Movement>().IsSwimming()) return Errand{"climb", ClimbAboard};
  const std::string meal = Meal();
  if (!meal.empty() && !Rests("eat " + meal)) return Errand{"eat " + meal, [=] { return Consume(meal); }};
  return std::nullopt;
}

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
    if (!Rests(name) && (HasReady(*station) || Workable(*station, _wanted)))
      return Errand{name, [one = &*station] { return evening::Work(one); }};
  }
  return std::nullopt;
}

/// What a quest asks for, or else the next workshop, the cheapest first, and then floors.
const Recipe* Castaway::Aim() const {
  for (const quests::QuestEntry& quest : The<quests::QuestManager>().Started())
    for (const auto& condition : quest.Row->Conditions)
      if (condition.Key.starts_with("craft.item."))
        if (const Recipe* const recipe = Things().GetRecipeWithResultItem(quests::PartOf(condition.Key, -1)))
          if (IsOpen(*recipe)) return recipe;
  const std::set<std::string> built = Built();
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

const Recipe* Castaway::Ready(const Recipe& recipe) {
  if (IsFree(recipe)) return &recipe;
  bool isComplete = true;
  for (const core::Ingredient& need : recipe.Ingredients) {
    if (Count(need.Thing.Uid) >= need.Amount) continue;
    isComplete = false;
    const Recipe* const part = Things().GetRecipeWithResultItem(need.Thing.Uid);
    const Recipe* const first = part ? Ready(*part) : nullptr;
    if (first) return first;
    if (!part) _wanted.insert(need.Thing.Uid);
  }
  return isComplete ? &recipe : nullptr;
}

std::optional<Castaway::Errand> Castaway::Craft() {
  _wanted.clear();
  const Recipe* const aim = Aim();
  _aim = aim->Uid;
  const Recipe* const ready = Ready(*aim);
  if (!ready || Rests("make " + ready->Uid)) return std::nullopt;
  return Errand{"make " + ready->Uid, [=] { return Make(ready); }};
}

Castaway::Errand Castaway::Hook() {
  if (engine::Object* const thing = Afloat(_wanted))
    return {"hook", [thing = engine::Ref(thing)] { return evening::Hook(thing); }};
  return {"hook", []() -> Routine { co_await RealSeconds{0.3}; }};
}

const engine::script::Command kEvening("evening MINUTES [DICE]",
                                       [](double minutes, std::optional<int> dice) -> Routine {
                                         engine::Chance().Seed(dice.value_or(1));
                                         Castaway castaway;
                                         co_await castaway.Live(minutes);
                                       });

}  // namespace evening
