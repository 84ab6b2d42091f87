// Plays away from home by itself, with the keys and taps of anybody else:
//   time 20x
//   voyage 7 15 3           # to island 7 until a quarter of an hour is over, with the dice of number 3
#include "tests/play/Voyage.hpp"

#include <algorithm>

#include "engine/app/Hands.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/Sight.hpp"
#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "engine/navigation/WalkMesh.hpp"
#include "engine/scene/World.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/map/MapIslandGenerator.hpp"
#include "game/map/MultiBots.hpp"
#include "game/player/CarriedTools.hpp"
#include "game/player/Movement.hpp"
#include "game/player/PickableComponent.hpp"
#include "game/player/WeaponModels.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/ResOnIsland.hpp"
#include "game/world/ResOnIslandData.hpp"
#include "tests/play/Errands.hpp"
#include "tests/play/Surroundings.hpp"

namespace evening {

using namespace game;
using namespace engine::script;
using core::MapPoint, core::MapPointType;
using engine::Object, engine::Ref, engine::RealSeconds;

namespace {

// Arrival distance for gathering, opening and picking up, measured on the ground from the surface
// of the thing and not from its centre.
constexpr float kArm = 1.2f;  // metres from which one reaches things

glm::vec3 Here() { return The<player::Movement>().Position(); }
// Drops the height, so something on a slope counts as near by its distance on the ground alone.
float Flat(const glm::vec3& way) { return glm::length(glm::vec2(way.x, way.z)); }

/// The place of a thing that one would touch.
glm::vec3 SurfaceOf(const Object& thing) {
  // Without a collider the position of the thing has to do. With one the aim goes a fifth of the
  // way from the point nearest the eyes to the centre of the bounds, so that a tap meets the shape
  // and not its very edge.
  const auto* const collider = thing.FindBelow<engine::Collider>();
  if (!collider) return thing.Position();
  return glm::mix(collider->ClosestPoint(Eyes()), collider->Bounds().center, 0.2f);
}

/// Whoever is after the player, the nearest.
Object* Attacker() {
  // An aggressive enemy counts from 10 metres and a calm one from 2.5: at 6 metres the first is
  // returned and the second passed over.
  constexpr float kNear = 10, kTooNear = 2.5f;
  Object* nearest = nullptr;
  for (const enemies::IEnemyManager* const enemy : The<enemies::EnemyFabric>().GetManagers()) {
    Object* const body = enemy->IsAlive() ? enemy->GetObject() : nullptr;
    if (!body) continue;
    const float away = Flat(body->Position() - Here());
    if (away > (enemy->IsAggressiveNow() ? kNear : kTooNear)) continue;
    if (!nearest || away < Flat(nearest->Position() - Here())) nearest = body;
  }
  return nearest;
}

// Finds the manager by the address of its body. Null means that the object is no enemy's body,
// which Find needs to tell the box of a living enemy from other boxes.
const enemies::IEnemyManager* MindOf(const Object& body) {
  for (const enemies::IEnemyManager* const enemy : The<enemies::EnemyFabric>().GetManagers())
    if (enemy->GetObject() == &body) return enemy;
  return nullptr;
}

// The reference is tested before it is followed, because Fight asks again after waits in which the
// body may have gone.
bool IsLiving(const Ref<Object>& enemy) {
  const auto* const mind = enemy ? MindOf(*enemy) : nullptr;
  return mind && mind->IsAlive();
}

glm::vec3 NextCorner(const glm::vec3& goal) {
  // Corners within 0.3 metres count as reached; taking one would give the walk hardly a direction.
  // If there is no mesh or no farther corner, the way goes straight to the goal.
  constexpr float kStep = 0.3f;
  const auto& mesh = engine::WalkMesh::Current();
  if (mesh && !mesh->IsEmpty())
    for (const glm::vec3& corner : mesh->Route(Here(), goal))
      if (Flat(corner - Here()) > kStep) return corner;
  return goal;
}

/// As well as one can: it may be too near, or the game turns the eyes itself.
Routine Look(glm::vec3 place) {
  // Only a Failure is swallowed; other exceptions still go up to the caller.
  try {
    co_await LookAtPlace([=] { return place; });
  } catch (const Failure&) {
  }
}

/// A few steps there, and whether they led anywhere.
Routine Approach(glm::vec3 goal, bool* isOnTheWay) {
  constexpr float kPace = 4;  // metres a second
  // Both are kept from before the step, since Here() gives another place after it.
  const glm::vec3 before = Here(), corner = NextCorner(goal);
  co_await Look({corner.x, Eyes().y, corner.z});
  const float way = Flat(corner - before);
  // The key is held for as long as the way takes at this pace, 0.5 seconds for 2 metres, but for
  // 0.8 at most, so that the route is asked for again soon.
  co_await Hold("W", std::clamp(way / kPace, 0.05f, 0.8f));
  // Progress means a third of the way, or 0.15 metres when the corner is farther than 0.45. Fight
  // passes null, as it measures the distance itself.
  if (isOnTheWay) *isOnTheWay = Flat(Here() - before) > std::min(way / 3, 0.15f);
}

/// Ends as soon as somebody attacks, unless it is a flight.
Routine Walk(Ref<Object> thing, float near, bool flees = false) {
  constexpr double kPatience = 45;  // seconds
  constexpr int kWaysRound = 7;
  static const char* const kRound[] = {"W+Space", "A+W+Space", "D+W+Space", "S+A", "S+D"};
  const double end = engine::clock::Real() + kPatience;
  int blocked = 0;
  // Ends without a failure on arrival, when the thing is gone and when somebody attacks, so
  // callers must look again which of these it was.
  while (thing && (flees || !Attacker()) && Flat(SurfaceOf(*thing) - Here()) > near) {
    // Progress doesn't reset the count: the eighth blocked step of one walk ends it, even with
    // good steps in between.
    if (blocked > kWaysRound || engine::clock::Real() > end)
      throw Failure("a way to " + thing->Name(), "none");
    bool isOnTheWay = false;
    co_await Approach(thing->Position(), &isOnTheWay);
    if (isOnTheWay) continue;
    // Goes through the five ways in turn; the sixth blocked step begins again with the first of
    // them.
    const char* const round = kRound[blocked++ % 5];
    co_await Hold(round, 0.6);
  }
}

// The place is read once, at the call, so something that moves afterwards isn't followed. When the
// thing is gone, a point one metre from the eyes still gives Look a direction.
Routine Face(Ref<Object> thing) { return Look(thing ? SurfaceOf(*thing) : Eyes() + glm::vec3(0, 0, 1)); }

// Taps the same point whatever is in view, so the callers have to Face the thing first.
Routine TapAhead() { return Tap(PointAt(540, 360)); }

// One sum over all kinds, so Gather notices a gain without knowing what the plant gives.
int Load() {
  int sum = 0;
  for (const auto& [thing, number] : Carried()) sum += number;
  return sum;
}

Routine Gather(Ref<Object> plant) {
  constexpr int kMost = 30, kInVain = 8;  // strokes
  co_await Walk(plant, kArm);
  const int before = Load();
  // Layer 0 ends the work, just as Find passes over markers on that layer. The reference is tested
  // again in each round because the plant may vanish under the strokes.
  for (int strokes = 0; strokes < kMost && plant && plant->Layer() != 0 && !Attacker(); ++strokes) {
    // Eight strokes with an unchanged load are a failure; once the load has changed, the work may
    // go on to 30.
    if (strokes >= kInVain && Load() == before) throw Failure("something from " + plant->Name(), "nothing");
    co_await Face(plant);
    co_await TapAhead();
    co_await RealSeconds{1.1};
  }
}

// Returns alike for an open window, an attack and the end of the time; Open asks afterwards
// whether there is a window.
Routine WaitForWindow(double seconds) {
  const double end = engine::clock::Real() + seconds;
  while (!IsWindowOpen() && !Attacker() && engine::clock::Real() < end) co_await engine::NextFrame();
}

Routine TakeAll() {
  co_await RealSeconds{0.5};
  // The lockpick comes first, and the second button is looked for only after that tap and its
  // wait, so it is also found if the tap brings it up.
  for (const char* const button : {"Buttons/Lockpick", "Take all"}) {
    glm::vec2 point;
    // Compared as a string, since two plain character pointers would be compared by address.
    // Without a lockpick in the pockets the first button is passed over.
    const bool hasKey = button != std::string("Buttons/Lockpick") || Count("Lockpick") > 0;
    if (!hasKey || !IsInReach(button, &point)) continue;
    co_await Tap(point);
    co_await RealSeconds{0.7};
  }
  co_await CloseWindows();
}

/// Tries it from another side when it stays shut.
Routine Open(Ref<Object> box) {
  for (int tries = 0; tries < 3; ++tries) {
    // Walks in each try, because the step aside at the end of the last one may have led out of
    // reach.
    co_await Walk(box, kArm);
    // An attack is no failure of the box: GoOn doesn't put it among those left, and it can be
    // chosen again after the fight.
    if (Attacker() || !box) co_return;
    co_await Face(box);
    co_await TapAhead();
    co_await WaitForWindow(4.5);
    if (IsWindowOpen()) co_return co_await TakeAll();
    co_await Hold(tries == 0 ? "A" : "D", 0.4);
  }
  throw Failure(box->Name() + " to open", "it shut");
}

Routine PickUp(Ref<Object> thing) {
  co_await Walk(thing, kArm);
  // The thing counts as taken when it is gone or inactive. This is checked before the tries are,
  // so a third tap that succeeds isn't reported as a failure.
  for (int tries = 0; thing && thing->IsActive() && !Attacker(); ++tries) {
    if (tries == 3) throw Failure(thing->Name() + " in the pockets", "it there");
    co_await Face(thing);
    co_await RealSeconds{0.5};
    co_await TapAhead();
    co_await RealSeconds{1};
  }
}

/// What hits hardest, and the key for it.
struct Weapon {
  // Null means that neither hand has a loaded weapon. The force is then 0, and Fight reckons with
  // a reach of 1.5 metres.
  const player::WeaponModel* Kind = nullptr;
  // Counts from 0, while the keys count from 1: hand 1 is key 2.
  int Hand = 0;
  float Force() const { return Kind ? Kind->GetFloatDPS() : 0; }
};

// A weapon that names no ammunition is always ready; any other needs at least one piece in the
// pockets.
bool IsLoaded(const player::WeaponModel& weapon) { return weapon.Ammo.empty() || Count(weapon.Ammo) > 0; }

Weapon Held() {
  Weapon best;
  const auto& belt = The<items::ContainersFactory>().Belt()->Cells();
  // Only the first two cells of the belt are looked at, as Fight has keys for just these. Of two
  // equally strong weapons the first stays chosen.
  for (int hand = 0; hand < 2; ++hand) {
    const items::Item* const item = belt[hand]->Thing();
    const auto* const kind = item ? The<player::WeaponModels>().Get(item->GetUid()) : nullptr;
    if (kind && IsLoaded(*kind) && kind->GetFloatDPS() > best.Force()) best = {kind, hand};
  }
  return best;
}

/// In the backpack, and better than what is held.
std::string BetterWeapon() {
  std::string better;
  // A new weapon must be more than a fifth stronger, so that he doesn't rearrange his belt for
  // little: with 10 in hand, 11 is left alone and 13 is taken. After the first find the strongest
  // wins without this margin.
  float most = Held().Force() * 1.2f;
  for (const auto& [thing, number] : Carried()) {
    const auto* const kind = The<player::WeaponModels>().Get(thing);
    if (!kind || !IsLoaded(*kind) || kind->GetFloatDPS() <= most) continue;
    most = kind->GetFloatDPS();
    better = thing;
  }
  return better;
}

Routine TakeInHand(std::string weapon) {
  co_await Key("B", 0.7);
  const auto from = Control("Backpack." + weapon);
  glm::vec2 hand;
  if (!from || !IsInReach("Belt/1", &hand)) throw Failure(weapon + " and a hand for it", "none in reach");
  co_await Slide(*from, hand);
  co_await RealSeconds{0.3};
  co_await CloseWindows();
  // If the same weapon is still the better one in the backpack, the slide has missed. Without this
  // check Next would choose to arm again at once; the failure makes the deed rest.
  if (BetterWeapon() == weapon) throw Failure(weapon + " in hand", "it in the backpack");
}

std::string BetterBag() {
  // As soon as one is worn the answer stays empty, so a big one found later doesn't replace a
  // small one. With none worn the big one goes first.
  if (!The<items::PlayerBackpacksManager>().SelectedBackpack)
    for (const char* const bag : {"BigBackpack", "StartBackpack"})
      if (Carried().contains(bag)) return bag;
  return "";
}

bool IsWeak() { return Feeling("Health") < 35; }

// Healing goes before food: below 60 health the first thing that heals is returned at once.
// Otherwise the last carried thing that helps against a hunger or thirst under 35 wins, and an
// empty name means that nothing is needed or nothing helps.
std::string Meal() {
  constexpr int kHurt = 60, kLow = 35;
  std::string best;
  for (const auto& [thing, number] : Carried()) {
    const items::OnConsume& gives = Things().Get(thing).OnConsume;
    if (gives.Health < 0) continue;
    if (gives.Health > 0 && Feeling("Health") < kHurt) return thing;
    if ((gives.Hunger > 0 && Feeling("Hunger") < kLow) || (gives.Thirst > 0 && Feeling("Thirst") < kLow))
      best = thing;
  }
  return best;
}

bool IsOnMap() { return The<map::MapIslandGenerator>().IsOpen(); }

/// From a dove whose owner lives, only the boat leads away.
Routine TakeBoat(Ref<Object> boat) {
  // The flight flag keeps Walk going although an attacker is near, which would otherwise end it at
  // the first step.
  co_await Walk(boat, 1.2f, true);
  co_await Face(boat);
  co_await Press("BoatMarker");
  co_await RealSeconds{0.7};
}

Routine OpenMap() {
  glm::vec2 point;
  if (IsOnMap()) co_return;
  co_await CloseWindows();
  co_await Key("M", 1);
  Object* const boat = engine::script::Find("RemoteDoveBoat");
  if (boat && !IsWindowOpen() && !IsOnMap()) co_await TakeBoat(boat);
  if (IsInReach("Ok", &point)) co_await Tap(point);  // leaves what is still to be found here
  // Gives the map up to five seconds to open before it counts as missing.
  for (int tries = 0; !IsOnMap() && tries < 50; ++tries) co_await RealSeconds{0.1};
  if (!IsOnMap()) throw Failure("the map", "none");
  co_await RealSeconds{1};
}

/// Drags the map until the place is well in sight.
Routine Seek(MapPoint place, glm::vec2* point) {
  const auto& map = The<map::MapIslandGenerator>();
  const glm::vec2 size = engine::Window::Size(), middle = size / 2.f;
  for (int drags = 0; drags < 20; ++drags) {
    // Worked out anew after each drag, so a map that moved more or less than asked is corrected by
    // the next one.
    const glm::vec3 seen =
        map.View().GetCamera()->ToScreen(map.GetPosition(place, map::PlacementType::Center));
    *point = seen;
    const glm::vec2 way = middle - *point;
    // In a window of 1280 by 720 the place has to lie within 384 of the middle across and 180 up
    // or down.
    if (std::abs(way.x) < size.x * 0.3f && std::abs(way.y) < size.y * 0.25f) co_return;
    // A drag covers at most 30 percent of each side, half before and half behind the middle, so
    // both ends stay in the window. With 1000 still to go in a width of 1280 it runs from 448 to
    // 832.
    const glm::vec2 drag = glm::clamp(way, -size * 0.3f, size * 0.3f);
    co_await Slide(middle - drag / 2.f, middle + drag / 2.f);
    co_await RealSeconds{0.6};
  }
  throw Failure("the place on the map", "it out of sight");
}

/// From the window of a journey to its end.
Routine Cross() {
  constexpr int kSpare = 50, kLongest = 400;  // energy that comes back by itself; seconds
  glm::vec2 go, hurry, enter;
  const bool canGo = IsInReach("Buttons/Go", &go), canHurry = IsInReach("Buttons/Hurry", &hurry);
  if (!canGo && !canHurry) {
    // Goes before the failure, because nothing after it would leave the window of the journey.
    co_await Key("Escape", 0.7);
    throw Failure("a way over the sea", "none");
  }
  // Hurries when the energy is above 50 or when there is no other way. With 40 and both buttons in
  // reach he goes slowly.
  co_await Tap(canHurry && (!canGo || Feeling("Energy") > kSpare) ? hurry : go);
  co_await RealSeconds{1.5};
  for (int seconds = 0; !IsInReach("Pins/Enter", &enter) && seconds < kLongest; ++seconds)
    co_await RealSeconds{1};
  co_await Press("Pins/Enter");
  // Waits up to ten seconds for the map to go, then two more before the caller looks at the new
  // place.
  for (int tries = 0; IsOnMap() && tries < 100; ++tries) co_await RealSeconds{0.1};
  co_await RealSeconds{2};
}

Routine SailTo(MapPoint place) {
  glm::vec2 point;
  co_await OpenMap();
  // Seek leaves the place on the screen in this point, so the tap must follow before the map moves
  // again.
  co_await Seek(place, &point);
  co_await Tap(point);
  co_await RealSeconds{1};
  co_await Cross();
}

Routine SailHome() {
  glm::vec2 home, go;
  co_await OpenMap();
  // Hurry within reach shows that the window of the journey is open. Tries 0 and 2 tap the pin, 1
  // and 3 the other button; if four don't help, Cross reports the failure.
  for (int tries = 0; !IsInReach("Buttons/Hurry", &go) && tries < 4; ++tries) {  // the first may only look
    // Lessons block the pin, and name the way themselves.
    if (IsInReach(tries % 2 ? "Home" : "Pins/Home", &home)) co_await Tap(home);
    co_await RealSeconds{1.5};
  }
  co_await Cross();
}

/// Back from a map that nobody needs.
Routine ReturnAshore() {
  co_await Press("Pins/Enter");
  co_await RealSeconds{2};
}

bool HasLoot(const Object& thing) {
  const auto box = The<world::DropContainerManager>().Get(thing);
  return box && !box->ItemsToDrop->IsEmpty();
}

std::string NameOf(const MapPoint& place) {
  return (place.Type == MapPointType::Island ? "island " : "dove ") + std::to_string(place.Id);
}

bool IsHome() { return Place() == "home"; }

/// A dove whose owner is no stronger.
std::optional<MapPoint> StrangersFor(int level) {
  auto& strangers = The<map::MultiBotGenerator>();
  // Below this level of the player no dove is offered, however weak its owner. Above it the first
  // fitting one in the list is taken, not the best.
  if (level < strangers.GetPlayerLevelForVisitRafts()) return std::nullopt;
  for (const map::MultiBot& bot : strangers.GetInfo())
    if (!bot.IsDoveLooted && bot.Level <= level) return MapPoint{MapPointType::EnemyAnchor, bot.DoveOnMap};
  return std::nullopt;
}

}  // namespace

/// Comes near, strikes and steps back before the answer comes. Who can't get away fights to the end.
Routine Fight(Ref<Object> enemy, bool toTheEnd) {
  constexpr double kLongest = 60;  // seconds
  constexpr float kAshore = 0.7f;  // metres above the sea; behind one who stands lower there is only water
  const bool isRoomy = Place().starts_with("Island");
  const double end = engine::clock::Real() + kLongest;
  while (IsLiving(enemy) && (toTheEnd || !IsWeak()) && engine::clock::Real() < end && IsAtSea()) {
    // Asked anew in each round, since the ammunition may run out during the fight and change the
    // hand or the reach.
    const Weapon weapon = Held();
    const float reach = weapon.Kind ? weapon.Kind->Range : 1.5f;
    const float away = Flat(enemy->Position() - Here());
    // Three distances decide. With a reach of 1.5, an enemy at 3.5 metres is approached along the
    // route, one at 2 metres by holding W for 0.225 seconds, and one at 1.2 metres is struck.
    if (away > 2 * reach) {
      co_await Approach(enemy->Position(), nullptr);
      continue;
    }
    co_await Face(enemy);
    if (away > reach - 0.2f) {
      co_await Hold("W", std::clamp((away - reach + 0.4f) / 4, 0.1f, 0.5f));
      continue;
    }
    co_await Key(weapon.Hand == 0 ? "1" : "2", 0.35);
    if (The<player::Movement>().Position().y > kAshore && isRoomy)
      co_await Hold(engine::Chance().Int(0, 2) ? "S+A" : "S+D", 0.4);
  }
}

std::optional<MapPoint> Voyage::Goal(const std::set<std::string>& wanted) const {
  constexpr int kFit = 70, kWanted = 10;  // levels that a wanted thing outweighs
  if (Feeling("Health") < kFit) return std::nullopt;
  // What was lost by a death comes before islands and doves; an Id of 0 means that there is
  // nothing to fetch.
  if (_bundle.Id) return _bundle;
  const int level = The<progression::ExpirienceManager>().PlayerLevel();
  // After two journeys, and then after every third, a dove is tried. If none fits, the choice
  // falls to the islands as usual.
  if (_journeys % 3 == 2)
    if (const auto dove = StrangersFor(level)) return dove;
  std::optional<MapPoint> goal;
  int highest = -1;
  for (const map::ModelIsland& island : The<map::IslandsSystem>().Islands()) {
    const world::IslandRow& row = The<world::Islands>().Get(island.Island());
    const auto emptied = _emptied.find(island.Id);
    // An island emptied at minute 12 with a TimeLive of 30 is passed over until minute 42.
    const bool isEmpty = emptied != _emptied.end() && _log.Minutes() < emptied->second + row.TimeLive;
    const bool isShut =
        row.IsSoon || row.NeedPlayerLevel > level ||
        (!row.NeedQuest.empty() && !The<quests::EventQuestStarter>().IsAlreadyStart(row.NeedQuest));
    const auto known = The<world::ResOnIslandData>().GetShowInWindowResForIsland(island.Island());
    const auto has =
        std::ranges::count_if(known, [&](const std::string& thing) { return wanted.contains(thing); });
    // An island of level 3 that shows two wanted things is worth 23 and beats one of level 20 that
    // shows none. Equal worth keeps the earlier island.
    const int worth = row.NeedPlayerLevel + kWanted * int(has);
    if (isEmpty || isShut || worth <= highest) continue;
    highest = worth;
    goal = {MapPointType::Island, island.Id};
  }
  return goal;
}

Routine Voyage::SetOut(MapPoint place) {
  // Taken before the crossing, so that ComeHome can count the gain against it.
  _before = Carried();
  co_await SailTo(place);
  // Thrown before the fields below change, so a crossing that failed doesn't count as a journey or
  // a landing.
  if (IsHome()) throw Failure("to be at " + NameOf(place), "home");
  _place = place;
  ++_journeys;
  _landed = _log.Minutes();
  _left.clear();
  _isFull = false;
  _log.Note("lands on " + NameOf(place) + " with health " + std::to_string(Feeling("Health")));
}

Object* Voyage::Find(const std::set<std::string>& wanted) const {
  constexpr int kTight = 4;
  Object* best = nullptr;
  float least = 1e9f;
  const auto weigh = [&](Object& thing, float worth) {
    // Worth is given in metres of way saved. A wanted plant at 50 metres costs -10 and goes before
    // an ordinary one at 5 metres; a corpse of the player goes before everything else within 150
    // metres.
    const float price = Flat(thing.Position() - Here()) - worth;
    if (Flat(thing.Position() - Here()) > 150 || price >= least ||
        std::ranges::count(_left, &thing, [](const auto& left) { return left.Get(); }))
      return;
    least = price;
    best = &thing;
  };
  for (const auto& [id, looted] : The<world::DropContainerManager>().All()) {
    if (!looted.Root || !HasLoot(*looted.Root)) continue;
    const auto* const mind = MindOf(*looted.Root);
    // A living enemy's box is passed over until he is dead.
    if (!mind || !mind->IsAlive())
      weigh(*looted.Root, looted.Box->Uid.starts_with("PlayerCorpse") ? 500 : 15);
  }
  // The last cells are for what he came for.
  const auto isWelcome = [&](const std::string& thing) {
    // Something already carried stays welcome in tight pockets, as it may fit on a stack.
    return FreePockets() >= kTight || wanted.contains(thing) || Count(thing) > 0;
  };
  for (const auto* const item : engine::World::FindAll<player::PickableComponent>())
    if (item->Kind != items::TypeGeneratedItems::Floating && item->IsPickable && isWelcome(item->Uid()))
      weigh(item->Owner(), 10);
  for (const auto* const marker : engine::World::FindAll<world::ResOnIslandComponentMarker>()) {
    const world::Res* const kind = The<world::ResOnIslandData>().Get(marker->Type);
    if (!kind || marker->Disabled || marker->Owner().Layer() == 0) continue;
    const bool hasTool =
        kind->Tool() == items::ThingUse::None || The<player::CarriedTools>().Find(kind->Tool());
    const bool isWanted = std::ranges::any_of(wanted, [&](const std::string& thing) {
      return std::ranges::count(kind->Drops, thing, &world::DropsInRes::Item) > 0;
    });
    // When nothing wanted drops here, the first drop speaks for all of them.
    if (hasTool && (isWanted || isWelcome(kind->Drops.front().Item)))
      weigh(marker->Owner(), isWanted ? 60 : 0);
  }
  return best;
}

bool Voyage::Rests(const std::string& deed) const {
  const auto rest = _rests.find(deed);
  // The key is the exact name of the deed, so Next must ask with the same words that it gives to
  // the deed.
  return rest != _rests.end() && _log.Minutes() < rest->second;
}

std::string Voyage::WhyLeave() const {
  constexpr double kLongest = 10;  // minutes
  if (IsWeak() && Meal().empty()) return "is hurt and has nothing for it";
  // Both are asked, because _isFull stays set for the whole visit while eating or arming may have
  // made room since.
  if (_isFull && IsLaden()) return "is laden";
  return _log.Minutes() - _landed > kLongest ? "has been here long enough" : "";
}

Voyage::Deed Voyage::Next(const std::set<std::string>& wanted) const {
  // The order is the rule here: map and windows cover the scene and go first, then come danger,
  // his own needs and the loot.
  if (IsOnMap()) return {"return", nullptr, ReturnAshore};
  if (IsWindowOpen()) return {"close", nullptr, CloseWindows};
  Object* const enemy = Attacker();
  const std::string meal = Meal(), bag = BetterBag(), weapon = BetterWeapon(), why = WhyLeave();
  // A flight that failed rests for a minute under this name. Meanwhile he fights to the end
  // instead of trying the same flight again.
  const bool swims = The<player::Movement>().IsSwimming(), mustFight = Rests("flees");
  if (enemy && IsWeak() && !mustFight) return {"flees", nullptr, SailHome};
  if (enemy)
    return {"fight " + enemy->Name(), enemy, [=, one = Ref(enemy)] { return Fight(one, mustFight); }};
  if (!meal.empty() && !swims && !Rests("eat " + meal))
    return {"eat " + meal, nullptr, [=] { return Handle(meal, "Use"); }};
  if (!bag.empty() && !Rests("wear " + bag)) return {"wear " + bag, nullptr, [=] { return Handle(bag, "Put on"); }};
  if (!weapon.empty() && !Rests("arm")) return {"arm", nullptr, [=] { return TakeInHand(weapon); }};
  // With a reason to leave nothing is looked for, and the missing thing leads to the way home.
  // ComeHome compares the name given there, so the two texts must stay alike.
  Object* const thing = why.empty() ? Find(wanted) : nullptr;
  if (!thing) return {why.empty() ? "finds nothing more" : why, nullptr, SailHome};
  const Ref<Object> one(thing);
  if (thing->Find<world::ResOnIslandComponentMarker>())
    return {"gather " + thing->Name(), one, [=] { return Gather(one); }};
  if (thing->Find<player::PickableComponent>())
    return {"pick up " + thing->Name(), one, [=] { return PickUp(one); }};
  return {"open " + thing->Name(), one, [=] { return Open(one); }};
}

Routine Voyage::GoOn(std::set<std::string> wanted) {
  const Deed deed = Next(wanted);
  // Remembered beforehand, because the thing may be gone after the deed, and then its reference no
  // longer tells whether there was one.
  const bool isPlaced = static_cast<bool>(deed.Thing);
  std::string trouble;
  try {
    co_await deed.Do();
  } catch (const std::exception& failure) {
    trouble = failure.what();
  }
  // Away from the sea the trouble is dropped unnoted; Travel decides what comes next.
  if (!IsAtSea()) co_return;
  if (!trouble.empty()) {
    ++_troubles;
    _log.Note("! " + deed.Name + ": " + trouble.substr(0, 160));
    // The deed is barred for one minute under its name, and its thing for the rest of this visit.
    _rests[deed.Name] = _log.Minutes() + 1;
    if (isPlaced && deed.Thing) _left.push_back(deed.Thing);
    _isFull |= isPlaced && IsLaden();
    co_return;
  }
  // One look is enough: what stays in a box has no room or no key.
  if (deed.Name.starts_with("open") && deed.Thing && !Attacker()) {
    _left.push_back(deed.Thing);
    _isFull |= IsLaden() && HasLoot(*deed.Thing);
  }
  if (IsHome()) ComeHome(deed.Name);
}

void Voyage::ComeHome(const std::string& why) {
  _ashore += _log.Minutes() - _landed;
  // Only this reason shows that the island has nothing left for him. After a flight or with full
  // pockets Goal may choose it again at once.
  if (_place.Type == MapPointType::Island && why == "finds nothing more")
    _emptied[_place.Id] = _log.Minutes();
  if (_bundle == _place) _bundle = {};
  std::string brought;
  for (const auto& [thing, number] : Carried())
    if (const int more = number - _before[thing]; more > 0) {
      _brought[thing] += more;
      brought += " " + thing + " " + std::to_string(more) + ",";
    }
  _log.Note("home from " + NameOf(_place) + " because he " + why + ", with" + brought);
}

void Voyage::Die() {
  ++_deaths;
  _ashore += _log.Minutes() - _landed;
  _log.Note("DIES at " + NameOf(_place));
  _bundle = _bundle == _place ? MapPoint() : _place;  // nobody fetches it a third time
}

std::string Voyage::Tell() const {
  std::string text = engine::Format("{0} | {1} min |", NameOf(_place), engine::NumberText(_ashore, 2));
  for (const auto& [thing, number] : _brought) text += " " + thing + " " + std::to_string(number);
  return text + engine::Format(" | {0} deaths | {1} troubles", _deaths, _troubles);
}

namespace {

Routine Travel(int island, double minutes, std::optional<int> dice) {
  // Without a number the seed is 1, so such runs also get the same dice each time.
  engine::Chance().Seed(dice.value_or(1));
  Logbook log;
  Voyage voyage(log);
  // The sign chooses the kind: 7 is island 7, and -4 is dove 4.
  MapPoint goal{island > 0 ? MapPointType::Island : MapPointType::EnemyAnchor, std::abs(island)};
  co_await voyage.SetOut(goal);
  while (log.Minutes() < minutes) {
    if (engine::Scenes::ActiveName() == "GameOver") {
      voyage.Die();
      co_await WakeUp();
      // A second death at the same place clears the bundle, and that ends the run.
      if (!voyage.HasBundle()) break;
      co_await voyage.SetOut(goal);
    } else if (!IsAtSea()) {
      // Neither dead nor at sea, he just waits for the scene to change.
      co_await RealSeconds{0.5};
    } else if (IsHome()) {
      break;
    } else {
      co_await voyage.GoOn();
    }
    co_await engine::NextFrame();
  }
  log.Note(voyage.Tell() + (IsHome() ? "" : " | NOT HOME"));
}
const Command kVoyage("voyage ISLAND MINUTES [DICE]", Travel);

}  // namespace

}  // namespace evening
