#include "engine/graphics/Model.hpp"

#include <algorithm>
#include <span>
#include <unordered_map>

#include "engine/base/Random.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/graphics/Shapes.hpp"
#include "engine/graphics/Simplify.hpp"
#include "engine/graphics/StaticBatches.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Model)

namespace {

bool IsSolid(ModelPart::Form form) {
  using Form = ModelPart::Form;
  return form == Form::Box || form == Form::Cylinder || form == Form::Cone || form == Form::Ball ||
         form == Form::Rock || form == Form::Lathe;
}

/// A closed part of a model. A point behind all of its faces is inside. In a part with dents this misses some
/// inner points.
struct Solid {
  glm::vec3 low{INFINITY}, high{-INFINITY};
  std::vector<glm::vec4> planes;

  explicit Solid(std::span<const Mesh::Vertex> vertices) {
    for (size_t at = 0; at < vertices.size(); at += 3) {
      const glm::vec4 plane(vertices[at].normal, -glm::dot(vertices[at].normal, vertices[at].position));
      if (planes.empty() || planes.back() != plane) planes.push_back(plane);
    }
    for (const Mesh::Vertex& vertex : vertices) {
      low = glm::min(low, vertex.position);
      high = glm::max(high, vertex.position);
    }
  }
  bool Holds(const glm::vec3& point) const {
    return glm::all(glm::greaterThan(point, low)) && glm::all(glm::lessThan(point, high)) &&
           std::ranges::all_of(
               planes, [&](const glm::vec4& plane) { return glm::dot(plane, glm::vec4(point, 1)) < 0; });
  }
};

/// Removes the triangles that lie inside a closed part, where nobody sees them.
void DropInner(std::vector<Mesh::Vertex>& vertices, const std::vector<Solid>& solids) {
  constexpr float kGap = 0.0005f;  // metres; nobody sees into narrower gaps
  size_t kept = 0;
  for (size_t at = 0; at < vertices.size(); at += 3) {
    const std::span triangle(&vertices[at], 3);
    const auto isWithin = [&](const Solid& solid) {
      return std::ranges::all_of(triangle, [&](const Mesh::Vertex& vertex) {
        return solid.Holds(vertex.position + vertex.normal * kGap);
      });
    };
    if (std::ranges::any_of(solids, isWithin)) continue;
    std::ranges::copy(triangle, vertices.begin() + static_cast<std::ptrdiff_t>(kept));
    kept += 3;
  }
  vertices.resize(kept);
}

/// The parts with repeated ones, such as planks in a row, listed one by one.
std::vector<ModelPart> Spread(const std::vector<ModelPart>& parts) {
  std::vector<ModelPart> all;
  for (const ModelPart& part : parts) {
    if (part.Count <= 1) {
      all.push_back(part);
      continue;
    }
    Random chance(static_cast<std::uint64_t>(part.Seed));
    for (int i = 0; i < std::min(part.Count, 1000); ++i) {
      const auto number = static_cast<float>(i);
      const glm::quat swing = FromAngles({0, part.Swing * number, 0});
      ModelPart one = part;
      one.Count = 1;
      one.At = swing * (part.At + part.Step * number);
      const glm::vec3 crooked(chance.Float(-1, 1), chance.Float(-1, 1), chance.Float(-1, 1));
      const glm::quat turn = swing * FromAngles(part.Turn + crooked * part.Rough * 2.f);
      one.Size *= 1 + chance.Float(-0.06f, 0.06f) * part.Rough;
      one.Turn = ToAngles(turn);
      all.push_back(one);
    }
  }
  return all;
}

/// The triangles of the parts, in a group for each material. To spare triangles, the surface may be off by
/// `off` metres.
std::vector<Mesh::Group> Shape(const std::vector<ModelPart>& parts, Lod lod, float off = 0) {
  std::vector<Mesh::Group> groups;
  std::vector<Solid> solids;
  for (const ModelPart& part : Spread(parts)) {
    auto group = std::find_if(groups.begin(), groups.end(),
                              [&](const Mesh::Group& known) { return known.material == part.Material; });
    if (group == groups.end())  // the unnamed material is the first one
      group = groups.insert(part.Material.empty() ? groups.begin() : groups.end(), {part.Material, {}});
    const size_t first = group->vertices.size();
    AddShape(part, lod, group->vertices);
    if (off > 0) Simplify(group->vertices, first, off);
    if (part.Material.empty() && IsSolid(part.Kind) && group->vertices.size() > first)
      solids.emplace_back(std::span(group->vertices).subspan(first));
  }
  if (!groups.empty() && groups[0].material.empty()) DropInner(groups[0].vertices, solids);
  return groups;
}

size_t CountVertices(const std::vector<Mesh::Group>& groups) {
  size_t count = 0;
  for (const Mesh::Group& group : groups) count += group.vertices.size();
  return count;
}

}  // namespace

Mesh::Mesh(std::vector<Group> groups, std::vector<ModelPart> parts)
    : _groups(std::move(groups)), _parts(std::move(parts)) {
  glm::vec3 low(INFINITY), high(-INFINITY);
  for (Group& group : _groups) {
    group.vertices.shrink_to_fit();  // frees unused memory, as meshes are kept for long
    for (const Vertex& vertex : group.vertices) {
      low = glm::min(low, vertex.position);
      high = glm::max(high, vertex.position);
    }
  }
  if (low.x <= high.x) _bounds = {(low + high) * 0.5f, (high - low) * 0.5f};
}

MeshRef Mesh::Make(std::vector<Group> groups) { return MeshRef(new Mesh(std::move(groups), {})); }

