// The crafting window and what it does with the player's things, in the scene of the game.
#include <gmock/gmock.h>

#include "engine/interface/Pointer.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/player/ActivityController.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/shop/ModernShopCellView.hpp"
#include "game/stations/CraftStudiedInfoManager.hpp"
#include "game/stations/RecipesManager.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/windows/Descriptions.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace game;
using testing::ElementsAre;
using Things = std::vector<std::pair<const char*, int>>;

// Starts each test in the game scene with an empty backpack and belt, so that `Count` reflects
// what the test hands out. `Open` and `Craft` go through the same signals as the game and then let
// it run briefly, because the window needs time to follow.
struct CraftingWindow : GameFixture {
  CraftingWindow() {
    Enter("Game");
    Play(0.5);
    for (const char* storage : {"Backpack", "Belt"})
      Get<items::ContainersFactory>().Storages().at(storage)->Clear(true);
  }

  // Replaces what is in the backpack rather than adding to it. The refresh at the end tells
  // listeners of the change, so lists and cards that are open can catch up.
  void Have(const Things& things) {
    const auto backpack = Backpack();
    backpack->ClearAll();
    for (const auto& [uid, count] : things) EXPECT_TRUE(backpack->Put({uid}, count)) << uid;
    Get<core::ItemsRefresh>().Fire();
  }
  std::shared_ptr<items::StackContainer> Backpack() {
    return Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  }
  // Counts over the player's backpacks, not over the large one alone.
  int Count(const char* uid) { return Get<items::PlayerBackpacksManager>().Count({uid}); }
  void Open(const windows::CraftOpenValue& value) {
    Get<ui::WindowsController>().Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire(
        value);
    Play(0.3);
  }
  save::PlayerJson& Player() { return *Get<player::PlayerManager>().GetPlayerJson(); }
  // Makes a thing at once. For a building it just begins the placing: nothing is paid until
  // `Build` has set the piece down.
  void Craft(const char* recipe) {
    Get<core::WantCrafting>().Fire(recipe);
    Play(0.2);
  }
  // Aims first and presses after the view has had time to follow; the longer wait at the end
  // covers the building itself. The piece must have been begun with `Craft`, after which several
  // can be placed in a row.
  void Build(const glm::vec3& place) {
    Get<core::PlayerLookAt>().Fire(place, 0.1f);
    Play(0.3);
    Get<player::ActivityController>().PressButton(0);
    Play(1.2);
  }
  engine::Object& Card() { return *Get<stations::UICraftStudiedInfoPanel>().Owner().Child("Recipe"); }
  // Reads the list as the player sees it, headings included, whatever order the rows have as
  // children. Hidden rows are skipped, and two rows at the same height would count as one.
  std::vector<std::string> List() {
    std::map<float, std::string> seen;  // by height, from the top
    const engine::Object& panel = Get<stations::UICraftRecipesStudiedPanel>().Owner();
    for (const engine::Object* row : panel.At("List/Content")->Children()) {
      if (!row->IsActive()) continue;
      const engine::Object* const name = row->Child("Name");
      // The map sorts upwards, so the height is negated: rows at y = -10 and y = -60 get the keys
      // 10 and 60, and the upper one comes first.
      seen[-row->Position().y] = (name ? name : row)->Find<engine::Label>()->GetText();
    }
    std::vector<std::string> names;
    for (const auto& [place, name] : seen) names.push_back(name);
    return names;
  }
};

