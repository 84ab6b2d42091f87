#include "engine/navigation/NavMesh.hpp"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <array>
#include <glm/glm.hpp>
#include <numeric>

#include "engine/base/Lasting.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

constexpr int kSides = 6;                // of a polygon, at most
constexpr std::uint16_t kNone = 0xffff;  // stands for a missing corner or neighbour
constexpr int kLongest = 1024;           // polygons and points on a route

/// The data from which the library makes its mesh. They are kept, as each new link needs a new mesh, and
/// stored by `Save`.
struct Ground {
  glm::vec3 Min{0}, Max{0};
  float CellSize = 0, CellHeight = 0;
  float AgentRadius = 0, AgentHeight = 0, StepHeight = 0;
  LayerMask Layers;
  std::vector<std::uint16_t> Corners, Polygons;  // x, y, z in cells; each one's corners, then neighbours
  std::vector<std::uint32_t> Pieces;             // for each polygon, its ranges in the next two lists
  std::vector<float> PieceCorners;
  std::vector<std::uint8_t> PieceTriangles;
  std::vector<glm::vec3> Links;  // two ends each

  FIELDS(Ground, Min, Max, CellSize, CellHeight, AgentRadius, AgentHeight, StepHeight, Layers, Corners,
         Polygons, Pieces, PieceCorners, PieceTriangles, Links)

  size_t PolygonCount() const { return Polygons.size() / (kSides * 2); }
  bool IsSound() const;
};

/// Whether no index leads outside of its list, as the library trusts every number that it gets.
bool Ground::IsSound() const {
  const size_t corners = Corners.size() / 3, polygons = PolygonCount();
  const size_t pieceCorners = PieceCorners.size() / 3, pieceTriangles = PieceTriangles.size() / 4;
  if (CellSize <= 0 || CellHeight <= 0 || corners >= kNone || polygons >= kNone) return false;
  if (Polygons.size() != polygons * kSides * 2 || Pieces.size() != polygons * 4 || Links.size() % 2)
    return false;
  for (size_t polygon = 0; polygon < polygons; ++polygon) {
    const std::uint16_t* const own = &Polygons[polygon * kSides * 2];
    std::uint32_t sides = 0;
    for (; sides < kSides && own[sides] != kNone; ++sides) {
      const std::uint16_t neighbour = own[kSides + sides];
      if (own[sides] >= corners || (neighbour >= polygons && neighbour != kNone)) return false;
    }
    // In 32 bits the sums below could overflow.
    const auto [firstCorner, cornerCount, firstTriangle, triangleCount] = std::to_array<size_t>(
        {Pieces[polygon * 4], Pieces[polygon * 4 + 1], Pieces[polygon * 4 + 2], Pieces[polygon * 4 + 3]});
    if (sides < 3 || cornerCount < sides || cornerCount > 255 || triangleCount > 255) return false;
    if (firstCorner + cornerCount > pieceCorners || firstTriangle + triangleCount > pieceTriangles)
      return false;
    for (size_t corner = 0; corner < triangleCount * 4; ++corner)
      if (corner % 4 != 3 && PieceTriangles[firstTriangle * 4 + corner] >= cornerCount) return false;
  }
  return true;
}

struct Free {
  void operator()(rcHeightfield* field) const { rcFreeHeightField(field); }
  void operator()(rcCompactHeightfield* field) const { rcFreeCompactHeightfield(field); }
  void operator()(rcContourSet* contours) const { rcFreeContourSet(contours); }
  void operator()(rcPolyMesh* mesh) const { rcFreePolyMesh(mesh); }
  void operator()(rcPolyMeshDetail* mesh) const { rcFreePolyMeshDetail(mesh); }
  void operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }
  void operator()(dtNavMeshQuery* query) const { dtFreeNavMeshQuery(query); }
};
template <class T>
using Kept = std::unique_ptr<T, Free>;

