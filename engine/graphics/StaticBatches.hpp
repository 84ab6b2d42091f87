// Static batching: joins models that stand still with their neighbours, so that a large house takes few draw
// calls.
#pragma once

#include <algorithm>
#include <map>
#include <span>

#include "engine/graphics/Frustum.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/Layers.hpp"

namespace engine {

/// Whether a batch or a large model is hidden behind others. `OcclusionCulling` finds out.
struct Visibility {
  Box room;
  bool isHidden = false;
  int view = 0;  // value of `OcclusionCulling::_view` at the last test
  std::unique_ptr<OcclusionQuery> query{};
};

/// What isn't drawn of the batches because something hides it: nothing, whole batches and models, or also the
/// triangles that `StaticBatch::SetShown` wasn't given.
enum class BatchCulling { None, Models, Triangles };

/// Neighbouring models joined into a single mesh, as far as their materials are plain. The batch dissolves as
/// soon as one of its models moves or changes.
class StaticBatch {
 public:
  explicit StaticBatch(std::vector<Model*> models);
  ~StaticBatch() { Dissolve(); }
  StaticBatch(const StaticBatch&) = delete;

  const Box& Bounds() const { return _bounds; }
  const std::vector<Model*>& Models() const { return _models; }
  /// Whether `layers` hold all models of the batch. Otherwise each model is drawn by itself.
  bool IsWithin(LayerMask layers) const { return (_layers.bits & ~layers.bits) == 0; }
  /// Whether the batch draws all groups of `model`, as all of its materials are plain.
  bool HasWhole(const Model& model) const { return std::ranges::find(_mixed, &model) == _mixed.end(); }
  using Ranges = std::vector<VertexBuffer::Range>;
  /// Adds the ranges of triangles that may face `eye`: a point or, with w = 0, a direction. With `within`,
  /// only those in that frustum. `light` is the direction to sun or moon: triangles that face away from it go
  /// to `dark`, and all do if it is 0.
  void AddSeen(const glm::vec4& eye, Lod lod, const Frustum* within, BatchCulling culling,
               const glm::vec3& light, Ranges& lit, Ranges& dark) const;
  void AddSeen(const glm::vec4& eye, Lod lod, Ranges& seen) const {
    AddSeen(eye, lod, nullptr, BatchCulling::None, glm::vec3(0), seen, seen);
  }
  /// Remembers which triangles are shown: those whose last vertex has a 1 in `shown`.
  void SetShown(std::span<const std::uint8_t> shown);
  int VertexCount() const { return 1 + static_cast<int>(std::ranges::max(_indices)); }
  const VertexBuffer& Corners() const { return *_vertices; }

  Visibility sight;                // of the whole batch
  std::vector<Visibility> larger;  // of each model with many triangles

  /// From now on the models are drawn one by one again.
  void Dissolve();
  /// False once the batch was dissolved, or a material has changed so that the batch would look wrong. The
  /// models don't notice such a change.
  bool IsUpToDate() const;

 private:
  /// Triangles near each other that face about the same direction, of one large model or of all small ones.
  struct Patch {
    Lod lod;
    int model;  // index in `larger`, or -1 for small models
    Box box;
    glm::vec3 way;
    float cosine;   // of the widest angle between `way` and a normal
    float deepest;  // least signed distance from the middle of the box to a triangle's plane
    VertexBuffer::Range range;
    VertexBuffer::Range shown{0, 0};  // the triangles given to `SetShown`

    /// The largest dot product of `there` and a normal of the patch, or a little more.
    float Turned(const glm::vec3& there) const;
    bool Faces(const glm::vec4& eye) const;
  };
  struct Triangles;

  void Join(const Model& model, int number, Lod lod, Triangles& triangles) const;

  std::vector<Model*> _models;
  std::vector<std::pair<MaterialRef, std::optional<Color>>> _materials;  // a colour for plain materials
  std::vector<const Model*> _mixed;  // models with a material that isn't plain
  LayerMask _layers;
  Box _bounds;
  std::vector<Patch> _patches;
  std::vector<std::uint32_t> _indices;  // of vertices, three a triangle
  std::unique_ptr<VertexBuffer> _vertices;
};

class StaticBatches {
 public:
  /// Joins models that have stood still for a while. Called once a frame, it joins a few each time.
  void Join();
  /// Joins more models in each of the next `frames`. They may take longer, as nobody sees them.
  void Hurry(int frames) { _hurried = frames; }
  const std::vector<std::unique_ptr<StaticBatch>>& All() const { return _batches; }
  /// The bounds of batches that came apart, as the last `Join` has found.
  const std::vector<Box>& Changed() const { return _changed; }
  /// Changes whenever models were joined or a batch came apart.
  int Version() const { return _version; }

 private:
  std::vector<std::unique_ptr<StaticBatch>> _batches;
  std::vector<Box> _changed;
  int _hurried = 0, _version = 0;
};
StaticBatches& TheStaticBatches();

}  // namespace engine