TEST_F(CraftingWindow, ShowsFirstWhatIsReady) {
  Have({{"Log", 3}, {"Rope", 1}});
  Open({.TabSwitch = "Decorative"});
  EXPECT_THAT(List(),
              testing::IsSupersetOf({"Ready to make", "Wooden Spear", "Something is missing", "Rope"}));
  // Index 0 is the heading, so index 1 is the first thing that is ready.
  EXPECT_EQ(List()[1], "Wooden Spear");
  // Puts a question over the window, so the change of things below happens while the list is
  // covered. After going back, the list has to show the new state and not the old one.
  Get<ui::WindowsController>().Window<ui::YesNoPopupManager, ui::YesNoData>().Fire({});
  Have({{"PalmLeaf", 3}});
  Get<core::OnBack>().Fire();
  Play(0.5);
  EXPECT_EQ(List()[1], "Rope");

  // A building that the player may have only once is no longer ready to be made once it stands.
  core::Lessons::TutorialDone = true;
  Player().Level = 40;
  const items::Recipe& radar = *Get<items::Items>().GetRecipe("Radar");
  // `Things` holds bare character pointers. They point into the recipe's own strings, which
  // outlive this list.
  Things price;
  for (const core::Ingredient& each : radar.Ingredients)
    price.emplace_back(each.Thing.Uid.c_str(), each.Amount);
  Have(price);
  Open({.TabSwitch = radar.Type});
  // A name that isn't listed gives the length of the list, so a missing "Radar" can't pass for
  // place 1 or for the place after a heading.
  const auto placeOf = [this](const char* name) {
    const std::vector<std::string> list = List();
    return std::ranges::find(list, name) - list.begin();
  };
  EXPECT_EQ(placeOf("Radar"), 1);
  Get<construction::INewBuild>().Build({.Uid = "Radar", .Position = {1.5f, 0, 1.5f}});
  Open({.Recipe = "Radar"});
  EXPECT_EQ(placeOf("Radar"), placeOf("Already yours") + 1);
  EXPECT_NE(placeOf("Radar"), 1);

  Open({.TabSwitch = "Dove", .Recipe = "Campfire"});  // the recipe's own tab wins
  EXPECT_EQ(Get<stations::CraftStudiedInfoManager>().Recipe()->Uid, "Campfire");
  EXPECT_EQ(Get<stations::CraftStudiedInfoManager>().CurrentTab, "Production");
}

TEST_F(CraftingWindow, StaysAsItWasWhenAQuestionOverItHasClosed) {
  Have({});
  // With an empty backpack and no dublons none of the presses below can be paid for, and `ask`
  // expects each of them to bring up another window instead.
  Player().Level = 39;
  Player().Dublon = 0;
  auto& list = *Get<stations::UICraftRecipesStudiedPanel>().Owner().FindBelow<engine::ScrollArea>();
  auto& shelf = *Card().Parent()->At("Choose/Shop")->FindBelow<engine::ScrollArea>();
  auto& recipes = Get<stations::CraftRecipesStudiedManager>();
  // Takes down all that must survive a question: the open recipe or the shelf, the wall's chosen
  // skin and how far both lists are scrolled. The shelf's position counts as 0 while the card is
  // shown.
  const auto seen = [&] {
    const bool isShop = !Card().IsActive();
    return std::tuple(isShop ? "the shelf" : Card().Child("Header")->Find<engine::Label>()->GetText(),
                      Get<progression::ISkinsSelector>().GetSelectedIndex("WoodenWall"), list.GetPosition().y,
                      isShop ? shelf.GetPosition().y : 0);
  };
  // Compares the window before the press and after going back. The count of three makes sure that
  // the question really opened; otherwise an unchanged window would prove nothing.
  const auto ask = [&](const engine::Object& button) {
    const auto before = seen();
    button.Find<ui::UISimpleButton>()->Click();
    Play(0.5);
    EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 3);
    Get<core::OnBack>().Fire();
    Play(0.5);
    EXPECT_EQ(seen(), before);
  };

  // Makes the test an owner of the player's position, so it can set the value without moving the
  // player there.
  const auto place = core::kPlayerPosition.Own(Get<core::ObserverManager>());
  for (const core::PositionType where : {core::PositionType::Anchor, core::PositionType::Island}) {
    // Closed before the position changes, so that the window is opened afresh for each place.
    Get<ui::WindowsController>().CloseAllWindows();
    place->SetValue(where);
    Open({.Recipe = "Rope"});
    recipes.FocusOnRecipie({.Recipe = "WoodenSpear"});
    // A position that was set by hand, so a list that is rebuilt and scrolled anew after the
    // question would be noticed.
    list.SetPosition({0, 0.1f});
    ask(*Card().At("Craft/Button"));

    // A tab without a recipe brings up the shelf in place of the card.
    recipes.FocusOnRecipie({.TabSwitch = "Decorative"});
    list.SetPosition({0, 0.5f});
    shelf.SetPosition({0, 0.8f});
    ask(shelf.Owner().FindBelow<shop::ModernShopCellView>()->BuyButton()->Owner());
  }

  Get<ui::WindowsController>().CloseAllWindows();
  place->SetValue(core::PositionType::Anchor);
  Open({.Recipe = "WoodenWall"});
  // Chooses a skin that isn't bought. Unlike a new choice of recipe, closing the question must not
  // drop it.
  Card().At("Skins/Right")->Find<ui::UISimpleButton>()->Click();
  Play(0.5);
  ask(*Card().At("BuySkin"));
}

