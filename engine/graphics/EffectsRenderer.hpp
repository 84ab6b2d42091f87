// Draws the particles, lines, sprites and texts of the scene, in as few calls as their textures allow.
#pragma once

#include "engine/graphics/ModelRenderer.hpp"
#include "engine/graphics/ViewUniforms.hpp"

namespace engine {

class EffectsRenderer {
 public:
  EffectsRenderer();
  void Gather(const ViewUniforms& seen, LayerMask layers, std::span<const ModelRenderer::Pane> panes);
  /// Draws the quads that are seen through the transparent model at the distance `pane`, or for 0 those that
  /// aren't behind one. Nearer solid things hide them. With `over`, draws instead those that show through
  /// everything.
  void Draw(bool over, float pane = 0) const;

 private:
  struct Corner {
    glm::vec3 place;
    glm::vec2 texture;
    std::uint32_t color;
  };
  /// Consecutive quads that are drawn in the same way.
  struct Batch {
    bool over = false;  // drawn over whatever stands in front
    float pane = 0;     // distance of the farthest transparent model in front, or 0
    int order = 0;
    float distance = 0;  // farther batches are drawn first
    const Texture* texture = nullptr;
    bool glows = false, isLit = false;
    float drop = 0;  // length of a raindrop in metres; 0 for all else
    int first = 0, count = 0;
    bool operator<(const Batch& other) const;
    bool LooksLike(const Batch& other) const;
  };

  void Prepare();
  void Add(const class Particles& particles);
  void Add(const class Line& line);
  void Add(const class WorldSprite& sprite);
  void Add(const class WorldText& text);
  /// Sorts the batches in the order in which they are drawn, and joins neighbours that look alike.
  void Join();
  /// Begins a batch, to which all quads belong until the next `Begin`.
  Batch& Begin(const glm::vec3& middle, const Texture& texture);
  /// The corners are lower left, lower right, upper right, upper left. `from` and `to` are texture
  /// coordinates.
  void Quad(const glm::vec3 (&corners)[4], const glm::vec2& from, const glm::vec2& to, const Color& color);

  const ViewUniforms* _seen = nullptr;
  std::span<const ModelRenderer::Pane> _panes;
  std::vector<Corner> _corners, _sorted;
  std::vector<Batch> _batches;
  ShaderProgram _program;
  VertexBuffer _vertices;
  Texture _white, _fleck, _puff;
  int _gathered = 0;  // calls of `Gather` so far, up to 4
};

}  // namespace engine
