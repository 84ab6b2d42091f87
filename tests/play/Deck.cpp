/*
 * Walks the player about with held keys, along routes over a walk mesh that is built anew for each
 * walk. WalkTo, Stroll, GoBefore and GoToEdge only differ in how they choose a place; Follow then
 * turns and steps towards it, corner by corner. GoBefore also casts rays from places where he
 * might stand, to find one from which a tap would meet the workshop, and keeps in the caller's
 * list where it has sent him.
 */
#include "tests/play/Deck.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/app/Hands.hpp"
#include "engine/app/Script.hpp"
#include "engine/app/Sight.hpp"
#include "engine/base/Random.hpp"
#include "engine/navigation/WalkMesh.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "tests/play/Forage.hpp"
#include "tests/play/Surroundings.hpp"

namespace evening {

using namespace game;
using namespace engine::script;
using engine::Object, engine::Ref, engine::WalkMesh;

namespace {

/// From the middle of a workshop to where it may show behind others.
constexpr glm::vec3 kCorners[] = {{0, 0, 0},    {0, 0.4, 0}, {0.5, 0, 0},
                                  {-0.5, 0, 0}, {0, 0, 0.5}, {0, 0, -0.5}};

/// All floors as they are now, which a shark may change.
std::shared_ptr<WalkMesh> Deck() {
  constexpr float kLow = -0.3f, kHigh = 2.2f, kMargin = 1;
  glm::vec3 least(1e9f), most(-1e9f);
  for (const auto& building : The<construction::INewBuild>().GetAllBuildings()) {
    if (!building.Object) continue;
    least = glm::min(least, building.Object->Position() - kMargin);
    most = glm::max(most, building.Object->Position() + kMargin);
  }
  // Heights of the buildings don't count: the box always reaches from kLow to kHigh, however high
  // somebody has built.
  least.y = kLow;
  most.y = kHigh;
  engine::WalkMeshSettings settings{.CellSize = 0.1f};
  // Everything but these layers shapes the mesh, so neither he himself nor an enemy or a loose
  // item stands in the way.
  settings.Layers = engine::LayerMask(~engine::LayerMask{"Player", "Enemy", "Water", "Item"}.bits);
  return WalkMesh::Build({(least + most) / 2.f, (most - least) / 2.f}, settings);
}

/// Whoever taps there from this place finds this workshop first.
bool IsFirst(const glm::vec3& place, const Object& workshop, const glm::vec3& corner) {
  static const engine::LayerMask kWorkshops{"Station", "HighStructure", "Foundation"};
  // Only x and z come from the place. The height is that of his eyes now, as if he stood there
  // already.
  const glm::vec3 eyes(place.x, Eyes().y, place.z), way = MiddleOf(workshop) + corner - eyes;
  const auto hit = engine::physics::Cast({eyes, way}, 4.5f, kWorkshops);
  return hit && hit->HitObject().FindAbove<stations::UIStationComponent>() ==
                    workshop.Find<stations::UIStationComponent>();
}

bool IsSeenFrom(const glm::vec3& place, const Object& workshop) {
  return std::ranges::any_of(kCorners,
                             [&](const glm::vec3& corner) { return IsFirst(place, workshop, corner); });
}

/// Even if he stops a little beside it.
bool IsPlainFrom(const glm::vec3& place, const Object& workshop) {
  constexpr glm::vec3 kAside[] = {{0.25f, 0, 0}, {-0.25f, 0, 0}, {0, 0, 0.25f}, {0, 0, -0.25f}};
  return std::ranges::all_of(kAside,
                             [&](const glm::vec3& aside) { return IsSeenFrom(place + aside, workshop); });
}

Routine Follow(std::shared_ptr<WalkMesh> deck, glm::vec3 place) {
  constexpr float kPace = 3.5f, kThere = 0.3f;  // metres
  constexpr int kLegs = 25;
  // Plans anew from where he really is before each leg, so a missed corner does no harm. It ends
  // once no corner of the route is more than kThere away, after 25 legs, or when he was blocked
  // four times in all.
  for (int legs = 0, blocked = 0; legs < kLegs && blocked < 4; ++legs) {
    const glm::vec3 before = Here();
    const auto route = deck->Route(before, place);
    const auto corner =
        std::ranges::find_if(route, [&](const glm::vec3& each) { return Flat(each - before) > kThere; });
    if (corner == route.end()) co_return;
    co_await LookAtPlace([to = *corner] { return glm::vec3(to.x, Eyes().y, to.z); });
    // Seconds to hold the key: 1.75 metres take 0.5, while 7 metres would take 2 and are cut to 1,
    // after which the route is planned again.
    co_await Hold("W", std::clamp(Flat(*corner - before) / kPace, 0.07f, 1.f));
    if (Flat(Here() - before) > 0.1f) continue;
    ++blocked;
    // He hardly moved, so he backs off to a side left to chance, lest the next leg run into the
    // same thing.
    co_await Hold(engine::Chance().Int(0, 2) ? "S+A" : "S+D", 0.2);
  }
}

}  // namespace

Routine WalkTo(glm::vec3 place) { return Follow(Deck(), place); }

Routine Stroll() {
  const auto deck = Deck();
  for (int tries = 0; tries < 10; ++tries)
    if (const auto place = deck->RandomPoint(); place && place->y < 0.5f)
      co_return co_await Follow(deck, *place);
}

// Tries 16 directions on each of four rings round the workshop, and takes the place with the
// shortest way among those that are reachable, not tried before and in sight of it.
Routine GoBefore(Ref<Object> workshop, std::vector<glm::vec3>* tried) {
  constexpr int kSides = 16;
  constexpr float kElsewhere = 1, kDetour = 3;  // metres
  const auto deck = Deck();
  if (!workshop || deck->IsEmpty()) co_return;
  std::optional<glm::vec3> best;
  float shortest = 1e9f;
  const glm::vec3 middle = MiddleOf(*workshop);
  for (const float away : {1.5f, 2.2f, 3.f, 3.8f})
    for (int side = 0; side < kSides; ++side) {
      const float angle = glm::radians(360.f * side / kSides);
      const glm::vec3 wish(middle.x + away * std::sin(angle), 0.1f, middle.z + away * std::cos(angle));
      const auto place = deck->Nearest(wish, 0.5f);
      // Reads place without asking whether there is one, so the test for that has to stay first in
      // the condition below.
      const auto isNear = [&](const glm::vec3& other) { return Flat(*place - other) < kElsewhere; };
      if (!place || Flat(*place - wish) > 0.3f || std::ranges::any_of(*tried, isNear) ||
          !IsSeenFrom(*place, *workshop))
        continue;
      const auto route = deck->Route(Here(), *place);
      if (route.empty() || Flat(route.back() - *place) > 0.3f) continue;
      // A place that is only seen from exactly there counts 3 metres more: at 2 metres it still
      // wins against a plain one at 6, but not against one at 4.
      float length = IsPlainFrom(*place, *workshop) ? 0 : kDetour;
      for (size_t corner = 1; corner < route.size(); ++corner)
        length += Flat(route[corner] - route[corner - 1]);
      if (length >= shortest) continue;
      shortest = length;
      best = place;
    }
  // Without a good place the middle is noted instead, so back() below has something to give and he
  // at least comes near.
  tried->push_back(best.value_or(middle));
  co_await Follow(deck, tried->back());
}

std::vector<glm::vec3> CornersInSight(const Object& workshop) {
  std::vector<glm::vec3> corners;
  std::ranges::copy_if(kCorners, std::back_inserter(corners),
                       [&](const glm::vec3& corner) { return IsFirst(Eyes(), workshop, corner); });
  // When no corner is in sight, all are given, so the caller never gets an empty list.
  return corners.empty() ? std::vector(std::begin(kCorners), std::end(kCorners)) : corners;
}

Routine GoToEdge(Ref<Object> shark) {
  const auto deck = Deck();
  if (const auto edge = shark ? deck->Nearest(shark->Position(), 4) : std::nullopt)
    co_await Follow(deck, *edge);
}

}  // namespace evening
