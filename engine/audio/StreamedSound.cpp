#include "engine/audio/StreamedSound.hpp"

#include <algorithm>
#include <cstring>
#include <optional>

namespace engine {
namespace {

constexpr size_t kStereo = 2;
constexpr size_t kStart = 4;  // bytes for each side at the start of a block

// The tables of IMA ADPCM: how far a step goes, and how the next step changes after a code.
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

/// Where the part with this name lies in the file: its first byte and its size.
std::optional<std::pair<size_t, size_t>> FindPart(const std::string& start, size_t length, const char* name) {
  for (size_t at = 12; at + 8 <= start.size();) {
    const size_t size = At<std::uint32_t>(start, at + 4);
    if (start.compare(at, 4, name) == 0) return std::pair(at + 8, std::min(size, length - at - 8));
    at += 8 + size + size % 2;
  }
  return {};
}

std::string ReadStart(const Path& file) {
  std::string start(512, '\0');
  std::ifstream stream(file, std::ios::binary);
  stream.read(start.data(), static_cast<std::streamsize>(start.size()));
  start.resize(static_cast<size_t>(stream.gcount()));
  return start;
}

/// How many samples each side has in a block.
size_t LengthOf(size_t block, size_t sides) { return (block / sides - kStart) * 2 + 1; }

/// The samples of a block. It begins with the first one of each side, then each side has 8 in turn. A single
/// side is heard on both.
std::vector<std::int16_t> Unpack(const std::vector<char>& block, size_t sides) {
  std::vector<std::int16_t> samples(kStereo * LengthOf(block.size(), sides));
  for (size_t side = 0; side < sides; ++side) {
    Side packed(&block[kStart * side]);
    samples[side] = static_cast<std::int16_t>(packed.sample);
    size_t next = kStereo + side;
    for (size_t turn = kStart * (sides + side); turn < block.size(); turn += kStart * sides)
      for (size_t at = turn; at < turn + kStart; ++at, next += 2 * kStereo) {
        const auto codes = static_cast<std::uint8_t>(block[at]);
        samples[next] = packed.Next(codes & 15);
        samples[next + kStereo] = packed.Next(codes >> 4);
      }
  }
  if (sides == 1)
    for (size_t left = 0; left < samples.size(); left += kStereo) samples[left + 1] = samples[left];
  return samples;
}

}  // namespace

std::shared_ptr<const StreamedSound> StreamedSound::From(const Path& file, int rate) {
  constexpr int kPacked = 0x11;
  const std::string start = ReadStart(file);
  const size_t length = start.empty() ? 0 : std::filesystem::file_size(file);
  const auto format = FindPart(start, length, "fmt "), data = FindPart(start, length, "data");
  if (!start.starts_with("RIFF") || !format || !data || format->second < 16) return nullptr;
  const size_t about = format->first;
  const size_t sides = At<std::uint16_t>(start, about + 2), size = At<std::uint16_t>(start, about + 12);
  if (At<std::uint16_t>(start, about) != kPacked || sides < 1 || sides > kStereo ||
      At<std::int32_t>(start, about + 4) != rate || size <= kStart * sides || size % (kStart * sides) ||
      data->second < size)
    return nullptr;
  auto sound = std::make_shared<StreamedSound>();
  sound->_file = file;
  sound->_first = data->first;
  sound->_size = size;
  sound->_sides = sides;
  sound->_count = data->second / size;
  sound->_seconds = static_cast<double>(sound->_count * LengthOf(size, sides)) / rate;
  return sound;
}

StreamedSound::Player::Player(std::shared_ptr<const StreamedSound> sound, bool loop)
    : _sound(std::move(sound)), _loop(loop), _ahead(65'536), _packed(_sound->_size) {
  _file.rdbuf()->pubsetbuf(_ahead.data(), static_cast<std::streamsize>(_ahead.size()));
  _file.open(_sound->_file, std::ios::binary);
  _file.seekg(static_cast<std::streamoff>(_sound->_first));
}

/// False at the end of the sound, or when the file is gone.
bool StreamedSound::Player::ReadBlock() {
  if (_block == _sound->_count) {
    if (!_loop) return false;
    _block = 0;
    _file.seekg(static_cast<std::streamoff>(_sound->_first));
  }
  ++_block;
  return static_cast<bool>(_file.read(_packed.data(), static_cast<std::streamsize>(_packed.size())));
}

void StreamedSound::Player::Play(std::span<std::int16_t> samples) {
  while (!samples.empty()) {
    if (_played == _samples.size()) {
      if (!ReadBlock()) break;
      _samples = Unpack(_packed, _sound->_sides);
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