/// Cuts the world into upright columns of cells and finds where there is room to stand.
class Builder {
 public:
  Builder(const Box& box, const NavMeshSettings& settings) : _settings(settings) {
    _ground.CellSize = settings.CellSize;
    _ground.CellHeight = settings.CellSize / 2;
    _ground.AgentRadius = settings.AgentRadius;
    _ground.AgentHeight = settings.AgentHeight;
    _ground.StepHeight = settings.StepHeight;
    _ground.Layers = settings.Layers;
    _ground.Min = box.Min();
    _ground.Max = box.Max();
  }

  Ground Build(const std::vector<physics::Surface>& surfaces) {
    FitTo(surfaces);
    const float cell = _ground.CellSize, height = _ground.CellHeight;
    const int room = static_cast<int>(std::ceil(_settings.AgentHeight / height));
    _climb = static_cast<int>(_settings.StepHeight / height);
    const Kept<rcHeightfield> field(NewField(_ground.Min, _ground.Max));
    for (const physics::Surface& surface : surfaces) Add(*field, surface);
    rcFilterLowHangingWalkableObstacles(&_context, _climb, *field);
    rcFilterLedgeSpans(&_context, room, _climb, *field);
    rcFilterWalkableLowHeightSpans(&_context, room, *field);

    const Kept<rcCompactHeightfield> open(rcAllocCompactHeightfield());
    const Kept<rcContourSet> contours(rcAllocContourSet());
    const Kept<rcPolyMesh> mesh(rcAllocPolyMesh());
    const Kept<rcPolyMeshDetail> detail(rcAllocPolyMeshDetail());
    const int smallest = static_cast<int>(1 / (cell * cell));  // cells in 1 m²; smaller areas are left out
    const bool built =
        rcBuildCompactHeightfield(&_context, room, _climb, *field, *open) &&
        rcErodeWalkableArea(&_context, static_cast<int>(std::ceil(_settings.AgentRadius / cell)), *open) &&
        rcBuildDistanceField(&_context, *open) && rcBuildRegions(&_context, *open, 0, smallest, 400) &&
        rcBuildContours(&_context, *open, 1.3f, static_cast<int>(12 / cell), *contours) &&
        rcBuildPolyMesh(&_context, *contours, kSides, *mesh) &&
        rcBuildPolyMeshDetail(&_context, *mesh, *open, cell * 6, height, *detail);
    if (built) Keep(*mesh, *detail);
    return std::move(_ground);
  }

 private:
  rcHeightfield* NewField(const glm::vec3& low, const glm::vec3& high) {
    rcHeightfield* const field = rcAllocHeightfield();
    int width, depth;
    rcCalcGridSize(&low.x, &high.x, _ground.CellSize, &width, &depth);
    rcCreateHeightfield(&_context, *field, width, depth, &low.x, &high.x, _ground.CellSize,
                        _ground.CellHeight);
    return field;
  }

  /// Shrinks the ground to where something is, so that no cells are wasted.
  void FitTo(const std::vector<physics::Surface>& surfaces) {
    glm::vec3 low = _ground.Max, high = _ground.Min;
    for (const physics::Surface& surface : surfaces)
      for (const glm::vec3& corner : surface.corners) {
        low = glm::min(low, corner);
        high = glm::max(high, corner);
      }
    _ground.Min = glm::max(_ground.Min, low - _ground.CellSize);
    _ground.Max = glm::min(_ground.Max, high + _ground.CellSize + glm::vec3(0, _settings.AgentHeight, 0));
  }

