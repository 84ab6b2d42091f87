/*
 * Tests the menu that appears while a building is being placed, driving it through signals and
 * services in the running game scene. A piece is begun either through the recipe card (`Build`) or
 * by firing `WantCrafting`; the tests then read the `ReplaceSignals` flags, the preview and the
 * menu's objects. Backpack, player level and dublons are shared state that each test sets up for
 * itself. Signals that take effect over time need a `Play` before the result is read, and local
 * listeners have to be forgotten before they go out of scope.
 */
#include "game/construction/NewBuildPreview.hpp"
#include "game/player/ActivityController.hpp"
#include "game/stations/BeautifulBuildManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace building_menu_test {

using namespace game;
using stations::BeautifulBuildManager;

struct BuildingMenu : GameFixture {
  BuildingMenu() {
    Enter("Game");
    Play(0.5);
  }
  // `CraftBuilding` is fired without a uid, so the recipe has to be changed first; in the other
  // order the piece chosen before would be begun.
  void Build(const std::string& uid) {
    Get<stations::CraftStudiedInfoManager>().ChangeRecipe(*Get<items::Items>().GetRecipe(uid));
    Get<construction::CraftBuilding>().Fire();
  }
  void Put(int cell, const char* uid, int amount) {
    const auto backpack = Get<items::ContainersFactory>().GetSavedContainer("Backpack");
    backpack->Cells().at(cell)->Set(&Get<items::Items>().Get(uid), amount);
  }
  std::string Shown() { return Get<construction::INewBuildPreview>().GetPreview().Uid; }
};

TEST_F(BuildingMenu, TellsWhetherAPieceCanBeBuilt) {
  // Held by reference, so each assignment below changes the player's level in place. The stored 3
  // is level 4 on screen, one short of the pillar's 5, and the stored 4 just reaches it.
  int& level = Get<player::PlayerManager>().GetPlayerJson()->Level;  // one less than players see
  const auto canBuild = [this](const char* uid) {
    Build(uid);
    return std::pair(*construction::ReplaceSignals::IsConditionsMet,
                     *construction::ReplaceSignals::IsEnoughResForBuild);
  };
  level = 3;
  EXPECT_FALSE(canBuild("Pillar").first);  // a pillar needs level 5
  level = 4;
  EXPECT_EQ(canBuild("Pillar"), std::pair(true, false));
  Put(0, "Log", 4);
  Put(1, "Rope", 1);
  EXPECT_EQ(canBuild("Pillar"), std::pair(true, true));
  // High enough that the level can't be what refuses the jetty.
  level = 30;
  EXPECT_FALSE(canBuild("Jetty").first);  // a jetty needs a sawmill
}

TEST_F(BuildingMenu, GoesOnWithWhatIsChosen) {
  Get<player::PlayerManager>().GetPlayerJson()->Level = 10;
  Put(0, "Log", 9);
  Put(1, "Rope", 9);
  Get<core::WantCrafting>().Fire("Pillar");
  Play(0.5);
  EXPECT_EQ(Shown(), "Pillar");
  int begun = 0;
  struct Ear {
    int& begun;
    void OnCraft() { ++begun; }
  } ear{begun};
  // Listening starts after the pillar was begun, so `begun` counts just what scrolling the row
  // causes.
  Get<construction::CraftBuilding>().Listen(&ear, &Ear::OnCraft);

  auto& list = *Get<stations::BeautifulBuildView>().Owner().FindBelow<ui::ScrollToObject2>();
  list.ScrollTo(list.Selected() + 2);
  Play(1);
  EXPECT_EQ(Shown(), "WoodenLadder");
  EXPECT_EQ(begun, 1);  // not again when the row stops scrolling
  EXPECT_FALSE(*construction::ReplaceSignals::IsEnoughResForBuild);
  // The ear lives on the stack while the signal outlives this test, so it must be forgotten here.
  // The checks above are EXPECTs, which let the test run on to this line even when one fails.
  engine::AnySignal::Forget(&ear, sizeof ear);
}

