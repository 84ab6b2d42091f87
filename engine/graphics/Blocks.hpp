// Models that stand still are joined with their neighbours, so that a large house is drawn like a small one.
#pragma once

#include <algorithm>
#include <map>
#include <span>

#include "engine/graphics/Frustum.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/Layers.hpp"

namespace engine {

/// Whether something can be seen from where the player is. `Hidden` finds out.
struct Visibility {
  Box room;
  bool isHidden = false;
  int view = 0;  // for which it was asked
  std::unique_ptr<Glimpse> glimpse{};
};

/// What of the blocks is worth drawing: `Shown` are the triangles that `Block::Keep` was told.
enum class Part { All, NotHidden, Shown };

/// The models of one place as a single mesh, but for what shines through or has a picture. It comes apart as
/// soon as one of them changes.
class Block {
 public:
  explicit Block(std::vector<Model*> models);
  ~Block() { Dissolve(); }
  Block(const Block&) = delete;

  const Box& Bounds() const { return _bounds; }
  const std::vector<Model*>& Models() const { return _models; }
  /// Whether these layers have all of its models. Else they are drawn one by one.
  bool IsWithin(LayerMask layers) const { return (_layers.bits & ~layers.bits) == 0; }
  /// Whether it has all of a model, and not only what is plain of it.
  bool HasWhole(const Model& model) const { return std::ranges::find(_mixed, &model) == _mixed.end(); }
  using Ranges = std::vector<Vertices::Range>;
  /// Adds what of it can be seen from a point or, with w = 0, from a way; `within` a view, or however high
  /// and low. What is turned away from a light goes to `dark`.
  void AddSeen(const glm::vec4& eye, Detail detail, const Frustum* within, Part part, const glm::vec3& light,
               Ranges& lit, Ranges& dark) const;
  void AddSeen(const glm::vec4& eye, Detail detail, Ranges& seen) const {
    AddSeen(eye, detail, nullptr, Part::All, glm::vec3(0), seen, seen);
  }
  /// Remembers which triangles are shown, by the numbers of their last corners: those for which it has a 1.
  void Keep(std::span<const std::uint8_t> shown);
  int CornerNumbers() const { return 1 + static_cast<int>(std::ranges::max(_order)); }
  const Vertices& Corners() const { return *_vertices; }

  Visibility sight;                // of the whole block
  std::vector<Visibility> larger;  // of each model with many triangles

  /// Its models are on their own again.
  void Dissolve();
  /// A shared material may change without its models' knowing.
  bool IsRight() const;

 private:
  /// Triangles that stand near each other and look about the same way, of one larger model or of all others.
  struct Patch {
    Detail detail;
    int model;  // among the larger ones, or -1
    Box box;
    glm::vec3 way;
    float cosine;   // of the widest turn from that way
    float deepest;  // how far any triangle's plane lies behind the middle of the box
    Vertices::Range range;
    Vertices::Range shown{0, 0};  // what `Keep` was told of them

    /// How far any of its triangles is turned to there.
    float Turned(const glm::vec3& there) const;
    bool Faces(const glm::vec4& eye) const;
  };
  struct Triangles;

  void Join(const Model& model, int number, Detail detail, Triangles& triangles) const;

  std::vector<Model*> _models;
  std::vector<std::pair<MaterialRef, std::optional<Color>>> _materials;  // without one, drawn by itself
  std::vector<const Model*> _mixed;                                      // with other materials, too
  LayerMask _layers;
  Box _bounds;
  std::vector<Patch> _patches;
  std::vector<std::uint32_t> _order;  // of the corners
  std::unique_ptr<Vertices> _vertices;
};

class Blocks {
 public:
  /// Joins what has stood still for a while. Called once for each picture, it does a little each time.
  void Join();
  /// Nobody sees the next pictures, which may take longer.
  void Hurry(int pictures) { _hurried = pictures; }
  const std::vector<std::unique_ptr<Block>>& All() const { return _blocks; }
  /// Where something has changed since the picture before.
  const std::vector<Box>& Changed() const { return _changed; }
  /// Another number whenever anything was joined or came apart.
  int Version() const { return _version; }

 private:
  std::vector<std::unique_ptr<Block>> _blocks;
  std::vector<Box> _changed;
  int _hurried = 0, _version = 0;
};
Blocks& TheBlocks();

}  // namespace engine