  void Add(rcHeightfield& field, const physics::Surface& surface) {
    const float* corners = &surface.corners.front().x;
    const int count = static_cast<int>(surface.corners.size());
    std::vector<int> triangles(count);
    std::iota(triangles.begin(), triangles.end(), 0);
    std::vector<unsigned char> areas(count / 3);
    rcMarkWalkableTriangles(&_context, _settings.Slope, corners, count, triangles.data(), count / 3,
                            areas.data());
    if (!surface.convex) {
      rcRasterizeTriangles(&_context, corners, areas.data(), count / 3, field, _climb);
      return;
    }
    // Fills convex things. With its skin alone, a large box would seem to have a room inside.
    glm::vec3 low = surface.corners.front(), high = low;
    for (const glm::vec3& corner : surface.corners) {
      low = glm::min(low, corner);
      high = glm::max(high, corner);
    }
    const glm::ivec3 first(glm::max((low - _ground.Min) / _ground.CellSize, 0.f));
    const glm::ivec3 size = glm::min(glm::ivec3((high - _ground.Min) / _ground.CellSize) + 1,
                                     glm::ivec3(field.width, 0, field.height)) -
                            first;
    if (size.x <= 0 || size.z <= 0) return;
    glm::vec3 from = _ground.Min + glm::vec3(first) * _ground.CellSize;
    glm::vec3 to = from + glm::vec3(size) * _ground.CellSize;
    from.y = _ground.Min.y;
    to.y = _ground.Max.y;
    const Kept<rcHeightfield> skin(NewField(from, to));
    rcRasterizeTriangles(&_context, corners, areas.data(), count / 3, *skin, _climb);
    for (int column = 0; column < skin->width * skin->height; ++column) {
      const rcSpan* const bottom = skin->spans[column];
      if (!bottom) continue;
      const rcSpan* top = bottom;
      while (top->next) top = top->next;
      rcAddSpan(&_context, field, first.x + column % skin->width, first.z + column / skin->width,
                bottom->smin, top->smax, top->area, _climb);
    }
  }

  void Keep(const rcPolyMesh& mesh, const rcPolyMeshDetail& detail) {
    _ground.Corners.assign(mesh.verts, mesh.verts + mesh.nverts * 3);
    _ground.Polygons.assign(mesh.polys, mesh.polys + mesh.npolys * kSides * 2);
    _ground.Pieces.assign(detail.meshes, detail.meshes + detail.nmeshes * 4);
    _ground.PieceCorners.assign(detail.verts, detail.verts + detail.nverts * 3);
    _ground.PieceTriangles.assign(detail.tris, detail.tris + detail.ntris * 4);
  }

  const NavMeshSettings& _settings;
  rcContext _context{false};
  Ground _ground;
  int _climb = 0;
};

const dtQueryFilter kAnywhere;

/// Leaves out points that lie on the line between their neighbours.
void Straighten(std::vector<glm::vec3>& route) {
  constexpr glm::vec3 kSlack(0.002f, 0.02f, 0.002f);  // metres; a corner that is 1 cm aside is still needed
  size_t kept = 0;
  for (size_t index = 1; index < route.size(); ++index) {
    if (kept > 0) {
      const glm::vec3 way = route[index] - route[kept - 1], part = route[kept] - route[kept - 1];
      const float along = glm::clamp(glm::dot(way, part) / std::max(glm::dot(way, way), 1e-9f), 0.f, 1.f);
      if (glm::length((part - way * along) / kSlack) < 1) --kept;
    }
    if (glm::distance(route[kept], route[index]) > 1e-4f) ++kept;
    route[kept] = route[index];
  }
  if (!route.empty()) route.resize(kept + 1);
}

}  // namespace

struct NavMesh::Data {
  struct Spot {
    dtPolyRef polygon;
    glm::vec3 point;
  };

  Ground ground;
  Kept<dtNavMesh> mesh;  // null where nobody can walk
  Kept<dtNavMeshQuery> query;

  void Make();
  void TakeRealHeights();
  std::optional<Spot> Find(const glm::vec3& point, float reach) const;
  void FollowGround(std::vector<glm::vec3>& route, dtPolyRef polygon, const glm::vec3& to) const;
};

