#include "game/core/ItemSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/progression/PrizeGiver.hpp"
#include "tests/startup/GameFixture.hpp"

namespace skins_test {

using namespace game;

TEST_F(GameFixture, AReceivedSkinCanBeChosenAtOnce) {
  engine::Container& scene = Enter("Game");
  auto& chosen = scene.Get<progression::ISkinsSelector>();
  chosen.Select("Boat", -3);
  EXPECT_EQ(chosen.GetSelectedIndex("Boat"), 0);
  EXPECT_FALSE(chosen.GetSelected("Boat"));

  const auto receive = [&](const char* skin) {
    scene.Get<core::AddItemGroup>().Fire({.Items = {{skin, 1}}});
    EXPECT_TRUE(scene.Get<progression::SkinsBuyManager>().IsBought(skin));
    Play(0.6);
    scene.Get<progression::SkinTakePopupView>()
        .Owner()
        .At("Main/Panel/Buttons/Go")
        ->Find<ui::UISimpleButton>()
        ->Click();
  };
  scene.Get<construction::INewBuild>().Build({.Uid = "Canopy", .Position = {1.5f, 0, 1.5f}});
  receive("Canopy.Yellow");
  EXPECT_EQ(scene.Get<construction::NewBuildData>().GetAll().back()->Skin, "Yellow")
      << "nobody builds a second";
  Play(0.6);
  receive("WoodenWall.Red");
  EXPECT_EQ(chosen.GetSelected("WoodenWall")->Color, ui::ColorType::Red);
  Play(0.6);
  EXPECT_FALSE(scene.Get<progression::SkinTakePopupView>().Owner().IsActive());

  chosen.Select("WoodenWall", 9);  // a skin that is gone
  EXPECT_FALSE(scene.New<progression::SkinsSelectManager>()->GetSelected("WoodenWall"));
}

TEST_F(GameFixture, APaintThatThePlayerHasBringsItsPrice) {
  engine::Container& scene = Enter("Game");
  scene.Get<progression::SkinsBuyManager>().SetBought("Boat.White");
  const int before = Dublons();
  scene.Get<progression::PrizeGiver>().Give({{"Boat.White", 1}});
  EXPECT_EQ(Dublons(), before + 10);
  scene.Get<core::AddItemGroup>().Fire({.Items = {{"Boat.White", 1}}});
  EXPECT_EQ(Dublons(), before + 20);
  scene.Get<progression::PrizeGiver>().Give({{"Bed.Green", 1}});
  EXPECT_EQ(Dublons(), before + 20);
}

}  // namespace skins_test
