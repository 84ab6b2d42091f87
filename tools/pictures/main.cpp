// Takes the picture of every item's model for the interface: poldra-pictures FOLDER
// The sheet and the list beside it are like those of tools/atlas.mjs. Sprites are named "Items/Log".
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <thread>

#include "engine/graphics/Portrait.hpp"
#include "engine/scene/Template.hpp"
#include "engine/storage/Files.hpp"

namespace {

constexpr int kSide = 128, kGutter = 4, kRow = 16;  // the gutter as in the other sheets

struct Shot {
  std::string name;
  engine::Pose pose;
  engine::Picture picture{};
};

std::vector<Shot> Pose() {
  std::vector<Shot> shots;
  for (const std::string& uid : engine::TemplatesIn("Items"))
    if (const engine::Object* const look = engine::FindLook("Items/" + uid))
      shots.push_back({"Items/" + uid, engine::Pose::Of(*look)});
  return shots;
}

void DrawAll(std::vector<Shot>& shots) {
  std::atomic<size_t> next = 0;
  const auto draw = [&] {
    for (size_t i = next++; i < shots.size(); i = next++) shots[i].picture = Draw(shots[i].pose, kSide);
  };
  std::vector<std::jthread> hands;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) hands.emplace_back(draw);
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) return std::fprintf(stderr, "poldra-pictures FOLDER\n"), 2;
  std::vector<Shot> shots = Pose();
  DrawAll(shots);

  const int step = kSide + kGutter, rows = (static_cast<int>(shots.size()) + kRow - 1) / kRow;
  engine::Picture sheet{kRow * step + kGutter, std::max(1, rows) * step + kGutter, {}};
  sheet.pixels.resize(4 * static_cast<size_t>(sheet.width) * sheet.height);
  std::string list;
  for (size_t i = 0; i < shots.size(); ++i) {
    const int x = kGutter + static_cast<int>(i) % kRow * step,
              y = kGutter + static_cast<int>(i) / kRow * step;
    for (int row = 0; row < kSide; ++row)
      std::copy_n(shots[i].picture.At(0, row), 4 * kSide, sheet.At(x, sheet.height - y - kSide + row));
    char entry[256];
    std::snprintf(entry, sizeof entry,
                  R"(%s{"name":"%s","sheet":"items","x":%d,"y":%d,"width":%d,"height":%d})", i ? ",\n" : "",
                  shots[i].name.c_str(), x, y, kSide, kSide);
    list += entry;
  }
  const engine::Path folder = arguments[1];
  return engine::files::Write(folder / "items.png", sheet.Png()) &&
                 engine::files::Write(folder / "items.json", "[\n" + list + "\n]\n")
             ? 0
             : 1;
}