TEST_F(BuildingMenu, AColourIsLookedAtBeforeItIsBought) {
  auto& player = *Get<player::PlayerManager>().GetPlayerJson();
  player.Level = 10;
  player.Dublon = 12;
  Put(0, "Plank", 40);
  Put(1, "Nails", 40);
  Get<core::WantCrafting>().Fire("WoodenWall");
  Play(0.3);
  EXPECT_TRUE(*construction::ReplaceSignals::IsEnoughResForBuild);
  const engine::Object& menu = Get<stations::BeautifulBuildView>().Owner();
  EXPECT_TRUE(menu.At("Panel/Middle/Skins")->IsActive());
  // Looking at the colour changes the preview but makes the piece unaffordable, though planks and
  // nails are untouched. Buying it takes 12 dublons, 12 - 12 = 0, and the flag turns true again.
  menu.At("Panel/Skins/2")->Find<ui::UISimpleButton>()->Click();
  EXPECT_FALSE(*construction::ReplaceSignals::IsEnoughResForBuild);
  EXPECT_EQ(Get<construction::INewBuildPreview>().GetPreview().Skin, "Red");
  menu.At("Panel/BuySkin")->Find<ui::UISimpleButton>()->Click();
  EXPECT_TRUE(*construction::ReplaceSignals::IsEnoughResForBuild);
  EXPECT_EQ(player.Dublon, 0);
  Build("Pillar");  // a pillar comes in no other colour
  EXPECT_FALSE(menu.At("Panel/Middle/Skins")->IsActive());
}

TEST_F(BuildingMenu, StaysAwayWhileSomethingFoundIsPlaced) {
  auto& card = Get<stations::CraftStudiedInfoManager>();
  const engine::Object& menu = *Get<stations::BeautifulBuildView>().Owner().At("Panel");
  Build("Pillar");
  Get<construction::ReplaceSignals>().Craft.Fire();
  EXPECT_TRUE(menu.IsActive());
  Get<construction::ReplaceSignals>().Reset.Fire();
  Play(0.5);
  // No other recipe is chosen before the second `Craft`; the emptied tab is what has to keep the
  // panel hidden.
  card.CurrentTab.clear();  // as when a sea chest is placed
  Get<construction::ReplaceSignals>().Craft.Fire();
  EXPECT_FALSE(menu.IsActive());
}

TEST_F(BuildingMenu, NamesWhatIsInTheWay) {
  struct Ear {
    std::string heard;
    void Hear(const std::string& text) { heard = text; }
  } ear;
  Get<core::AlertsShow>().Listen(&ear, &Ear::Hear);
  Get<core::NoticeShow>().Listen(&ear, &Ear::Hear);
  // `heard` isn't cleared between calls, so a call that brings no message returns the previous
  // text. Neighbouring expectations below therefore have to differ, or a silent failure would
  // pass.
  const auto whyNot = [&](const char* uid) {
    Build(uid);
    items::Cell cell;
    cell.Put(Get<items::Items>().Get(uid), 1);
    Get<stations::CraftStudiedInfoManager>().BuildNow(cell);
    Play(0.5);
    Get<player::ActivityController>().PressButton(0);
    Play(1.2);
    return ear.heard;
  };
  int& level = Get<player::PlayerManager>().GetPlayerJson()->Level;  // one less than players see
  level = 3;
  EXPECT_EQ(whyNot("Pillar"), "From level 5");
  level = 30;
  EXPECT_EQ(whyNot("Jetty"), "First build: Sawmill");
  EXPECT_EQ(whyNot("Pillar"), "NotEnoughLogForBuild");
  Get<construction::INewBuild>().Build({.Uid = "Canopy", .Position = {1.5f, 0, 1.5f}});
  EXPECT_EQ(whyNot("Canopy"), "You have it already.");
  // Pays for the wall, which leaves the unbought skin as the obstacle.
  Put(0, "Plank", 40);
  Put(1, "Nails", 40);
  Get<progression::ISkinsSelector>().Select("WoodenWall", 1);
  EXPECT_EQ(whyNot("WoodenWall"), "SkinNotBought");
  engine::AnySignal::Forget(&ear, sizeof ear);
}

}  // namespace building_menu_test