MeshRef Mesh::MakeForCard(Group group) {
  std::vector<Group> groups;
  groups.push_back(std::move(group));
  auto* const mesh = new Mesh(std::move(groups), {});
  mesh->_isForCard = true;
  return MeshRef(mesh);
}

MeshRef Mesh::Make(const std::vector<ModelPart>& parts) {
  return MeshRef(new Mesh(Shape(parts, Lod::Fine), parts));
}

std::vector<ModelPart> Mesh::Pieces() const { return Spread(_parts); }

/// A mesh of these groups, or this mesh again if they have hardly fewer triangles.
MeshRef Mesh::IfLess(std::vector<Group> groups) const {
  const bool pays = CountVertices(groups) * 10 < CountVertices(_groups) * 9;
  return pays ? Make(std::move(groups)) : MeshRef(MeshRef(), this);  // a pointer that doesn't own this mesh
}

const Mesh& Mesh::AtLod(Lod lod) const {
  if (lod == Lod::Fine || _parts.empty()) return *this;
  if (!_coarse) _coarse = IfLess(Shape(_parts, Lod::Coarse));
  return *_coarse;
}

const Mesh& Mesh::LodFrom(float metres) const {
  constexpr float kNearest = 3, kOff = 1 / 200.f;  // kOff: part of the distance, 3 pixels in a usual window
  if (metres < kNearest || _parts.empty()) return *this;
  const int level = metres < 2 * kNearest ? 0 : metres < 4 * kNearest ? 1 : 2;
  if (!_from[level]) {
    const float off = kOff * kNearest * static_cast<float>(1 << level);
    _from[level] = IfLess(Shape(_parts, level ? Lod::Coarse : Lod::Fine, off));
  }
  return *_from[level];
}

void ReadValue(JsonReader& reader, MeshRef& mesh) {
  static auto& known = *new std::unordered_map<std::string, std::weak_ptr<const Mesh>>;
  static size_t most = 1000;
  std::vector<ModelPart> parts;
  reader.Value(parts);
  if (known.size() > most) {  // forgets meshes that nothing uses any more
    std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
    most = 1000 + 2 * known.size();
  }
  std::weak_ptr<const Mesh>& shared = known[ToText(parts)];
  mesh = shared.lock();
  if (!mesh) shared = mesh = Mesh::Make(parts);
}

const std::vector<MaterialRef>& Model::GetMaterials() const {
  if (Parts)
    for (size_t i = Materials.size(); i < Parts->Groups().size(); ++i)
      Materials.push_back(FindMaterial(Parts->Groups()[i].material));
  return Materials;
}

namespace {

float WayTo(const Mesh::Vertex* triangle, const physics::Ray& ray) {
  const glm::vec3 one = triangle[1].position - triangle[0].position;
  const glm::vec3 other = triangle[2].position - triangle[0].position;
  const glm::vec3 across = glm::cross(ray.direction, other), way = ray.from - triangle[0].position;
  const float size = glm::dot(one, across);
  if (size == 0) return INFINITY;
  const glm::vec3 up = glm::cross(way, one);
  const float u = glm::dot(way, across) / size, v = glm::dot(ray.direction, up) / size;
  const float ahead = glm::dot(other, up) / size;
  return u >= 0 && v >= 0 && u + v <= 1 && ahead > 0 ? ahead : INFINITY;
}

}  // namespace

float Model::IntersectRay(const physics::Ray& ray) const {
  float nearest = INFINITY;
  if (!Parts) return nearest;
  const glm::mat4 inside = glm::inverse(Owner().Matrix());
  const physics::Ray own{inside * glm::vec4(ray.from, 1), inside * glm::vec4(ray.direction, 0)};
  for (const Mesh::Group& group : Parts->Groups())
    for (size_t vertex = 0; vertex + 2 < group.vertices.size(); vertex += 3)
      nearest = std::min(nearest, WayTo(&group.vertices[vertex], own));
  return nearest;
}

Box Model::Bounds() const {
  if (!Parts) return {Owner().Position(), glm::vec3(0)};
  const glm::mat4& place = Owner().Matrix();
  const Box& own = Parts->Bounds();
  const glm::vec3 half = glm::abs(glm::vec3(place[0])) * own.half.x +
                         glm::abs(glm::vec3(place[1])) * own.half.y +
                         glm::abs(glm::vec3(place[2])) * own.half.z;
  return {glm::vec3(place * glm::vec4(own.center, 1)), half};
}

Box BoundsOf(const Object& thing) {
  glm::vec3 least(INFINITY), most(-INFINITY);
  for (const Model* const model : thing.FindAllBelow<Model>()) {
    least = glm::min(least, model->Bounds().Min());
    most = glm::max(most, model->Bounds().Max());
  }
  return {(least + most) / 2.f, (most - least) / 2.f};
}

float IntersectRay(const Object& thing, const physics::Ray& ray) {
  float nearest = INFINITY;
  for (const Model* const model : thing.FindAllBelow<Model>())
    nearest = std::min(nearest, model->IntersectRay(ray));
  return nearest;
}

void Model::SetMesh(MeshRef mesh) {
  Parts = std::move(mesh);
  Changed();
}

void Model::SetMaterials(std::vector<MaterialRef> materials) {
  Materials = std::move(materials);
  Changed();
}

void Model::SetOverride(std::optional<Color> color) {
  if (color == _override) return;
  _override = color;
  Changed();
}

void Model::Changed() {
  _calm = 0;
  if (_batch) _batch->Dissolve();
}

void Model::OnEnabled() { TheRenderScene().models.push_back(this); }
void Model::OnDisabled() {
  Changed();
  std::erase(TheRenderScene().models, this);
}

}  // namespace engine
