#include "engine/graphics/StaticBatches.hpp"

#include <algorithm>
#include <array>
#include <glm/gtc/matrix_inverse.hpp>
#include <ranges>
#include <span>

#include "engine/graphics/MeshBuffer.hpp"
#include "engine/graphics/RenderScene.hpp"
#include "engine/scene/Object.hpp"

namespace engine {
namespace {

constexpr glm::vec3 kBatch(3, 2, 3);  // metres; models in a cell of this size form a batch
constexpr glm::vec3 kPatch(12);
constexpr size_t kLarge = 300;  // vertices; larger models are also tested one by one for being hidden
constexpr int kCalm = 20;       // frames that a model has to stand still
constexpr size_t kBatchedAtOnce = 6'000;  // vertices after which a frame joins no more models
constexpr int kHurriedCalm = 4;
constexpr size_t kHurriedAtOnce = 40'000;

using Cell = std::array<int, 3>;

Cell CellOf(const glm::vec3& place, const glm::vec3& size) {
  const glm::ivec3 cell = glm::floor(place / size + 0.5f);
  return {cell.x, cell.y, cell.z};
}

bool CanJoin(const Model& model) {
  if (!model.GetMesh() || model.Override() || !model.CastsShadow()) return false;
  if (glm::determinant(glm::mat3(model.Owner().Matrix())) == 0) return false;  // scaled to nothing
  const auto& materials = model.GetMaterials();
  return materials.size() == model.GetMesh()->Groups().size() &&
         std::ranges::all_of(materials, [](const auto& each) { return each != nullptr; }) &&
         std::ranges::any_of(materials, [](const auto& each) { return each->IsPlain(); });
}

std::optional<Color> JoinedColor(const Material& material) {
  return material.IsPlain() ? std::optional(material.GetColor()) : std::nullopt;
}

size_t CountVertices(const Model& model) {
  size_t count = 0;
  for (const Mesh::Group& group : model.GetMesh()->Groups()) count += group.vertices.size();
  return count;
}

}  // namespace

struct StaticBatch::Triangles {
  struct Vertex {
    glm::vec3 position, normal;
    std::uint32_t color;
  };
  using Triangle = std::array<Vertex, 3>;
  using Side = std::tuple<Lod, Cell, Cell>;  // cells of the position and of the normal
  struct Heap {
    Side side;
    int model;
    std::vector<Triangle> triangles;
  };

  void Add(Lod lod, int model, const Triangle& vertices) {
    const glm::vec3 middle = (vertices[0].position + vertices[1].position + vertices[2].position) / 3.f;
    // The cell of the normal sorts floors first, as they hide most.
    const glm::vec3& way = vertices[0].normal;
    const Key key({lod, CellOf(middle, kPatch), CellOf(glm::vec3(-way.y, way.x, way.z) * 1.3f, glm::vec3(1))},
                  model);
    if (!_last || key != _lastKey) _last = &_heaps[_lastKey = key];
    _last->push_back(vertices);
  }
  /// Sorts outer triangles before inner ones, so that the graphics card needn't shade those that they hide.
  /// Triangles of one face begin at the same vertex and stay together.
  std::vector<Heap> OuterFirst() {
    std::vector<Heap> heaps;
    for (auto& [key, triangles] : _heaps) heaps.push_back({key.first, key.second, std::move(triangles)});
    for (auto first = heaps.begin(), end = first; first != heaps.end(); first = end) {
      end = std::find_if(first, heaps.end(), [&](const Heap& heap) { return heap.side != first->side; });
      const glm::vec3 way = first->triangles[0][0].normal;  // all face about the same direction
      const auto height = [&](const Triangle& triangle) { return glm::dot(way, triangle[0].position); };
      for (Heap& heap : std::span(first, end))
        std::ranges::stable_sort(heap.triangles, std::greater(), height);
      std::stable_sort(first, end, [&](const Heap& one, const Heap& other) {
        return height(one.triangles[0]) > height(other.triangles[0]);
      });
    }
    return heaps;
  }

