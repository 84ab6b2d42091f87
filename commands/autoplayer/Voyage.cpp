// The command `voyage` sends the automatic player on a journey:
//   time 1000x
//   voyage 7 15 3           # to island 7 for up to 15 minutes, with the random seed 3
#include "commands/autoplayer/Voyage.hpp"

#include <algorithm>

#include "commands/autoplayer/Actions.hpp"
#include "commands/autoplayer/Ashore.hpp"
#include "commands/autoplayer/Queries.hpp"
#include "commands/autoplayer/Stations.hpp"
#include "commands/autoplayer/Stock.hpp"
#include "commands/autoplayer/Story.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/World.hpp"
#include "game/core/Lessons.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/EnemyModels.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/MapIslandGenerator.hpp"
#include "game/map/MultiBots.hpp"
#include "game/player/CarriedTools.hpp"
#include "game/player/Movement.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/story/BunkerBaseView.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/DropContainers.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/ResOnIsland.hpp"
#include "game/world/ResOnIslandData.hpp"

namespace autoplayer {

using namespace game;
using namespace engine::script;
using core::MapPoint, core::MapPointType;
using engine::Object, engine::Ref, engine::RealSeconds;

namespace {

bool IsOnMap() { return GetService<map::MapIslandGenerator>().IsOpen(); }

/// Leaves a stranger's dove by boat.
Routine TakeBoat(Ref<Object> boat) {
  co_await Walk(boat, 1.2f, true);
  co_await LookAtPlace([=] { return boat->Position() + glm::vec3(0, 1.2f, 0); });  // the boat's mark
  co_await Press("BoatMarker");
  co_await RealSeconds{0.7};
}

// Key M alone opens the map in most places. If neither the map nor a window appears and a boat
// lies here, the player leaves by the boat. After that the map has five seconds to open, and the
// failure names the window that is there instead.
Routine OpenMap() {
  glm::vec2 point;
  if (IsOnMap()) co_return;
  co_await CloseWindows();
  co_await Key("M", 1);
  Object* const boat = engine::script::Find("RemoteDoveBoat");
  if (boat && !IsWindowOpen() && !IsOnMap()) co_await TakeBoat(boat);
  if (IsInReach("Ok", &point)) co_await Tap(point);  // leaves though something is still to be found here
  for (int tries = 0; !IsOnMap() && tries < 50; ++tries) co_await RealSeconds{0.1};
  if (!IsOnMap()) throw Failure("the map", OpenWindow());
  co_await RealSeconds{1};
}

/// Drags the map until the place is well in sight.
Routine Seek(MapPoint place, glm::vec2* point) {
  const auto& map = GetService<map::MapIslandGenerator>();
  const glm::vec2 size = engine::Window::Size(), middle = size / 2.f;
  glm::vec2 shut;
  // Each round measures anew where the place is, since a drag may be blocked or cut short. It is
  // enough when the place lies within 30 % of the width and 25 % of the height from the middle.
  for (int drags = 0; drags < 20; ++drags) {
    const glm::vec3 seen =
        map.View().GetCamera()->ToScreen(map.GetPosition(place, map::PlacementType::Center));
    *point = seen;
    const glm::vec2 way = middle - *point;
    if (std::abs(way.x) < size.x * 0.3f && std::abs(way.y) < size.y * 0.25f) co_return;
    // One drag covers at most 30 % of the screen in each direction. On a screen 1000 wide a place
    // 700 to the side needs two drags, if the map follows the finger: 700, 400, then 100, which is
    // near enough.
    const glm::vec2 drag = glm::clamp(way, -size * 0.3f, size * 0.3f);
    // The first drags are shifted sideways by -150, -53, 44, 141 and -62.
    glm::vec2 aside(float(drags * 97 % 300) - 150, 0);  // each time elsewhere, as a pin can block a drag
    // What matters is where the drag starts, half its length before its centre, because the press
    // happens there.
    const bool isOnButton =
        IsInReach("Pins/Enter", &shut) && glm::distance(shut, middle + aside - drag / 2.f) < size.y * 0.2f;
    if (isOnButton) aside.y += size.y * 0.25f;  // the button would take the player ashore
    co_await Slide(middle + aside - drag / 2.f, middle + aside + drag / 2.f);
    co_await RealSeconds{0.6};
    if (IsInReach("Main/Panel/Close", &shut)) co_await Tap(shut, 0.5);  // the drag has touched an island
  }
  throw Failure("the place on the map", "it out of sight");
}

/// Starts a journey from its window, waits for its end, and enters the place.
Routine Cross() {
  constexpr int kSpare = 50, kLongest = 400;  // energy to keep; seconds
  glm::vec2 go, hurry, enter;
  // Both calls also store where the button is, so the tap below may use only a point whose test
  // succeeded.
  const bool canGo = IsInReach("Buttons/Go", &go), canHurry = IsInReach("Buttons/Hurry", &hurry);
  if (!canGo && !canHurry) {
    co_await Key("Escape", 0.7);
    throw Failure("a way over the sea", "none");
  }
  // Hurrying costs energy, so it is chosen only above 50, or when there is no other button: with
  // 60 the player hurries, with 50 he takes the slow way if he can.
  co_await Tap(canHurry && (!canGo || Feeling("Energy") > kSpare) ? hurry : go);
  co_await RealSeconds{1.5};
  // The button to enter appears when the journey ends, so its appearance serves as the sign of
  // arrival.
  for (int seconds = 0; !IsInReach("Pins/Enter", &enter) && seconds < kLongest; ++seconds)
    co_await RealSeconds{1};
  co_await Press("Pins/Enter");
  for (int tries = 0; IsOnMap() && tries < 100; ++tries) co_await RealSeconds{0.1};
  co_await RealSeconds{2};
}

Routine SailTo(MapPoint place) {
  glm::vec2 point;
  // The order matters: Seek needs the open map and writes the point to tap, and Cross expects the
  // window that this tap opens. Some islands show their conditions in between, which are confirmed
  // first.
  co_await OpenMap();
  co_await Seek(place, &point);
  co_await Tap(point);
  co_await RealSeconds{1};
  if (IsInReach("IslandConditions/Main/Panel/Buttons/Ok", &point)) co_await Tap(point, 1);
  co_await Cross();
}

/// Leaves a bunker by its door.
Routine LeaveBunker(Ref<Object> door) {
  // The reference goes empty when the bunker is gone, which ends the loop. The door can also
  // vanish while the player turns, so the function for the view tests it again and then falls back
  // on his own eyes.
  for (int tries = 0; door && tries < 5; ++tries) {
    co_await Walk(door, 1.2f, true);
    co_await LookAtPlace([=] { return door ? door->Position() + glm::vec3(0, 1.2f, 0) : Eyes(); });
    co_await RealSeconds{1};
    co_await Tap(PointAt(540, 360));
    co_await RealSeconds{4};
  }
}

Routine SailHome() {
  glm::vec2 home, go;
  // A bunker has to be left on foot before the map is of use.
  if (engine::World::Find<story::BunkerBaseView>())
    co_await LeaveBunker(Ref(engine::World::FindByName("Way out")));
  co_await OpenMap();
  // Each round taps the first pin in reach and then looks again for the journey's button. If it
  // doesn't show after six rounds, Cross finds no way and throws.
  for (int tries = 0; !IsInReach("Buttons/Hurry", &go) && tries < 6; ++tries) {
    // Lessons block the home pin and show another one. The first tap may only move the map to the dove.
    for (const char* const pin : {"Pins/Home", "Home", "Pins/Player"}) {
      if (!IsInReach(pin, &home)) continue;
      co_await Tap(home);
      break;
    }
    co_await RealSeconds{1.5};
  }
  co_await Cross();
}

/// Leaves the map for the place where the player is, or sails home if that place is gone, as strangers' doves
/// may be.
Routine ReturnAshore() {
  glm::vec2 enter;
  if (!IsInReach("Pins/Enter", &enter)) co_return co_await SailHome();
  co_await Tap(enter);
  co_await RealSeconds{2};
}

bool HasLoot(const Object& thing) {
  const auto box = GetService<world::DropContainerManager>().Get(thing);
  return box && !box->ItemsToDrop->IsEmpty();
}

// Also the key of _seen and _falls. The prefix keeps island 7 and dove 7 apart, as their ids may
// be equal.
std::string NameOf(const MapPoint& place) {
  return (place.Type == MapPointType::Island ? "island " : "dove ") + std::to_string(place.Id);
}

bool IsHome() { return Place() == "home"; }

/// Whether the thing is a raw material that can't be eaten.
bool IsRaw(const std::string& thing) {
  const items::Item& item = Things().Get(thing);
  const items::OnConsume& gives = item.OnConsume;
  const bool isStuff = item.Kind == items::ThingClass::Resources || item.Kind == items::ThingClass::Trash;
  return isStuff && item.Use == items::ThingUse::None && gives.Health + gives.Hunger + gives.Thirst <= 0;
}

// Returns the first carried thing that helps against hunger or thirst below 35, not the best one,
// and passes over food that costs health.
std::string Meal() {
  constexpr int kLow = 35;
  for (const auto& [thing, number] : Carried()) {
    const items::OnConsume& gives = Things().Get(thing).OnConsume;
    if (gives.Health < 0) continue;
    if ((gives.Hunger > 0 && Feeling("Hunger") < kLow) || (gives.Thirst > 0 && Feeling("Thirst") < kLow))
      return thing;
  }
  return "";
}

constexpr float kHurt = 0.6f;  // share of the health
constexpr int kKind = 4;       // islands up to this level count as harmless

// Only for islands: the id of a dove would be looked up among the islands. IsKind and IsWild
// therefore test the type before they call this.
int LevelOf(const MapPoint& place) {
  return GetService<world::Islands>().Get(core::Index(1, place.Id)).NeedPlayerLevel;
}

bool IsKind(const MapPoint& place) { return place.Type == MapPointType::Island && LevelOf(place) <= kKind; }

/// Whether the place is dangerous without a good weapon.
bool IsWild(const MapPoint& place) {
  // Doves count as wild whatever the level; islands do so above level 12.
  constexpr int kMild = 12;
  return place.Type != MapPointType::Island || LevelOf(place) > kMild;
}

bool CanHeal() { return !Remedy().empty() || CanBandage(); }

/// Adds what at least every third enemy of this kind carries.
void AddSpoils(const enemies::EnemyModel& kind, std::set<std::string>* things) {
  constexpr int kOften = 3;  // every third
  if (kind.ContainerId.empty()) return;
  const auto& entries = GetService<world::DropContainers>().Get(kind.ContainerId).Content.Items;
  int chances = 0;
  // Chances are weights, so a share is a weight against their sum. With 50, 30 and 20 the sum is
  // 100: 50 * 3 reaches it and is added, 30 * 3 = 90 is not.
  for (const items::ItemEntry& entry : entries) chances += entry.Chance;
  for (const items::ItemEntry& entry : entries)
    if (entry.Chance * kOften >= chances) things->insert(entry.Name);
}

// Joins what the map shows for the island with the likely spoils of its enemies, so that an island
// can be judged before the first visit.
std::set<std::string> KnownOn(const core::Index& island) {
  const auto shown = GetService<world::ResOnIslandData>().GetShowInWindowResForIsland(island);
  std::set<std::string> known(shown.begin(), shown.end());
  for (const enemies::EnemyIndex& index : GetService<world::EnemiesOnIslands>().GetKinds(island))
    if (const enemies::EnemyModel* const kind = GetService<enemies::EnemyModels>().Get(index))
      AddSpoils(*kind, &known);
  return known;
}

bool HasAnyOf(const std::set<std::string>& things, const std::set<std::string>& wanted) {
  return std::ranges::any_of(things, [&](const std::string& each) { return wanted.contains(each); });
}

}  // namespace

/// What the player has seen at the place, if that was within the last `minutes`.
const Voyage::Sight* Voyage::Knows(const MapPoint& place, double minutes) const {
  const auto seen = _seen.find(NameOf(place));
  // A place seen at minute 100 is known until minute 190 if `minutes` is 90. Older sights count as
  // if the player had never been there.
  return seen != _seen.end() && _log.Minutes() < seen->second.At + minutes ? &seen->second : nullptr;
}

bool Voyage::IsNew(const MapPoint& place) const { return !_seen.contains(NameOf(place)); }

std::optional<MapPoint> Voyage::Strangers() const {
  constexpr double kWave = 90;  // minutes before other strangers can come
  const int level = GetService<progression::ExpirienceManager>().PlayerLevel();
  auto& strangers = GetService<map::MultiBotGenerator>();
  if (level < strangers.GetPlayerLevelForVisitRafts()) return std::nullopt;
  for (const map::MultiBot& bot : strangers.GetInfo()) {
    const MapPoint dove{MapPointType::EnemyAnchor, bot.DoveOnMap};
    // Passes over doves that are looted, above the player's level, or visited within the last
    // wave.
    if (!bot.IsDoveLooted && bot.Level <= level && !Knows(dove, kWave)) return dove;
  }
  return std::nullopt;
}

/// How much a visit is worth; 0 when nothing of use is left there, or when it is too dangerous now.
int Voyage::Worth(const map::ModelIsland& island, const std::set<std::string>& wanted,
                  const std::set<std::string>& forStory) const {
  constexpr int kNew = 20, kWanted = 10, kForStory = 60;
  const world::IslandRow& row = GetService<world::Islands>().Get(island.Island());
  const bool isHurt = Health() < kHurt && !CanHeal();
  // A thing on both lists counts once, as one for the story: 60, not 70.
  const auto weigh = [&](const auto& things) {
    int sum = 0;
    for (const std::string& each : things)
      sum += forStory.contains(each) ? kForStory : wanted.contains(each) ? kWanted : 0;
    return sum;
  };
  // After the island's TimeLive the old sight is dropped and the island is judged as new again.
  const Sight* const seen = Knows({MapPointType::Island, island.Id}, row.TimeLive);
  if (!seen) {
    // Without a sight the guess rests on the map: level 5 with one wanted thing and one for the
    // story gives 5 + 20 + 10 + 60 = 95. A hurt player who can't heal still considers islands up
    // to level 4.
    return isHurt && row.NeedPlayerLevel > kKind
               ? 0
               : row.NeedPlayerLevel + kNew + weigh(KnownOn(island.Island()));
  }
  const Sight& sight = *seen;
  const int has = weigh(sight.Things);
  // Until is set by ComeHome after fleeing or after a full search, and blocks the island even if
  // things were seen there. Boxes alone make a visit worth only the island's level.
  if ((isHurt && sight.IsWild) || (has == 0 && sight.Boxes == 0) || _log.Minutes() < sight.Until) return 0;
  return row.NeedPlayerLevel + has;
}

std::optional<MapPoint> Voyage::Goal(const std::set<std::string>& wanted,
                                     const std::set<std::string>& forStory) const {
  // The place of the last death comes first, because the lost things lie there, as soon as the
  // player dares to go back.
  if (_bundle.Id && Dares(_bundle)) return _bundle;
  const int level = GetService<progression::ExpirienceManager>().PlayerLevel();
  // Every third journey, counted as 2, 5, 8 and so on, prefers a stranger's dove; without a
  // suitable one the islands are compared as usual.
  if (_journeys % 3 == 2)
    if (const auto dove = Strangers(); dove && Dares(*dove)) return dove;
  std::optional<MapPoint> goal;
  int highest = 0;
  for (const map::ModelIsland& island : GetService<map::IslandsSystem>().Islands()) {
    const world::IslandRow& row = GetService<world::Islands>().Get(island.Island());
    const bool isShut =
        row.IsSoon || row.NeedPlayerLevel > level || !island.IsKnown(GetService<save::GameDataSaver>()) ||
        (!row.NeedQuest.empty() && !GetService<quests::EventQuestStarter>().IsAlreadyStart(row.NeedQuest));
    const MapPoint place{MapPointType::Island, island.Id};
    // Shut islands and those the player doesn't dare get 0. As `highest` starts at 0 too, they
    // can't become the goal, and without any worth above 0 the result is empty.
    const int worth = isShut || !Dares(place) ? 0 : Worth(island, Wishes(wanted), forStory);
    if (worth <= highest) continue;
    highest = worth;
    goal = place;
  }
  return goal;
}

bool Voyage::Dares(const MapPoint& place) const {
  constexpr float kAble = 0.2f, kFit = 0.65f, kWhole = 0.8f;
  constexpr int kSated = 35;
  const float health = HealthInReach();
  const auto fall = _falls.find(NameOf(place));
  // Harmless islands ask only for 20 % health and no weapon, so that a weak player can still
  // gather. This ends for an island where he has died.
  if (IsKind(place) && fall == _falls.end()) return health >= kAble;
  // Elsewhere a weapon is a must. For wild places it has to be a machete as soon as its recipe is
  // open.
  if (!IsArmed() || (IsWild(place) && IsOpen(*Things().GetRecipe("Machete")) && !IsArmed("Machete")))
    return false;
  if (fall == _falls.end()) return health >= kFit;
  // After a death at the place he goes back only with 80 % health, neither hungry nor thirsty, and
  // when the wait set by Die is over.
  return health >= kWhole && Feeling("Hunger") > kSated && Feeling("Thirst") > kSated &&
         _log.Minutes() >= fall->second.Until;
}

/// Adds the things for bandages if the player has no remedy and can't make one.
std::set<std::string> Voyage::Wishes(std::set<std::string> wanted) const {
  if (!CanHeal()) wanted.insert({"Fern", "Cloth"});
  return wanted;
}

Routine Voyage::SetOut(MapPoint place) {
  // The last visit was not closed by GoOn although the player is home again, so it is settled
  // before its notes are overwritten.
  if (_isAway) ComeHome("was led there");
  // A failed preparation is only noted; the journey starts all the same.
  try {
    if (core::Lessons::TutorialDone) co_await Prepare();
  } catch (const Failure& failure) {
    _log.Note(std::string("! prepare: ") + failure.what());
  }
  co_await CloseWindows();
  // Taken after Prepare and before the crossing, so that ComeHome counts as brought only what the
  // journey itself added.
  _before = Carried();
  co_await SailTo(place);
  if (IsHome()) throw Failure("to be at " + NameOf(place), "home");
  // The notes of the visit change only once the player has landed. If SailTo throws, _place and
  // _isAway stay as they were.
  _place = place;
  _isAway = true;
  ++_journeys;
  _landed = _log.Minutes();
  _healthy = Health();
  _left.clear();
  _opened.clear();
  _tried.clear();
  _isFull = false;
  _blocked = 0;
  std::string carried;
  for (const auto& [thing, number] : _before) carried += ", " + thing + " " + std::to_string(number);
  _log.Note(engine::Format("lands on {0} with {1} % health, {2} in hand, {3} free cells{4}", NameOf(place),
                           int(_healthy * 100), WeaponInHand(), FreePockets(), carried));
}

bool Voyage::IsLeft(const Object& thing) const {
  // Compares the objects themselves, not their names, so another tree or box of the same name is
  // still considered.
  return std::ranges::count(_left, &thing, [](const auto& left) { return left.Get(); }) > 0;
}

std::vector<Object*> Voyage::Boxes() const {
  std::vector<Object*> boxes;
  for (const auto& [id, lootable] : GetService<world::DropContainerManager>().All()) {
    if (!lootable.Root || !HasLoot(*lootable.Root) || IsLeft(*lootable.Root)) continue;
    const auto* const ai = AiOf(*lootable.Root);
    // An enemy can be a container as well; its loot counts only when it is dead.
    if (!ai || !ai->IsAlive()) boxes.push_back(lootable.Root.Get());
  }
  return boxes;
}

/// Notes what is still to be had at this place.
void Voyage::Remember() {
  // Creates the entry at the first visit, after which the place is no longer new. Until and IsWild
  // survive from earlier visits, while time, boxes and things are written afresh.
  Sight& sight = _seen[NameOf(_place)];
  sight.At = _log.Minutes();
  // A box that was given up because the backpack was full is in _left and missing from Boxes(), so
  // _isFull adds one to keep the place worth a return.
  sight.Boxes = int(Boxes().size()) + _isFull;
  sight.IsWild |= Attacker() != nullptr;
  sight.Things.clear();
  // Notes also what needs a tool the player lacks, unlike Find, since he may bring the tool next
  // time.
  for (const auto* const marker : engine::World::FindAll<world::ResOnIslandComponentMarker>())
    if (const world::Res* const kind = GetService<world::ResOnIslandData>().Get(marker->Type);
        kind && !marker->Disabled && marker->Owner().Layer() != 0 && !IsLeft(marker->Owner()))
      for (const world::DropsInRes& drop : kind->Drops) sight.Things.insert(drop.Item);
  for (const enemies::IEnemyManager* const enemy : GetService<enemies::EnemyFabric>().GetManagers())
    if (enemy->IsAlive() && enemy->GetObject()) AddSpoils(enemy->GetModel(), &sight.Things);
}

Object* Voyage::Find(const std::set<std::string>& wanted) const {
  constexpr int kTight = 4;
  Object* best = nullptr;
  float least = 1e9f;
  const auto weigh = [&](Object& thing, float worth) {
    constexpr float kFarthest = 150, kStorey = 30;  // metres
    const glm::vec3 way = thing.Position() - Here();
    // Distance in metres minus worth; the lowest price wins. The player's own corpse at 120 m
    // costs 120 - 500 = -380 and beats a wanted thing at 10 m with 10 - 60 = -50.
    const float price = Flat(way) - worth;
    if (Flat(way) > kFarthest || std::abs(way.y) > kStorey || price >= least || IsLeft(thing)) return;
    least = price;
    best = &thing;
  };
  for (Object* const box : Boxes()) {
    const auto loot = GetService<world::DropContainerManager>().Get(*box);
    weigh(*box, loot->Uid.starts_with("PlayerCorpse") ? 500 : 30);
  }
  // Built once per search, because its constructor goes through all recipes, stations and chests.
  const Stock stock;
  // Takes wanted things and needed ones, but leaves the last free cells to the wanted ones.
  const auto isWelcome = [&](const std::string& thing) {
    // With fewer than four free cells, things that are merely needed are taken only if some are
    // carried already, as they may join a begun cell.
    return wanted.contains(thing) ||
           (stock.IsWelcome(thing) && (FreePockets() >= kTight || Count(thing) > 0));
  };
  const auto isWanted = [&](const std::string& thing) { return wanted.contains(thing); };
  const auto isForStory = [&](const std::string& thing) { return _forStory.contains(thing); };
  const auto holds = [&](const std::string& uid, const auto& isGood) {
    const items::PickableRandom* const kind = GetService<items::ItemGenerator>().Get(uid);
    return kind && std::ranges::any_of(kind->Items, isGood, &items::ItemEntry::Name);
  };
  for (const auto* const item : engine::World::FindAll<player::PickableComponent>())
    if (item->Kind != items::TypeGeneratedItems::Floating && item->IsPickable &&
        holds(item->Uid(), isWelcome))
      weigh(item->Owner(), holds(item->Uid(), isWanted) ? 60 : 10);
  for (const auto* const marker : engine::World::FindAll<world::ResOnIslandComponentMarker>()) {
    const world::Res* const kind = GetService<world::ResOnIslandData>().Get(marker->Type);
    if (!kind || marker->Disabled || marker->Owner().Layer() == 0) continue;
    const bool hasTool =
        kind->Tool() == items::ThingUse::None || GetService<player::CarriedTools>().Find(kind->Tool());
    const bool gives = std::ranges::any_of(kind->Drops, isWanted, &world::DropsInRes::Item),
               isCalled = std::ranges::any_of(kind->Drops, isForStory, &world::DropsInRes::Item);
    // A wanted thing may be among any of the drops, but one that is merely needed must be the
    // first drop to be worth the work.
    if (hasTool && (gives || isWelcome(kind->Drops.front().Item)))
      weigh(marker->Owner(), isCalled ? 200 : gives ? 60 : 0);
  }
  return best;
}

Object* Voyage::Prey(const std::set<std::string>& wanted) const {
  constexpr float kFarthest = 120, kStorey = 30;  // metres
  constexpr float kFit = 0.8f;
  // A fight by choice needs 80 % health and a way to heal afterwards; otherwise there is no prey.
  if (Health() < kFit || !CanHeal()) return nullptr;
  Object* nearest = nullptr;
  for (const enemies::IEnemyManager* const enemy : GetService<enemies::EnemyFabric>().GetManagers()) {
    Object* const body = enemy->IsAlive() ? enemy->GetObject() : nullptr;
    if (!body || IsLeft(*body)) continue;
    std::set<std::string> spoils;
    AddSpoils(enemy->GetModel(), &spoils);
    const bool isOwner = _place.Type == MapPointType::EnemyAnchor && enemy->GetModel().Index.Uid == "Bot";
    const glm::vec3 way = body->Position() - Here();
    const bool isHunted = HasAnyOf(spoils, wanted) || IsAskedFor("player.enemyKills");
    // On a dove only its owner is prey, on an island only enemies whose spoils are wanted or whose
    // death is asked for.
    if (!(isOwner || (_place.Type == MapPointType::Island && isHunted)) || Flat(way) > kFarthest ||
        std::abs(way.y) > kStorey)
      continue;
    if (!nearest || Flat(way) < Flat(nearest->Position() - Here())) nearest = body;
  }
  return nearest;
}

bool Voyage::IsOwnerAway() const {
  constexpr double kSoon = 0.7;  // minutes
  if (_place.Type != MapPointType::EnemyAnchor || !core::Lessons::TutorialDone) return false;
  const map::MultiBot* const owner = GetService<map::MultiBotGenerator>().Find(_place.Id);
  // For the first 0.7 minutes, or 42 seconds, a living owner may still turn up. Next asks this
  // only when there is nothing else to do.
  return owner && owner->IsAlive && _log.Minutes() < _landed + kSoon;
}

int Voyage::Price(const std::string& thing, int number, const std::set<std::string>& wanted) const {
  constexpr int kWanted = 5;
  // Wanted things weigh five times as much: 10 pieces of Cost 3 come to 150 instead of 30.
  return Things().Get(thing).Cost * number * (wanted.contains(thing) ? kWanted : 1);
}

/// The cheapest raw material in a full backpack, if the box may hold something worth more; else "".
std::string Voyage::Junk(const Object& box, const std::set<std::string>& wanted) const {
  constexpr int kUnseen = 12;
  const auto loot = GetService<world::DropContainerManager>().Get(box);
  if (!IsLaden() || !loot) return "";
  int most = 0;
  for (const auto& cell : loot->ItemsToDrop->Cells())
    if (cell->Thing()) most = std::max(most, Price(cell->Thing()->GetUid(), cell->Quantity(), wanted));
  // The player can't know what an unopened box holds, so its contents are ignored and a fixed 12
  // stands for them.
  if (!_opened.contains(&box)) most = kUnseen;
  std::string junk;
  for (const auto& [thing, number] : Carried()) {
    // `most` sinks with every cheaper find, so the cheapest material remains. Against an unopened
    // box, carried things at 12, 10 and 6 give the one at 6; 12 itself is not below the limit.
    const int price = Price(thing, number, wanted);
    if (price >= most || !IsRaw(thing)) continue;
    most = price;
    junk = thing;
  }
  return junk;
}

// GoOn sets the pause after an errand has failed, so that the next choice is a different one.
bool Voyage::Rests(const std::string& errand) const {
  const auto rest = _rests.find(errand);
  return rest != _rests.end() && _log.Minutes() < rest->second;
}

std::string Voyage::WhyLeave() const {
  constexpr double kLongest = 10;  // minutes
  constexpr int kMostBlocked = 3;
  // Next and ComeHome compare some of these reasons by their exact text, so a change of wording
  // must be made there too. "" means to stay, and the first reason that applies wins.
  if (_blocked >= kMostBlocked) return "finds no way on";
  if (Health() < kWeak && !CanHeal() && !IsKind(_place)) return "is hurt and has nothing for it";
  if (_isFull && IsLaden()) return "is laden";
  return _log.Minutes() - _landed > kLongest ? "has been here long enough" : "";
}

/// What the player needs before anything else: a remedy, food, a larger backpack or a better weapon.
std::optional<Voyage::Errand> Voyage::Care() const {
  const std::string meal = Meal(), remedy = Health() < kHurt ? Remedy() : "", bag = NewBag(),
                    weapon = BetterWeapon();
  const auto handle = [](const std::string& thing, const char* button) {
    return [=] { return Handle(thing, button); };
  };
  // The order is the urgency. An entry with an empty name is not needed now, and one that failed a
  // short while ago rests, so that the next one gets its turn instead of the same failure again.
  for (const Errand& errand :
       {Errand{remedy.empty() ? "" : "heal with " + remedy, nullptr, handle(remedy, "Use")},
        Errand{Health() < kHurt && remedy.empty() && CanBandage() ? "make a bandage" : "", nullptr, Bandage},
        Errand{meal.empty() ? "" : "eat " + meal, nullptr, handle(meal, "Use")},
        Errand{bag.empty() ? "" : "wear " + bag, nullptr, handle(bag, "Put on")},
        Errand{weapon.empty() ? "" : "arm", nullptr, [=] { return TakeInHand(weapon); }}})
    if (!errand.Name.empty() && !Rests(errand.Name)) return errand;
  return std::nullopt;
}

Voyage::Errand Voyage::Next(const std::set<std::string>& wanted) const {
  // The tests run from the most pressing to the least: whatever covers the screen, water, enemies,
  // the player's own needs, the story, prey, and at last things to gather. Each call yields
  // exactly one errand.
  if (IsOnMap()) return {"return", nullptr, ReturnAshore};
  if (IsWindowOpen()) return {"close", nullptr, CloseWindows};
  if (GetService<player::Movement>().IsSwimming())
    return {"finds no way out of the water", nullptr, SailHome};
  Object* const enemy = Attacker();
  // An attempt to flee has just failed, so fleeing again would be of no use and the player fights
  // instead.
  const bool mustFight = Rests("flees");
  const std::string why = WhyLeave();
  // A full backpack is no reason to run from a fight; weakness and the other reasons are.
  const bool isEnough = Health() < kWeak || (!why.empty() && why != "is laden");
  if (enemy && isEnough && !mustFight) return {"flees", nullptr, SailHome};
  if (enemy)
    return {"fight " + enemy->Name(), enemy, [=, one = Ref(enemy)] { return Fight(one, mustFight); }};
  if (!GetService<player::Movement>().IsSwimming())
    if (const auto care = Care()) return *care;
  // A full backpack doesn't keep the player from the story, only from hunting and gathering.
  if (Object* const story = why.empty() || why == "is laden" ? Curious(_tried) : nullptr)
    return {"look into " + TrialOf(*story), *story, [one = Ref(story)] { return TryOut(one); }};
  if (_isForStory) return {why.empty() ? "finds nothing more" : why, nullptr, SailHome};
  // The name starts with "hunt", not "fight", because GoOn treats the two differently afterwards.
  if (Object* const prey = why.empty() ? Prey(wanted) : nullptr)
    return {"hunt " + prey->Name(), *prey, [one = Ref(prey)] { return Fight(one); }};
  Object* const thing = why.empty() ? Find(wanted) : nullptr;
  if (!thing && why.empty() && IsOwnerAway())
    return {"wait for the owner", nullptr, []() -> Routine { co_await RealSeconds{1}; }};
  if (!thing) return {why.empty() ? "finds nothing more" : why, nullptr, SailHome};
  const Ref<Object> one(thing);
  if (thing->Find<world::ResOnIslandComponentMarker>())
    return {"gather " + thing->Name(), one, [=] { return Gather(one); }};
  if (thing->Find<player::PickableComponent>())
    return {"pick up " + thing->Name(), one, [=] { return PickUp(one); }};
  // Room is made before a box is opened. If the throwing away fails, its errand rests and the box
  // is opened nonetheless.
  if (const std::string junk = Junk(*thing, wanted); !junk.empty() && !Rests("leave " + junk))
    return {"leave " + junk, nullptr, [=] { return Handle(junk, "Throw away"); }};
  return {"open " + thing->Name(), one, [=] { return Open(one); }};
}

Routine Voyage::GoOn(std::set<std::string> wanted, std::set<std::string> forStory) {
  wanted = Wishes(std::move(wanted));
  wanted.insert(forStory.begin(), forStory.end());
  _forStory = std::move(forStory);
  // Must come before the errand, which may take the player off the island, where none of its
  // things can be seen any more.
  if (!IsOnMap()) Remember();
  const Errand errand = Next(wanted);
  constexpr std::string_view kLook = "look into ";
  const std::string look = errand.Name.starts_with(kLook) ? errand.Name.substr(kLook.size()) : "";
  // Asked beforehand, since the thing may vanish during the errand; afterwards an empty reference
  // wouldn't tell whether there had been one.
  const bool isPlaced = static_cast<bool>(errand.Thing);
  _log.Begin(errand.Name);
  constexpr double kStalemate = 0.9;  // minutes of a fight in which neither reaches the other
  const double start = _log.Minutes();
  std::string trouble;
  try {
    co_await errand.Do();
  } catch (const std::exception& failure) {
    trouble = failure.what();
  }
  // Die uses this time to tell a death ashore from one at home.
  _wasAshore = _log.Minutes();
  // The player may have died or the scene may be changing, so nothing about the place can be read
  // now; the calling loop deals with it.
  if (!IsInGame()) co_return;
  // WhyLeave gives up at 3, so two such fights are enough, or one together with one blocked way.
  if (errand.Name.starts_with("fight") && _wasAshore - start > kStalemate) _blocked += 2;
  // Counts as tried even if it failed, but not if an enemy cut it short.
  if (!look.empty() && !Attacker()) {
    _tried.insert(look);
    _log.Note("looked into " + look);
  }
  if (!trouble.empty()) {
    ++_troubles;
    co_await _log.NoteTrouble(errand.Name, trouble);
    // The errand pauses for one minute, and its object is left alone for the rest of the visit. A
    // failure whose text contains "a way to " also counts as one blocked way.
    _rests[errand.Name] = _log.Minutes() + 1;
    if (isPlaced && errand.Thing) _left.push_back(errand.Thing);
    _blocked += engine::Contains(trouble, "a way to ");
    _isFull |= isPlaced && IsLaden();
    co_return;
  }
  if (errand.Name.starts_with("open") && errand.Thing && !Attacker()) Shut(*errand.Thing, wanted);
  if (errand.Name.starts_with("hunt") && errand.Thing && !Attacker())
    if (const auto* const ai = AiOf(*errand.Thing); ai && ai->IsAlive()) _left.push_back(errand.Thing);
  if (IsHome()) ComeHome(errand.Name);
}

/// Gives up an opened box, unless the box holds something for which the player would throw other things away.
void Voyage::Shut(Object& box, const std::set<std::string>& wanted) {
  // Must come before Junk, which values an opened box by its real contents and an unopened one by
  // a guess.
  _opened.insert(&box);
  // The box stays available: Next finds it again, first throws the junk away and then opens it
  // once more.
  if (!Junk(box, wanted).empty()) return;
  _left.emplace_back(box);
  _isFull |= IsLaden() && HasLoot(box);
}

void Voyage::ComeHome(const std::string& why) {
  constexpr double kRest = 60;  // minutes until a searched place may have something new
  constexpr double kFear = 25;  // minutes until the player tries again after fleeing
  _isAway = false;
  // Worth returns 0 for the island until this time. Other reasons, such as a full backpack, set no
  // pause.
  if (why == "flees") _seen[NameOf(_place)].Until = _log.Minutes() + kFear;
  if (why == "finds nothing more") _seen[NameOf(_place)].Until = _log.Minutes() + kRest;
  _ashore += _log.Minutes() - _landed;
  // The player has come back alive from where his things lay, so there is no need to go for them
  // again.
  if (_bundle == _place) _bundle = {};
  std::string brought;
  for (const auto& [thing, number] : Carried())
    if (const int more = number - _before[thing]; more > 0) {
      _brought[thing] += more;
      brought += " " + thing + " " + std::to_string(more) + ",";
    }
  _log.Note(engine::Format("home from {0} after {1} min and {2} % health because he {3}, with{4}",
                           NameOf(_place), engine::NumberText(_log.Minutes() - _landed, 2),
                           int((Health() - _healthy) * 100), why, brought));
}

void Voyage::Die() {
  constexpr double kJustNow = 0.3, kRest = 20;  // minutes
  // GoOn refreshes _wasAshore after each errand, so if more than 0.3 minutes, or 18 seconds, have
  // passed since, the death happened at home and the place is not blamed for it.
  const bool isHome = _log.Minutes() > _wasAshore + kJustNow;
  ++_deaths;
  _isAway = false;
  _log.Note("DIES at " + (isHome ? "home" : NameOf(_place)));
  if (isHome) return;
  _ashore += _log.Minutes() - _landed;
  _seen[NameOf(_place)].IsWild = true;
  Fall& fall = _falls[NameOf(_place)];
  // The count is raised after its use: with Times at 0 there is no wait, the next death brings 20
  // minutes, the one after it 40.
  fall.Until = _log.Minutes() + kRest * fall.Times++;
  _bundle = _bundle == _place ? MapPoint() : _place;  // gives lost things up after two deaths at their place
}

std::string Voyage::Tell() const {
  std::string text = engine::Format("{0} | {1} min |", NameOf(_place), engine::NumberText(_ashore, 2));
  for (const auto& [thing, number] : _brought) text += " " + thing + " " + std::to_string(number);
  return text + engine::Format(" | {0} deaths | {1} troubles", _deaths, _troubles);
}

namespace {

Routine Travel(int island, double minutes, std::optional<int> dice) {
  // Without a number the seed is 1, so that the same command starts from the same dice.
  engine::Chance().Seed(dice.value_or(1));
  Logbook log;
  Voyage voyage(log);
  // A negative number means a stranger's dove: -3 is dove 3.
  MapPoint goal{island > 0 ? MapPointType::Island : MapPointType::EnemyAnchor, std::abs(island)};
  co_await CloseWindows();
  co_await voyage.SetOut(goal);
  while (log.Minutes() < minutes) {
    // The end of the game is tested before IsInGame, so that a death is recorded and not waited
    // out like a change of scene.
    if (engine::Scenes::ActiveName() == "GameOver") {
      voyage.Die();
      co_await WakeUp();
      // Goes back for the lost things after a first death at the goal; after a second one there
      // Die has cleared the bundle, and the journey ends.
      if (!voyage.HasBundle()) break;
      co_await voyage.SetOut(goal);
    } else if (!IsInGame()) {
      co_await RealSeconds{0.5};
    } else if (IsHome()) {
      break;
    } else {
      co_await voyage.GoOn();
    }
    // Gives the game a frame in each round, even if the errand had nothing to wait for.
    co_await engine::NextFrame();
  }
  // The time limit ends the loop wherever the player is, without sailing home, and the last line
  // then says so.
  log.Note(voyage.Tell() + (IsHome() ? "" : " | NOT HOME"));
}
const Command kVoyage("voyage ISLAND MINUTES [DICE]", Travel);

}  // namespace

}  // namespace autoplayer
