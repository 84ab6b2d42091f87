// Draws the models of a scene. Those that share a mesh and a look mostly take one draw call.
#pragma once

#include <functional>

#include "engine/graphics/Gl.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/graphics/StaticBatches.hpp"
#include "engine/graphics/ViewUniforms.hpp"

namespace engine {

class ModelRenderer {
 public:
  /// Transparent is blended with what lies behind, Over covers everything.
  enum class Pass { Solid, Transparent, Over };

  /// Finds the models that the camera sees, and the triangles of the batches that `culling` leaves.
  void Gather(const ViewUniforms& seen, LayerMask layers, BatchCulling culling);
  /// Draws the batches. To be called before `Draw`.
  void DrawStaticBatches() const;
  /// Finds out which triangles of the batches can be seen, and gives them to `StaticBatch::SetShown`. For
  /// that, draws the batches into `picture`, which has to be in use, with vertex indices in place of colours.
  void FindShown(const FrameBuffer& picture) const;
  /// Before each transparent model, calls `drawBehind` with its distance, to draw what is seen through it.
  void Draw(Pass pass, const std::function<void(float distance)>& drawBehind = {}) const;

  enum class Casters { All, Static, Dynamic };
  /// Finds the solid models that the view `toClip` shows, to draw only their depth. Leaves out those that are
  /// wholly inside `except`.
  void GatherDepth(const glm::mat4& toClip, LayerMask layers, Casters casters = Casters::All,
                   const struct Frustum* except = nullptr);
  void DrawDepth(const glm::mat4& toClip) const;

  int Triangles() const { return _triangles; }
  /// A transparent model. It hides what is drawn later, so what is seen through it has to be drawn before.
  struct Pane {
    Box box;
    float distance;
  };
  std::span<const Pane> Panes() const { return _panes; }

 private:
  struct Copy {
    glm::vec4 rows[3];  // of the model's matrix
    glm::vec4 color;
  };
  struct Item {
    Pass pass;
    float behind;  // minus the distance of a transparent model, as the farthest is drawn first; else 0
    int layer;     // 1 for an extra material over the whole model, which is drawn last
    Look look;
    const VertexBuffer* vertices;
    const VertexBuffer* shape;  // the same with fewer vertices, to draw only the depth
    const VertexBuffer* hull;
    const Material* material;  // null unless it has a rim or a texture
    bool isSmall;              // small on the screen, so it is lit only at its vertices
    int copy;

    bool operator<(const Item& other) const;
    bool LooksLike(const Item& other) const;
  };

  /// The visible triangles of a batch: their ranges, as indices in `_lit` and `_dark`.
  struct VisibleBatch {
    float distance;
    StaticBatch* batch;
    size_t lit, litEnd, dark, darkEnd;
    bool isOnFinerMap = false;  // the finer shadow map has all shadows on the batch
  };

  static bool IsJoined(const Model& model, LayerMask layers);
  static bool IsUnbatched(const Model& model, LayerMask layers);
  void Clear();
  template <class Seen>
  void AddStaticBatches(const Frustum& frustum, LayerMask layers, Seen seen);
  void Add(const Model& model, LayerMask layers, const Mesh& mesh, float distance, bool isSmall = false);
  void Send();
  template <class Draw>
  void EachBatch(Draw draw) const;
  template <class Draw>
  void EachRun(Pass pass, Draw draw) const;

  std::vector<VisibleBatch> _batches;
  std::vector<VertexBuffer::Range> _lit, _dark;
  std::vector<Item> _items;
  std::vector<Copy> _copies;
  std::vector<Pane> _panes;
  std::unique_ptr<VertexBuffer> _sent;
  int _triangles = 0;
};

}  // namespace engine