TEST_F(CraftingWindow, TheCardTellsWhatToDo) {
  // Logs, trash and leaves serve the campfire, while the radar is there because owning one must
  // disable making another.
  Have({{"Log", 20}, {"Trash", 20}, {"PalmLeaf", 3}, {"Radar", 1}});
  const struct {
    const char* recipe;
    int level;
    std::vector<std::string> seen;
  } cases[] = {{"Campfire", 1, {"Craft", "Craft/Parts", "Craft/Button"}},
               {"Sawmill", 2, {"Craft", "Craft/Parts", "Required"}},       // a sawmill needs a higher level
               {"LobsterTrap", 40, {"Craft", "Craft/Parts", "Required"}},  // a lobster trap needs a fish net
               {"Radar", 40, {"Craft", "Craft/Parts", "Craft/Disabled", "Craft/Have"}},
               {"ParrotPerch", 40, {"Dublons"}}};
  Open({});
  for (const auto& [recipe, level, seen] : cases) {
    // The table has levels as players see them, and the stored one is one less.
    Player().Level = level - 1;
    Get<core::RecipeSelect>().Fire(*Get<items::Items>().GetRecipe(recipe));
    // Checks hidden parts as well as shown ones: each of the ten must be active exactly when the
    // case lists it.
    for (const char* part : {"Craft", "Craft/Parts", "Craft/Button", "Craft/Disabled", "Craft/Have",
                             "Required", "Dublons", "Unblock", "Stripes", "Full"})
      EXPECT_EQ(Card().At(part)->IsActive(), std::count(seen.begin(), seen.end(), part) > 0)
          << recipe << " " << part;
  }
  // Pressing the requirement has to lead to the building that is missing, here the fish net.
  Get<core::RecipeSelect>().Fire(*Get<items::Items>().GetRecipe("LobsterTrap"));
  Card().Child("Required")->Find<ui::UISimpleButton>()->Click();
  Play(0.3);
  EXPECT_EQ(Get<stations::CraftStudiedInfoManager>().Recipe()->Uid, "FishNet");
}

TEST_F(CraftingWindow, TakesTheIngredientsForWhatFits) {
  Have({{"PalmLeaf", 7}});
  Open({.Recipe = "Rope"});
  Craft("Rope");
  EXPECT_EQ(Count("Rope"), 1);
  // A rope takes three leaves: 7 - 3 = 4.
  EXPECT_EQ(Count("PalmLeaf"), 4);
  Craft("Rope");  // too soon after the last one
  EXPECT_EQ(Count("Rope"), 1);
  Play(2);
  Have({{"PalmLeaf", 20}});
  const auto backpack = Backpack();
  // Fills each free cell with an axe. With 20 leaves, taking three frees no cell, so the rope has
  // no room and nothing may be taken.
  while (!backpack->Full())
    backpack->Storage->Cells()[backpack->Empty()]->Put(Get<items::Items>().Get("Axe"), 1);
  Craft("Rope");
  EXPECT_EQ(Count("Rope"), 0);
  EXPECT_EQ(Count("PalmLeaf"), 20);
  // Leaves three, just what a rope costs. Cells that this frees are filled again below, so that
  // the leaves' own cell is the one place left for the rope.
  backpack->Remove({"PalmLeaf"}, 17);
  while (!backpack->Full())
    backpack->Storage->Cells()[backpack->Empty()]->Put(Get<items::Items>().Get("Axe"), 1);
  // Works without a longer wait, since the refused attempt before it didn't start the pause that
  // follows a making.
  Craft("Rope");  // the rope takes the cell of the last leaves
  EXPECT_EQ(Count("Rope"), 1);
  EXPECT_EQ(Count("PalmLeaf"), 0);
}

