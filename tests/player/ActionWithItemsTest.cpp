/*
 * Checks the buttons that act on the selected item, in the real game scene but with a view made
 * for the test. A test puts things into cells, selects one, lets the game play on so that the view
 * follows, and clicks; then it looks at the cells, the popup or the repair manager. Backpack, belt
 * and selection are services of the scene which the game code works on too, so a click changes
 * just what the test reads.
 */
#include "game/player/ActionWithItemsManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace action_with_items_test {

using namespace game;

struct ActionWithItems : GameFixture {
  ActionWithItems() {
    // Both are emptied, so the tests can count on free cells at the indices they use.
    backpack->Clear(true);
    belt->Clear(true);
    selection.Register({backpack, belt});
    Get<player::ActionWithItemsManager>().AttachView(*view.Find<player::ActionWithItemsView>());
  }
  void Put(const std::shared_ptr<items::IStorage>& storage, int index, const char* uid) {
    storage->Cells()[index]->Put(items.Get(uid), 1);
    selection.Select(index, *storage);
    // The view follows the selection only while the game plays, so the buttons may be read after
    // this.
    Play(0.1);
  }
  static void Click(engine::Object& button) {
    button.Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  }
  bool CanUse() { return view.Child("Use")->IsActiveItself(); }
  // This button is judged by its label, the other one by itself.
  bool CanRemove() { return view.Child("Remove")->Child("Label")->IsActiveItself(); }

  // Stands first because members are initialized in the order of their declaration, and those
  // below take their services from this scene.
  engine::Container& scene = Enter("Game");
  const items::Items& items = scene.Get<items::Items>();
  items::SelectionManager& selection = scene.Get<items::SelectionManager>();
  const std::shared_ptr<items::IStorage> backpack = scene.Get<items::ContainersFactory>().Backpack(),
                                         belt = scene.Get<items::ContainersFactory>().Belt();
  engine::Object& view = engine::Instantiate(scene, *engine::FindTemplate("Widgets/ItemActions"));
};

TEST_F(ActionWithItems, FollowTheSelectedOne) {
  Play(0.1);
  EXPECT_FALSE(CanUse() || CanRemove());
  Put(backpack, 0, "Log");
  EXPECT_FALSE(CanUse());
  EXPECT_TRUE(CanRemove());
  Put(backpack, 1, "Coconut");
  Click(*view.Child("Use"));
  // The only coconut is used up, which leaves the cell empty.
  EXPECT_FALSE(backpack->Cells()[1]->Thing());
  Put(backpack, 2, "Axe");
  Click(*view.Child("Use"));
  EXPECT_TRUE(belt->Cells()[0]->Contains("Axe"));
  // With the axe in cell 0 and a hook in cell 1, using the axe must move it to the other hand.
  belt->Cells()[1]->Put(items.Get("Hook"), 1);
  selection.Select(0, *belt);
  Play(0.1);
  Click(*view.Child("Use"));
  EXPECT_TRUE(belt->Cells()[1]->Contains("Axe")) << "it changes hands";
}

TEST_F(ActionWithItems, SayWhyABackpackStaysWhereItIs) {
  auto& backpacks = scene.Get<items::PlayerBackpacksManager>();
  const auto press = [&] {
    Click(*view.Child("Use"));
    // Gives the header of the popup, or an empty text when none came up, which means that the
    // change went through.
    const engine::Object* const popup = engine::World::FindByName("AlertPopup(Clone)");
    if (!popup || !popup->IsActive()) return std::string();
    const std::string said = popup->At("Main/Panel/Header")->Find<engine::Label>()->GetText();
    // Closes the popup, or the next press would find this one again.
    scene.Get<core::OnBack>().Fire();
    Play(0.5);
    return said;
  };
  Put(backpack, 0, "StartBackpack");
  EXPECT_EQ(press(), "");
  const auto small = backpacks.GetBackpack("StartBackpack"), big = backpacks.GetBackpack("BigBackpack");
  ASSERT_EQ(backpacks.SelectedBackpack, small);
  selection.Select(2, *belt);
  Play(0.1);
  EXPECT_FALSE(CanUse()) << "it is worn already";

  // Three logs in the worn one and eight planks in the big one are together too much for the
  // change.
  for (int index = 0; index < 3; ++index) small->Cells()[index]->Put(items.Get("Log"), 1);
  for (int index = 0; index < 8; ++index) big->Cells()[index]->Put(items.Get("Plank"), 1);
  Put(backpack, 1, "BigBackpack");
  EXPECT_EQ(press(), "Too Small");
  backpack->Cells()[1]->Reset();
  // The small one must be registered before Put can select a cell in it.
  selection.Register({small});
  Put(small, 3, "BigBackpack");
  EXPECT_EQ(press(), "Not in There");
  EXPECT_EQ(backpacks.SelectedBackpack, small);
}

TEST_F(ActionWithItems, GoOnWithTheRestOfAStack) {
  const items::CellRef nuts = backpack->Cells()[0];
  nuts->Put(items.Get("Coconut"), 2);
  selection.Select(0, *backpack);
  Play(0.1);
  Click(*view.Child("Use"));
  // One of two is eaten, and the cell stays selected, so a further click could eat the second.
  EXPECT_EQ(nuts->Quantity(), 1);
  EXPECT_TRUE(nuts->Selected);
}

TEST_F(ActionWithItems, MendWhatIsWorn) {
  engine::Object& repair = *view.Child("Repair");
  Put(belt, 0, "Axe");
  EXPECT_FALSE(repair.IsActiveItself());
  belt->Cells()[0]->SetDurability(1);
  Play(0.1);
  EXPECT_TRUE(repair.IsActiveItself());
  Click(repair);
  // The click only hands the cell to the repair manager; the axe isn't mended yet.
  EXPECT_EQ(scene.Get<items::RepairManager>().GetCell(), belt->Cells()[0]);
}

TEST_F(ActionWithItems, ThrowAwayWhatWasAskedFor) {
  Put(backpack, 0, "Log");
  Click(*view.Child("Remove"));
  // The selection moves on while the question is still open. The answer must hit the log it was
  // asked for, not the plank selected now.
  selection.Deselect();
  Put(backpack, 1, "Plank");
  Click(*scene.Get<ui::YesNoPopup>().Owner().Child("Main")->Child("Panel")->Child("Buttons")->Child("Yes"));
  EXPECT_FALSE(backpack->Cells()[0]->Thing());
  EXPECT_TRUE(backpack->Cells()[1]->Thing());
}

}  // namespace action_with_items_test
