#include "game/construction/DestroyChecks.hpp"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/vector_relational.hpp>

#include "engine/base/Text.hpp"
#include "engine/physics/Physics.hpp"
#include "game/construction/ConstructionParts.hpp"
#include "game/construction/TurnedSize.hpp"

namespace game::construction {
namespace {

using enum NewConstructionTypes;

/// The first part whose name tells that it is the top, on which a floor above rests.
const engine::Object* FindHead(const engine::Object& part) {
  if (engine::Contains(engine::Lower(part.Name()), "head")) return &part;
  for (const engine::Object* const child : part.Children())
    if (const engine::Object* const head = FindHead(*child)) return head;
  return nullptr;
}

/// The room that a piece takes at any angle, with a little air around it.
engine::Box RoomOf(const NewBuildValue& value, const NewConstructionsValue& row) {
  const float air = 0.15f, across = std::max(row.Size.x, row.Size.z);
  const glm::vec3 half(across / 2 + air, row.Size.y / 2 + air, across / 2 + air);
  return {value.Position + glm::vec3(0, row.Size.y / 2, 0), half};
}

bool DoTouch(const engine::Box& one, const engine::Box& other) {
  return glm::all(glm::lessThan(glm::abs(one.center - other.center), one.half + other.half));
}

}  // namespace

SupportGraph::SupportGraph(const NewBuildRecords& pieces, const NewConstructions& constructions,
                           const NewBuildSettings& settings) {
  for (const NewBuildRecord& value : pieces) {
    const NewConstructionsValue* const row = constructions.Get(value->Uid);
    if (!row) continue;
    const bool floats = settings.IsGroundFloor(value->Position) &&
                        (row->Type == Floor || row->Type == FloorHalf || row->Type == InWater);
    _places[value.get()] = _pieces.size();
    _pieces.push_back({RoomOf(*value, *row), floats});
  }
  for (Piece& piece : _pieces)
    if (piece.Floats && piece.Turn == 0) Reach(piece);
}

/// Finds the articulation points (Tarjan): pieces without which others hang in the air. `Turn` is a piece's
/// number in the depth-first search, and `Earliest` its low link. 0 is the water.
void SupportGraph::Reach(Piece& piece) {
  piece.Turn = ++_turns;
  piece.Earliest = piece.Floats ? 0 : piece.Turn;
  for (Piece& other : _pieces) {
    if (&other == &piece || !DoTouch(piece.Room, other.Room)) continue;
    int again = other.Turn;
    if (again == 0) {
      other.Before = &piece;
      Reach(other);
      again = other.Earliest;
      if (again >= piece.Turn) piece.IsNeeded = true;  // nothing else holds `other`
    }
    piece.Earliest = std::min(piece.Earliest, again);
  }
}

bool SupportGraph::IsHanging(const NewBuildValue& piece) const {
  const auto place = _places.find(&piece);
  return place != _places.end() && _pieces[place->second].Turn == 0;
}

bool SupportGraph::IsNeeded(const NewBuildValue& piece) const {
  const auto place = _places.find(&piece);
  return place != _places.end() && _pieces[place->second].IsNeeded;
}

bool SupportGraph::IsHeldBy(const NewBuildValue& piece, const NewBuildValue& other) const {
  const auto place = _places.find(&piece), otherPlace = _places.find(&other);
  if (place == _places.end() || otherPlace == _places.end()) return false;
  const Piece* each = &_pieces[place->second];
  const Piece* const holder = &_pieces[otherPlace->second];
  while (each && each->Before != holder) each = each->Before;
  return each && each->Earliest >= holder->Turn;
}

bool CheckInWaterForDestroy::IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
                                   const engine::Object*, const SupportGraph&) const {
  return !_data.IsDataCollide(WithoutEdge(construction.Size), value.Position, _settings.OrdinaryGroup);
}

bool CheckFloorForDestroy::IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
                                 const engine::Object* building, const SupportGraph& supports) const {
  if (!CheckInWaterForDestroy::IsCan(value, construction, building, supports)) return false;
  NewBuildRecords walls;
  if (!_data.IsDataCollide(construction.Size, value.Position, walls, _settings.WallGroup)) return true;
  return std::any_of(walls.begin(), walls.end(), [&](const NewBuildRecord& wall) {
    NewBuildRecords floors;
    if (supports.IsHeldBy(value, *wall)) return true;
    return _data.IsDataCollide(_data.GetSize(wall->Uid), wall->Position, floors, {Floor, InWater}) &&
           floors.size() > 1;
  });
}

bool CheckWallForDestroy::IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
                                const engine::Object* building, const SupportGraph& supports) const {
  return !building || (CheckDecor(building) && CheckHead(value, building, construction, supports));
}

bool CheckWallForDestroy::CheckDecor(const engine::Object* building) const {
  const auto markers = building->FindAllBelow<WallMarker>();
  return std::none_of(markers.begin(), markers.end(), [this](const WallMarker* marker) {
    return marker->Point && _data.IsDataCollide(glm::vec3(0.2f), marker->Point->Position(), {WallDecor});
  });
}

bool CheckWallForDestroy::CheckHead(const NewBuildValue& value, const engine::Object* building,
                                    const NewConstructionsValue& construction,
                                    const SupportGraph& supports) const {
  const engine::Object* const head = FindHead(*building);
  const auto* const collider = head ? head->Find<engine::BoxCollider>() : nullptr;
  if (!collider) return true;

  const engine::Box box{value.Position + collider->GetCenter(),
                        collider->GetSize() * 0.5f - glm::vec3(0.1f, 0, 0.1f)};
  const engine::LayerMask floors{_settings.LayerForFloor};
  const auto rests = [&](const engine::Collider* floor) {
    const bool isPiece = _data.IsBuilding(floor->Owner());
    return !isPiece || !supports.IsHeldBy(value, *_data.Get(floor->Owner().Id()));
  };
  if (std::ranges::none_of(engine::physics::OverlapBox(box, floors), rests)) return true;
  if (construction.Type == Wall) return false;
  const auto above = engine::physics::SweepBoxAll(box, {0, 1, 0}, _settings.Height * 0.25f, floors);
  return std::none_of(above.begin(), above.end(),
                      [this](const engine::physics::Hit& hit) { return IsOnlySupport(hit.HitObject()); });
}

/// Whether a single wall or pillar is left below the floor.
bool CheckWallForDestroy::IsOnlySupport(const engine::Object& floor) const {
  const engine::Box box{floor.Position() - glm::vec3(0, 0.3f, 0),  // leaves out what stands on the floor
                        {_settings.Grid * 0.5f, 0.25f, _settings.Grid * 0.5f}};
  const auto supports = engine::physics::SweepBoxAll(box, {0, -1, 0}, _settings.Height * 0.25f,
                                                     engine::LayerMask{_settings.LayerForWall});
  return std::count_if(supports.begin(), supports.end(),
                       [](const engine::physics::Hit& hit) { return hit.HitObject().Name() != "Head"; }) == 1;
}

}  // namespace game::construction
