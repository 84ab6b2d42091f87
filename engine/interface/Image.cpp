/*
 * Turns an image and its rectangle into quads, and tells whether a point hits the image. Both
 * begin with WholeOf, which widens the rectangle by the outset, picks the sprite's part of the
 * texture and may shrink the area to the sprite's shape. Draw then hands that piece to the code
 * for one form, which cuts it further in parts of its size. Places stay in the object's own
 * coordinates, and its matrix goes along to the painter.
 */
#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/graphics/Gl.hpp"
#include "engine/graphics/Painter.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Image)

namespace {

/// A piece of a sprite and where it is drawn.
struct Piece {
  glm::vec2 from, to, textureFrom, textureTo;

  /// The part of the piece between two points, which are given in parts of its size.
  Piece Cut(const glm::vec2& least, const glm::vec2& most) const {
    // Place and texture are cut at the same parts, so the picture is cropped and not squeezed. A
    // piece from 0 to 200 cut at most.x = 0.25 ends at 50, and a quarter of the way through its
    // texture.
    return {glm::mix(from, to, least), glm::mix(from, to, most), glm::mix(textureFrom, textureTo, least),
            glm::mix(textureFrom, textureTo, most)};
  }
  Painter::Corner At(const glm::vec2& part, const Color& color) const {
    return {glm::mix(from, to, part), glm::mix(textureFrom, textureTo, part), color};
  }
};

/// Where an image draws its sprite.
Piece WholeOf(const Image& image, const Rect& rect) {
  Piece whole{rect.From() - image.Outset, rect.To() + image.Outset, {0, 0}, {1, 1}};
  if (!image.Sprite) return whole;
  whole.textureFrom = image.Sprite->from;
  whole.textureTo = image.Sprite->to;
  const glm::vec2 shape = image.Sprite->size;
  // A sprite without width or height has no shape to keep, and would divide by zero below.
  if (!image.KeepShape || shape.x <= 0 || shape.y <= 0) return whole;
  const glm::vec2 room = whole.to - whole.from, middle = (whole.from + whole.to) / 2.f;
  // The smaller ratio makes the whole sprite fit. One of 100 by 50 in a room of 300 by 100 has the
  // ratios 3 and 2, so it is drawn 200 by 100 around the middle.
  const glm::vec2 half = shape * std::min(room.x / shape.x, room.y / shape.y) / 2.f;
  whole.from = middle - half;
  whole.to = middle + half;
  return whole;
}

void DrawPiece(const Texture* texture, const glm::mat4& place, const Piece& piece, const Color& color) {
  Painter::Quad(
      texture, place,
      {piece.At({0, 0}, color), piece.At({1, 0}, color), piece.At({1, 1}, color), piece.At({0, 1}, color)});
}

/// Whether a piece is large, white and opaque all over. Then it is drawn without a texture, and hides what is
/// below.
bool IsFace(const Sprite& sprite, const glm::mat4& place, const Piece& piece) {
  constexpr float kWorth = 10'000;  // pixels that make up for another draw call
  constexpr int kMost = 64;
  // The lengths of the first two columns are the scales of the matrix, even if it is turned.
  const glm::vec2 size = (piece.to - piece.from) * glm::vec2(glm::length(place[0]), glm::length(place[1]));
  if (size.x * size.y < kWorth) return false;
  const glm::vec2 whole = sprite.texture->Size();
  // The hundredth of a texel takes up rounding errors, as an edge at 15.995 would otherwise bring
  // in texel 15 as well. Least and most are sorted first, because texture coordinates may run
  // backwards.
  const glm::ivec2 from = glm::floor(glm::min(piece.textureFrom, piece.textureTo) * whole + 0.01f),
                   to = glm::ceil(glm::max(piece.textureFrom, piece.textureTo) * whole - 0.01f);
  // An empty area proves nothing about its colour. The limit comes before IsWhite, so that large
  // areas aren't looked through.
  return glm::all(glm::lessThan(from, to)) && glm::all(glm::lessThan(to - from, glm::ivec2(kMost))) &&
         sprite.texture->IsWhite(from, to);
}

// Draws three by three pieces: the corners keep their shape, the sides stretch along one axis and
// the middle along both. The edge is the length that one unit of the sprite's border takes up.
void DrawSliced(const Sprite& sprite, const glm::mat4& place, const Piece& whole, float edge,
                const Color& color) {
  const glm::vec2 size = whole.to - whole.from;
  const glm::vec2 near(sprite.border.x, sprite.border.y), far(sprite.border.z, sprite.border.w);
  // Along an axis without borders the whole sprite stretches. The borders of the other axis stretch as much,
  // and so keep their shape.
  for (int axis = 0; axis < 2; ++axis)
    if (near[axis] + far[axis] == 0) edge = size[axis] / sprite.size[axis];
  // Four cuts for each axis: the near side, the near border, the far border and the far side.
  glm::vec2 places[4], textures[4];
  for (int axis = 0; axis < 2; ++axis) {
    const float borders = (near[axis] + far[axis]) * edge;
    // Borders that need more than the whole size shrink together. Two borders of 20 with an edge
    // of 1 need 40; in a size of 30 the unit becomes 0.75, so they take 15 each and nothing is
    // left for the middle.
    const float unit = borders > size[axis] ? edge * size[axis] / borders : edge;
    // The step in the texture for one unit of the sprite. It doesn't shrink with the borders on
    // the screen, so the cuts in the picture stay where they are.
    const float texel = (whole.textureTo - whole.textureFrom)[axis] / sprite.size[axis];
    const float steps[] = {0, near[axis], far[axis], 0};
    for (int cut = 0; cut < 4; ++cut) {
      const bool isFar = cut > 1;
      places[cut][axis] = isFar ? whole.to[axis] - steps[cut] * unit : whole.from[axis] + steps[cut] * unit;
      textures[cut][axis] =
          isFar ? whole.textureTo[axis] - steps[cut] * texel : whole.textureFrom[axis] + steps[cut] * texel;
    }
  }
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 3; ++x) {
      const Piece piece{{places[x].x, places[y].y},
                        {places[x + 1].x, places[y + 1].y},
                        {textures[x].x, textures[y].y},
                        {textures[x + 1].x, textures[y + 1].y}};
      // Borders of zero and a middle that was squeezed away leave pieces without an area.
      if (piece.to.x <= piece.from.x || piece.to.y <= piece.from.y) continue;
      const bool isFace = x == 1 && y == 1 && IsFace(sprite, place, piece);
      DrawPiece(isFace ? nullptr : sprite.texture.get(), place, piece, color);
    }
}