void NavMesh::Data::Make() {
  mesh.reset();
  query.reset();
  const int count = static_cast<int>(ground.PolygonCount());
  if (!count) return;
  const std::vector<unsigned short> open(count + ground.Links.size(), 1);
  const std::vector<unsigned char> areas(open.size(), 0), bothWays(ground.Links.size(), DT_OFFMESH_CON_BIDIR);
  const std::vector<float> reaches(ground.Links.size(), std::max(ground.AgentRadius, ground.CellSize * 2));

  dtNavMeshCreateParams from{};
  from.verts = ground.Corners.data();
  from.vertCount = static_cast<int>(ground.Corners.size() / 3);
  from.polys = ground.Polygons.data();
  from.polyFlags = open.data();
  from.polyAreas = areas.data();
  from.polyCount = count;
  from.nvp = kSides;
  from.detailMeshes = ground.Pieces.data();
  from.detailVerts = ground.PieceCorners.data();
  from.detailVertsCount = static_cast<int>(ground.PieceCorners.size() / 3);
  from.detailTris = ground.PieceTriangles.data();
  from.detailTriCount = static_cast<int>(ground.PieceTriangles.size() / 4);
  if (!ground.Links.empty()) from.offMeshConVerts = &ground.Links.front().x;
  from.offMeshConRad = reaches.data();
  from.offMeshConFlags = open.data();
  from.offMeshConAreas = areas.data();
  from.offMeshConDir = bothWays.data();
  from.offMeshConCount = static_cast<int>(ground.Links.size() / 2);
  std::copy_n(&ground.Min.x, 3, from.bmin);
  std::copy_n(&ground.Max.x, 3, from.bmax);
  from.walkableHeight = ground.AgentHeight;
  from.walkableRadius = ground.AgentRadius;
  from.walkableClimb = ground.StepHeight;
  from.cs = ground.CellSize;
  from.ch = ground.CellHeight;
  from.buildBvTree = true;

  unsigned char* bytes = nullptr;
  int size = 0;
  if (!dtCreateNavMeshData(&from, &bytes, &size)) return LogError("no walk mesh can be made of this ground");
  mesh.reset(dtAllocNavMesh());
  mesh->init(bytes, size, DT_TILE_FREE_DATA);
  TakeRealHeights();
  query.reset(dtAllocNavMeshQuery());
  query->init(mesh.get(), 8192);
}

/// Moves the mesh onto the real ground. Its heights are whole cells, so agents would float.
void NavMesh::Data::TakeRealHeights() {
  const dtMeshTile& tile = *std::as_const(*mesh).getTile(0);
  const float slack = ground.CellHeight * 3;
  const auto lower = [&](float* corner) {
    const physics::Ray down{{corner[0], corner[1] + slack, corner[2]}, {0, -1, 0}};
    if (const auto hit = physics::Raycast(down, slack * 2, ground.Layers, physics::Triggers::Ignore))
      corner[1] = hit->point.y;
  };
  for (int corner = 0; corner < tile.header->vertCount; ++corner) lower(tile.verts + corner * 3);
  for (int corner = 0; corner < tile.header->detailVertCount; ++corner) lower(tile.detailVerts + corner * 3);
}

std::optional<NavMesh::Data::Spot> NavMesh::Data::Find(const glm::vec3& point, float reach) const {
  if (!query) return std::nullopt;
  Spot spot{};
  const glm::vec3 around(reach);
  query->findNearestPoly(&point.x, &around.x, &kAnywhere, &spot.polygon, &spot.point.x);
  // Near a corner of the search box the library also finds polygons outside of the box.
  const bool isNear = glm::all(glm::lessThanEqual(glm::abs(spot.point - point), around));
  return spot.polygon && isNear ? std::optional(spot) : std::nullopt;
}

void NavMesh::Data::FollowGround(std::vector<glm::vec3>& route, dtPolyRef polygon,
                                 const glm::vec3& to) const {
  const glm::vec3 from = route.back();
  const int steps = static_cast<int>(glm::distance(from, to) / 0.5f);
  for (int step = 1; step <= steps; ++step) {
    glm::vec3 point = glm::mix(from, to, step / (steps + 1.f));
    if (dtStatusSucceed(query->getPolyHeight(polygon, &point.x, &point.y))) route.push_back(point);
  }
}

