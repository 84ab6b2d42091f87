/*
 * Moves the automatic player about on foot on islands, in bunkers and on deck, and lets it gather,
 * open boxes, pick things up, fight, shoot from a shore and heal. Walking goes step by step: each
 * step asks a navmesh for the next corner, turns the view there, holds a key for a moment and
 * measures how far the player got. The navmeshes are cached and shared by walking, stepping back
 * in a fight and finding a shore. The choices of weapon rest on the force of what is in the belt
 * compared with what is carried or stored. Walking and gathering may end quietly when an enemy
 * comes near, so a normal return doesn't prove that the errand is done.
 */
#include "commands/autoplayer/Ashore.hpp"

#include <algorithm>

#include "commands/autoplayer/Actions.hpp"
#include "commands/autoplayer/Queries.hpp"
#include "commands/autoplayer/Stations.hpp"
#include "commands/autoplayer/Story.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "engine/navigation/NavMesh.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/World.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/IslandShark.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/player/Characteristics.hpp"
#include "game/player/Movement.hpp"
#include "game/player/WeaponModels.hpp"
#include "game/story/BunkerBaseView.hpp"
#include "game/world/Doors.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/EnvironmentModel.hpp"

namespace autoplayer {

using namespace game;
using namespace engine::script;
using engine::Object, engine::Ref, engine::RealSeconds;

glm::vec3 Here() { return GetService<player::Movement>().Position(); }
float Flat(const glm::vec3& way) { return glm::length(glm::vec2(way.x, way.z)); }

/// Enemies are a danger while they hunt nearby, or when they are very near. Leaves out calm crabs, and
/// enemies on the other side of a bunker's ceiling.
Object* Attacker() {
  // The limits are in metres: 30 up or down, 10 on the flat for an aggressive enemy and 2.5 for a
  // calm one. At 4 m, an aggressive enemy counts and a calm one doesn't.
  constexpr float kNear = 10, kTooNear = 2.5f, kStorey = 30;
  Object* nearest = nullptr;
  for (const enemies::IEnemyManager* const enemy : GetService<enemies::EnemyFabric>().GetManagers()) {
    Object* const body = enemy->IsAlive() ? enemy->GetObject() : nullptr;
    if (!body || std::abs(body->Position().y - Here().y) > kStorey) continue;
    const float away = Flat(body->Position() - Here());
    const bool isHarmless = enemy->GetUid().starts_with("Crab");
    if (away > (enemy->IsAggressiveNow() ? kNear : isHarmless ? 0 : kTooNear)) continue;
    if (!nearest || away < Flat(nearest->Position() - Here())) nearest = body;
  }
  return nearest;
}

// Compares the height alone, so the caller has to know that the thing is at the dove and not
// elsewhere above the water.
bool IsOnDeck(const Object& thing) {
  constexpr float kDeck = -0.3f;  // height of the deck at its lowest
  return thing.Position().y > kDeck;
}

// Finds the manager by the identity of its object. Null means that no manager holds this object
// now, which IsLiving takes as dead.
const enemies::IEnemyManager* AiOf(const Object& body) {
  for (const enemies::IEnemyManager* const enemy : GetService<enemies::EnemyFabric>().GetManagers())
    if (enemy->GetObject() == &body) return enemy;
  return nullptr;
}

// Takes the nearest island on the flat if several are loaded. Gives nothing where the place isn't
// an island, and callers use that to tell a shore from a dove.
std::optional<glm::vec3> MiddleOfIsland() {
  const auto islands = engine::World::FindAll<world::IslandPoints>();
  if (!Place().starts_with("Island") || islands.empty()) return std::nullopt;
  const auto away = [](const auto* each) { return Flat(each->Owner().Position() - Here()); };
  return (*std::ranges::min_element(islands, {}, away))->Owner().Position();
}

namespace {

constexpr float kArm = 1.2f;  // metres from which the player reaches things

/// The point of the thing that the player would touch.
glm::vec3 SurfaceOf(const Object& thing) {
  const auto* const collider = thing.FindBelow<engine::Collider>();
  if (!collider) return thing.Position();
  // Moves the point a fifth of the way to the middle, so that a look at it meets the thing and
  // doesn't graze its edge. With the surface 1 m away and the middle 2 m straight behind it, the
  // point is 1.2 m away.
  return glm::mix(collider->ClosestPoint(Eyes()), collider->Bounds().center, 0.2f);
}

bool IsHurt() { return Health() < kWeak; }

bool IsLiving(const Ref<Object>& enemy) {
  const auto* const ai = enemy ? AiOf(*enemy) : nullptr;
  return ai && ai->IsAlive();
}

/// Doors open before the player.
std::shared_ptr<engine::NavMesh> BuildNavMeshThroughDoors(const engine::Box& box,
                                                          const engine::NavMeshSettings& settings) {
  // The layer must be one that the settings leave out, as PlayerNavMesh does with "Player". That
  // is what makes the build ignore the door leaves.
  static const int kPassable = engine::LayerNumber("Player");
  // Notes each door's own layer before changing it, since the leaves have to get it back after the
  // build. Otherwise the doors would stay on the player's layer in the running game.
  std::vector<std::pair<Object*, int>> doors;
  for (const auto* const door : engine::World::FindAll<world::DoorController>())
    doors.emplace_back(&door->Owner(), door->Owner().Layer());
  for (const auto& [leaf, layer] : doors) leaf->SetLayer(kPassable);
  auto mesh = engine::NavMesh::Build(box, settings);
  for (const auto& [leaf, layer] : doors) leaf->SetLayer(layer);
  return mesh;
}

/// The player's own navmesh of this bunker or island, with ways that are too narrow for the creatures. Made
/// anew at each step of the story, which opens and closes ways.
const std::shared_ptr<engine::NavMesh>& PlayerNavMesh() {
  static std::map<std::string, std::shared_ptr<engine::NavMesh>> known;  // by place
  static std::set<std::string> told;
  if (auto now = EndedOfStory(); now != told) {
    told = std::move(now);
    known.clear();
  }
  engine::NavMeshSettings settings{.CellSize = 0.2f, .AgentRadius = 0.2f, .StepHeight = 0.3f, .Slope = 45};
  // Takes all layers but these three. Without "Player" here, the doors would block the ways again,
  // and the player would be an obstacle to itself.
  settings.Layers = engine::LayerMask(~engine::LayerMask{"Player", "Enemy", "Water"}.bits);
  if (const auto* const bunker = engine::World::Find<story::BunkerBaseView>()) {
    auto& mesh = known[bunker->Owner().Name()];
    if (!mesh)
      mesh = BuildNavMeshThroughDoors({bunker->Owner().Position() + glm::vec3(0, 1, 0), {15, 1.4f, 15}},
                                      settings);
    return mesh;
  }
  const auto island = MiddleOfIsland();
  if (!island) return engine::NavMesh::Current();
  auto& mesh = known[Place()];
  // Builds on the first call for this place and keeps the result in the map. A build that gave
  // null is tried again at the next call.
  return mesh ? mesh
              : mesh = BuildNavMeshThroughDoors({*island + glm::vec3(0, 20, 0), {70, 21, 70}}, settings);
}

// Skips corners within 0.3 m, such as the path's start under the player's feet, which would give
// no direction to walk in. Without a mesh or a path it returns the goal itself, so the player
// heads straight for it.
glm::vec3 NextCorner(const glm::vec3& goal) {
  constexpr float kStep = 0.3f;
  const auto& mesh = PlayerNavMesh();
  if (mesh && !mesh->IsEmpty())
    for (const glm::vec3& corner : mesh->FindPath(Here(), goal))
      if (Flat(corner - Here()) > kStep) return corner;
  return goal;
}

/// Looks at the place if that is possible. The place may be too near, or the game may turn the camera itself.
Routine Look(glm::vec3 place) {
  try {
    co_await LookAtPlace([=] { return place; });
  } catch (const Failure&) {
  }
}

std::string Spot(const glm::vec3& place) {
  return engine::Format(" ({0} {1} {2})", int(place.x), int(place.y), int(place.z));
}

/// Walks a few steps towards the goal. `isOnTheWay` tells whether the player got any farther.
Routine Approach(glm::vec3 goal, bool* isOnTheWay) {
  constexpr float kPace = 4;  // metres a second
  const glm::vec3 before = Here(), corner = NextCorner(goal);
  // Looks at the corner at eye height, so that the view stays level while walking.
  co_await Look({corner.x, Eyes().y, corner.z});
  const float way = Flat(corner - before);
  // A corner 2 m away takes 0.5 s. From 3.2 m on, the step is cut to 0.8 s, so that the path is
  // worked out anew before the player strays far.
  co_await Hold("W", std::clamp(way / kPace, 0.05f, 0.8f));
  // A third of the way is enough, and at most 0.15 m is asked for: 0.1 m for a corner 0.3 m away,
  // 0.15 m for one 2 m away.
  if (isOnTheWay) *isOnTheWay = Flat(Here() - before) > std::min(way / 3, 0.15f);
}

}  // namespace

// Measures to the thing's surface, so that a wide thing is reached at its side. Ends without a
// Failure when the thing is gone or, unless `flees`, when an attacker is near. Callers have to
// check for both.
Routine Walk(Ref<Object> thing, float near, bool flees) {
  constexpr double kPatience = 45;  // seconds
  constexpr int kWaysRound = 7;
  static const char* const kRound[] = {"W+Space", "A+W+Space", "D+W+Space", "S+A", "S+D"};
  const double end = engine::clock::Real() + kPatience;
  int blocked = 0;
  while (thing && (flees || !Attacker()) && Flat(SurfaceOf(*thing) - Here()) > near) {
    if (IsWindowOpen()) co_await AnswerWindow();  // such as the window of a prize
    // `blocked` isn't set back after a good step. Eight blocked steps in all are allowed, each
    // followed by a move from the list, and then the walk fails, as it does after 45 s.
    if (blocked > kWaysRound || engine::clock::Real() > end)
      throw Failure("a way to " + thing->Name() + Spot(thing->Position()), "none from" + Spot(Here()));
    bool isOnTheWay = false;
    co_await Approach(thing->Position(), &isOnTheWay);
    if (isOnTheWay) continue;
    // Tries jumps ahead first, then steps back to a side. The sixth blocked step begins the list
    // again.
    const char* const round = kRound[blocked++ % 5];
    co_await Hold(round, 0.6);
  }
}

// Picks a standing place around the thing from which it can be seen. Does nothing if there is
// none, and doesn't fail if the place isn't reached within twelve steps.
Routine WalkRound(Ref<Object> thing, int side) {
  constexpr float kArm = 1.3f, kNear = 0.35f, kEyes = 1.6f;  // metres
  constexpr int kSides = 12, kMostSteps = 12;
  const auto& mesh = PlayerNavMesh();
  std::vector<glm::vec3> places;
  for (int turn = 0; mesh && turn < kSides; ++turn) {
    const float angle = glm::two_pi<float>() * float(turn) / kSides;
    // Tests twelve points, 30 degrees apart on a circle of 1.3 m, and keeps those with walkable
    // ground within 0.35 m.
    const auto ground =
        mesh->Nearest(thing->Position() + kArm * glm::vec3(std::sin(angle), 0, std::cos(angle)), kNear);
    // Without ground these two values mean nothing. The test of `ground` has to come first in the
    // condition below.
    const glm::vec3 eyes = ground.value_or(glm::vec3(0)) + glm::vec3(0, kEyes, 0),
                    way = thing->Position() + glm::vec3(0, 1, 0) - eyes;
    if (ground &&
        !engine::physics::Raycast({eyes, glm::normalize(way)}, glm::length(way), {"Wall", "Island"}))
      places.push_back(*ground);
  }
  if (places.empty()) co_return;
  std::ranges::sort(places, {}, [](const glm::vec3& place) { return Flat(place - Here()); });
  // Spreads the sides over the places sorted by distance. With 12 places, sides 0, 1 and 2 give
  // places 0, 4 and 8, and side 3 comes back to 0. The modulo keeps the index in range for few
  // places, too.
  const glm::vec3 goal = places[side * places.size() / 3 % places.size()];
  for (int steps = 0; steps < kMostSteps && Flat(goal - Here()) > kNear && !Attacker(); ++steps)
    co_await Approach(goal, nullptr);
}

// Works out the point once, at the call, so a moving target needs a new call. For a thing that is
// gone it looks a metre ahead along z, so that the direction isn't zero.
Routine Face(Ref<Object> thing) { return Look(thing ? SurfaceOf(*thing) : Eyes() + glm::vec3(0, 0, 1)); }

namespace {

// Taps one fixed point of the screen, so what it hits depends on the view. Face the thing first.
Routine TapAhead() { return Tap(PointAt(540, 360)); }

int Load() {
  int sum = 0;
  for (const auto& [thing, number] : Carried()) sum += number;
  return sum;
}

}  // namespace

Routine Gather(Ref<Object> plant) {
  constexpr int kMost = 30, kInVain = 8;  // strokes
  co_await Walk(plant, kArm);
  const int before = Load();
  // The plant counts as used up when it is gone or has moved to layer 0.
  for (int strokes = 0; strokes < kMost && plant && plant->Layer() != 0 && !Attacker(); ++strokes) {
    // `before` stays as it was at the start, so one gain is enough to keep this check quiet for
    // the remaining strokes, as long as the load doesn't fall back to that number.
    if (strokes >= kInVain && Load() == before) throw Failure("something from " + plant->Name(), "nothing");
    co_await Face(plant);
    co_await TapAhead();
    co_await RealSeconds{1.1};
  }
}

namespace {

// Also returns when an attacker comes or the time is over, so the caller has to check the window
// itself.
Routine WaitForWindow(double seconds) {
  const double end = engine::clock::Real() + seconds;
  while (!IsWindowOpen() && !Attacker() && engine::clock::Real() < end) co_await engine::NextFrame();
}

Routine TakeAll() {
  co_await RealSeconds{0.5};
  // The order matters: the lockpick is tried before taking. A button that isn't in reach is passed
  // over, and so is the lockpick when there is none to use.
  for (const char* const button : {"Buttons/Lockpick", "Take all"}) {
    glm::vec2 point;
    const bool hasKey = button != std::string("Buttons/Lockpick") || Count("Lockpick") > 0;
    if (!hasKey || !IsInReach(button, &point)) continue;
    co_await Tap(point);
    co_await RealSeconds{0.7};
  }
  co_await CloseWindows();
}

}  // namespace

/// Opens the box and takes what is in it. When the box stays shut, steps aside and tries again.
Routine Open(Ref<Object> box) {
  for (int tries = 0; tries < 3; ++tries) {
    co_await Walk(box, kArm);
    if (Attacker() || !box) co_return;
    co_await Face(box);
    co_await TapAhead();
    co_await WaitForWindow(4.5);
    const auto& boxes = GetService<world::DropContainerManager>();
    // Kept in a variable, since the choice below must rest on what was seen when the wait ended.
    const bool isOpen = IsWindowOpen();
    // A window alone isn't enough, since another one may have opened. If the box is gone while a
    // window is open, that window is taken for the box's.
    if (isOpen && (!box || boxes.Current == boxes.Get(*box))) co_return co_await TakeAll();
    // The step aside lasts, because Walk does nothing while the player is still within reach. The
    // next tap then comes from another angle.
    isOpen ? co_await CloseWindows()  // another window, such as a prize
           : co_await Hold(tries == 0 ? "A" : "D", 0.4);
  }
  throw Failure(box->Name() + " to open", "it shut");
}

Routine PickUp(Ref<Object> thing) {
  co_await Walk(thing, kArm);
  // A thing that is gone or inactive counts as picked up. After three taps without that, the
  // routine fails.
  for (int tries = 0; thing && thing->IsActive() && !Attacker(); ++tries) {
    if (tries == 3) throw Failure(thing->Name() + " in the pockets", "it there");
    co_await Face(thing);
    co_await RealSeconds{0.5};
    co_await TapAhead();
    co_await RealSeconds{1};
  }
}

namespace {

/// A weapon in one of the belt's first two cells. `Hand` is the cell's index.
struct Weapon {
  const player::WeaponModel* Kind = nullptr;
  int Hand = 0;
  float Force() const { return Kind ? Kind->GetFloatDPS() : 0; }
};

bool IsLoaded(const player::WeaponModel& weapon) { return weapon.Ammo.empty() || Count(weapon.Ammo) > 0; }

// Picks the stronger loaded weapon of the two cells; on a tie the first cell wins. A weapon
// without ammunition counts as no weapon, so the result can change in the middle of a fight.
Weapon Held() {
  Weapon best;
  const auto& belt = GetService<items::ContainersFactory>().Belt()->Cells();
  for (int hand = 0; hand < 2; ++hand) {
    const items::Item* const item = belt[hand]->Thing();
    const auto* const kind = item ? GetService<player::WeaponModels>().Get(item->GetUid()) : nullptr;
    if (kind && IsLoaded(*kind) && kind->GetFloatDPS() > best.Force()) best = {kind, hand};
  }
  return best;
}

constexpr float kBetter = 1.2f;  // times as hard; less isn't worth a change

// The first pick has to beat the weapon in hand by more than a fifth; later ones just have to beat
// the pick before. With force 10 in hand, 11 is passed over, 13 is taken, and 14 then replaces 13.
// Ammunition may lie in `things` as well.
std::string BetterAmong(const std::map<std::string, int>& things) {
  std::string better;
  float most = Held().Force() * kBetter;
  for (const auto& [thing, number] : things) {
    const auto* const kind = GetService<player::WeaponModels>().Get(thing);
    const bool canLoad = kind && (IsLoaded(*kind) || things.contains(kind->Ammo));
    if (!canLoad || kind->GetFloatDPS() <= most) continue;
    most = kind->GetFloatDPS();
    better = thing;
  }
  return better;
}

float ForceOf(const std::string& thing) {
  const auto* const kind = GetService<player::WeaponModels>().Get(thing);
  return kind ? kind->GetFloatDPS() : 0;
}

}  // namespace

std::string WeaponInHand() {
  const Weapon held = Held();
  return held.Kind ? held.Kind->Uid : "nothing";
}

const char* SimpleWeapon() { return IsOpen(*Things().GetRecipe("Club")) ? "Club" : "WoodenSpear"; }

// Applies the same margin as BetterAmong: with a best force of 10, a weapon of force 11 isn't
// worth getting, but one of 13 is. A uid without a weapon model has force 0 and so needs nothing
// better.
bool IsArmed(const std::string& weapon) {
  return std::max({Held().Force(), ForceOf(BetterWeapon()), ForceOf(BetterAmong(Stored()))}) * kBetter >=
         ForceOf(weapon);
}

std::string BetterWeapon() { return BetterAmong(Carried()); }

// Names the next thing to fetch: first the better weapon, then, once that is carried, its
// ammunition if there is none. Empty means that nothing needs fetching.
std::string StoredWeapon() {
  const auto stored = Stored();
  auto things = Carried();
  // Insert keeps the carried number where a thing is in both maps. That does no harm, since
  // BetterAmong looks at the names alone.
  things.insert(stored.begin(), stored.end());
  const std::string best = BetterAmong(things);
  if (best.empty() || Count(best) == 0) return best;
  const auto* const kind = GetService<player::WeaponModels>().Get(best);
  return IsLoaded(*kind) ? "" : kind->Ammo;
}

std::string Ammunition() {
  const Weapon held = Held();
  return held.Kind ? held.Kind->Ammo : "";
}

bool WouldArm(const std::string& weapon) {
  const auto* const kind = GetService<player::WeaponModels>().Get(weapon);
  const bool isTool = Things().Get(weapon).Kind != items::ThingClass::Weapon;  // gathering wears out tools
  if (!kind || isTool || !kind->Ammo.empty()) return false;
  auto things = Carried();
  things.merge(Stored());
  if (things.contains(weapon) || Owns(weapon)) return false;
  // Pretends that one is there and asks whether it would be chosen over everything carried, stored
  // or in hand.
  things[weapon] = 1;
  return BetterAmong(things) == weapon;
}

Routine TakeInHand(std::string weapon) {
  co_await Key("B", 0.7);
  const auto from = Control(Control(weapon) ? weapon : "Backpack." + weapon);
  glm::vec2 hand;
  if (!from || !IsInReach("Belt/1", &hand)) throw Failure(weapon + " and a hand for it", "none in reach");
  co_await Slide(*from, hand);
  co_await RealSeconds{0.3};
  co_await CloseWindows();
  // BetterWeapon looks at the carried things, so if it still names this weapon, the slide didn't
  // move it to the belt.
  if (BetterWeapon() == weapon) throw Failure(weapon + " in hand", "it in the backpack");
}

Object* Bundle() {
  for (const auto& [id, lootable] : GetService<world::DropContainerManager>().All())
    if (lootable.Root && lootable.Box->Uid.starts_with("PlayerCorpse") && IsOnDeck(*lootable.Root))
      return lootable.Root.Get();
  return nullptr;
}

namespace {

/// The keys for a step back or aside to dry ground, or "".
std::string WayBack() {
  constexpr float kStep = 2.2f, kDry = 0.1f;
  const float lowest = Place().starts_with("Island") ? kDry : -kDry;  // a deck is dry everywhere
  constexpr std::pair<const char*, int> kWays[] = {
      {"S", 180}, {"S+A", 225}, {"S+D", 135}, {"A", 270}, {"D", 90}};
  const glm::vec3 feet = Here() - glm::vec3(0, 0.8f, 0);
  const auto& mesh = PlayerNavMesh();
  if (!mesh || mesh->IsEmpty()) return "";
  for (const auto& [keys, turn] : kWays) {
    // The angles are added to the view's direction. With a heading of 90 degrees, "S" gives 270,
    // which is 2.2 m towards negative x.
    const float angle = glm::radians(Heading().x + float(turn));
    const glm::vec3 place = feet + kStep * glm::vec3(std::sin(angle), 0, std::cos(angle));
    const auto ground = mesh->Nearest(place);
    // Nearest may answer with ground some way off, so it has to lie within 0.5 m of the place. The
    // straight line must be free as well, because the keys are held without a path.
    if (ground && ground->y > lowest && Flat(*ground - place) < 0.5f && mesh->IsStraight(feet, place))
      return keys;
  }
  return "";
}

}  // namespace

// Searches in growing circles, 0.5 m apart and 5 degrees a step, so the first dry ground found is
// the nearest but for the width of a step. Returns `water` unchanged if there is none within 30 m;
// ClimbAboard compares for exactly that.
glm::vec3 NearestShore(const glm::vec3& water) {
  constexpr float kWidest = 30, kStep = 0.5f, kDry = 0.3f;  // metres
  const auto& mesh = PlayerNavMesh();
  for (float out = 0; mesh && out < kWidest; out += kStep)
    for (int angle = 0; angle < 360; angle += 5) {
      const glm::vec3 way(std::sin(glm::radians(float(angle))), 0, std::cos(glm::radians(float(angle))));
      const auto ground = mesh->Nearest(water + out * way + glm::vec3(0, 0.6f, 0), kStep);
      if (ground && ground->y > kDry) return *ground;
    }
  return water;
}

namespace {

/// The carried weapon with the longest reach, or "" if the weapon in hand reaches as far.
std::string LongerWeapon() {
  const Weapon held = Held();
  float most = held.Kind ? held.Kind->Range : 0;
  std::string longer;
  for (const auto& [thing, number] : Carried()) {
    const auto* const kind = GetService<player::WeaponModels>().Get(thing);
    if (!kind || !IsLoaded(*kind) || kind->Range <= most) continue;
    most = kind->Range;
    longer = thing;
  }
  return longer;
}

}  // namespace

Routine ShootFromShore(Ref<Object> fish) {
  constexpr double kLongest = 240, kWalk = 60;  // seconds
  constexpr float kNear = 0.7f;
  const auto* const lake = engine::World::Find<enemies::IslandSharkPlace>();
  const glm::vec3 jetty = NearestShore(lake ? lake->Owner().Position() : fish->Position());
  const double start = engine::clock::Real();
  if (const std::string weapon = LongerWeapon(); !weapon.empty()) co_await TakeInHand(weapon);
  while (Flat(jetty - Here()) > kNear && engine::clock::Real() < start + kWalk)
    co_await Approach(jetty, nullptr);
  // Both limits count from `start`, so the 240 s include the change of weapon and the walk of up
  // to 60 s.
  while (IsLiving(fish) && !IsHurt() && engine::clock::Real() < start + kLongest && IsInGame()) {
    // Read anew for each shot, because a weapon whose ammunition has run out is no longer
    // returned.
    const Weapon weapon = Held();
    co_await Face(fish);
    if (fish && weapon.Kind && Flat(fish->Position() - Here()) < weapon.Kind->Range + 0.5f)
      co_await Key(weapon.Hand == 0 ? "1" : "2", weapon.Kind->TimeForAttack);
    else
      co_await RealSeconds{0.1};
  }
}

namespace {

bool IsStriking(const Object& enemy) {
  const auto* const animator = enemy.Find<engine::Animator>();
  return animator && animator->State().Name == "Attack";
}

}  // namespace

/// Lets the enemy come, strikes from as far as the weapon reaches, and steps back until the next stroke. Also
/// steps back from blows, but only for a moment, as some enemies strike without a pause.
Routine Fight(Ref<Object> enemy, bool toTheEnd) {
  constexpr double kLongest = 60, kPatience = 0.3, kCaution = 0.8;  // seconds
  constexpr float kItsReach = 2.9f;                                 // metres; an enemy's reach, with a step
  constexpr float kSure = 8;                                        // metres from which few shots miss
  const double end = engine::clock::Real() + kLongest;
  double ready = 0, waited = 0;
  while (IsLiving(enemy) && (toTheEnd || !IsHurt()) && engine::clock::Real() < end && IsInGame()) {
    // The target may change from round to round, so the distance and the blows below belong to
    // whichever enemy is nearest now.
    if (Object* const nearest = Attacker()) enemy = nearest;  // the nearest of several
    const Weapon weapon = Held();
    const float reach = weapon.Kind ? std::min(weapon.Kind->Range, kSure) : 1.5f;
    const float away = Flat(enemy->Position() - Here());
    const double swing = weapon.Kind ? weapon.Kind->TimeForAttack : 1, rest = ready - engine::clock::Real();
    // `rest` is the time until the next stroke and turns negative once that is due. For 0.8 s
    // after that, a striking enemy still makes the player step back; then it strikes regardless.
    const bool isCareful = rest > 0 || (rest > -kCaution && IsStriking(*enemy));
    // With a reach of 1.5 m the player walks up from beyond 5 m, and with 8 m from beyond 18 m.
    // Nearer than that, the enemy is left to come.
    if (away > 2 * reach + 2) {
      co_await Approach(enemy->Position(), nullptr);
    } else if (const std::string back = away < kItsReach && isCareful ? WayBack() : ""; !back.empty()) {
      // `rest` may be negative here, and the clamp still makes this a step of 0.3 s.
      co_await Hold(back, std::clamp(rest, 0.3, 0.6));
    } else if (away < reach + 0.5f) {
      co_await Face(enemy);
      // Waits half the swing here and leaves the other half for stepping back. With a swing of 1
      // s, the next stroke is due 1 s after this one began.
      co_await Key(weapon.Hand == 0 ? "1" : "2", swing / 2);
      ready = engine::clock::Real() + swing / 2;
      waited = 0;
    } else {
      co_await Face(enemy);
      // If the enemy hasn't come within about 0.3 s, goes towards it in short steps until it is in
      // reach.
      if (waited > kPatience) co_await Hold("W", 0.25);
      co_await RealSeconds{0.1};
      waited += 0.1;
    }
  }
}

namespace {

constexpr int kRemedy = 15;  // least health that a remedy gives; most meals give less

// Picks the weakest remedy that is still strong enough, to save the better ones. Of things that
// give 10, 40 and 20, it picks the one with 20.
std::string RemedyAmong(const std::map<std::string, int>& things) {
  std::string remedy;
  for (const auto& [thing, number] : things) {
    const int health = Things().Get(thing).OnConsume.Health;
    if (health >= kRemedy && (remedy.empty() || health < Things().Get(remedy).OnConsume.Health))
      remedy = thing;
  }
  return remedy;
}

const items::Recipe& BandageRecipe() { return *Things().GetRecipe("Bandage"); }

}  // namespace

float Health() {
  const auto* const health = GetService<player::ICharacteristicManager>().GetCharacteristic("Health");
  // A share from 0 to 1, not points. The lower bound of 1 keeps a maximum of 0 from dividing by
  // zero.
  return float(health->Value()) / float(std::max(1, health->Max()));
}

// The share of health the player could have after using every remedy carried or stored. With 30 of
// 100 and two remedies of 20, that is 0.7; more than full counts as 1.
float HealthInReach() {
  const int most = GetService<player::ICharacteristicManager>().GetCharacteristic("Health")->Max();
  int sum = Feeling("Health");
  for (const auto& things : {Carried(), Stored()})
    for (const auto& [thing, number] : things)
      if (const int health = Things().Get(thing).OnConsume.Health; health >= kRemedy) sum += health * number;
  return std::min(1.f, float(sum) / float(std::max(1, most)));
}

std::string Remedy() { return RemedyAmong(Carried()); }

bool CanBandage() {
  const items::Recipe& recipe = BandageRecipe();
  return IsOpen(recipe) && std::ranges::all_of(recipe.Ingredients, [](const core::Ingredient& need) {
           return Count(need.Thing.Uid) >= need.Amount;
         });
}

Routine Bandage() { return Make(&BandageRecipe()); }

Routine Prepare() {
  constexpr float kFit = 0.85f;
  constexpr int kMost = 10;  // remedies
  // Each round does one thing. A stored remedy takes two of the ten rounds: one to fetch it and
  // one to use it.
  for (int tries = 0; tries < kMost && Health() < kFit; ++tries) {
    const std::string carried = Remedy(), stored = RemedyAmong(Stored());
    if (!carried.empty())
      co_await Handle(carried, "Use");
    else if (!stored.empty())
      co_await Fetch(stored, {});
    else if (CanBandage())
      co_await Bandage();
    else
      break;
  }
  for (int things = 0; things < 2; ++things)  // the weapon, then its ammunition
    if (const std::string weapon = StoredWeapon(); !weapon.empty()) co_await Fetch(weapon, {});
  // Comes last, since BetterWeapon passes over a weapon whose ammunition isn't there yet.
  if (const std::string weapon = BetterWeapon(); !weapon.empty()) co_await TakeInHand(weapon);
}

namespace {

/// Fights whatever attacks, until the first enemy is dead, the player is, or the time is over.
const Command kDuel("duel SECONDS", [](double seconds) -> Routine {
  const double start = engine::clock::Real();
  const int before = Feeling("Health");
  int falls = 0;
  while (IsInGame() && engine::clock::Real() < start + seconds && falls == 0) {
    if (const Ref<Object> enemy = Attacker()) {
      co_await Fight(enemy, true);
      // Fight may also end because the time is over or the player is dead, so a fall counts only
      // if the enemy is no longer living.
      falls += !IsLiving(enemy);
    }
    // Without this wait, the loop would never give way to the game while nobody attacks.
    co_await engine::NextFrame();
  }
  engine::LogInfo(engine::Format("DUEL {0} fell in {1} s and took {2}", falls,
                                 int(engine::clock::Real() - start),
                                 before - (IsInGame() ? Feeling("Health") : 0)));
});

}  // namespace

}  // namespace autoplayer
