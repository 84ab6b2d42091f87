// Chance. The whole game draws from one generator, so that a seed makes a script play the same way again.
#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <string>

namespace engine {

class Random {
 public:
  explicit Random(std::uint64_t seed = 0) { Seed(seed); }

  void Seed(std::uint64_t seed);
  std::uint64_t Next();
  /// From `from` up to, but not including, `below`; `from` when there is nothing between.
  int Int(int from, int below);
  /// Both ends can be drawn.
  float Float(float from, float to);
  /// One element of the list, or an empty value when the list is empty.
  template <class List>
  typename List::value_type Any(const List& list) {
    return list.empty() ? typename List::value_type() : list[Int(0, static_cast<int>(list.size()))];
  }
  glm::vec2 PointInCircle();  // of radius 1
  /// 36 lower-case characters with hyphens, such as "3f2b8c1e-…".
  std::string Guid();

 private:
  std::uint64_t _state[4];
};

/// The generator that everybody shares.
Random& Chance();

}  // namespace engine
