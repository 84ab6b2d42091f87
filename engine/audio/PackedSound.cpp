#include "engine/audio/PackedSound.hpp"

#include <algorithm>
#include <cstring>
#include <optional>

namespace engine {
namespace {

constexpr int kStereo = 2;
constexpr size_t kStart = 4 * kStereo;  // bytes of a block that say where each side begins

// How far a step may go, and how the next one is found: the packing is known as IMA ADPCM.
constexpr int kSteps[] = {
    7,    8,     9,     10,    11,    12,    13,    14,    16,    17,    19,    21,    23,    25,   28,
    31,   34,    37,    41,    45,    50,    55,    60,    66,    73,    80,    88,    97,    107,  118,
    130,  143,   157,   173,   190,   209,   230,   253,   279,   307,   337,   371,   408,   449,  494,
    544,  598,   658,   724,   796,   876,   963,   1060,  1166,  1282,  1411,  1552,  1707,  1878, 2066,
    2272, 2499,  2749,  3024,  3327,  3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845, 8630,
    9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};
constexpr int kLast = std::size(kSteps) - 1;
constexpr int kChanges[] = {-1, -1, -1, -1, 2, 4, 6, 8};

struct Side {
  int sample, step;

  explicit Side(const char* start) : sample(0), step(std::clamp<int>(start[2], 0, kLast)) {
    std::int16_t first;
    std::memcpy(&first, start, sizeof first);
    sample = first;
  }
  std::int16_t Next(int code) {
    const int size = kSteps[step];
    int way = size >> 3;
    if (code & 4) way += size;
    if (code & 2) way += size >> 1;
    if (code & 1) way += size >> 2;
    sample = std::clamp(sample + (code & 8 ? -way : way), INT16_MIN, INT16_MAX);
    step = std::clamp(step + kChanges[code & 7], 0, kLast);
    return static_cast<std::int16_t>(sample);
  }
};

template <class Number>
Number At(const std::string& bytes, size_t place) {
  Number number{};
  if (place + sizeof number <= bytes.size()) std::memcpy(&number, &bytes[place], sizeof number);
  return number;
}

/// What a part of the file holds: its first byte and its size.
std::optional<std::pair<size_t, size_t>> FindPart(const std::string& file, const char* name) {
  for (size_t at = 12; at + 8 <= file.size();) {
    const size_t size = At<std::uint32_t>(file, at + 4);
    if (file.compare(at, 4, name) == 0) return std::pair(at + 8, std::min(size, file.size() - at - 8));
    at += 8 + size + size % 2;
  }
  return {};
}

}  // namespace

std::shared_ptr<const PackedSound> PackedSound::From(std::string bytes, int rate) {
  constexpr int kPacked = 0x11;
  const auto format = FindPart(bytes, "fmt "), data = FindPart(bytes, "data");
  if (!bytes.starts_with("RIFF") || !format || !data || format->second < 16) return nullptr;
  const size_t about = format->first;
  const size_t size = At<std::uint16_t>(bytes, about + 12);
  if (At<std::uint16_t>(bytes, about) != kPacked || At<std::uint16_t>(bytes, about + 2) != kStereo ||
      At<std::int32_t>(bytes, about + 4) != rate || size <= kStart || size % kStart || data->second < size)
    return nullptr;
  auto sound = std::make_shared<PackedSound>();
  sound->_size = size;
  const size_t count = data->second / size;
  sound->_seconds = static_cast<double>(count * (size - kStart + 1)) / rate;
  bytes.erase(0, data->first);
  bytes.resize(count * size);
  sound->_blocks = std::move(bytes);
  return sound;
}

/// Its first samples stand at its start, then each side has 8 in turn.
std::vector<std::int16_t> PackedSound::Unpack(size_t block) const {
  const char* const from = &_blocks[block * _size];
  Side sides[] = {Side(from), Side(from + 4)};
  std::vector<std::int16_t> samples(kStereo * (_size - kStart + 1));
  for (int side = 0; side < kStereo; ++side) samples[side] = static_cast<std::int16_t>(sides[side].sample);
  for (size_t at = kStart; at < _size; ++at) {
    const size_t part = (at - kStart) / 4, side = part % kStereo;
    const size_t first = kStereo * (1 + part / kStereo * 8 + at % 4 * 2) + side;
    const auto codes = static_cast<std::uint8_t>(from[at]);
    samples[first] = sides[side].Next(codes & 15);
    samples[first + kStereo] = sides[side].Next(codes >> 4);
  }
  return samples;
}

void PackedSound::Player::Play(std::span<std::int16_t> samples) {
  while (!samples.empty()) {
    if (_played == _samples.size()) {
      if (_loop && _block * _sound->_size == _sound->_blocks.size()) _block = 0;
      if (_block * _sound->_size == _sound->_blocks.size()) break;
      _samples = _sound->Unpack(_block++);
      _played = 0;
    }
    const size_t count = std::min(samples.size(), _samples.size() - _played);
    std::copy_n(_samples.begin() + static_cast<std::ptrdiff_t>(_played), count, samples.begin());
    _played += count;
    samples = samples.subspan(count);
  }
  std::ranges::fill(samples, 0);
}

}  // namespace engine