NavMesh::NavMesh() : _data(std::make_unique<Data>()) {}
NavMesh::~NavMesh() = default;

std::shared_ptr<NavMesh> NavMesh::Build(const Box& box, const NavMeshSettings& settings) {
  return BuildAsync(box, settings).get();
}

std::future<std::shared_ptr<NavMesh>> NavMesh::BuildAsync(const Box& box, const NavMeshSettings& settings) {
  std::shared_ptr<NavMesh> made(new NavMesh);
  const auto build = [=, surfaces = physics::Surfaces(box, settings.Layers)] {
    made->_data->ground = Builder(box, settings).Build(surfaces);
  };
  auto built = std::async(std::launch::async, build).share();
  return std::async(std::launch::deferred, [=] {  // runs in `get`, as it looks at the scene
    built.get();
    made->_data->Make();
    return made;
  });
}

std::shared_ptr<NavMesh> NavMesh::Load(const std::string& file) {
  const auto text = files::Read(file);
  auto ground = text ? FromText<Ground>(*text) : std::nullopt;
  if (!ground) return nullptr;
  if (!ground->IsSound()) {
    LogWarning(file + " is no navmesh");
    return nullptr;
  }
  std::shared_ptr<NavMesh> made(new NavMesh);
  made->_data->ground = std::move(*ground);
  made->_data->Make();
  return made;
}

void NavMesh::Save(const std::string& file) const { files::Write(file, ToText(_data->ground)); }

bool NavMesh::IsEmpty() const { return !_data->mesh; }

bool NavMesh::Covers(const glm::vec3& point) const {
  return glm::clamp(point, _data->ground.Min, _data->ground.Max) == point;
}

std::optional<glm::vec3> NavMesh::Nearest(const glm::vec3& point, float reach) const {
  const auto spot = _data->Find(point, reach);
  if (!spot || glm::distance(spot->point, point) > reach) return std::nullopt;
  return spot->point;
}

std::vector<glm::vec3> NavMesh::FindPath(const glm::vec3& from, const glm::vec3& to) const {
  const auto start = _data->Find(from, 2);
  auto end = _data->Find(to, 2);
  if (start && !end) end = _data->Find(to, glm::distance(from, to) + 2);
  if (!start || !end) return {};

  const dtNavMeshQuery& query = *_data->query;
  std::vector<dtPolyRef> polygons(kLongest);
  int count = 0;
  query.findPath(start->polygon, end->polygon, &start->point.x, &end->point.x, &kAnywhere, polygons.data(),
                 &count, kLongest);
  if (!count) return {};
  glm::vec3 goal = end->point;
  if (polygons[count - 1] != end->polygon)
    query.closestPointOnPoly(polygons[count - 1], &end->point.x, &goal.x, nullptr);

  constexpr float kNudge = 0.005f;  // metres; a route from the very start of a link would leave out the link
  glm::vec3 begin = start->point;
  for (const glm::vec3& link : _data->ground.Links)
    if (glm::length(glm::vec2(link.x - begin.x, link.z - begin.z)) < kNudge / 2) begin.x += kNudge;

  std::vector<glm::vec3> corners(kLongest);
  std::vector<unsigned char> flags(kLongest);
  std::vector<dtPolyRef> behind(kLongest);  // the polygon that each corner leads into
  int cornerCount = 0;
  query.findStraightPath(&begin.x, &goal.x, polygons.data(), count, &corners[0].x, flags.data(),
                         behind.data(), &cornerCount, kLongest, DT_STRAIGHTPATH_ALL_CROSSINGS);
  std::vector<glm::vec3> route, walk;  // walk: the part since the last link
  const auto endWalk = [&] {
    Straighten(walk);
    route.insert(route.end(), walk.begin(), walk.end());
    walk.clear();
  };
  for (int index = 0; index < cornerCount; ++index) {
    const bool linked = index > 0 && flags[index - 1] & DT_STRAIGHTPATH_OFFMESH_CONNECTION;
    if (linked)
      endWalk();
    else if (index > 0)
      _data->FollowGround(walk, behind[index - 1], corners[index]);
    // The library takes heights from the straight edges of its polygons, up to metres off a hillside.
    glm::vec3 corner = corners[index];
    if (behind[index]) query.closestPointOnPoly(behind[index], &corners[index].x, &corner.x, nullptr);
    walk.push_back(corner);
  }
  endWalk();
  return route;
}