/// Where the hand of a clock meets the square around it.
glm::vec2 OnSquare(float angle) {
  // The angle begins at the top and grows clockwise, as sine goes to x and cosine to y.
  const glm::vec2 hand(std::sin(angle), std::cos(angle));
  // Dividing by the longer part pushes the hand out to the square: an eighth of a turn gives the
  // corner (1, 1), a quarter gives (1, 0.5).
  return 0.5f + 0.5f * hand / std::max(std::abs(hand.x), std::abs(hand.y));
}

// Draws a fan of triangles around the middle, each as a quad with one corner given twice. A fill
// of 0.5 ends at half a turn and takes three of them: up to 45, 135 and 180 degrees.
void DrawRound(const Texture* texture, const glm::mat4& place, const Piece& whole, float fill,
               const Color& color) {
  const float end = fill * glm::two_pi<float>();
  const float corner = glm::quarter_pi<float>();
  for (float from = 0; from < end;) {
    // Goes on to the next corner of the square. After the first corner they are a quarter of a turn apart.
    const float next = from < corner ? corner : from + 2 * corner;
    // A triangle must not reach past a corner of the square, as its straight outer side would cut
    // that corner off.
    const float to = std::min(end, next);
    const glm::vec2 last = OnSquare(to);
    Painter::Quad(texture, place,
                  {whole.At({0.5f, 0.5f}, color), whole.At(last, color), whole.At(last, color),
                   whole.At(OnSquare(from), color)});
    from = next;
  }
}

/// Leaves out the middle, where the vignette is transparent.
void DrawVignette(const glm::mat4& place, const Piece& whole, const Color& color) {
  constexpr int kColumns = 18, kRows = 12;
  // The colour is clear up to 0.32 from the middle and nearly full at the corners, 0.707 away.
  // Halfway, where out is 0.5, the factor is 0.5 * 0.825, about 0.41, so the edge sets in softly.
  const auto corner = [&](int x, int y) {
    const glm::vec2 part(static_cast<float>(x) / kColumns, static_cast<float>(y) / kRows);
    const float out = std::max(0.f, (glm::distance(part, glm::vec2(0.5f)) - 0.32f) / 0.39f);
    return whole.At(part, {color.r, color.g, color.b, color.a * out * (0.65f + 0.35f * out)});
  };
  for (int y = 0; y < kRows; ++y)
    for (int x = 0; x < kColumns; ++x) {
      const Painter::Corner corners[] = {corner(x, y), corner(x + 1, y), corner(x + 1, y + 1),
                                         corner(x, y + 1)};
      // One visible corner is enough, since the colour fades across the quad.
      if (std::ranges::any_of(corners, [](const auto& each) { return each.color.a > 0; }))
        Painter::Quad(nullptr, place, corners);
    }
}

}  // namespace

void Image::Draw(const Rect& rect, const engine::Color& tint) {
  const engine::Color color = Color * tint;
  if (color.a <= 0) return;
  const glm::mat4& place = Owner().Matrix();
  const Texture* const texture = Sprite ? Sprite->texture.get() : nullptr;
  Piece whole = WholeOf(*this, rect);
  // Without a sprite there are no borders to cut at, so a sliced image falls through to the plain
  // quad at the end.
  if (Kind == Form::Sliced && Sprite) return DrawSliced(*Sprite, place, whole, Edge, color);
  const float fill = std::clamp(Fill, 0.f, 1.f);
  if (Kind == Form::Vignette) return DrawVignette(place, whole, color);
  if (Kind == Form::Round) return DrawRound(texture, place, whole, fill, color);
  if (Kind == Form::Filled) whole = whole.Cut({0, 0}, {fill, 1});
  DrawPiece(texture, place, whole, color);
}

bool Image::IsHit(const Rect& rect, const glm::vec2& point) const {
  if (HitAlpha <= 0 || !Sprite) return true;
  const Piece whole = WholeOf(*this, rect);
  const glm::vec2 part = (point - whole.from) / (whole.to - whole.from);
  // Points in the margins that a kept shape leaves free don't hit.
  if (glm::any(glm::lessThan(part, glm::vec2(0))) || glm::any(glm::greaterThan(part, glm::vec2(1))))
    return false;
  const glm::ivec2 size = Sprite->texture->Size();
  const glm::ivec2 pixel = glm::mix(whole.textureFrom, whole.textureTo, part) * glm::vec2(size);
  // A point on the far side has the part 1, which in a texture 64 wide gives pixel 64, so it is
  // clamped to 63.
  return Sprite->texture->AlphaAt(glm::clamp(pixel, glm::ivec2(0), size - 1)) >= HitAlpha;
}

}  // namespace engine
