#include "commands/autoplayer/OnDove.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "commands/autoplayer/Ashore.hpp"
#include "commands/autoplayer/Queries.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/ScriptInput.hpp"
#include "engine/app/ScriptObjects.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"
#include "engine/navigation/NavMesh.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/construction/TurnedSize.hpp"
#include "game/stations/UIStationComponent.hpp"

namespace autoplayer {

using namespace game;
using namespace engine::script;
using engine::Object, engine::Ref, engine::NavMesh;

namespace {

/// Offsets from a workshop's middle to the points that the player tries to tap, since other pieces may hide
/// some.
constexpr glm::vec3 kCorners[] = {{0, 0, 0},    {0, 0.4, 0}, {0.5, 0, 0},
                                  {-0.5, 0, 0}, {0, 0, 0.5}, {0, 0, -0.5}};

/// A navmesh of the dove as it is now. Made anew each time, since a shark may have eaten a floor.
std::shared_ptr<NavMesh> BuildDoveNavMesh(float step = 0.4f) {
  constexpr float kLow = -0.6f, kHigh = 2.2f, kMargin = 1;
  glm::vec3 least(1e9f), most(-1e9f);
  for (const auto& building : GetService<construction::INewBuild>().GetAllBuildings()) {
    if (!building.Object) continue;
    least = glm::min(least, building.Object->Position() - kMargin);
    most = glm::max(most, building.Object->Position() + kMargin);
  }
  least.y = kLow;
  most.y = kHigh;
  engine::NavMeshSettings settings{.CellSize = 0.1f, .StepHeight = step};
  settings.Layers = engine::LayerMask(~engine::LayerMask{"Player", "Enemy", "Water", "Item"}.bits);
  return NavMesh::Build({(least + most) / 2.f, (most - least) / 2.f}, settings);
}

/// Whether a tap from `place` on this point of the workshop hits the workshop before any other.
bool IsFirst(const glm::vec3& place, const Object& workshop, const glm::vec3& corner) {
  static const engine::LayerMask kWorkshops{"Station", "HighStructure", "Foundation"};
  const glm::vec3 eyes(place.x, Eyes().y, place.z), way = MiddleOf(workshop) + corner - eyes;
  const auto* const first = stations::UIStationComponent::InSight({eyes, way}, 4.5f, kWorkshops);
  return first && first == workshop.Find<stations::UIStationComponent>();
}

bool IsSeenFrom(const glm::vec3& place, const Object& workshop) {
  return std::ranges::any_of(kCorners,
                             [&](const glm::vec3& corner) { return IsFirst(place, workshop, corner); });
}

/// Whether the workshop is also seen from 25 cm beside the place, where the player may stop.
bool IsPlainFrom(const glm::vec3& place, const Object& workshop) {
  constexpr glm::vec3 kAside[] = {{0.25f, 0, 0}, {-0.25f, 0, 0}, {0, 0, 0.25f}, {0, 0, -0.25f}};
  return std::ranges::all_of(kAside,
                             [&](const glm::vec3& aside) { return IsSeenFrom(place + aside, workshop); });
}

/// The player's position at floor level, also when the player stands on a chest.
glm::vec3 Floor() { return {Here().x, 0.1f, Here().z}; }

constexpr float kStep = 0.35f;  // metres; the player jumps onto higher things
float FeetHeight() { return Here().y - 0.8f; }

/// Finds ways around what stands on the dove, or over low things where no other way leads.
class DovePathFinder {
 public:
  std::vector<glm::vec3> FindPath(const glm::vec3& place) const {
    constexpr float kThere = 0.3f;
    const auto missing = [&](const std::vector<glm::vec3>& route) {
      return route.empty() ? 1e9f : Flat(route.back() - place);
    };
    const bool isUp = FeetHeight() > kStep;
    const auto round = Round->FindPath(Floor(), place);
    if (!isUp && missing(round) < kThere) return round;
    const auto over = _over->FindPath({Here().x, FeetHeight(), Here().z}, place);
    return missing(over) < missing(round) - kThere || (isUp && !over.empty()) ? over : round;
  }