TEST_F(CraftingWindow, WhatIsFreeInALessonTakesNothing) {
  quests::QuestManager::FreeBackpack = true;
  core::Lessons::TutorialDone = true;
  const Things carried{{"PalmLeaf", 10}, {"Rope", 5}, {"Cloth", 2}};
  Have(carried);
  Open({.Recipe = "StartBackpack"});
  Craft("StartBackpack");
  // The backpack may be put on at once or land among the things; either will do.
  EXPECT_TRUE(Get<items::ContainersFactory>().Equipment()->Find("StartBackpack") || Count("StartBackpack"));
  for (const auto& [uid, count] : carried) EXPECT_EQ(Count(uid), count) << uid;
}

TEST_F(CraftingWindow, ABuildingIsPaidWhenItStands) {
  Have({{"PalmLeaf", 9}, {"Log", 7}});
  Craft("ThatchFoundation");
  // Choosing the building takes nothing yet. Each foundation costs 4 leaves and 2 logs when it
  // stands: leaves go 9, 5, 1 and logs 7, 5, 3.
  EXPECT_EQ(Count("PalmLeaf"), 9);
  Build({4.5f, 0, 1.5f});
  EXPECT_EQ(Count("PalmLeaf"), 5);
  Build({4.5f, 0, 3});
  EXPECT_EQ(Count("PalmLeaf"), 1);
  EXPECT_EQ(Count("Log"), 3);
  Build({4.5f, 0, 0});  // not enough leaves are left
  // The logs would have sufficed, so an unchanged count shows that a refused building doesn't take
  // part of its price.
  EXPECT_EQ(Count("Log"), 3);
}

TEST_F(CraftingWindow, EachBuildingMayCostMoreThanTheOneBefore) {
  Player().Level = 39;
  Player().Dublon = 200;
  // The price doubles with each perch: 200 - 40 = 160, then 160 - 80 = 80. The third is refused,
  // so the 80 stay.
  const int left[] = {160, 80, 80};  // the third would cost 160
  const float places[] = {0.3f, 1.5f, 2.7f};
  for (int perch = 0; perch < 3; ++perch) {
    Craft("ParrotPerch");
    Build({places[perch], 0, 2.6f});
    EXPECT_EQ(Player().Dublon, left[perch]);
  }
}

TEST_F(CraftingWindow, PaintHasToBeBought) {
  Player().Level = 39;
  Player().Dublon = 22;
  // Enough for the wall, so whether the button shows depends on the skin alone.
  Have({{"Plank", 8}, {"Nails", 8}});
  Open({.Recipe = "WoodenWall"});
  const auto press = [&](const char* button) {
    Card().At(button)->Find<ui::UISimpleButton>()->Click();
    Play(0.4);
  };
  const auto canBuild = [&] { return Card().At("Craft/Button")->IsActive(); };
  press("Skins/Right");
  EXPECT_FALSE(canBuild());
  Get<core::RecipeSelect>().Fire(*Get<items::Items>().GetRecipe("WoodenWall"));  // drops the unbought skin
  EXPECT_EQ(Get<progression::ISkinsSelector>().GetSelectedIndex("WoodenWall"), 0);
  Play(0.4);
  press("Skins/Right");
  press("BuySkin");
  EXPECT_TRUE(canBuild());
  // The first skin costs 12: 22 - 12 = 10.
  EXPECT_EQ(Player().Dublon, 10);
  press("Skins/Right");
  press("BuySkin");  // costs more than is left
  EXPECT_FALSE(canBuild());
  EXPECT_EQ(Player().Dublon, 10);
}

TEST_F(CraftingWindow, TheSandboxIsFree) {
  core::SaveSwitches::SandboxEnabled = true;
  Open({});
  // Nothing has been put into the backpack, so each recipe in the tab must be offered without its
  // ingredients.
  for (const items::Recipe* const each : Get<items::Items>().GetRecipesByTab("Dove")) {
    Get<core::RecipeSelect>().Fire(*each);
    EXPECT_TRUE(Card().At("Craft/Button")->IsActive()) << each->Uid;
  }
  for (const bool isFirst : {true, false}) {  // even in free building, a tool is made only once
    Get<core::RecipeSelect>().Fire(*Get<items::Items>().GetRecipe("ChristmasHook"));
    EXPECT_EQ(Card().At("Craft/Button")->IsActive(), isFirst);
    // Made in the first round, so that the second finds the tool already owned.
    if (isFirst) Craft("ChristmasHook");
  }
}

