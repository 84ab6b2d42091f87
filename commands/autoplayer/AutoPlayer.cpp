// The automatic player. It plays with keys, taps and the mouse, and logs how that went. In a play script:
//   time 20x
//   evening 60 7            # an hour, with the random seed 7
#include <algorithm>

#include "commands/autoplayer/Actions.hpp"
#include "commands/autoplayer/Ashore.hpp"
#include "commands/autoplayer/Logbook.hpp"
#include "commands/autoplayer/OnDove.hpp"
#include "commands/autoplayer/Queries.hpp"
#include "commands/autoplayer/Rewards.hpp"
#include "commands/autoplayer/Stations.hpp"
#include "commands/autoplayer/Stock.hpp"
#include "commands/autoplayer/Story.hpp"
#include "commands/autoplayer/Voyage.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/World.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/hud/DaysManager.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/CarriedTools.hpp"
#include "game/player/Movement.hpp"
#include "game/player/WeaponModels.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/stations/Production.hpp"
#include "game/story/RequiredItems.hpp"

namespace autoplayer {

using namespace game;
using engine::RealSeconds;
using items::Recipe;

namespace {

bool HasBoat() { return Built().contains("Boat") || Count("Boat") > 0; }
constexpr float kFit = 0.8f;  // share of the health
constexpr int kRoom = 6;      // cells, for what a journey brings

bool HasTool(items::ThingUse use) {
  return GetService<player::CarriedTools>().Find(use) ||
         std::ranges::any_of(Stored(), [=](const auto& each) { return Things().Get(each.first).Use == use; });
}
int AmountOf(const std::string& thing, const Recipe& recipe) {
  const auto need = std::ranges::find(recipe.Ingredients, thing,
                                      [](const core::Ingredient& each) { return each.Thing.Uid; });
  return need == recipe.Ingredients.end() ? 0 : need->Amount;
}
bool HasNoBag() { return !GetService<items::PlayerBackpacksManager>().SelectedBackpack; }

}  // namespace

class AutoPlayer {
 public:
  /// With `isForStory` the player only follows the story, and is given the equipment for it.
  explicit AutoPlayer(std::string pictures, bool isForStory = false)
      : _isForStory(isForStory), _log(std::move(pictures)), _voyage(_log, isForStory) {}
  ~AutoPlayer() { _film.Stop(); }  // or the routine would go on using the destroyed log
  AutoPlayer(const AutoPlayer&) = delete;
  Routine Live(double minutes);

 private:
  struct Errand {
    std::string Name;
    std::function<Routine()> Do;
  };

  bool IsCircling(const std::string& errand);
  Errand Next();
  std::optional<Errand> Distress();  // what can't wait, such as hunger or an enemy
  std::optional<Errand> Dress();
  std::optional<Errand> Quest();
  std::optional<Errand> Search(const quests::Quest& quest);
  std::optional<Errand> Daily();
  std::optional<Errand> Answer(const std::string& condition);
  std::optional<Errand> Story();
  std::optional<Errand> Journal();  // takes the prizes in the journal
  Errand Follow();                  // goes on with the story, and does nothing else
  std::optional<Errand> Unload();   // makes room for what the player is given
  bool IsStuck();                   // no quest of the story has ended for long
  std::optional<Errand> Garden();   // harvests, and fetches seeds
  std::optional<Errand> Upgrade();  // a workshop's next level
  std::optional<Errand> Upgrade(StationInstance& station);
  std::optional<Errand> Teach(const std::string& condition);
  /// Upgrades the best workshop for the product, if none can make it yet.
  std::optional<Errand> Master(const std::string& product);
  std::optional<Errand> Arm();
  std::optional<Errand> Clothe();  // makes clothes of kinds that the player doesn't wear
  std::optional<Errand> Equip();   // makes tools, weapons that shoot, and clothes
  std::optional<Errand> Tidy();    // makes room
  std::optional<Errand> Store();   // makes a chest before the others are full
  std::optional<Errand> Work();
  std::optional<Errand> Produce();  // makes wanted things whose ingredients are at hand
  std::optional<Errand> Better();   // the next workshop, tool, level or floor
  std::optional<Errand> Enlarge(int spare = 3);
  std::optional<Errand> SetOut();
  bool WaitsForSea() const;  // the sea may still bring what the story lacks
  std::optional<Errand> Sail(core::MapPoint place, const std::string& name);
  Errand Hook();
  Errand Ashore() {
    return {"ashore", [this] { return _voyage.GoOn(_wanted, _called); }};
  }

  std::optional<Errand> Craft(const Recipe& recipe);
  void Promise(const std::vector<core::Ingredient>& price);           // sets the things of a price aside
  bool IsPromised(const std::vector<core::Ingredient>& price) const;  // the price needs things set aside
  /// The errand that fetches or makes the next part of a price. What hands can't make becomes wanted.
  /// `isComplete` stays true if the whole price is in the backpack.
  std::optional<Errand> Provide(const std::vector<core::Ingredient>& price, bool* isComplete);
  std::optional<Errand> Want(const std::string& thing);
  static std::string Meal(const std::map<std::string, int>& things);
  void GiveUp(double seconds);
  std::set<std::string> Reserved() const;  // things that are thrown away last
  /// Puts things into the chests, where most of them stay for some minutes.
  Routine PutAway(std::set<std::string> kept);
  Routine Die();
  bool Rests(const std::string& errand) { return _log.Minutes() < _rests[errand]; }
  /// The errand, if it is needed and doesn't have to wait, such as after a failure.
  std::optional<Errand> If(bool isNeeded, const std::string& name, std::function<Routine()> act) {
    return isNeeded && !Rests(name) ? std::optional(Errand{name, std::move(act)}) : std::nullopt;
  }