bool NavMesh::IsLink(const glm::vec3& from, const glm::vec3& to) const {
  const std::vector<glm::vec3>& links = _data->ground.Links;
  const auto joins = [&](const glm::vec3& start, const glm::vec3& end) {
    const float slack = _data->ground.CellSize * 2;
    return glm::distance(start, from) < slack && glm::distance(end, to) < slack;
  };
  for (size_t link = 0; link < links.size(); link += 2)
    if (joins(links[link], links[link + 1]) || joins(links[link + 1], links[link])) return true;
  return false;
}

std::optional<glm::vec3> NavMesh::RandomPoint() const {
  if (IsEmpty()) return std::nullopt;
  dtPolyRef polygon = 0;
  glm::vec3 point;
  const auto chance = [] { return Chance().Float(0, 1); };
  _data->query->findRandomPoint(&kAnywhere, chance, &polygon, &point.x);
  return polygon ? std::optional(point) : std::nullopt;
}

bool NavMesh::IsStraight(const glm::vec3& from, const glm::vec3& to) const {
  const auto start = _data->Find(from, 1);
  if (!start) return false;
  float part = 0;  // part of the line that is free
  glm::vec3 normal;
  std::vector<dtPolyRef> passed(kLongest);
  int count = 0;
  _data->query->raycast(start->polygon, &start->point.x, &to.x, &kAnywhere, &part, &normal.x, passed.data(),
                        &count, kLongest);
  return part > 1;
}

std::optional<glm::vec3> NavMesh::Step(const glm::vec3& from, const glm::vec3& way, float room) const {
  const auto start = _data->Find(from, 1);
  if (!start) return std::nullopt;
  const dtNavMeshQuery& query = *_data->query;
  dtPolyRef polygon = start->polygon;
  glm::vec3 at = start->point;
  const auto move = [&](const glm::vec3& to) {
    dtPolyRef passed[16];
    int count = 0;
    query.moveAlongSurface(polygon, &at.x, &to.x, &kAnywhere, &at.x, passed, &count, std::size(passed));
    if (count > 0) polygon = passed[count - 1];
  };
  move(at + way);
  if (room > 0) {
    float distance = room;
    glm::vec3 edge, away;
    query.findDistanceToWall(polygon, &at.x, room, &kAnywhere, &distance, &edge.x, &away.x);
    // Moves away from the edge by less than the step itself. So a wide agent doesn't leap, and still squeezes
    // through a gap.
    const float most = std::max(glm::length(way) * 0.6f, 0.005f);
    if (distance < room) move(at + away * std::min(room - distance, most));
  }
  query.getPolyHeight(polygon, &at.x, &at.y);
  return at;
}

void NavMesh::AddLink(const glm::vec3& from, const glm::vec3& to) {
  const auto start = Nearest(from), end = Nearest(to);
  if (!start || !end) return LogWarning("a link between places where nobody can walk is left out");
  _data->ground.Links.insert(_data->ground.Links.end(), {*start, *end});
  _data->Make();
}

static Lasting<std::shared_ptr<NavMesh>> current;

const std::shared_ptr<NavMesh>& NavMesh::Current() { return *current; }
void NavMesh::SetCurrent(std::shared_ptr<NavMesh> mesh) { current = std::move(mesh); }

}  // namespace engine