TEST_F(CraftingWindow, TheSandboxGivesFourRecipesOfEachTabWhileTheOthersHaveAPrice) {
  core::SaveSwitches::SandboxEnabled = true;
  // With a price set, recipes beyond the first four of a tab have to be unblocked; places 0 to 3
  // are free and place 4 is the first that costs.
  engine::Asset<core::ExtraSettings>("ExtraSettings").CostUnblockSandboxRecipe = 10;
  Player().Dublon = 15;
  Open({});
  const auto tab = Get<items::Items>().GetRecipesByTab("Dove");
  for (const auto& [place, isFree] : {std::pair(3, true), {4, false}}) {
    Get<core::RecipeSelect>().Fire(*tab[place]);
    EXPECT_EQ(Card().At("Craft/Button")->IsActive(), isFree) << place;
  }
  const auto unblock = [&] { Card().Child("Unblock")->Find<ui::UISimpleButton>()->Click(); };
  // Acts on the recipe left selected by the loop, the one at place 4. It leaves 15 - 10 = 5
  // dublons, too few for the next one.
  unblock();
  EXPECT_TRUE(Card().At("Craft/Button")->IsActive());
  Get<core::RecipeSelect>().Fire(*tab[5]);
  unblock();  // costs more than is left
  EXPECT_FALSE(Card().At("Craft/Button")->IsActive());
  EXPECT_EQ(Player().Dublon, 5);
}

TEST_F(CraftingWindow, TheSandboxIsPaidForWhatTheBuildingMenuOffers) {
  core::SaveSwitches::SandboxEnabled = true;
  engine::Asset<core::ExtraSettings>("ExtraSettings").CostUnblockSandboxRecipe = 10;
  Player().Dublon = 25;
  Craft("Pillar");
  Build({4.5f, 0, 1.5f});
  // The recipe is paid for along with the first pillar: 25 - 10 = 15.
  EXPECT_EQ(Player().Dublon, 15);
  Build({4.5f, 0, 3});  // the recipe has been bought
  EXPECT_EQ(Player().Dublon, 15);
}

TEST_F(CraftingWindow, WhatIsMissingLeadsToIt) {
  const struct {
    const char *recipe, *part, *next;  // `next` is the recipe that a press on the part leads to
  } cases[] = {{"Axe", "1", "Axe"}, {"Axe", "3", "Rope"}, {"Smithy", "1", "Furnace"}};
  // The part is the name of a slot on the card. Where `next` equals the recipe itself, the part
  // can't be made, so its description has no button and the card stays where it is.
  for (const auto& [recipe, part, next] : cases) {
    Open({.Recipe = recipe});
    Get<items::DescriptionClick>().Fire(
        *Card().At("Craft/Parts/Slots")->Child(part)->Find<items::ItemObjectFindDescription>());
    Play(0.1);
    auto& description = Get<windows::ItemDescriptionView>().Owner();
    EXPECT_TRUE(description.IsActive());
    engine::Object& make = *description.At("Box/Buttons/Make");
    // The conversion to a string matters: two bare character pointers would be compared by address
    // and not by text.
    EXPECT_EQ(make.IsActive(), std::string(recipe) != next) << recipe;
    if (make.IsActive()) make.Find<ui::UISimpleButton>()->Click();
    Play(0.3);
    EXPECT_EQ(Get<stations::CraftStudiedInfoManager>().Recipe()->Uid, next);
  }
}