  bool _isForStory;
  Logbook _log;
  engine::RunningRoutine _film;
  Voyage _voyage;
  std::set<std::string> _wanted, _wishes;   // things to look for now, and when last at home
  std::set<std::string> _products;          // things that quests count
  std::set<std::string> _inUse;             // things that stay in the backpack for what comes next
  std::set<std::string> _collected;         // ingredients of what is to be made
  std::set<std::string> _sought;            // things for the story and for wanted things, not for other work
  std::set<std::string> _saved;             // ingredients for quests; `Equip` makes no clothes of scarce ones
  std::map<std::string, int> _promised;     // what is set aside, above all for the story
  std::string _lacks;                       // what the story lacks, for the log
  std::set<std::string> _called;            // things to look for because of the story
  std::map<std::string, double> _patience;  // minutes of hooking for each aim
  std::string _aim;
  double _hooked = 0;                 // minutes of hooking since the last journey
  std::map<std::string, int> _times;  // how often each errand was done in this minute
  int _minute = 0;
  std::map<std::string, double> _rests;  // minute until which each errand waits
  std::map<std::string, int> _failures;
  int _missingFloors = 0;
  size_t _told = 0;  // ended quests of the story
  double _last = 0;  // minute in which the last quest of the story ended
};

Routine AutoPlayer::Live(double minutes) {
  constexpr double kRest = 1, kThought = 1.5;  // minutes, seconds
  constexpr int kFloors = 3;                   // new floors after a piece has found no place
  if (!core::Lessons::TutorialDone) co_await BeginLessons();
  while (_log.Minutes() < minutes) {
    _log.Look();
    if (_isForStory && _log.HasPictures() && !_film.IsRunning())
      _film = engine::World::Routines().Start(nullptr, _log.Film());
    if (_isForStory && (IsStuck() || (IsInGame() && !IsWindowOpen() && IsStoryOver()))) break;
    const double start = engine::clock::Real();
    const Errand errand = Next();
    std::string trouble;
    if (errand.Name != "ashore") _log.Begin(errand.Name);
    if (errand.Name != "hook" && errand.Name != "ashore") co_await RealSeconds{kThought};
    try {
      co_await errand.Do();
    } catch (const std::exception& failure) {
      trouble = failure.what();
    }
    _log.AddTime(errand.Name, _aim, _wanted, engine::clock::Real() - start);
    if (trouble.empty() && errand.Name.starts_with("make ") && errand.Name.ends_with("Foundation"))
      --_missingFloors;
    if (errand.Name == "hook") GiveUp(engine::clock::Real() - start);
    if (trouble.empty() && IsCircling(errand.Name)) trouble = "again and again";
    if (!trouble.empty()) {
      co_await _log.NoteTrouble(errand.Name, trouble);
      const bool isDisturbed =
          !IsInGame() || !OpenOffer().empty() || Enemy() || engine::Contains(trouble, "a shark at the dove");
      if (!isDisturbed) _rests[errand.Name] = _log.Minutes() + kRest * ++_failures[errand.Name];
      if (engine::Contains(trouble, "a place for ")) _missingFloors = kFloors;
      if (IsInGame() && (IsWindowOpen() || IsBuilding())) co_await engine::script::Hold("Escape", 0);
    }
    co_await engine::NextFrame();
  }
  _log.Close();
}

/// Gives up a thing to make, or an upgrade for a quest, for 12 minutes when three minutes of hooking
/// haven't brought its ingredients. During the lessons and without a boat the player goes on.
void AutoPlayer::GiveUp(double seconds) {
  constexpr double kMost = 3, kRest = 12;  // minutes
  _hooked += seconds / 60;
  if (_aim.empty() || !core::Lessons::TutorialDone || !HasBoat() || (_patience[_aim] += seconds / 60) < kMost)
    return;
  _patience[_aim] = 0;
  _rests["make " + _aim] = _log.Minutes() + kRest;
}

/// Whether the player has done the same errand too often in this minute.
bool AutoPlayer::IsCircling(const std::string& errand) {
  const int most = errand.starts_with("work at ") ? 3 : 7;  // times in a minute
  if (std::exchange(_minute, int(_log.Minutes())) != int(_log.Minutes())) _times.clear();
  return errand != "hook" && errand != "ashore" && errand != "wait" && errand != "fish" &&
         ++_times[errand] > most;
}

AutoPlayer::Errand AutoPlayer::Next() {
  if (engine::Scenes::ActiveName() == "GameOver") return {"wake up", [this] { return Die(); }};
  if (!IsInGame()) return {"wait", []() -> Routine { co_await RealSeconds{0.5}; }};
  _wanted.clear();
  _products.clear();
  _inUse.clear();
  _collected.clear();
  _sought.clear();
  _promised.clear();
  if (Place() == "home") _called.clear();
  _saved.clear();
  _aim.clear();
  if (const auto errand = Distress()) return *errand;
  if (engine::Object* const bundle = Place() == "home" ? Bundle() : nullptr)
    if (auto errand =
            If(FreePockets() > 0, "fetch what he lost", [one = engine::Ref(bundle)] { return Open(one); }))
      return *errand;
  if (const auto errand = Dress()) return *errand;
  if (_isForStory) return Follow();
  const bool isHome = Place() == "home";
  const std::string skill = isHome && core::Lessons::TutorialDone ? NewSkill() : "";
  if (auto errand = If(!skill.empty(), "learn " + skill, [=] { return Learn(skill); })) return *errand;
  for (const auto need : {&AutoPlayer::Store, &AutoPlayer::Arm})
    if (const auto errand = isHome ? (this->*need)() : std::nullopt) return *errand;
  const bool isFree = core::Lessons::TutorialDone && isHome;
  if (isFree && _missingFloors > 0)  // a piece has found no place
    if (const auto errand = Enlarge(1)) return *errand;
  if (const auto errand = isFree ? Story() : std::nullopt) return *errand;
  if (const auto errand = Quest()) return *errand;
  if (auto errand = If(isFree && HasGift(), "take a gift", TakeGift)) return *errand;
  if (auto errand = isFree ? Journal() : std::nullopt) return *errand;
  if (const auto mail = isFree ? WelcomeMail(_promised) : std::nullopt)
    if (auto errand = If(true, "take mail", [=] { return TakeMail(*mail); })) return *errand;
  const auto better = isFree ? Better() : std::nullopt;
  std::optional<Errand> fetch;
  for (const std::string& product : _products)
    if (auto errand = Want(product); isHome && !fetch) fetch = std::move(errand);
  if (const auto errand = isFree ? Produce() : std::nullopt) return *errand;
  if (isHome) {
    _wishes = _wanted;
    _wishes.insert(_sought.begin(), _sought.end());
  } else {
    _wanted.insert(_wishes.begin(), _wishes.end());
  }
  if (const auto errand = Tidy()) return *errand;  // what is made needs room, too
  if (better) return *better;
  if (fetch) return *fetch;
  if (!isHome) return Ashore();
  if (const auto errand = isFree ? Daily() : std::nullopt) return *errand;
  if (const auto errand = Work()) return *errand;
  if (const auto errand = SetOut()) return *errand;
  return Hook();
}

std::optional<AutoPlayer::Errand> AutoPlayer::Distress() {
  // When the hand of a lesson points at one of these controls, `Quest` sails instead.
  static const std::set<std::string> kSailing = {"TutorialIsland", "MapButton", "Enter"};
  const std::string hand = Hand(), meal = Meal(Carried());
  const bool isMeant = !hand.empty() && hand != "Controll.Action" && !kSailing.contains(hand);
  if (auto errand = If(isMeant, "hand " + hand, [=] { return FollowHand(hand); })) return errand;
  const bool isOnMap = OpenWindow().starts_with("MapComplex");  // no key closes the map away from home
  if (isOnMap && Place() != "home" && Place() != "sea") return Ashore();
  if (IsWindowOpen()) return Errand{"answer " + OpenWindow(), AnswerWindow};
  if (IsBuilding()) return Errand{"build", Build};
  const bool isSwimming = GetService<player::Movement>().IsSwimming();
  if (isSwimming && (Place() == "home" || !Rests("climb"))) return Errand{"climb", ClimbAboard};
  if (Place() != "home") return isSwimming || Attacker() ? std::optional(Ashore()) : std::nullopt;
  engine::Object *const enemy = Enemy(), *const attacker = Attacker();
  const bool isAboard = attacker && IsOnDeck(*attacker);
  if (auto errand = If(isAboard, "fight", [one = engine::Ref(attacker)] { return Fight(one, true); }))
    return errand;
  if (engine::Object* const shark = HuntingEnemy())
    if (auto errand = If(true, "drive off", [one = engine::Ref(shark)] { return DriveOff(one); }))
      return errand;
  if (auto errand = If(enemy, "strike", [one = engine::Ref(enemy)] { return Strike(one); })) return errand;
  if (auto errand = If(!meal.empty(), "eat " + meal, [=] { return Handle(meal, "Use"); })) return errand;
  const bool hasRoom = Place() == "home" && FreePockets() > 0;
  const std::string supper = hasRoom ? Meal(Stored()) : "";
  if (auto errand = If(!supper.empty(), "fetch " + supper, [=] { return Fetch(supper, {}); })) return errand;
  return If(Place() == "home" && IsBedtime(), "sleep", Sleep);
}

std::optional<AutoPlayer::Errand> AutoPlayer::Dress() {
  const std::string bag = NewBag(), clothes = bag.empty() ? NewClothes(Carried()) : bag;
  if (auto errand = If(!clothes.empty(), "wear " + clothes, [=] { return Handle(clothes, "Put on"); }))
    return errand;
  const bool hasRoom = Place() == "home" && core::Lessons::TutorialDone && FreePockets() > 0;
  const std::string stored = hasRoom ? NewClothes(Stored()) : "";
  return If(!stored.empty(), "fetch " + stored, [=] { return Fetch(stored, {}); });
}

std::optional<AutoPlayer::Errand> AutoPlayer::Quest() {
  for (const quests::QuestEntry& quest : GetService<quests::QuestManager>().Started()) {
    if (quest.Row->Quiet || quest.Row->Tab != quests::QuestTabType::Normal) continue;
    for (const quests::QuestConditionEntry& condition : quest.Row->Conditions)
      if (auto errand = condition.Visible ? Answer(condition.Key) : std::nullopt) return errand;
    if (auto errand = Search(*quest.Row)) return errand;
    if (!_wanted.empty() && _aim.empty()) _aim = quest.Uid;
  }
  return std::nullopt;
}

/// Sails to the island where a quest wants something opened.
std::optional<AutoPlayer::Errand> AutoPlayer::Search(const quests::Quest& quest) {
  constexpr double kPause = 30;  // minutes between two tries
  const quests::QuestType* const island = quest.FindType(quests::QuestType::Kind::Island);
  if (!core::Lessons::TutorialDone || Place() != "home" || !HasBoat() || !island ||
      !quest.FindCondition("player.open.") || WaitsForSea())
    return std::nullopt;
  const std::string name = "search for " + quest.Uid;
  auto errand = Sail({core::MapPointType::Island, island->GetIntParameter()}, name);
  if (errand && errand->Name == name) _rests[name] = _log.Minutes() + kPause;
  return errand;
}

/// Works at the daily quests.
std::optional<AutoPlayer::Errand> AutoPlayer::Daily() {
  for (const quests::QuestEntry& quest : GetService<quests::QuestManager>().Started()) {
    if (quest.Row->Tab != quests::QuestTabType::Daily || quest.State == quests::QuestState::Done) continue;
    _products.clear();
    if (auto errand = Answer(quest.Row->Conditions.front().Key)) return errand;
    for (const std::string& product : _products)
      if (auto errand = Want(product)) return errand;
  }
  return std::nullopt;
}

/// Makes a chest when the others are nearly full, before other errands use up the planks.
std::optional<AutoPlayer::Errand> AutoPlayer::Store() {
  constexpr int kFew = 5;  // cells
  const bool isMissing = core::Lessons::TutorialDone && FreeInChests() < kFew;
  return isMissing ? Craft(*Things().GetRecipe("SmallChest")) : std::nullopt;
}

/// Fetches tools and weapons from chests or makes new ones. Then makes bandages and clothes.
std::optional<AutoPlayer::Errand> AutoPlayer::Arm() {
  if (!core::Lessons::TutorialDone || !HasBoat()) return std::nullopt;
  for (const items::ThingUse use : {items::ThingUse::Axe, items::ThingUse::PickAxe})
    for (const auto& [thing, number] : Stored())
      if (Things().Get(thing).Use == use && !GetService<player::CarriedTools>().Find(use) &&
          FreePockets() > 0)
        if (auto errand = If(true, "fetch " + thing, [=] { return Fetch(thing, {}); })) return errand;
  if (const std::string weapon = BetterWeapon().empty() ? StoredWeapon() : ""; !weapon.empty())
    if (auto errand = If(FreePockets() > 0, "fetch " + weapon, [=] { return Fetch(weapon, {}); }))
      return errand;
  const auto isOwned = [](const core::Ingredient& need) { return Owned(need.Thing.Uid) >= need.Amount; };
  for (const auto& [best, simple, isThere] :
       {std::tuple("MetalAxe", "Axe", HasTool(items::ThingUse::Axe)),
        std::tuple(SimpleWeapon(), SimpleWeapon(), IsArmed()),
        std::tuple("MetalPickaxe", "StonePickaxe", HasTool(items::ThingUse::PickAxe))}) {
    const Recipe &better = *Things().GetRecipe(best), &plain = *Things().GetRecipe(simple);
    const bool canMakeBest = IsOpen(better) && std::ranges::all_of(better.Ingredients, isOwned);
    if (const Recipe& recipe = canMakeBest ? better : plain; !isThere && IsOpen(recipe)) {
      if (auto errand = Craft(recipe)) return errand;
      if (Owned("Trash") < AmountOf("Trash", recipe))  // trash comes from the sea
        if (const auto box = Afloat([](const std::string& thing) { return thing == "Trash" ? 1.f : 0.f; }))
          if (auto errand = If(FreePockets() > 0, "hook for " + recipe.Uid,
                               [one = engine::Ref(box)] { return autoplayer::Hook(one); }))
            return errand;
    }
  }
  const Recipe& bandage = *Things().GetRecipe("Bandage");
  if (Health() < kFit && IsOpen(bandage) && Owned("Bandage") == 0)
    if (auto errand = Craft(bandage)) return errand;
  for (const Recipe& recipe : Things().AllRecipes())
    if (IsOpen(recipe) && WouldArm(recipe.Result.Thing.Uid)) {
      if (auto errand = Craft(recipe)) return errand;
      if (recipe.Uid == "Machete") Promise(recipe.Ingredients);  // wild islands need a machete
    }
  return Clothe();
}

std::optional<AutoPlayer::Errand> AutoPlayer::Clothe() {
  using enum items::ThingClass;
  const auto isOwned = [](const core::Ingredient& need) { return Owned(need.Thing.Uid) >= need.Amount; };
  for (const items::ThingClass kind : {Cape, Hat, Pants, Boots}) {
    const Recipe* best = nullptr;
    for (const Recipe& recipe : Things().AllRecipes())
      if (Things().Get(recipe.Result.Thing.Uid).Kind == kind && IsOpen(recipe) &&
          std::ranges::all_of(recipe.Ingredients, isOwned) && (!best || recipe.Level > best->Level))
        best = &recipe;
    if (best && !Wears(kind))
      if (auto errand = Craft(*best)) return errand;
  }
  return std::nullopt;
}

namespace {

/// Whether eating the thing would help, if only a little.
bool IsGood(const std::string& thing) {
  constexpr int kFull = 85;
  if (thing.empty()) return false;
  const items::OnConsume& gives = Things().Get(thing).OnConsume;
  return gives.Health >= 0 &&
         ((gives.Hunger > 0 && Feeling("Hunger") < kFull) ||
          (gives.Thirst > 0 && Feeling("Thirst") < kFull) || (gives.Health > 0 && Feeling("Health") < kFull));
}

}  // namespace

std::optional<AutoPlayer::Errand> AutoPlayer::Tidy() {
  const bool isInTheWay =
      std::ranges::any_of(_wanted, [](const std::string& thing) { return Count(thing) == 0; });
  const bool isHome = Place() == "home", isTaught = core::Lessons::TutorialDone;
  if (!IsLaden() || !(isTaught ? isHome : isInTheWay || !isHome))
    return std::nullopt;  // ashore, what has no room is left where it is
  if (isHome && isTaught && CanStow(_inUse))
    if (auto errand = If(true, "stow", [this] { return PutAway(_inUse); })) return errand;
  const Stock stock;
  std::string most = stock.Superfluous();
  if (isHome && isTaught && most.empty())
    if (auto errand = Enlarge(1)) return errand;
  if (most.empty()) most = stock.Cheapest(Reserved());
  if (most.empty()) most = stock.Cheapest({});
  if (IsGood(most)) return If(true, "eat up " + most, [=] { return Handle(most, "Use"); });
  return If(!most.empty(), "throw away " + most, [=, this] {
    _log.Note("is laden and throws away " + most);
    return Handle(most, "Throw away");
  });
}

namespace {

/// Where a quest sends the player, by what it waits for.
std::optional<core::MapPoint> PlaceOf(const std::string& condition) {
  if (condition == "EnemyTutorialAnchor.enter") return core::MapPoint{core::MapPointType::EnemyAnchor, 1};
  if (!condition.starts_with("enter.island.") && !condition.starts_with("island.arrived."))
    return std::nullopt;
  return core::MapPoint{core::MapPointType::Island,
                        std::stoi(condition.substr(condition.find_last_of("._") + 1))};
}

}  // namespace

/// The errand for a quest's condition, if there is one now. Also notes what the condition wants collected.
std::optional<AutoPlayer::Errand> AutoPlayer::Answer(const std::string& condition) {
  using quests::PartOf;
  const std::string thing = PartOf(condition, -1);
  const bool isHome = Place() == "home";
  if (condition.starts_with("craft.item.")) {
    const Recipe* const recipe = Things().GetRecipeWithResultItem(thing);
    if (!isHome || !recipe || !IsOpen(*recipe)) return std::nullopt;
    for (const core::Ingredient& need : recipe->Ingredients) _saved.insert(need.Thing.Uid);
    return Craft(*recipe);
  }
  const bool isTaught = core::Lessons::TutorialDone;
  if (engine::Contains(condition, ".Take.") || condition.starts_with("item.add.") ||
      condition.starts_with("resource.collected.") || condition.starts_with("item.own."))
    (isTaught ? _products : _wanted).insert(thing);
  if (!isHome) return std::nullopt;  // ashore, `_voyage` chooses what to do
  if (auto errand = isTaught && _products.contains(thing) ? Master(thing) : std::nullopt) return errand;
  if (condition.starts_with("open.station.")) {
    engine::Object* const station = Station(thing);
    return If(station, "open " + thing, [one = engine::Ref(station)] { return Use(one); });
  }
  if (condition.starts_with("Upgrade.")) return Rests("make " + condition) ? std::nullopt : Teach(condition);
  if (condition == "player.fishCaught") return If(isTaught && CanFish(), "fish", Fish);
  const bool isFar = isTaught && !HasBoat();
  const bool isOnDoves = condition.starts_with("player.open.Dove");
  const auto place = isOnDoves ? _voyage.Strangers() : PlaceOf(condition);
  return place && !isFar && Station("Radar") ? Sail(*place, "sail to " + condition) : std::nullopt;
}

/// Takes the prizes in the journal, at most every 12 minutes.
std::optional<AutoPlayer::Errand> AutoPlayer::Journal() {
  constexpr double kPause = 12;  // minutes
  auto errand = If(true, "look into the journal", TakePrizes);
  if (errand) _rests[errand->Name] = _log.Minutes() + kPause;
  return errand;
}

/// Gets what the next step of the story asks for, and sails there with it.
std::optional<AutoPlayer::Errand> AutoPlayer::Story() {
  constexpr double kPause = 8;  // minutes between two tries
  const auto step = NextOfStory();
  const std::string name = step ? "follow " + step->Quest : "";
  const bool isAtHome = step && step->Island.Id == 0;
  if (!step || (isAtHome && step->Needed.empty()) || !HasBoat()) return std::nullopt;
  for (const core::Ingredient& need : step->Needed) {
    const std::string& thing = need.Thing.Uid;
    if (Owned(thing) >= need.Amount || !IsInMail(thing)) continue;
    return If(FreePockets() > 0, "take " + thing + " from the mail", [=] { return TakeFromMail(thing); });
  }
  std::vector<core::Ingredient> needed = step->Needed;
  std::erase_if(needed, [](const core::Ingredient& need) {  // things of the story are found ashore
    return Things().Get(need.Thing.Uid).Kind == items::ThingClass::Unusual && Owned(need.Thing.Uid) == 0;
  });
  std::string lacks;
  for (const core::Ingredient& need : needed)
    if (const int missing = need.Amount - Owned(need.Thing.Uid); missing > 0)
      lacks += " " + need.Thing.Uid + " " + std::to_string(missing);
  if (std::exchange(_lacks, lacks) != lacks)
    _log.Note(step->Quest + " lacks" + (lacks.empty() ? " nothing" : lacks));
  for (const core::Ingredient& need : needed) {  // first build the workshops that make these things
    const StationRecipe* const recipe = GetService<stations::Stations>().GetRecipeWithResult(need.Thing.Uid);
    const Recipe* const workshop =
        recipe && Owned(need.Thing.Uid) < need.Amount ? Things().GetRecipe(recipe->Station) : nullptr;
    if (workshop && IsOpen(*workshop) && !Built().contains(workshop->Uid))
      if (auto errand = Craft(*workshop)) return errand;
  }
  bool isComplete = true;
  if (auto errand = Provide(needed, &isComplete)) return errand;
  for (const core::Ingredient& need : needed) {
    _promised[need.Thing.Uid] = need.Amount;
    _sought.insert(need.Thing.Uid);
    const StationRecipe* const recipe = GetService<stations::Stations>().GetRecipeWithResult(need.Thing.Uid);
    if (!recipe || Owned(need.Thing.Uid) >= need.Amount) continue;
    Promise(recipe->Consume);
  }
  if (!isComplete) {
    if (_aim.empty()) _aim = step->Quest;
    _called = _wanted;
    return std::nullopt;
  }
  if (isAtHome) return std::nullopt;
  auto errand = Sail(step->Island, name);
  if (errand && errand->Name == name) _rests[name] = _log.Minutes() + kPause;
  return errand;
}

namespace {

void Give(const std::string& thing, int number) {
  GetService<core::AddItemGroup>().Fire({.Items = {{thing, number}}, .Placement = "Water"});
}

/// Gives the player what is missing of the big backpack, a boat, and the best weapons and clothes of the
/// player's level. Notes these things in `inUse`, but for the backpack.
void Outfit(std::set<std::string>* inUse) {
  using enum items::ThingClass;
  constexpr int kRounds = 30;
  if (!Owns("BigBackpack")) Give("BigBackpack", 1);
  if (!HasBoat()) Give("Boat", 1);
  inUse->insert("Boat");
  for (const items::ThingClass kind : {Weapon, LongrangedWeapon, Hat, Cape, Pants, Boots}) {
    const items::Item* best = nullptr;
    for (const Recipe& recipe : Things().AllRecipes())
      if (const items::Item& thing = Things().Get(recipe.Result.Thing.Uid);
          thing.Kind == kind && recipe.Level <= Level() && (!best || thing.Cost > best->Cost))
        best = &thing;
    if (!best) continue;
    inUse->insert(best->GetUid());
    if (!Owns(best->GetUid())) Give(best->GetUid(), 1);
    const auto* const weapon = GetService<player::WeaponModels>().Get(best->GetUid());
    if (!weapon || weapon->Ammo.empty()) continue;
    inUse->insert(weapon->Ammo);
    if (Count(weapon->Ammo) < kRounds) Give(weapon->Ammo, kRounds);
  }
}

/// Gives the player what this step and the island's later steps ask for, and food, water and remedies. Things
/// of the story have to be found. Notes all these things in `inUse`.
void Supply(const StoryStep& step, std::set<std::string>* inUse) {
  std::vector<core::Ingredient> all = step.Needed;
  for (const story::RequiredItem& each : GetService<story::RequiredItemFinder>().For(step.Island.Id))
    all.push_back(each.Wanted);
  for (const char* const thing : {"Canned", "Bottle", "FirstAidKit"})
    all.push_back({.Thing = {thing}, .Amount = 3});
  for (const core::Ingredient& need : all) {
    const std::string& thing = need.Thing.Uid;
    const int missing = need.Amount - Count(thing);
    inUse->insert(thing);
    if (missing > 0 && Things().Get(thing).Kind != items::ThingClass::Unusual) Give(thing, missing);
  }
}

}  // namespace

/// Sails where the story goes on. While no quest of the story runs, gives the player a level and ten days,
/// until one begins.
AutoPlayer::Errand AutoPlayer::Follow() {
  if (Place() != "home") return Ashore();
  const auto step = NextOfStory();
  if (!step)
    return {"grow", []() -> Routine {
              const auto& experience = GetService<progression::ExpirienceManager>();
              GetService<core::AddQuantityExperience>().Fire(
                  experience.NeedExpForGetLevel(experience.PlayerLevel() + 1));
              constexpr int kDays = 10;
              auto& days = GetService<hud::DaysManager>();
              days.Begin(days.Day() + kDays);
              co_await RealSeconds{4};
            }};
  Outfit(&_inUse);
  Supply(*step, &_inUse);
  if (const auto errand = Unload()) return *errand;
  const auto errand = step->Island.Id > 0 ? Sail(step->Island, "follow " + step->Quest) : std::nullopt;
  return errand.value_or(Errand{"wait", []() -> Routine { co_await RealSeconds{1}; }});
}

/// Makes room when the backpack is nearly full, so that more can be given.
std::optional<AutoPlayer::Errand> AutoPlayer::Unload() {
  if (FreePockets() >= kRoom) return std::nullopt;
  if (CanStow(_inUse))
    if (auto errand = If(true, "make room", [this] { return PutAway(_inUse); })) return errand;
  for (const auto& [thing, number] : Carried()) {
    const items::Item& item = Things().Get(thing);
    if (_inUse.contains(thing) || !item.IsDesctructable || item.Kind == items::ThingClass::Unusual) continue;
    if (auto errand =
            If(true, "throw away " + thing, [=, thing = thing] { return Handle(thing, "Throw away"); }))
      return errand;
  }
  return std::nullopt;
}

bool AutoPlayer::IsStuck() {
  constexpr double kPatience = 40;  // minutes
  if (IsInGame() && std::exchange(_told, EndedOfStory().size()) != _told) _last = _log.Minutes();
  return _log.Minutes() > _last + kPatience;
}

std::set<std::string> AutoPlayer::Reserved() const {
  std::set<std::string> reserved = _wanted;
  for (const auto& things : {_inUse, _collected}) reserved.insert(things.begin(), things.end());
  reserved.insert("Bandage");
  return reserved;
}

/// Sails to the place, but first makes room in the backpack.
std::optional<AutoPlayer::Errand> AutoPlayer::Sail(core::MapPoint place, const std::string& name) {
  constexpr int kLeast = 3;      // cells
  constexpr double kEnough = 3;  // minutes
  const bool isTaught = core::Lessons::TutorialDone;
  const std::set<std::string> kept = name.starts_with("follow ") ? _inUse : std::set<std::string>();
  if (Rests(name) || (isTaught && !_voyage.Dares(place))) return std::nullopt;
  if (isTaught && FreePockets() < kRoom && CanStow(kept))
    if (auto errand = If(true, "make room", [=, this] { return PutAway(kept); })) {
      _rests[errand->Name] = _log.Minutes() + kEnough;  // or stowing and fetching would alternate
      return errand;
    }
  std::string most = isTaught && !_isForStory && FreePockets() < kRoom ? Stock().Superfluous() : "";
  if (isTaught && most.empty() && FreePockets() < kLeast) most = Stock().Cheapest(Reserved());
  if (!most.empty())
    if (auto errand = If(true, "throw away " + most, [=] { return Handle(most, "Throw away"); }))
      return errand;
  return If(!isTaught || FreePockets() >= kLeast, name, [=, this] {
    _hooked = 0;
    std::string called;
    for (const std::string& thing : _called) called += " " + thing;
    if (!called.empty()) _log.Note("the story calls for" + called);
    return _voyage.SetOut(place);
  });
}

bool AutoPlayer::WaitsForSea() const {
  constexpr double kPatience = 10;  // minutes
  return _hooked < kPatience && std::ranges::any_of(_called, Floats);
}

/// Sails to the best goal of `_voyage`. Mostly hooks for some minutes first if the sea may have what is
/// wanted.
std::optional<AutoPlayer::Errand> AutoPlayer::SetOut() {
  if (!core::Lessons::TutorialDone || !Station("Radar") || !HasBoat()) return std::nullopt;
  constexpr double kPatience = 3;  // minutes
  const auto goal = _voyage.Goal(_wishes, _called);
  const bool isHopeful = IsAskedFor("container.collected.") || std::ranges::any_of(_wanted, Floats);
  const bool isPatient = WaitsForSea() || (_hooked < kPatience && isHopeful);
  const bool isTempted = goal && std::ranges::none_of(_called, Floats) && _voyage.IsNew(*goal);
  return goal && (!isPatient || isTempted) ? Sail(*goal, "set out") : std::nullopt;
}

/// The thing that helps most against hunger, thirst and wounds, or "". Harmful food, such as raw fish, is
/// only for the starving.
std::string AutoPlayer::Meal(const std::map<std::string, int>& things) {
  constexpr int kLow = 45, kStarving = 5;
  constexpr float kHurt = 0.5f;  // share of the health; below this, healing counts, too
  const auto lacks = [](const char* feeling) { return Feeling(feeling) < kLow; };
  std::string best;
  int most = 0;
  for (const auto& [thing, number] : things) {
    const items::OnConsume& gives = Things().Get(thing).OnConsume;
    if (gives.Health < 0 && Feeling("Hunger") > kStarving) continue;
    const int good = (lacks("Hunger") ? gives.Hunger : 0) + (lacks("Thirst") ? gives.Thirst : 0) +
                     (Health() < kHurt ? gives.Health : 0);
    if (good <= most) continue;
    most = good;
    best = thing;
  }
  return best;
}

std::optional<AutoPlayer::Errand> AutoPlayer::Work() {
  constexpr int kRoom = 4;  // cells
  if (engine::Object* const chest = FreePockets() >= kRoom ? OpenableChest() : nullptr)
    if (auto errand = If(true, "open chest", [one = engine::Ref(chest)]() -> Routine {
          co_await WalkTo(one->Position());
          co_await Open(one);
        }))
      return errand;
  if (auto errand = Garden()) return errand;
  for (const auto& station : GetService<stations::StationManager>().GetAllStations()) {
    const std::string name = "work at " + station->Name();
    if (!Rests(name) && !IsLaden() && !IsNearlyReady(*station) &&
        (HasReady(*station) || Workable(*station, _wanted, _sought)))
      return Errand{name,
                    [one = engine::Ref(*station), this] { return autoplayer::Work(one, _wanted, _sought); }};
  }
  return std::nullopt;
}

std::optional<AutoPlayer::Errand> AutoPlayer::Produce() {
  for (const auto& station : GetService<stations::StationManager>().GetAllStations()) {
    const StationRecipe* const recipe = Workable(*station, _wanted, _sought);
    if (!recipe || !_wanted.contains(recipe->Product()->Thing.Uid)) continue;
    if (auto errand = If(true, "work at " + station->Name(), [one = engine::Ref(*station), this] {
          return autoplayer::Work(one, _wanted, _sought);
        }))
      return errand;
  }
  return std::nullopt;
}

/// The next thing that makes life better: a floor, a workshop, a backpack, bandages, tools, an upgrade or
/// comfort.
std::optional<AutoPlayer::Errand> AutoPlayer::Better() {
  const std::set<std::string> built = Built();
  if (IsCrowded())
    if (auto errand = Craft(*Things().GetRecipe("ThatchFoundation"))) return errand;
  for (const Recipe& recipe : Things().AllRecipes()) {
    const bool isWorkshop = recipe.Kind == items::RecipeClass::Stations || recipe.Uid == "Boat";
    if (isWorkshop && IsOpen(recipe) && !built.contains(recipe.Uid))
      if (auto errand = Craft(recipe)) return errand;
  }
  if (const Recipe& bag = *Things().GetRecipe("StartBackpack"); HasNoBag() && IsOpen(bag))
    if (auto errand = Craft(bag)) return errand;
  const int bandages = Health() < kFit ? 6 : 3;
  const Recipe& bandage = *Things().GetRecipe("Bandage");
  if (IsOpen(bandage) && Count("Bandage") + Stored()["Bandage"] < bandages)
    if (auto errand = Craft(bandage)) return errand;
  for (const auto want : {&AutoPlayer::Equip, &AutoPlayer::Upgrade})
    if (auto errand = (this->*want)()) return errand;
  for (const Recipe& recipe : Things().AllRecipes())
    if (recipe.Kind == items::RecipeClass::Build && recipe.Type == "Comfort" && IsOpen(recipe) &&
        !built.contains(recipe.Uid))
      if (auto errand = Craft(recipe)) return errand;
  return Enlarge();
}

std::optional<AutoPlayer::Errand> AutoPlayer::Equip() {
  using enum items::ThingClass;
  static const std::set<items::ThingClass> kHeld = {Tools, LongrangedWeapon},
                                           kWorn = {Hat, Cape, Pants, Boots};
  constexpr int kPlenty = 3;  // times the price of the clothes
  const auto isSaved = [this](const core::Ingredient& need) {
    return _saved.contains(need.Thing.Uid) && Owned(need.Thing.Uid) < kPlenty * need.Amount;
  };
  for (const Recipe& recipe : Things().AllRecipes()) {
    const std::string& thing = recipe.Result.Thing.Uid;
    const items::ThingClass kind = Things().Get(thing).Kind;
    const bool isGear =
        recipe.Kind == items::RecipeClass::Items &&
        (kHeld.contains(kind) || (kWorn.contains(kind) && std::ranges::none_of(recipe.Ingredients, isSaved)));
    if (isGear && IsOpen(recipe) && !Owns(thing) && !Stored().contains(thing))
      if (auto errand = Craft(recipe)) return errand;
  }
  return std::nullopt;
}

std::optional<AutoPlayer::Errand> AutoPlayer::Upgrade() {
  for (const auto& station : GetService<stations::StationManager>().GetAllStations())
    if (auto errand = Upgrade(*station)) return errand;
  return std::nullopt;
}

namespace {

/// The workshop with the highest level among those of the recipe's kind, or null.
StationInstance* BestFor(const StationRecipe& recipe) {
  StationInstance* best = nullptr;
  for (const auto& station : GetService<stations::StationManager>().GetAllStations())
    if (station->Name() == recipe.Station && (!best || best->GetLevel() < station->GetLevel()))
      best = &*station;
  return best;
}
bool CanMake(const StationInstance& station, const StationRecipe& recipe) {
  return recipe.Level <= station.GetLevel() + 1;
}

}  // namespace

/// Upgrades the workshop that a quest's condition names.
std::optional<AutoPlayer::Errand> AutoPlayer::Teach(const std::string& condition) {
  for (const auto& station : GetService<stations::StationManager>().GetAllStations()) {
    if (station->Name() != quests::PartOf(condition, -1)) continue;
    if (auto errand = Upgrade(*station)) return errand;
    if (_aim.empty() && !_wanted.empty()) _aim = condition;
  }
  return std::nullopt;
}

std::optional<AutoPlayer::Errand> AutoPlayer::Master(const std::string& product) {
  const stations::StationRecipe* const recipe = GetService<stations::Stations>().GetRecipeWithResult(product);
  StationInstance* const best = recipe ? BestFor(*recipe) : nullptr;
  return best && !CanMake(*best, *recipe) ? Upgrade(*best) : std::nullopt;
}

std::optional<AutoPlayer::Errand> AutoPlayer::Upgrade(StationInstance& station) {
  const std::string name = "improve " + station.Name();
  const auto price = PriceOfLevel(station);
  const auto isReached = [](const core::Ingredient& need) { return IsWithinReach(need.Thing.Uid); };
  if (!price || Rests(name) || !std::ranges::all_of(*price, isReached) || IsPromised(*price))
    return std::nullopt;
  bool isComplete = true;
  if (auto errand = Provide(*price, &isComplete)) return errand;
  return If(isComplete, name, [one = engine::Ref(station)] { return Improve(one); });
}

std::optional<AutoPlayer::Errand> AutoPlayer::Garden() {
  const auto stored = Stored();
  for (const auto& station : GetService<stations::StationManager>().GetAllStations()) {
    if (station->Kind() != stations::StationKind::Grower) continue;
    const auto isRipe = [one = engine::Ref(*station)] {
      return stations::StationManager::IsStationGrowerFull(*one);
    };
    if (isRipe() && !IsLaden())
      if (auto errand = If(true, "harvest " + station->Name(), [=, uid = station->Uid] {
            return Use(engine::Ref(Station(uid)), [=] { return !isRipe(); });
          }))
        return errand;
    const auto production = stations::ProductionOf(*station);
    if (isRipe() || !production || production->Find(stations::CellState::Empty) < 0) continue;
    for (const StationRecipe& recipe : station->Type->Recipes) {
      const std::string& seed = recipe.Consume.front().Thing.Uid;
      if (recipe.Level <= station->GetLevel() + 1 && Count(seed) == 0 && stored.contains(seed))
        if (auto errand = If(true, "fetch " + seed, [=, this] { return Fetch(seed, _inUse); })) return errand;
    }
  }
  return std::nullopt;
}

/// Builds a floor if the backpack holds `spare` times its price, and nothing else needs it. Otherwise, while
/// nothing is wanted, gets the things for a floor.
std::optional<AutoPlayer::Errand> AutoPlayer::Enlarge(int spare) {
  const std::set<std::string> reserved = Reserved();
  for (const char* const piece : {"WoodenFoundation", "ThatchFoundation"}) {
    const Recipe& recipe = *Things().GetRecipe(piece);
    const bool isSpare = std::ranges::all_of(recipe.Ingredients, [&](const core::Ingredient& need) {
      return Count(need.Thing.Uid) >= spare * need.Amount && !reserved.contains(need.Thing.Uid);
    });
    if (!isSpare || !IsOpen(recipe)) continue;
    if (auto errand = If(true, "make " + recipe.Uid, [&recipe] { return Make(&recipe); })) return errand;
  }
  return _wanted.empty() ? Craft(*Things().GetRecipe("ThatchFoundation")) : std::nullopt;
}

void AutoPlayer::Promise(const std::vector<core::Ingredient>& price) {
  for (const core::Ingredient& need : price) _promised[need.Thing.Uid] += need.Amount;
}

bool AutoPlayer::IsPromised(const std::vector<core::Ingredient>& price) const {
  return std::ranges::any_of(price, [this](const core::Ingredient& need) {
    const auto promise = _promised.find(need.Thing.Uid);
    return promise != _promised.end() && Owned(need.Thing.Uid) < need.Amount + promise->second;
  });
}

std::optional<AutoPlayer::Errand> AutoPlayer::Craft(const Recipe& recipe) {
  const auto isReached = [](const core::Ingredient& need) { return IsWithinReach(need.Thing.Uid); };
  if (Rests("make " + recipe.Uid) || !(IsFree(recipe) || std::ranges::all_of(recipe.Ingredients, isReached)))
    return std::nullopt;
  const auto isWanted = [this](const core::Ingredient& need) { return _wanted.contains(need.Thing.Uid); };
  if (IsPromised(recipe.Ingredients)) return std::nullopt;
  if (_aim.empty()) {
    _aim = recipe.Uid;
    for (const core::Ingredient& need : recipe.Ingredients) _collected.insert(need.Thing.Uid);
  } else if (std::ranges::any_of(recipe.Ingredients, isWanted)) {
    return std::nullopt;  // something else needs the ingredients more
  }
  bool isComplete = true;
  if (!IsFree(recipe))
    if (auto errand = Provide(recipe.Ingredients, &isComplete)) return errand;
  const bool hasRoom =
      recipe.Kind != items::RecipeClass::Items || FreePockets() > 0 || Count(recipe.Result.Thing.Uid) > 0;
  return If(isComplete && hasRoom, "make " + recipe.Uid, [&recipe] { return Make(&recipe); });
}

std::optional<AutoPlayer::Errand> AutoPlayer::Provide(const std::vector<core::Ingredient>& price,
                                                      bool* isComplete) {
  const auto stored = Stored();
  const auto inChest = [&](const std::string& thing) {
    return stored.contains(thing) ? stored.at(thing) : 0;
  };
  for (const core::Ingredient& need : price) {
    const std::string& thing = need.Thing.Uid;
    _collected.insert(thing);
    if (Count(thing) + inChest(thing) >= need.Amount) continue;
    *isComplete = false;
    const Recipe* const part = Things().GetRecipeWithResultItem(thing);
    if (auto errand = part && IsOpen(*part) ? Craft(*part) : Want(thing)) return errand;
  }
  if (!*isComplete) return std::nullopt;
  for (const core::Ingredient& need : price) {
    if (Count(need.Thing.Uid) < need.Amount && Rests("fetch " + need.Thing.Uid)) *isComplete = false;
  }
  if (!*isComplete) return std::nullopt;  // fetches the whole price or nothing
  for (const core::Ingredient& need : price) _inUse.insert(need.Thing.Uid);
  for (const core::Ingredient& need : price) {
    const std::string& thing = need.Thing.Uid;
    if (Count(thing) >= need.Amount) continue;
    *isComplete = false;
    if (auto errand = If(true, "fetch " + thing, [=, this] { return Fetch(thing, _inUse); })) return errand;
  }
  return std::nullopt;
}

/// Notes the thing as wanted, unless its ingredients are set aside. Returns the errand that makes it at a
/// workshop or gets the ingredients, if there is one.
std::optional<AutoPlayer::Errand> AutoPlayer::Want(const std::string& thing) {
  const stations::StationRecipe* const recipe = GetService<stations::Stations>().GetRecipeWithResult(thing);
  if ((recipe && IsPromised(recipe->Consume)) || !_wanted.insert(thing).second) return std::nullopt;
  if (auto errand = Master(thing)) return errand;
  StationInstance* const workshop = recipe ? BestFor(*recipe) : nullptr;
  if (!workshop || !CanMake(*workshop, *recipe)) return std::nullopt;
  const auto isOwned = [](const core::Ingredient& need) { return Owned(need.Thing.Uid) >= need.Amount; };
  const bool isComplete = std::ranges::all_of(recipe->Consume, isOwned);
  for (const core::Ingredient& need : recipe->Consume) _sought.insert(need.Thing.Uid);
  if (isComplete && !HasPlace(recipe->Station)) return std::nullopt;
  for (const core::Ingredient& need : recipe->Consume) {  // fetches nothing until all is owned
    const std::string& part = need.Thing.Uid;
    if (isComplete) _inUse.insert(part);
    if (isComplete ? Count(part) >= need.Amount : isOwned(need)) continue;
    auto errand =
        isComplete ? If(true, "fetch " + part, [=, this] { return Fetch(part, _inUse); }) : Want(part);
    if (errand) return errand;
  }
  const bool isAtHand = std::ranges::all_of(
      recipe->Consume, [](const core::Ingredient& need) { return Count(need.Thing.Uid) >= need.Amount; });
  return If(isAtHand && !IsLaden() && Place() == "home", "work at " + workshop->Name(),
            [=, this, one = engine::Ref(*workshop)] { return autoplayer::Work(one, {thing}, _sought); });
}

Routine AutoPlayer::PutAway(std::set<std::string> kept) {
  constexpr double kRest = 5;  // minutes
  const auto before = Carried();
  co_await Stow(std::move(kept));
  for (const auto& [thing, number] : before)
    if (Count(thing) < number && !_promised.contains(thing))
      _rests["fetch " + thing] = _log.Minutes() + kRest;
}

Routine AutoPlayer::Die() {
  _voyage.Die();
  return WakeUp();
}

AutoPlayer::Errand AutoPlayer::Hook() {
  const Stock stock;
  const bool isCounted = IsAskedFor("container.collected.");
  const auto worth = [&](const std::string& thing) {
    return _wanted.contains(thing) ? 5.f : stock.IsWelcome(thing) ? 1.f : isCounted ? 0.2f : 0.f;
  };
  if (engine::Object* const thing = Afloat(worth))
    return {"hook", [thing = engine::Ref(thing)] { return autoplayer::Hook(thing); }};
  return {"hook", []() -> Routine { co_await RealSeconds{0.3}; }};
}

Routine Evening(double minutes, std::optional<int> dice, std::optional<std::string> pictures) {
  engine::Chance().Seed(dice.value_or(1));
  AutoPlayer autoPlayer(pictures.value_or(""));
  co_await autoPlayer.Live(minutes);
}
const engine::script::Command kEvening("evening MINUTES [DICE] [PICTURES]", Evening);

/// Plays the story on for at most `minutes`, and fails if the story isn't over then.
Routine FollowStory(double minutes, std::optional<int> dice, std::optional<std::string> pictures) {
  engine::Chance().Seed(dice.value_or(1));
  AutoPlayer autoPlayer(pictures.value_or(""), true);
  co_await autoPlayer.Live(minutes);
  if (!IsStoryOver())
    throw engine::script::Failure("the last word", NextOfStory() ? NextOfStory()->Quest : "silence");
}
const engine::script::Command kFollow("follow MINUTES [DICE] [PICTURES]", FollowStory);

}  // namespace autoplayer