  std::shared_ptr<NavMesh> Round = BuildDoveNavMesh();

 private:
  std::shared_ptr<NavMesh> _over = BuildDoveNavMesh(0.85f);
};

Routine Follow(DovePathFinder finder, glm::vec3 place) {
  constexpr float kPace = 3.5f, kThere = 0.3f;  // metres a second, and metres
  constexpr int kLegs = 25;
  bool isBlocked = false;
  for (int legs = 0, blocked = 0; legs < kLegs && blocked < 4; ++legs) {
    const glm::vec3 before = Floor();
    const auto route = finder.FindPath(place);
    const auto corner =
        std::ranges::find_if(route, [&](const glm::vec3& each) { return Flat(each - before) > kThere; });
    if (corner == route.end()) co_return;
    const bool mustJump = isBlocked || corner->y > FeetHeight() + kStep;  // a bed may stand in the way
    co_await LookAtPlace([to = *corner] { return glm::vec3(to.x, Eyes().y, to.z); });
    co_await Hold(mustJump ? "W+Space" : "W",
                  std::clamp(Flat(*corner - before) / kPace, mustJump ? 0.4f : 0.07f, 1.f));
    isBlocked = Flat(Here() - before) <= 0.1f;
    if (!isBlocked) continue;
    ++blocked;
    co_await Hold(engine::Chance().Int(0, 2) ? "S+A" : "S+D", 0.2);
  }
}

}  // namespace

Routine WalkTo(glm::vec3 place) { return Follow({}, place); }

Routine Stroll() {
  const DovePathFinder finder;
  for (int tries = 0; tries < 10; ++tries)
    if (const auto place = finder.Round->RandomPoint(); place && place->y < 0.5f)
      co_return co_await Follow(finder, *place);
}

Routine GoBefore(Ref<Object> workshop, std::vector<glm::vec3>* tried) {
  constexpr int kSides = 16;
  constexpr float kElsewhere = 1, kDetour = 3;  // metres
  const DovePathFinder finder;
  const auto& deck = finder.Round;
  if (!workshop || deck->IsEmpty()) co_return;
  std::optional<glm::vec3> best;
  float shortest = 1e9f;
  const glm::vec3 middle = MiddleOf(*workshop);
  for (const float away : {1.5f, 2.2f, 3.f, 3.8f})
    for (int side = 0; side < kSides; ++side) {
      const float angle = glm::radians(360.f * side / kSides);
      const glm::vec3 wish(middle.x + away * std::sin(angle), 0.1f, middle.z + away * std::cos(angle));
      const auto place = deck->Nearest(wish, 0.5f);
      const auto isNear = [&](const glm::vec3& other) { return Flat(*place - other) < kElsewhere; };
      if (!place || Flat(*place - wish) > 0.3f || std::ranges::any_of(*tried, isNear) ||
          !IsSeenFrom(*place, *workshop))
        continue;
      const auto route = finder.FindPath(*place);
      if (route.empty() || Flat(route.back() - *place) > 0.3f) continue;
      float length = IsPlainFrom(*place, *workshop) ? 0 : kDetour;
      for (size_t corner = 1; corner < route.size(); ++corner)
        length += glm::distance(route[corner], route[corner - 1]);
      if (length >= shortest) continue;
      shortest = length;
      best = place;
    }
  tried->push_back(best.value_or(middle));
  co_await Follow(finder, tried->back());
}

std::vector<glm::vec3> CornersInSight(const Object& workshop) {
  std::vector<glm::vec3> corners;
  std::ranges::copy_if(kCorners, std::back_inserter(corners),
                       [&](const glm::vec3& corner) { return IsFirst(Eyes(), workshop, corner); });
  return corners.empty() ? std::vector(std::begin(kCorners), std::end(kCorners)) : corners;
}

std::string WhyShut(const Object& workshop) {
  const glm::vec3 way = MiddleOf(workshop) - Eyes();
  const auto hit = engine::physics::Raycast({Eyes(), way}, glm::length(way));
  const bool isHidden = hit && !hit->HitObject().IsBelow(workshop);
  const auto route = DovePathFinder().FindPath(MiddleOf(workshop));
  return engine::Format("it shut, {0} m away{1}; the way ends {2} m before it",
                        engine::NumberText(glm::length(way), 2),
                        isHidden ? " behind " + hit->HitObject().Name() : "",
                        engine::NumberText(route.empty() ? -1 : Flat(route.back() - MiddleOf(workshop)), 2));
}

Object* WallBefore(const Object& workshop) {
  const glm::vec3 way = MiddleOf(workshop) - Eyes();
  const auto hit = engine::physics::Raycast({Eyes(), way}, glm::length(way), {"Wall"});
  for (const auto& building : GetService<construction::INewBuild>().GetAllBuildings())
    if (hit && building.Object && hit->HitObject().IsBelow(*building.Object)) return building.Object.Get();
  return nullptr;
}

Routine GoToEdge(Ref<Object> shark) {
  const DovePathFinder finder;
  if (const auto edge = shark ? finder.Round->Nearest(shark->Position(), 4) : std::nullopt)
    co_await Follow(finder, *edge);
}

namespace {

constexpr float kSpot = 0.25f;              // metres between two spots
constexpr float kNear = 0.8f, kFar = 2.6f;  // metres from which a workshop is used

glm::vec3 PositionOf(const std::pair<int, int>& spot) {
  return {float(spot.first) * kSpot, 0.1f, float(spot.second) * kSpot};
}

}  // namespace

struct Lanes::Print {
  Print(const construction::NewBuildValue& piece, const glm::vec3& size) : IsHigh(size.y > 0.9f) {
    const glm::vec3 half = construction::TurnedSize(size, piece.Angle.y) * 0.5f;
    Low = {piece.Position.x - half.x, piece.Position.z - half.z};
    High = {piece.Position.x + half.x, piece.Position.z + half.z};
  }
  glm::vec2 Low, High;
  bool IsHigh;

