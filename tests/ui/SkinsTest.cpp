#include <gmock/gmock.h>

#include "engine/scene/Asset.hpp"
#include "game/construction/SkinTypeSelector.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/TutorialArrows.hpp"
#include "game/ui/SkinColor.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace skins_test {

using namespace game;
using namespace game::ui;

struct Skins : TouchedScreen {};

TEST_F(Skins, ABuildingTakesTheColourOfItsSkin) {
  engine::Object& house = engine::Object::Make("House");
  const auto& wall = engine::Object::Make("Wall", &house).Add<engine::Model>();
  const auto skins =
      MadeOf<construction::SkinTypeSelector>(engine::Asset<progression::SkinsData>("SkinsData"));
  skins->SetSkin(&house, "Striped", false);  // no skin of any building
  EXPECT_FALSE(wall.Override());
  skins->SetSkin(&house, "Red", false);
  ASSERT_TRUE(wall.Override());
  EXPECT_GT(wall.Override()->r, wall.Override()->b);
  skins->SetSkin(&house, "", false);
  EXPECT_FALSE(wall.Override());

  const engine::Object& sail = engine::Copy(engine::TemplateFromText(
      R"({"SkinColorComponent": {"_color": "Green"}, "children": [{"name": "Cloth", "active": false, "Model": {}}]})"));
  const auto& green = sail.Child("Cloth")->Find<engine::Model>()->Override();
  ASSERT_TRUE(green);
  EXPECT_GT(green->g, green->r);
}

TEST_F(Skins, AHighlightGivesBackWhatItCovered) {
  engine::Object& house = engine::Object::Make("House");
  auto& wall = engine::Object::Make("Wall", &house).Add<engine::Model>();
  const auto wood = std::make_shared<engine::Material>(), glow = std::make_shared<engine::Material>();
  glow->SetColor({0, 1, 0, 1});
  wall.SetMaterials({wood});
  auto& highlight = house.Add<UIBuildingHighlight>();
  highlight.SetMaterial(glow);
  EXPECT_THAT(wall.GetMaterials(), testing::Each(glow));
  EXPECT_EQ(wall.Override(), glow->GetColor());
  highlight.ReturnMaterials();
  EXPECT_THAT(wall.GetMaterials(), testing::Contains(wood));
  EXPECT_FALSE(wall.Override());
}

TEST_F(Skins, AnArrowShowsTheLogFromAfar) {
  engine::Object& player = engine::Object::Make("Player");
  player.Add<player::Movement>();
  const auto& log =
      *engine::Copy(engine::TemplateFromText(
                        R"({"TutorialLog": {"_arrow": "Arrow"}, "children": [{"name": "Arrow"}]})"))
           .Find<quests::TutorialLog>();
  const engine::Object& arrow = *log.Owner().Child("Arrow");
  const auto at = [&](float distance) {
    player.SetPosition({distance, 0, 0});
    Frame();
    return arrow.IsActive();
  };
  EXPECT_FALSE(at(20));
  quests::QuestManager::LessonItem = "Log";
  EXPECT_FALSE(at(30));
  EXPECT_TRUE(at(20));
  EXPECT_TRUE(at(0.5f));  // within a metre the arrow stays as it is
  EXPECT_FALSE(at(26));
  EXPECT_FALSE(at(0.5f));
}

}  // namespace skins_test
