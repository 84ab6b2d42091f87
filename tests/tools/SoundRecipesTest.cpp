// The build tells whoever writes a sound what is wrong with it, and where.
#include <gmock/gmock.h>

#include "tests/TempFolder.hpp"

namespace {

using namespace engine;

/// What the build says to a sound with this layer.
std::string Build(const std::string& layer) {
  const TempFolder folder;
  files::Write(folder / "data/sounds/bell.json",
               R"({"ring": {"seconds": 0.1, "layers": [{"volume": "1 0@.1", )" + layer + "}]}}");
  const auto tools = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../tools";
  const std::string command =
      "cd " + folder.Get().string() + " && node '" + (tools / "sounds.mjs").string() + "' made 2>said";
  const bool isBuilt = std::system(command.c_str()) == 0;
  EXPECT_EQ(isBuilt, files::Exists(folder / "made/bell-ring.wav"));
  return files::Read(folder / "said").value_or("");
}

TEST(SoundRecipes, AreRefusedWithTheirFileAndPlace) {
  EXPECT_EQ(Build(R"("wave": "noise")"), "");
  EXPECT_THAT(Build(R"("wave": "noise", "volum": 1)"), testing::HasSubstr(R"(found "volum")"));
  for (const char* layer : {R"("wave": "noise", "volum": 1)", R"("wave": "nose")", R"("wave": "sine")",
                            R"("wave": "ring", "partials": "1 1 .1")"})
    EXPECT_THAT(Build(layer), testing::StartsWith("data/sounds/bell.json: ring: expected ")) << layer;
}

}  // namespace
