#include <gmock/gmock.h>

#include "engine/archive/Bundle.hpp"
#include "engine/scene/Template.hpp"
#include "tests/archive/Pack.hpp"
#include "tests/scene/Authoring.hpp"

namespace {

using namespace engine;
using testing::ElementsAre, testing::ThrowsMessage;

struct BundleTest : Authoring {
  BundleTest() {
    Write("resources/Controls/Post.json", R"({ "children": [{ "name": "Top" }] })");
    Pack(folder / "construction", {{"Wall.0.json", R"({ "use": "Controls/Post", "tag": "Build" })"},
                                   {"Broken.json", R"({ "tag": [] })"},
                                   {"2.3", "a layout"},
                                   {"Sun.png", Bitmap{1, 2, std::vector<std::uint8_t>(8, 255)}.Png()},
                                   {"Fog.png", "no picture"},
                                   {"Sea.wav", *files::Read(files::Made("sounds/" + sound + ".wav"))},
                                   {"Rain.wav", "no sound"}});
  }
  ~BundleTest() override { Bundle::UnloadAll(); }

  const std::string sound = "alert";
};

TEST_F(BundleTest, GivesWhatItHoldsByNameAndKind) {
  Bundle& bundle = *Bundle::Open(folder / "construction");
  Object* const wall = bundle.FindTemplate("Wall.0");
  ASSERT_TRUE(wall);
  EXPECT_EQ(wall, bundle.FindTemplate("Wall.0"));
  const Object& copy = Copy(*wall);
  EXPECT_EQ(copy.Name(), "Wall.0(Clone)");
  EXPECT_EQ(copy.Tag(), "Build");
  EXPECT_TRUE(copy.At("Top"));
  EXPECT_EQ(bundle.FindText("2.3"), "a layout");
  EXPECT_EQ(bundle.FindSprite("Sun")->size, glm::vec2(1, 2));
  EXPECT_EQ(LengthOf(bundle.FindClip("Sea")), LengthOf(FindClip(sound)));
  EXPECT_TRUE(log.empty());

  EXPECT_FALSE(bundle.FindTemplate("Roof") || bundle.FindSprite("2.3") || bundle.FindText("2"));
  EXPECT_TRUE(log.empty()) << "what isn't there is no mistake";
  EXPECT_FALSE(bundle.FindTemplate("Broken") || bundle.FindSprite("Fog") || bundle.FindClip("Rain"));
  EXPECT_EQ(log.size(), 3u);
}

TEST_F(BundleTest, EndsWithItsSceneButNotItsCopies) {
  const Ref<Bundle> first = Bundle::Open(folder / "construction"),
                    second = Bundle::Open(folder / "construction");
  const Ref<Object> wall = first->FindTemplate("Wall.0"), other = second->FindTemplate("Wall.0");
  const Ref<Object> copy = Copy(*wall);
  first->Unload(false);
  EXPECT_FALSE(first);
  EXPECT_TRUE(wall && second);
  Bundle::UnloadAll();
  EXPECT_FALSE(wall || other || second);
  EXPECT_TRUE(copy);

  EXPECT_FALSE(Bundle::Open(folder / "nothing"));
  files::Write(folder / "damaged", "PK and so on");
  EXPECT_FALSE(Bundle::Open(folder / "damaged"));
}

TEST(BundleManifest, PutsEachBundleBehindWhatItNeeds) {
  const BundleManifest manifest{{{"a", {"c", "d"}}, {"c", {"d"}}, {"x", {"y"}}, {"y", {"x"}}}};
  EXPECT_THAT(manifest.InOrder({"a", "b", "c", "d"}), ElementsAre("d", "c", "a", "b"));
  EXPECT_THAT(
      [&] {
        manifest.InOrder({"b", "x", "y"});
      },
      ThrowsMessage<DependencyError>("bundles need each other: x y x"));
  EXPECT_THAT(
      [&] {
        manifest.InOrder({"a", "c"});
      },
      ThrowsMessage<DependencyError>("a bundle is missing that others need: a c d"));
}

}  // namespace
