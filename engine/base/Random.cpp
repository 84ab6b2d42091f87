#include "engine/base/Random.hpp"

#include <bit>
#include <cmath>
#include <numbers>

namespace engine {

void Random::Seed(std::uint64_t seed) {
  for (std::uint64_t& part : _state) {  // spreads near seeds far apart
    std::uint64_t mixed = seed += 0x9e3779b97f4a7c15;
    mixed = (mixed ^ mixed >> 30) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
    part = mixed ^ mixed >> 31;
  }
}

std::uint64_t Random::Next() {
  const std::uint64_t result = std::rotl(_state[1] * 5, 7) * 9;
  const std::uint64_t shifted = _state[1] << 17;
  _state[2] ^= _state[0];
  _state[3] ^= _state[1];
  _state[1] ^= _state[2];
  _state[0] ^= _state[3];
  _state[2] ^= shifted;
  _state[3] = std::rotl(_state[3], 45);
  return result;
}

int Random::Int(int from, int below) {
  if (below <= from) return from;
  const auto range = static_cast<std::uint64_t>(std::int64_t{below} - from);
  return static_cast<int>(from + static_cast<std::int64_t>((Next() >> 32) * range >> 32));
}

float Random::Float(float from, float to) {
  constexpr std::uint64_t kSteps = 1 << 24;
  return from + (to - from) * static_cast<float>(Next() % (kSteps + 1)) / kSteps;
}

glm::vec2 Random::PointInCircle() {
  const float angle = Float(0, 2 * std::numbers::pi_v<float>);
  const float distance = std::sqrt(Float(0, 1));
  return {distance * std::cos(angle), distance * std::sin(angle)};
}

std::string Random::Guid() {
  std::uint64_t halves[] = {Next(), Next()};
  halves[0] = (halves[0] & ~0xf000ull) | 0x4000;               // version 4, which is random
  halves[1] = (halves[1] & ~(0xc0ull << 56)) | 0x80ull << 56;  // the standard variant
  std::string text;
  for (int digit = 0; digit < 32; ++digit) {
    if (digit == 8 || digit == 12 || digit == 16 || digit == 20) text += '-';
    text += "0123456789abcdef"[halves[digit / 16] >> (60 - digit % 16 * 4) & 15];
  }
  return text;
}

Random& Chance() {
  static Random random(0x706f6c647261);
  return random;
}

}  // namespace engine
