/*
 * Works the stations by tapping through their windows, but reads their cells and timers straight
 * from the game's services, so that a decision needs no open window. Queries such as `HasReady`,
 * `Workable` and `CanStow` choose the job, and the routines carry it out. Workshops and chests are
 * opened through `Open`, which notes failures in `shut`; `Chests` reads these notes, so a chest
 * that stays closed drops out of storing, fetching and counting for a while. `Improve`, `Stow` and
 * `Fetch` compare the state before and after, and throw `Failure` if the taps had no effect.
 */
#include "commands/autoplayer/Stations.hpp"

#include <algorithm>

#include "commands/autoplayer/Actions.hpp"
#include "commands/autoplayer/Ashore.hpp"
#include "commands/autoplayer/Queries.hpp"
#include "commands/autoplayer/Stock.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/input/Input.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/core/SharedValues.hpp"
#include "game/hud/PlayerSituation.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/progression/TimeDropManager.hpp"
#include "game/stations/FreeUpgrade.hpp"
#include "game/stations/Production.hpp"
#include "game/world/DropContainersOnDove.hpp"

namespace autoplayer {

using namespace game;
using namespace engine::script;
using engine::Object, engine::RealSeconds, engine::Ref;
using stations::StationKind;

namespace {

// The number after this path is the cell's index in the chest's `StorageInput`.
constexpr const char* kCells = "ChestExtendable/View/Cells/";

/// How often in a row a station couldn't be opened, and when last.
struct Shut {
  int Times = 0;
  double Last = 0;  // seconds
};
// By the station's uid. `Open` notes workshops here, too, but only `Chests` leaves stations out
// because of it.
std::map<std::string, Shut> shut;

/// The chests on the dove. Leaves out a chest for 15 minutes after it couldn't be opened three times in a
/// row.
std::vector<Ref<StationInstance>> Chests() {
  constexpr int kMost = 3;
  constexpr double kRest = 900;  // seconds
  // A third failure at second 1000 keeps the chest out until second 1900. The count stays at 3
  // after that, so a single further failure shuts it for another 900 seconds; only a successful
  // opening clears it.
  const auto isGivenUp = [](const std::string& uid) {
    const auto found = shut.find(uid);
    return found != shut.end() && found->second.Times >= kMost &&
           engine::clock::Real() < found->second.Last + kRest;
  };
  std::vector<Ref<StationInstance>> chests;
  for (const auto& station : GetService<stations::StationManager>().GetAllStations())
    if (station->Kind() == StationKind::ChestExtendable && !isGivenUp(station->Uid))
      chests.emplace_back(*station);
  return chests;
}

/// The first cell with the thing, or the first empty one for ""; -1 if there is none.
int CellOf(const items::IStorage& storage, const std::string& thing) {
  for (int index = 0; index < storage.Length(); ++index) {
    const items::Cell& cell = *storage.Cells()[index];
    if (thing.empty() ? cell.IsEmpty() : cell.Contains(thing)) return index;
  }
  return -1;
}

const items::IStorage& Pockets() {
  return *GetService<items::PlayerBackpacksManager>().GetLargeBackpack()->Storage;
}

Routine Open(Ref<StationInstance> station) {
  // Copied, so that the notes can still be kept if the station goes away during the wait.
  const std::string uid = station->Uid;
  // Stands outside the `try`, so that an enemy nearby doesn't count against the station.
  if (Enemy()) throw Failure("time for the workshop", "an enemy");
  try {
    co_await Use(Ref(Station(uid)));
    shut.erase(uid);
  } catch (const Failure&) {
    // A failure during an attack says nothing about the station and isn't counted. The exception
    // goes on to the caller in either case.
    if (!GetService<hud::PlayerSituation>().IsAttacked())
      shut[uid] = {shut[uid].Times + 1, engine::clock::Real()};
    throw;
  }
}

int CountReady(const StationInstance& station) {
  int ready = 0;
  for (int place = 0; place < station.StorageOutput->Length(); ++place)
    ready += !station.GetItemInOutput(place).empty() && station.GetRemainingTimeInSeconds(place) <= 0;
  return ready;
}

}  // namespace

bool IsNearlyReady(const StationInstance& station) {
  constexpr double kMoment = 20;  // seconds
  for (int place = 0; station.StorageOutput && place < station.StorageOutput->Length(); ++place) {
    const double seconds = station.GetRemainingTimeInSeconds(place);
    // A piece with 19 seconds left counts. One with 0 left is ready and belongs to `HasReady`.
    if (!station.GetItemInOutput(place).empty() && seconds > 0 && seconds < kMoment) return true;
  }
  return false;
}

/// A net must hold three things, at least one of them needed. Gardens are harvested by `AutoPlayer::Garden`.
bool HasReady(const StationInstance& station) {
  const bool isNet = station.Kind() == StationKind::Collector || station.Kind() == StationKind::Catcher;
  // The test for null comes first, because `CountReady` and the search below read the output.
  if (!station.StorageOutput || station.Kind() == StationKind::Grower ||
      CountReady(station) <= (isNet ? 2 : 0))
    return false;
  const Stock stock;
  return !isNet || std::ranges::any_of(station.StorageOutput->Cells(), [&](const items::CellRef& cell) {
    return cell->Thing() && stock.IsWelcome(cell->Thing()->GetUid());
  });
}

bool HasPlace(const std::string& workshop) {
  return std::ranges::any_of(
      GetService<stations::StationManager>().GetAllStations(), [&](const auto& station) {
        const auto production = station->Name() == workshop ? stations::ProductionOf(*station) : nullptr;
        // A ready piece counts as a place, since `Work` takes the ready ones before it begins new
        // ones.
        return production && (production->Find(stations::CellState::Empty) >= 0 ||
                              production->Find(stations::CellState::Ready) >= 0);
      });
}

const StationRecipe* Workable(StationInstance& station, const std::set<std::string>& wanted,
                              const std::set<std::string>& kept) {
  constexpr int kEnough = 8, kMeals = 4;
  const auto production =
      station.Kind() == StationKind::StationBonfire ? nullptr : stations::ProductionOf(station);
  if (!production || production->Find(stations::CellState::Empty) < 0) return nullptr;
  const StationRecipe* best = nullptr;
  for (const StationRecipe& recipe : station.Type->Recipes) {
    const std::string& product = recipe.Product()->Thing.Uid;
    const bool isWanted = wanted.contains(product);
    // With "Log" in `kept`, a recipe that uses up logs is possible only if its product is wanted.
    // `Count` looks into the backpack, so ingredients in a chest must be fetched first.
    const bool isPossible = std::ranges::all_of(recipe.Consume, [&](const core::Ingredient& need) {
      const bool isFree = !wanted.contains(need.Thing.Uid) && !kept.contains(need.Thing.Uid);
      return (isWanted || isFree) && Count(need.Thing.Uid) >= need.Amount;
    });
    // A station at level 0 can make recipes up to level 1.
    if (!isPossible || recipe.Level > station.GetLevel() + 1) continue;
    // The first wanted product wins at once, however many of it there are.
    if (isWanted) return &recipe;
    const bool isMeal = recipe.Product()->Item->Use == items::ThingUse::Consume;
    // Without a wanted product, the one that the backpack holds fewest of is made, up to 4 for
    // meals and 8 for other things. With 3 of one and 5 of another, the first is chosen; on a tie
    // the earlier recipe stays.
    if (Count(product) < (isMeal ? kMeals : kEnough) &&
        (!best || Count(product) < Count(best->Product()->Thing.Uid)))
      best = &recipe;
  }
  return best;
}

Routine Work(Ref<StationInstance> station, std::set<std::string> wanted, std::set<std::string> kept) {
  if (station->Kind() == StationKind::Catcher) {  // a catcher has no window
    const int before = CountReady(*station);
    // With no window to look at, the sign of success is that fewer pieces are ready than before.
    co_return co_await Use(Ref(Station(station->Uid)), [=] { return CountReady(*station) < before; });
  }
  co_await Open(station);
  glm::vec2 take;
  if (IsInReach("Take all", &take)) co_await Tap(take);
  for (int places = 0; places < 4 && IsInReach("Take", &take); ++places) {
    co_await Tap(take);
    co_await RealSeconds{0.4};
  }
  // `Workable` is asked anew each time, since a started piece uses up ingredients and a place. The
  // cap ends the loop even if a tap on "Make" changes nothing.
  for (int places = 0; places < 6; ++places) {
    const StationRecipe* const recipe = Workable(*station, wanted, kept);
    if (!recipe) break;
    // The rain catcher's recipe controls are named after the first ingredient, the others after
    // the product.
    const std::string thing =
        station->Name() == "RainCatcher" ? recipe->Consume.front().Thing.Uid : recipe->Product()->Thing.Uid;
    // A station with a single recipe needs no choice. Otherwise the recipe is sought unless it is
    // already the current one and "Make" can be tapped.
    const bool isChosen = station->Manufacture->Recipe == recipe || station->Type->Recipes.size() == 1;
    if (!isChosen || !Control("Make")) co_await Seek("CraftUpgradable." + thing + ".Recipe");
    co_await TapControl("Make");
  }
  co_await CloseWindows();
}

std::optional<std::vector<core::Ingredient>> PriceOfLevel(const StationInstance& station) {
  const auto level = station.Find("Level"), timer = station.Find("ProcessCount");
  const auto& steps = station.Type->Upgrades;
  const bool isLearning = timer && timer->Value != 0;
  // `steps[level]` is the price of the next level: with 3 steps, level 2 still has one and level 3
  // has none. This comes before the test for a free upgrade, so that a busy or fully upgraded
  // station is never reported as free.
  if (!level || isLearning || level->Value >= static_cast<int>(steps.size())) return std::nullopt;
  if (GetService<stations::FreeUpgrade>().IsFree(station)) return std::vector<core::Ingredient>();
  return steps[level->Value].Ingredients;
}

Routine Improve(Ref<StationInstance> station) {
  const int before = station->GetLevel();
  const bool learnsAtOnce = station->Kind() == StationKind::StatusStorage;
  co_await Open(station);
  if (!learnsAtOnce) co_await Press("Improve");
  co_await Press(learnsAtOnce ? "Next/Upgrade" : "Buttons/Upgrade");
  co_await RealSeconds{0.5};
  co_await CloseWindows();
  // A timed upgrade leaves the level as it was, but then `PriceOfLevel` gives none because the
  // timer runs. Only an unchanged level that is still for sale means that the taps failed.
  if (station->GetLevel() == before && PriceOfLevel(*station))
    throw Failure(station->Name() + " to learn", "it idle");
}

std::map<std::string, int> Stored() {
  std::map<std::string, int> stored;
  for (const Ref<StationInstance>& chest : Chests())
    for (const auto& cell : chest->StorageInput->Cells())
      if (cell->Thing()) stored[cell->Thing()->GetUid()] += cell->Quantity();
  return stored;
}

int FreeInChests() {
  int free = 0;
  for (const Ref<StationInstance>& chest : Chests())
    free += int(std::ranges::count_if(chest->StorageInput->Cells(),
                                      [](const items::CellRef& cell) { return cell->IsEmpty(); }));
  return free;
}

namespace {

int Filling(const std::string& thing) {
  const items::OnConsume& gives = Things().Get(thing).OnConsume;
  // A meal that harms counts as nothing, however well it fills: hunger 20, thirst 5 and health -10
  // give 0, not 15.
  return gives.Health < 0 ? 0 : gives.Hunger + gives.Thirst + gives.Health;
}

/// Whether the meal fills well, and is one of the three in the backpack that fill most.
bool IsProvision(const std::string& meal) {
  constexpr int kFill = 15, kKinds = 3;
  const int filling = Filling(meal);
  // Counts the carried things that fill more. With 40, 30, 20 and 20, both meals of 20 have two
  // above them and stay, so a tie can keep more than three kinds.
  return filling >= kFill && std::ranges::count_if(Carried(), [=](const auto& other) {
                               return Filling(other.first) > filling;
                             }) < kKinds;
}

/// Whether the thing belongs into the backpack: good tools and weapons, ammunition, the best meals, and what
/// many workshops need.
bool IsForPockets(const std::string& thing) {
  static const std::set<std::string> kOften = {"Log", "EmptyBottle", "MetalAxe", "MetalPickaxe", "Machete"};
  static const std::map<std::string, std::string> kSimple = {{"Axe", "MetalAxe"},
                                                             {"StonePickaxe", "MetalPickaxe"}};
  // A simple tool stays only until the player owns the metal one.
  if (const auto simple = kSimple.find(thing); simple != kSimple.end()) return !Owns(simple->second);
  const items::ThingClass kind = Things().Get(thing).Kind;
  const bool isWeapon = kind == items::ThingClass::Weapon || kind == items::ThingClass::LongrangedWeapon;
  // With more than one full stack, the thing no longer counts as often needed and may be stowed.
  const bool isOften = kOften.contains(thing) && Count(thing) <= Things().Get(thing).StackSize;
  return IsProvision(thing) || isOften || (isWeapon && thing == BetterWeapon()) || thing == Ammunition();
}

/// The first stack of the thing with room for all that the player carries of it, else the first empty cell,
/// or -1.
int PlaceFor(const items::IStorage& storage, const std::string& thing) {
  for (int index = 0; index < storage.Length(); ++index) {
    const items::Cell& cell = *storage.Cells()[index];
    // With a stack size of 20, a stack of 15 has no room for 6 carried pieces, so the search goes
    // on.
    if (cell.Contains(thing) && cell.Quantity() + Count(thing) <= cell.Thing()->StackSize) return index;
  }
  return CellOf(storage, "");
}

}  // namespace

namespace {

/// Turns the mouse wheel until the open chest shows this cell.
Routine RollTo(int cell) {
  constexpr int kMost = 12;        // notches
  constexpr float kShown = 0.22f;  // of the screen's height, up and down from the middle of the view
  // In pixels: 220 up and down on a screen 1000 high.
  const float shown = kShown * engine::Window::Size().y;
  for (int turns = 0; turns < kMost; ++turns) {
    const Object *const view = Find("ChestExtendable/View"), *const place =
                                                                 Find(kCells + std::to_string(cell));
    const auto middle = view ? PointOf(*view) : std::nullopt, point = place ? PointOf(*place) : std::nullopt;
    // Also ends when there is no chest view. Running out of turns isn't reported, so `Stow` checks
    // afterwards whether the cell is in reach.
    if (!middle || (point && std::abs(point->y - middle->y) < shown)) co_return;
    engine::Input::MovePointer(*middle);
    // Rolls up only towards a cell that is known to lie above the middle; for one below, or not
    // found yet, it rolls down.
    engine::Input::MoveWheel(point && point->y < middle->y ? 1 : -1);
    co_await RealSeconds{0.1};
  }
}

}  // namespace

// Applies the tests of `Stow` without opening a chest, so that a caller can ask before starting a
// routine that throws when it gains no room.
bool CanStow(const std::set<std::string>& kept) {
  return std::ranges::any_of(Carried(), [&](const auto& carried) {
    const std::string& thing = carried.first;
    return !kept.contains(thing) && !IsForPockets(thing) &&
           std::ranges::any_of(Chests(), [&](const Ref<StationInstance>& chest) {
             return PlaceFor(*chest->StorageInput, thing) >= 0;
           });
  });
}

Routine Stow(std::set<std::string> kept) {
  const int before = FreePockets();
  for (const Ref<StationInstance>& chest : Chests()) {
    // The chest may have gone while the routine was busy with an earlier one.
    if (!chest) continue;
    const auto fits = [&](const auto& carried) { return PlaceFor(*chest->StorageInput, carried.first) >= 0; };
    if (std::ranges::none_of(Carried(), fits)) continue;
    co_await Open(chest);
    for (const auto& [thing, number] : Carried()) {
      // Looked up for each thing, since the last slide may have filled the cell.
      const int to = PlaceFor(*chest->StorageInput, thing);
      const auto from = Control("Backpack." + thing);
      glm::vec2 place;
      if (kept.contains(thing) || IsForPockets(thing) || to < 0 || !from) continue;
      co_await RollTo(to);
      if (!IsInReach(kCells + std::to_string(to), &place)) continue;
      co_await Slide(*from, place);
      co_await RealSeconds{0.3};
    }
    co_await CloseWindows();
  }
  // Free cells are the measure: a thing that moved without emptying a cell doesn't count.
  if (FreePockets() <= before) throw Failure("more room in the backpack", "none");
}

namespace {

/// The first stack of the thing in the pockets if it has room, else the first empty cell, or -1.
int PocketFor(const std::string& thing) {
  const int same = CellOf(Pockets(), thing);
  const bool hasRoom = same >= 0 && Pockets().Cells()[same]->Quantity() < Things().Get(thing).StackSize;
  return hasRoom ? same : CellOf(Pockets(), "");
}

/// The path of a cell's control. The pockets come first, then the cells that were bought, then those of the
/// worn backpack.
std::string PocketPath(int index) {
  const auto& bought = GetService<items::PlayerBackpacksManager>().Extend;
  // With 10 own cells and 5 bought ones, index 3 is "Pockets/3", 12 is "Extend/Cells/2" and 17 is
  // "Worn/Cells/2". Without bought cells, those of the worn backpack follow the own ones directly.
  const int own = GetService<items::ContainersFactory>().Backpack()->Length(),
            worn = own + (bought ? bought->Length() : 0);
  if (index < own) return "Pockets/" + std::to_string(index);
  return index < worn ? "Extend/Cells/" + std::to_string(index - own)
                      : "Worn/Cells/" + std::to_string(index - worn);
}

}  // namespace

Routine Fetch(std::string thing, std::set<std::string> kept) {
  const int before = Count(thing);
  // If no room can be made, the `Failure` from `Stow` ends the fetching, too.
  if (PocketFor(thing) < 0) co_await Stow(kept);
  for (const Ref<StationInstance>& chest : Chests()) {
    if (!chest) continue;
    // Both are looked up for each chest, since the last drag changed the pockets. The loop goes on
    // after a success and takes one stack from each chest that has the thing, while there is a
    // pocket for it.
    const int from = CellOf(*chest->StorageInput, thing), to = PocketFor(thing);
    if (from < 0 || to < 0) continue;
    co_await Open(chest);
    co_await RollTo(from);
    co_await Drag(kCells + std::to_string(from), PocketPath(to), {});
    co_await RealSeconds{0.3};
    co_await CloseWindows();
  }
  if (Count(thing) <= before) throw Failure(thing + " from the chest", "none");
}

engine::Object* OpenableChest() {
  const auto buildings = GetService<construction::INewBuild>().GetAllBuildings();
  for (const world::DropOnDoveValue& drop : GetService<world::DropContainersOnDoveSaver>().Drops()) {
    // A drop whose time isn't over can't be opened yet. One without a matching building on the
    // dove is passed over as well.
    if (!GetService<progression::TimeDropManager>().IsEndTime(drop.Unique)) continue;
    for (const auto& building : buildings)
      if (building.Object && building.Object->Id() == drop.InstanceId) return &*building.Object;
  }
  return nullptr;
}

bool IsBedtime() {
  const int hour = core::kHour.Read(GetService<core::ObserverManager>())->Value();
  // The night spans midnight, hence the "or": 22 and 3 are bedtime, 4 isn't.
  return Station("Bed") && (hour >= 20 || hour < 4);
}

Routine Sleep() {
  // Looks the bed up without a test, so ask `IsBedtime` first, which also requires a bed.
  co_await Use(Ref(Station("Bed")));
  co_await Press("Sleep");
  co_await RealSeconds{4};
  co_await CloseWindows();
}

}  // namespace autoplayer
