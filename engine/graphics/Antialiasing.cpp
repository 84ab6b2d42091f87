#include "engine/graphics/Antialiasing.hpp"

#include <algorithm>
#include <array>
#include <cstring>

#ifdef __x86_64__
#define FOR_NEWER_PROCESSORS_TOO [[gnu::target_clones("avx2", "default")]]
#else
#define FOR_NEWER_PROCESSORS_TOO
#endif

namespace engine {
namespace {

// Finds edges by the green channel alone, which is enough. `SmoothRow` does the same.
const char* const kEdges = R"(
in vec2 place;
uniform sampler2D Drawn;
out vec4 color;

#define At(x, y) textureOffset(Drawn, place, ivec2(x, y)).rgb

void main() {
  vec3 left = At(-1, 0), right = At(1, 0), below = At(0, -1), above = At(0, 1), here = At(0, 0);
  float across = abs(left.g - right.g), up = abs(below.g - above.g);
  float mixed = clamp(max(across, up) * 12.0 - 0.5, 0.0, 0.3);
  float level = clamp((up - across) * 12.0 + 0.5, 0.0, 1.0);  // part of the edges that lie so
  color = vec4(here + mixed * (mix(below + above, left + right, level) - 2.0 * here), 1.0);
}
)";

using Pixel = std::uint32_t;
constexpr int kRows = 64;  // rows read and written together, so that they stay in the processor's cache
constexpr int kPart = 64;  // pixels of a row that are looked at together; most parts have no edge at all

int Green(Pixel pixel) { return static_cast<int>(pixel >> 8 & 255); }

/// The same value in each of a pixel's four bytes.
Pixel ForEach(int byte) { return static_cast<Pixel>(byte) * 0x01010101u; }

const std::uint8_t* Bytes(const Pixel* pixels) { return reinterpret_cast<const std::uint8_t*>(pixels); }

/// The first and the last pixel stay as they are. The loops are simple, so that the compiler makes them work
/// on many pixels at once.
FOR_NEWER_PROCESSORS_TOO void SmoothRow(const Pixel* below, const Pixel* here, const Pixel* above,
                                        Pixel* smooth, int width) {
  smooth[0] = here[0];
  smooth[width - 1] = here[width - 1];
  for (int from = 1; from < width - 1; from += kPart) {
    const int count = std::min(kPart, width - 1 - from);
    const Pixel *const low = below + from, *const middle = here + from, *const high = above + from;
    std::array<Pixel, kPart> level, upright;  // weights of neighbours beside and above, of 256
    int any = 0;
    for (int x = 0; x < count; ++x) {
      const int across = std::abs(Green(middle[x - 1]) - Green(middle[x + 1]));
      const int up = std::abs(Green(low[x]) - Green(high[x]));
      const int mixed = std::clamp(std::max(across, up) * 12 - 128, 0, 77);
      const int beside = mixed * std::clamp((up - across) * 12 + 128, 0, 256) >> 8;
      any |= mixed;
      level[x] = ForEach(beside);
      upright[x] = ForEach(mixed - beside);
    }
    if (!any) {
      std::memcpy(smooth + from, middle, count * sizeof(Pixel));
      continue;
    }
    const std::uint8_t *const own = Bytes(middle), *const left = Bytes(middle - 1),
                              *const right = Bytes(middle + 1);
    const std::uint8_t *const under = Bytes(low), *const over = Bytes(high);
    const std::uint8_t *const aside = Bytes(level.data()), *const along = Bytes(upright.data());
    auto* const mixed = reinterpret_cast<std::uint8_t*>(smooth + from);
    for (int i = 0; i < 4 * count; ++i) {
      const std::uint16_t sum = own[i] * (256 - 2 * (aside[i] + along[i])) + (left[i] + right[i]) * aside[i] +
                                (under[i] + over[i]) * along[i] + 128;
      mixed[i] = static_cast<std::uint8_t>(sum >> 8);
    }
  }
}

}  // namespace

const Texture& Antialiasing::Smooth(const FrameBuffer& drawn) {
  if (HasGraphicsCard()) return SmoothByCard(drawn);
  SmoothHere(drawn);
  return *drawn.Color();
}

const Texture& Antialiasing::SmoothByCard(const FrameBuffer& drawn) {
  if (!_pass) _pass = std::make_unique<FullscreenPass>(kEdges);
  if (!_byCard || _byCard->Size() != drawn.Size()) _byCard = std::make_unique<FrameBuffer>(drawn.Size());
  _byCard->Use();
  _pass->Draw(*drawn.Color());
  return *_byCard->Color();
}

/// Smooths on the processor. Without a graphics card a shader takes five times as long for each look at a
/// neighbour. The smooth rows replace those in `drawn`, which are still in the processor's cache.
void Antialiasing::SmoothHere(const FrameBuffer& drawn) {
  const glm::ivec2 size = drawn.Size();
  const auto length = static_cast<size_t>(size.x);
  _drawn.resize((kRows + 2) * length);  // with the row before them and the one after
  _smooth.resize(kRows * length);
  const auto row = [&](int at) { return &_drawn[at * length]; };
  drawn.UseToRead();
  FrameBuffer::ReadRows(0, 1, size.x, row(1));
  std::copy_n(row(1), length, row(0));
  for (int from = 0; from < size.y; from += kRows) {
    const int count = std::min(kRows, size.y - from);
    const bool isLast = from + count == size.y;
    FrameBuffer::ReadRows(from + 1, count - isLast, size.x, row(2));
    if (isLast) std::copy_n(row(count), length, row(count + 1));
    for (int at = 0; at < count; ++at)
      SmoothRow(row(at), row(at + 1), row(at + 2), &_smooth[at * length], size.x);
    drawn.Color()->WriteRows(from, count, _smooth.data());
    std::copy_n(row(count), 2 * length, row(0));
  }
}

}  // namespace engine
