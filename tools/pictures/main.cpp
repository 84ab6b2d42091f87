// `poldra-pictures FOLDER` writes all sprites of the interface and a picture of every item's model to FOLDER.
// Sprites that are only white share a sheet, of which the game keeps only the alpha. Each of the others has
// its own sheet, which the game reads when the sprite is first seen. Items are named "Items/Log".
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <thread>

#include "engine/graphics/Portrait.hpp"
#include "engine/scene/Template.hpp"
#include "engine/storage/Files.hpp"
#include "tools/pictures/Drawings.hpp"

namespace {

constexpr int kItem = 128;  // pixels a side

std::vector<Drawn> TakeItems() {
  std::vector<Drawn> items;
  std::vector<engine::Pose> poses;
  for (const std::string& uid : engine::TemplatesIn("Items"))
    if (const engine::Object* const look = engine::FindLook("Items/" + uid)) {
      items.push_back({{"Items/" + uid}});
      poses.push_back(engine::Pose::Of(*look));
    }
  std::atomic<size_t> next = 0;
  const auto take = [&] {
    for (size_t i = next++; i < items.size(); i = next++) items[i].picture = Draw(poses[i], kItem);
  };
  std::vector<std::jthread> hands;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) hands.emplace_back(take);
  hands.clear();
  return items;
}

bool IsWhite(const Drawn& sprite) {
  constexpr int kLeast = 250;  // thin edges aren't quite white
  const std::vector<std::uint8_t>& pixels = sprite.picture.pixels;
  for (size_t i = 0; i < pixels.size(); i += 4)
    if (pixels[i + 3] > 0 && std::min({pixels[i], pixels[i + 1], pixels[i + 2]}) < kLeast) return false;
  return true;
}

bool WriteEach(const engine::Path& folder, const std::vector<Drawn>& pictures) {
  return std::ranges::all_of(pictures, [&](const Drawn& each) {
    return engine::files::Write(folder / (each.names[0] + ".png"), each.picture.Png());
  });
}

bool WriteAll(const engine::Path& folder) {
  std::vector<Drawn> white = DrawSprites();
  const auto firstColored = std::stable_partition(white.begin(), white.end(), IsWhite);
  std::vector<Drawn> colored(firstColored, white.end());
  white.erase(firstColored, white.end());
  Places sprites, items;
  return engine::files::Write(folder / "icon.png", DrawWindowIcon().Png()) &&
         WriteEach(folder / "WindowSprites", DrawWindowPictures()) &&
         WriteWhite(folder, std::move(white), sprites) && WriteColored(folder, colored, sprites) &&
         WriteList(folder / "atlas.json", std::move(sprites)) && WriteColored(folder, TakeItems(), items) &&
         WriteList(folder / "items.json", std::move(items));
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) return std::fprintf(stderr, "poldra-pictures FOLDER\n"), 2;
  try {
    return WriteAll(arguments[1]) ? 0 : 1;
  } catch (const std::exception& error) {
    return std::fprintf(stderr, "%s\n", error.what()), 1;
  }
}
