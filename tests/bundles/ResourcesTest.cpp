// Templates and doves that code finds by a folder and a name.
#include <gmock/gmock.h>

#include "engine/archive/Bundle.hpp"
#include "engine/base/Checksum.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/interface/Controls.hpp"
#include "game/bundles/Resources.hpp"
#include "game/construction/StrangersDoves.hpp"
#include "game/core/Lessons.hpp"
#include "tests/archive/Pack.hpp"
#include "tests/scene/Authoring.hpp"

namespace {

using game::bundles::ResourceManager;
using game::construction::GetStrangersDove, game::construction::IsBotAlwaysActive;
using testing::IsSupersetOf;
using enum game::bundles::ResourceFolders;

struct Resources : Authoring {
  Resources() {
    engine::files::SetSaved(saved.Get());
    engine::files::MakeFolder(saved / "Extract");
  }
  ~Resources() override {
    engine::Bundle::UnloadAll();
    engine::LastingValue::ResetAll();
    engine::files::SetSaved({});
  }
  /// A bundle that the game knows, already unpacked.
  void Unpacked(game::bundles::ResourceFolders folder,
                const std::vector<std::pair<std::string, std::string>>& entries) {
    game::bundles::AssetBundleData data{.Folder = folder};
    const engine::Path file = saved / "Extract" / data.LowerCaseFolder();
    Pack(file, entries);
    data.Size = static_cast<int>(engine::files::Size(file));
    data.Checksum = engine::Checksum(*engine::files::Read(file));
    Write("settings/Bundles.json", engine::ToText(game::bundles::BundleList{.AssetBundles = {data}}));
  }

  TempFolder saved;
};

TEST_F(Resources, SeveralTemplatesShareAUid) {
  Write("settings/ScriptableLoader.json", R"({"Prefabs": [{"Folder": "Trees", "Prefabs": [
      {"Uid": "Tree", "Resource": "Oak"}, {"Uid": "Tree", "Resource": "Gone"}, {"Uid": "Tree", "Resource": "Elm"}]}]})");
  for (const char* tree : {"Ash", "Elm", "Oak"})
    Write("resources/Trees/" + std::string(tree) + ".json", "{}");

  EXPECT_EQ(ResourceManager::GetPrefab(Trees, "Tree")->Name(), "Oak");
  EXPECT_EQ(ResourceManager::GetPrefab(Trees, "Ash")->Name(), "Ash");  // no row names the ash
  EXPECT_TRUE(log.empty());
  EXPECT_EQ(ResourceManager::GetSameUidPrefabs(Trees, "Tree").size(), 2u);
  EXPECT_EQ(log.back(), "prefab in folder Trees with uid Tree does not exist");
  EXPECT_TRUE(ResourceManager::GetSameUidPrefabs(Trees, "Bush").empty());
  EXPECT_EQ(log.back(), "[ResourceManager] GetSameUidPrefabs can't find Bush in Trees");
  EXPECT_EQ(ResourceManager::GetPrefab(Trees, "")->Name(), "Oak");
  EXPECT_EQ(log.back(), "[ScriptableLoader] GetPrefab| Uid is null, folder=`Trees`. Check it!");
}

TEST_F(Resources, BundlesHaveWhatTheGameLacks) {
  Write("resources/Trees/Oak.json", R"({"tag": "own"})");
  Unpacked(Trees, {{"Oak.json", R"({"tag": "new"})"}, {"Elm.json", R"({"tag": "new"})"}});
  EXPECT_EQ(ResourceManager::GetPrefab(Trees, "Oak")->Tag(), "own");
  EXPECT_EQ(ResourceManager::GetPrefab(Trees, "Elm")->Tag(), "new");
  EXPECT_TRUE(log.empty());
  EXPECT_FALSE(ResourceManager::GetPrefab(Trees, "Ash") || ResourceManager::GetClip(Music, "Sad"));
  EXPECT_THAT(log, IsSupersetOf({"Can't get bundle=`trees` objectName=`Ash`",
                                 "Can't get bundle=`music` objectName=`Sad`"}));
  EXPECT_TRUE(ResourceManager::UnloadBundle(Trees, true));
  EXPECT_FALSE(ResourceManager::UnloadBundle(Trees, true));
  EXPECT_EQ(ResourceManager::GetPrefab(Trees, "Elm")->Tag(), "new");
}

TEST_F(Resources, WindowsHoldTheirPicturesOnlyWhileTheyAreOpen) {
  engine::Object& window = engine::Copy(engine::TemplateFromText(R"({
      "SpriteFromResourceLoaderGroup": {"_images": ["Picture"]},
      "children": [{"name": "Picture", "Image": {}, "SpriteFromResourceLoader": {"_spriteName": "locked_chest"}}]})"));
  const engine::Image& image = *window.Child("Picture")->Find<engine::Image>();
  ASSERT_TRUE(image.Sprite);
  EXPECT_EQ(image.Sprite->size, glm::vec2(480, 240));
  const std::weak_ptr<engine::Texture> held = image.Sprite->texture;
  window.SetActive(false);
  EXPECT_TRUE(!image.Sprite && held.expired());
  window.SetActive(true);
  EXPECT_TRUE(image.Sprite);
}

TEST_F(Resources, StrangersHaveDovesOfTheirOwn) {
  Unpacked(Rafts, {{"7.1.json", R"({"Sections": [{"Element": "Bed"}]})"},
                   {"7.1a.json", "{}"},
                   {"7.2.json", "torn"},
                   {"4.2.json", R"({"Sections": [{"Element": "Net"}]})"},
                   {"4.2a.json", "{}"}});
  const auto dove = [](int level, int index) { return engine::ToText(GetStrangersDove(level, index)); };
  const std::string first = dove(4, 2);
  EXPECT_TRUE(IsBotAlwaysActive(4, 1));
  game::core::Lessons::TutorialDone = true;
  EXPECT_EQ(dove(0, 5), first);
  EXPECT_NE(dove(4, 2), first);
  EXPECT_EQ(GetStrangersDove(7, 1).Sections.at(0).Element, "Bed");
  EXPECT_TRUE(IsBotAlwaysActive(4, 2) && IsBotAlwaysActive(7, 1));
  EXPECT_FALSE(IsBotAlwaysActive(4, 1) || IsBotAlwaysActive(7, 2));

  EXPECT_FALSE(GetStrangersDove(9, 9).Sections.empty());
  EXPECT_TRUE(log.empty());
  EXPECT_EQ(dove(9, 9), dove(7, 2));
  EXPECT_EQ(log.size(), 1u);  // the message about the torn layout
}

}  // namespace
