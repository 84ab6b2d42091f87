// Draws what is thin: particles, lines, sprites and texts of the scene, in as few calls as their pictures
// allow.
#pragma once

#include "engine/graphics/Crowd.hpp"
#include "engine/graphics/Surroundings.hpp"

namespace engine {

class Quads {
 public:
  Quads();
  void Gather(const Surroundings& seen, LayerMask layers, std::span<const Crowd::Pane> panes);
  /// Draws what is seen through the pane at the distance `pane`, or through none for 0. Nearer things hide
  /// it. With `over`, draws instead what is seen through everything.
  void Draw(bool over, float pane = 0) const;

 private:
  struct Corner {
    glm::vec3 place;
    glm::vec2 texture;
    std::uint32_t color;
  };
  /// Some quads that belong together.
  struct Batch {
    bool over = false;  // seen through what stands before it
    float pane = 0;     // distance of the farthest one through which it is seen, or 0
    int order = 0;
    float distance = 0;  // farther ones are drawn first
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
  /// Puts the batches in the order in which they are drawn, and joins neighbours that look alike.
  void Join();
  /// Begins a batch, to which all quads belong until the next one.
  Batch& Begin(const glm::vec3& middle, const Texture& texture);
  /// Lower left, lower right, upper right, upper left.
  void Quad(const glm::vec3 (&corners)[4], const glm::vec2& from, const glm::vec2& to, const Color& color);

  const Surroundings* _seen = nullptr;
  std::span<const Crowd::Pane> _panes;
  std::vector<Corner> _corners, _sorted;
  std::vector<Batch> _batches;
  Program _program;
  Vertices _vertices;
  Texture _white, _fleck, _puff;
  int _gathered = 0;  // how often, up to 4
};

}  // namespace engine