  bool IsInTheWay(const glm::vec3& place) const {
    constexpr float kBody = 0.35f;
    return place.x > Low.x - kBody && place.x < High.x + kBody && place.z > Low.y - kBody &&
           place.z < High.y + kBody;
  }
  bool IsBetween(const glm::vec3& from, const glm::vec3& to) const {
    constexpr int kSteps = 40;
    for (int step = 0; IsHigh && step < kSteps; ++step) {
      const glm::vec3 point = glm::mix(from, to, float(step) / kSteps);
      if (point.x > Low.x && point.x < High.x && point.z > Low.y && point.z < High.y) return true;
    }
    return false;
  }
};

Lanes::~Lanes() = default;

Lanes::Lanes() {
  const auto deck = BuildDoveNavMesh();
  const auto isFloor = [&](const Spot& spot) {
    const auto place = deck->Nearest(PositionOf(spot), 0.5f);
    return place && Flat(*place - PositionOf(spot)) < 0.05f;
  };
  for (const auto& building : GetService<construction::INewBuild>().GetAllBuildings()) {
    const glm::ivec3 middle = glm::round(building.Value->Position / kSpot);
    for (int x = -3; x <= 3; ++x)
      for (int z = -3; z <= 3; ++z)
        if (const Spot spot(middle.x + x, middle.z + z); !_floor.contains(spot) && isFloor(spot))
          _floor.insert(spot);
  }
  const auto distance = [](const Spot& spot) { return Flat(PositionOf(spot) - Here()); };
  if (_floor.empty()) return;
  _here = *std::ranges::min_element(_floor, {}, distance);
  _reached = Reach(nullptr);
  for (const auto& building : GetService<construction::INewBuild>().GetAllBuildings())
    if (const auto* const kind = GetService<const construction::NewConstructions>().Get(building.Value->Uid))
      if (const Print print(*building.Value, kind->Size); print.IsHigh) _walls.push_back(print);
  for (const auto& building : GetService<construction::INewBuild>().GetAllBuildings()) {
    if (!building.Object || !building.Object->Find<stations::UIStationComponent>()) continue;
    for (const Spot& spot : _reached) {
      const float away = Flat(PositionOf(spot) - MiddleOf(*building.Object));
      if (away > kNear && away < kFar && (spot.first + spot.second) % 2 == 0 &&
          IsSeenFrom(PositionOf(spot), *building.Object))
        _before[building.Object.Get()].push_back(spot);
    }
  }
}

std::set<Lanes::Spot> Lanes::Reach(const Print* print) const {
  std::set<Spot> reached = {_here};
  std::vector<Spot> open = {_here};
  while (!open.empty()) {
    const auto [x, z] = open.back();
    open.pop_back();
    for (const Spot& next : {Spot(x + 1, z), Spot(x - 1, z), Spot(x, z + 1), Spot(x, z - 1)})
      if (_floor.contains(next) && !(print && print->IsInTheWay(PositionOf(next))) &&
          reached.insert(next).second)
        open.push_back(next);
  }
  return reached;
}

bool Lanes::Stay(const construction::NewBuildValue& piece) const {
  using enum construction::NewConstructionTypes;
  constexpr int kCorners = 4, kEnough = 6;  // spots that may be cut off, and that each workshop needs
  const auto* const kind = GetService<const construction::NewConstructions>().Get(piece.Uid);
  if (_floor.empty() || !kind) return true;
  const Print print(piece, kind->Size);
  const bool isSolid = kind->Type == Ordinary || kind->Type == Wall;
  const std::set<Spot> left = isSolid ? Reach(&print) : _reached;
  if ((kind->Type == Ordinary || kind->Type == InWater) && !IsInReach(print, left)) return false;
  if (!isSolid) return true;
  const auto isLost = [&](const Spot& spot) { return !left.contains(spot); };
  const auto isCutOff = [&](const Spot& spot) { return isLost(spot) && !print.IsInTheWay(PositionOf(spot)); };
  if (std::ranges::count_if(_reached, isCutOff) > kCorners) return false;
  return std::ranges::all_of(_before, [&](const auto& each) {
    const auto& [workshop, spots] = each;
    const auto isOfUse = [&, middle = MiddleOf(*workshop)](const Spot& spot) {
      return !isLost(spot) && !print.IsBetween(PositionOf(spot), middle);
    };
    return std::ranges::count_if(spots, isOfUse) >= std::min<long>(kEnough, std::ssize(spots));
  });
}

glm::vec3 Lanes::Widest(const std::vector<glm::vec3>& tried) const {
  constexpr float kAround = 1.6f, kElsewhere = 2;  // metres
  const auto isNear = [](const glm::vec3& place, float within) {
    return [=](const glm::vec3& other) { return Flat(place - other) < within; };
  };
  glm::vec3 widest = Here();
  long most = 0;
  for (const Spot& spot : _reached) {
    const glm::vec3 place = PositionOf(spot);
    if (std::ranges::any_of(tried, isNear(place, kElsewhere))) continue;
    const long room = std::ranges::count_if(_reached, isNear(place, kAround), PositionOf);
    if (room <= most) continue;
    most = room;
    widest = place;
  }
  return widest;
}

bool Lanes::IsInReach(const Print& print, const std::set<Spot>& reached) const {
  constexpr int kEnough = 8;  // spots
  const glm::vec2 middle = (print.Low + print.High) * 0.5f;
  const glm::vec3 goal(middle.x, 0, middle.y);
  return std::ranges::count_if(reached, [&](const Spot& spot) {
           const glm::vec3 place = PositionOf(spot);
           const float away = Flat(place - goal);
           return away > kNear && away < kFar && std::ranges::none_of(_walls, [&](const Print& wall) {
                    return wall.IsBetween(place, goal);
                  });
         }) >= kEnough;
}

}  // namespace autoplayer