TEST_F(CraftingWindow, WhatIsMissingTellsWhereItComesFromByNow) {
  Open({.Recipe = "Axe"});
  Get<construction::INewBuild>().Build({.Uid = "CropPlot", .Position = {1.5f, 0, 1.5f}});
  // Exists because it was built just above. The reference lets the loop change the bed's level in
  // place.
  stations::StationInstance& bed = *Get<stations::StationManager>().FindStations("CropPlot").front();
  const std::string ashore = "Islands have it, or those who live there.";
  // Each case pairs an item with the player's level and the bed's, both as players see them.
  // Neighbouring cases sit on either side of a limit, such as chamomile at 16 and 17, where the
  // greenhouse joins the hint.
  const struct {
    const char* item;
    int level, bedLevel;
    std::string hint;
  } cases[] = {{"Wheat", 5, 1, ashore},  // the bed needs wheat before it can grow any
               {"Wheat", 5, 2, "Made in the workshop: Vegetable Bed\n" + ashore},
               {"Chamomile", 16, 1, ashore},
               {"Chamomile", 17, 1, "Made in the workshop: Greenhouse\n" + ashore},
               {"PalmSprout", 1, 1, "It drifts past. Throw the hook!\n" + ashore},
               {"CrabMeat", 9, 1, "Crabs leave it behind when you win."},
               {"Beam", 1, 1, "Made in the workshop: Sawmill"},
               {"MetalHook", 7, 1, "You can make this from level 8."},
               {"MetalHook", 8, 1, "You can make this with your own hands."}};
  // One slot added to the card stands in for any ingredient, so items can be asked about without a
  // recipe that needs them.
  auto& ingredient = Card().Add<items::ItemObjectFindDescription>();
  for (const auto& [item, level, bedLevel, hint] : cases) {
    Player().Level = level - 1;
    bed.Find("Level")->Value = bedLevel - 1;
    ingredient.SetItem(&Get<items::Items>().Get(item));
    Get<items::DescriptionClick>().Fire(ingredient);
    const engine::Object& shown = *Get<windows::ItemDescriptionView>().Owner().At("Box/Hint");
    EXPECT_EQ(shown.Find<engine::Label>()->GetText(), hint) << item << " at level " << level;
  }
}

TEST_F(CraftingWindow, CanHaveOneListOfAllRecipes) {
  engine::Container& scene = engine::Scenes::Services();
  ui::BindView<stations::UIRecipesPanel>(scene, "Recipes");
  scene.Bind<stations::RecipesManager>();
  auto& recipes = Get<stations::RecipesManager>();
  Open({.Recipe = "Axe"});
  const auto& list = *Get<stations::UIRecipesPanel>().Owner().Child("Recipes")->Find<engine::ScrollArea>();
  // Asked for before the list is attached and listens, so the wish has to be kept until the list
  // opens.
  recipes.FocusOnRecipie("Radar");
  recipes.Attach(Card().Parent());
  recipes.Listen();
  Play(0.1);
  EXPECT_LT(list.GetPosition().y, 1) << "it opens where it is asked to";
  // Each active row here must have a child called Name, unlike in `List`, where a row may carry
  // the label itself. Inactive rows are sorted out first and may lack it.
  for (engine::Object* const row : list.GetContent().Owner().Children())
    if (row->IsActive() && row->Child("Name")->Find<engine::Label>()->GetText() == "Rope")
      engine::Pointer::Press(*row);
  // The press goes to this list, yet the recipe is read from the card's manager, which shows that
  // the two work together.
  EXPECT_EQ(Get<stations::CraftStudiedInfoManager>().Recipe()->Uid, "Rope");
}

TEST_F(CraftingWindow, IsWhereWordsLead) {
  auto& link = Card().Add<windows::LinkObjectDescription>();
  auto& links = Get<windows::LinkDescriptionManager>();
  // The word must be set before `Show`, which gets nothing but the link. A plain item name opens a
  // description, while the prefix "Craft." leads to the recipe in the crafting window.
  const auto follow = [&](const std::string& word) {
    link.SetName(word);
    links.Show(link);
    Play(0.3);
  };
  follow("Rope");
  EXPECT_TRUE(Get<windows::LinkDescription>().Owner().IsActive());
  core::Lessons::TutorialDone = true;
  follow("Craft.Smithy");
  EXPECT_EQ(Get<stations::CraftStudiedInfoManager>().Recipe()->Uid, "Smithy");
  follow("Station.Smithy");  // no smithy stands
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 2);
}

}  // namespace