 private:
  using Key = std::pair<Side, int>;
  std::map<Key, std::vector<Triangle>> _heaps;
  Key _lastKey;
  std::vector<Triangle>* _last = nullptr;
};

StaticBatch::StaticBatch(std::vector<Model*> models) : _models(std::move(models)) {
  Triangles triangles;
  for (Model* model : _models) {
    model->_batch = this;
    _layers.bits |= 1u << model->Owner().Layer();
    for (const MaterialRef& material : model->GetMaterials()) {
      if (std::ranges::find(_materials, material, &decltype(_materials)::value_type::first) ==
          _materials.end())
        _materials.emplace_back(material, JoinedColor(*material));
      if (!material->IsPlain() && HasWhole(*model)) _mixed.push_back(model);
    }
    const bool isLarge = CountVertices(*model) >= kLarge;
    if (isLarge) larger.push_back({model->Bounds()});
    const int number = isLarge ? static_cast<int>(larger.size()) - 1 : -1;
    for (const Lod lod : {Lod::Fine, Lod::Coarse}) Join(*model, number, lod, triangles);
  }

  VertexBufferBuilder builder;
  glm::vec3 lowest(INFINITY), highest(-INFINITY);
  for (const auto& [side, model, faces] : triangles.OuterFirst()) {
    const auto vertices = faces | std::views::join;
    Patch patch{std::get<Lod>(side), model, {}, glm::vec3(0), 1, INFINITY, {builder.Count(), 0}};
    glm::vec3 low(INFINITY), high(-INFINITY);
    for (const auto& vertex : vertices) {
      low = glm::min(low, vertex.position);
      high = glm::max(high, vertex.position);
      patch.way += vertex.normal;
      builder.Add({vertex.position, vertex.normal, vertex.color});
    }
    patch.box = {(low + high) * 0.5f, (high - low) * 0.5f};
    patch.way = glm::normalize(patch.way);
    patch.range.count = builder.Count() - patch.range.first;
    for (const auto& vertex : vertices) {
      patch.cosine = std::min(patch.cosine, glm::dot(patch.way, vertex.normal));
      patch.deepest = std::min(patch.deepest, glm::dot(vertex.normal, vertex.position - patch.box.center));
    }
    _patches.push_back(patch);
    lowest = glm::min(lowest, low);
    highest = glm::max(highest, high);
  }
  _bounds = {(lowest + highest) * 0.5f, (highest - lowest) * 0.5f};
  sight.room = _bounds;
  _vertices = builder.Send();
  _indices = builder.Indices();
}

void StaticBatch::Join(const Model& model, int number, Lod lod, Triangles& triangles) const {
  const glm::mat4& place = model.Owner().Matrix();
  const glm::mat3 turn = glm::inverseTranspose(glm::mat3(place));
  const auto& groups = model.GetMesh()->AtLod(lod).Groups();
  for (size_t group = 0; group < groups.size(); ++group) {
    if (!model.GetMaterials()[group]->IsPlain()) continue;
    const glm::vec4 tint = model.GetMaterials()[group]->GetColor().Vector();
    const auto placed = [&](const Mesh::Vertex& vertex) {
      return Triangles::Vertex{place * glm::vec4(vertex.position, 1), glm::normalize(turn * vertex.normal),
                               PackBytes(vertex.color.Vector() * tint)};
    };
    const auto& vertices = groups[group].vertices;
    for (size_t at = 0; at + 2 < vertices.size(); at += 3)
      triangles.Add(lod, number, {placed(vertices[at]), placed(vertices[at + 1]), placed(vertices[at + 2])});
  }
}

float StaticBatch::Patch::Turned(const glm::vec3& there) const {
  const float far = glm::length(there), along = glm::dot(way, there);
  const float across = std::sqrt(std::max(0.f, far * far - along * along));
  const float sine = std::sqrt(std::max(0.f, 1 - cosine * cosine));
  return along >= far * cosine ? far : along * cosine + across * sine;
}

/// Whether any triangle of the patch may face `eye`: a point or, with w = 0, a direction.
bool StaticBatch::Patch::Faces(const glm::vec4& eye) const {
  return Turned(glm::vec3(eye) - eye.w * box.center) > eye.w * deepest;
}

void StaticBatch::AddSeen(const glm::vec4& eye, Lod lod, const Frustum* within, BatchCulling culling,
                          const glm::vec3& light, Ranges& lit, Ranges& dark) const {
  constexpr float kDark = 0.04f;  // cosine; sunlight at a flatter angle doesn't count
  const size_t first[] = {lit.size(), dark.size()};
  for (const Patch& patch : _patches) {
    const VertexBuffer::Range& range = culling == BatchCulling::Triangles ? patch.shown : patch.range;
    if (!range.count) continue;
    if (culling != BatchCulling::None && patch.model >= 0 && larger[patch.model].isHidden) continue;
    if (patch.lod != lod || !patch.Faces(eye) || (within && !within->Sees(patch.box))) continue;
    const bool isDark = patch.Turned(light) < kDark;
    Ranges& seen = isDark ? dark : lit;
    if (seen.size() > first[isDark] && seen.back().first + seen.back().count == range.first)
      seen.back().count += range.count;
    else
      seen.push_back(range);
  }
}

void StaticBatch::SetShown(std::span<const std::uint8_t> shown) {
  std::vector<std::uint32_t> indices = _indices;  // followed by the indices of the shown triangles
  for (Patch& patch : _patches) {
    patch.shown = {static_cast<int>(indices.size()), 0};
    for (int at = patch.range.first; at < patch.range.first + patch.range.count; at += 3)
      if (shown[_indices[at + 2]]) indices.insert(indices.end(), &_indices[at], &_indices[at] + 3);
    patch.shown.count = static_cast<int>(indices.size()) - patch.shown.first;
  }
  _vertices->SetIndices(indices);
}

void StaticBatch::Dissolve() {
  for (Model* model : _models) model->_batch = nullptr;
  _models.clear();
}

bool StaticBatch::IsUpToDate() const {
  return !_models.empty() && std::ranges::all_of(_materials, [](const auto& each) {
    return JoinedColor(*each.first) == each.second;
  });
}

void StaticBatches::Join() {
  _changed.clear();
  std::erase_if(_batches, [&](const auto& batch) {
    if (batch->IsUpToDate()) return false;
    _changed.push_back(batch->Bounds());
    ++_version;
    return true;
  });
  const bool isHurried = _hurried > 0 && _hurried--;
  const int calm = isHurried ? kHurriedCalm : kCalm;
  const size_t atOnce = isHurried ? kHurriedAtOnce : kBatchedAtOnce;
  std::map<Cell, std::vector<Model*>> waiting;
  for (Model* model : TheRenderScene().models)
    if (!model->_batch && ++model->_calm > calm && CanJoin(*model))
      waiting[CellOf(model->Bounds().center, kBatch)].push_back(model);

  size_t joined = 0;
  for (auto& [cell, models] : waiting) {
    if (joined > atOnce) return;
    std::erase_if(_batches, [&](const auto& batch) {
      if (CellOf(batch->Models()[0]->Bounds().center, kBatch) != cell) return false;
      models.insert(models.end(), batch->Models().begin(), batch->Models().end());
      return true;
    });
    for (const Model* model : models) joined += CountVertices(*model);
    ++_version;
    _batches.push_back(std::make_unique<StaticBatch>(std::move(models)));
  }
}

StaticBatches& TheStaticBatches() {
  static StaticBatches& batches = *new StaticBatches;
  return batches;
}

}  // namespace engine
