#include "tools/pictures/Sheet.hpp"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr int kWidth = 4096;
/// Empty pixels around each picture, so that its neighbours never bleed into it. The smallest mipmap of a
/// sheet has one pixel for 4 x 4, so every position is a multiple of 4.
constexpr int kGutter = 4;

int Room(int pixels) { return (pixels + kGutter - 1) / kGutter * kGutter + kGutter; }

/// Places the pictures, which are sorted by height, in rows. Returns the height of the whole sheet.
int Place(const std::vector<Drawn>& drawn, std::vector<glm::ivec2>& places) {
  glm::ivec2 next(kGutter);
  int row = 0;
  for (const auto& [names, picture, border] : drawn) {
    if (next.x + picture.width + kGutter > kWidth) {
      next = {kGutter, next.y + Room(row)};
      row = 0;
    }
    places.push_back(next);
    next.x += Room(picture.width);
    row = std::max(row, picture.height);
  }
  return next.y + Room(row);
}

/// A transparent sheet. Its pixels are white, so that smoothing leaves no dark rim around pictures.
engine::Bitmap Blank(int width, int height) {
  engine::Bitmap sheet{width, height, {}};
  sheet.pixels.resize(4 * static_cast<size_t>(width) * height, 255);
  for (size_t i = 3; i < sheet.pixels.size(); i += 4) sheet.pixels[i] = 0;
  return sheet;
}

void Put(engine::Bitmap picture, const glm::ivec2& at, engine::Bitmap& sheet) {
  for (int y = 0; y < picture.height; ++y) {
    std::uint8_t* to = sheet.At(at.x, sheet.height - at.y - picture.height + y);
    for (int x = 0; x < picture.width; ++x, to += 4)
      if (const std::uint8_t* const from = picture.At(x, y); from[3] > 0) std::copy_n(from, 4, to);
  }
}

void List(const Drawn& drawn, const std::string& sheet, const glm::ivec2& corner, Places& places) {
  const auto& [names, picture, border] = drawn;
  for (const std::string& name : names)
    places.push_back({name, sheet, corner.x, corner.y, picture.width, picture.height, border});
}

bool Write(const engine::Path& folder, const std::string& sheet, const engine::Bitmap& picture) {
  return engine::files::Write(folder / engine::SheetFile(sheet), picture.Png());
}

}  // namespace

bool WriteWhite(const engine::Path& folder, std::vector<Drawn> drawn, Places& places) {
  std::ranges::stable_sort(drawn, std::greater(), [](const Drawn& each) { return each.picture.height; });
  std::vector<glm::ivec2> corners;
  const int height = Place(drawn, corners);
  engine::Bitmap sheet = Blank(kWidth, height);
  for (size_t i = 0; i < drawn.size(); ++i) {
    Put(drawn[i].picture, corners[i], sheet);
    List(drawn[i], engine::kWhiteSheet, corners[i], places);
  }
  return Write(folder, engine::kWhiteSheet, sheet);
}

bool WriteColored(const engine::Path& folder, const std::vector<Drawn>& drawn, Places& places) {
  return std::ranges::all_of(drawn, [&](const Drawn& each) {
    engine::Bitmap sheet = Blank(each.picture.width, each.picture.height);
    Put(each.picture, {0, 0}, sheet);
    List(each, each.names[0], {0, 0}, places);
    return Write(folder, each.names[0], sheet);
  });
}

bool WriteList(const engine::Path& file, Places places) {
  std::ranges::sort(places, {}, &engine::SpritePlace::name);
  const auto twice = std::ranges::adjacent_find(places, {}, &engine::SpritePlace::name);
  if (twice != places.end()) throw std::runtime_error("two sprites are called " + twice->name);
  return engine::files::Write(file, engine::ToText(places));
}
