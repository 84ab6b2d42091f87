#include "game/items/ItemsForAdd.hpp"
#include "game/items/Repair.hpp"
#include "game/items/SelectionManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace repair_test {

using namespace game;
using namespace game::items;

struct Repair : GameFixture {
  Repair() {
    backpack->Clear(true);
    axe->Put(items.Get("BigAxe"), 1, 160);  // half worn
  }

  engine::Container& scene = Enter("Game");
  const Items& items = scene.Get<Items>();
  const std::shared_ptr<IStorage> backpack = scene.Get<ContainersFactory>().Backpack();
  const CellRef axe = backpack->Cells()[0];
};

TEST_F(Repair, CostsWhatIsWorn) {
  const auto price = [&](int durability) {
    axe->SetDurability(durability);
    std::string text;
    for (const core::Ingredient& each : RepairPanelManager::GetPrice(*axe))
      text += each.Thing.Uid + std::to_string(each.Amount) + " ";
    return text;
  };
  EXPECT_EQ(price(1), "Trash14 Steel1 Beam1 ");
  EXPECT_EQ(price(160), "Trash7 Steel1 Beam1 ");
  EXPECT_EQ(price(319), "Trash1 Steel1 Beam1 ");
}

TEST_F(Repair, TakesThePriceAndLocksTheInventoryMeanwhile) {
  auto& selection = scene.Get<SelectionManager>();
  selection.Register({backpack});
  scene.Get<RepairManager>().Open(axe);
  Play(0.1);
  EXPECT_FALSE(selection.OnClick(0, *backpack));

  const auto mend = [&] {
    scene.Get<RepairPanelView>().Owner().At("Buttons/Mend")->Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  };
  mend();
  EXPECT_EQ(axe->Durability(), 160);
  scene.Get<core::OnBack>().Fire();  // closes the popup that offers what is missing
  Play(0.5);
  for (const char* uid : {"Trash", "Steel", "Beam"})
    scene.Get<ContainersFactory>().Stack(backpack)->Put({uid}, 9);
  mend();
  EXPECT_EQ(axe->Durability(), 320);
  EXPECT_EQ(backpack->Find("Trash")->Quantity(), 2);
  EXPECT_TRUE(selection.OnClick(0, *backpack));
}

}  // namespace repair_test
