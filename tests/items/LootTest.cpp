#include <gmock/gmock.h>

#include "engine/input/Input.hpp"
#include "engine/services/ServiceStubs.hpp"
#include "game/items/DropContainerManagerClosed.hpp"
#include "game/items/DropContainerManagerOpened.hpp"
#include "game/player/ActionWithItemsManager.hpp"
#include "game/progression/Skins.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/ui/BindWindow.hpp"
#include "tests/startup/GameFixture.hpp"

namespace loot_test {

using namespace game;
using namespace game::items;

struct Loot : GameFixture {
  using StorageRef = std::shared_ptr<IStorage>;

  Loot() {
    for (const auto& storage : {belt, pockets}) storage->Clear(true);
    Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Agree);
    Find("Crate", 20);
  }
  /// A box with 5 logs, a spear and 2 ropes.
  void Find(const std::string& uid, int size) {
    box = std::make_shared<world::Container>();
    box->Uid = uid;
    box->ItemsToDrop = Make("Loot." + uid, size);
    Put(*box->ItemsToDrop, 0, "Log", 5);
    Put(*box->ItemsToDrop, 1, "WoodenSpear", 1);
    Put(*box->ItemsToDrop, 2, "Rope", 2);
    Get<world::DropContainerManager>().Current = box;
  }
  static StorageRef Make(const std::string& uid, int size) {
    return std::make_shared<Storage>(Storage::Settings{.Uid = uid, .Size = size});
  }
  void Put(const IStorage& storage, int cell, const char* uid, int count) {
    storage.Cells()[cell]->Put(items.Get(uid), count);
  }

  void Open() {
    Get<ui::WindowsController>().Window<windows::BackpackManager, std::string>().Fire("DropContainer");
    Play(0.5);
  }
  void Close() {
    Get<core::OnBackFull>().Fire();
    Play(0.5);
  }
  bool IsOpen() { return Get<UIDropContainerPanel>().Owner().IsActive(); }
  engine::Object& In(const std::string& path) { return *Get<UIDropContainerPanel>().Owner().At(path); }
  void Press(const std::string& path) {
    In(path).Find<ui::UISimpleButton>()->Click();
    Play(1.1);
  }
  void Drag(int from, const IStorage& storage, int to, const IStorage& target) {
    Get<SelectionManager>().Select(from, storage);
    Get<SelectionManager>().OnDrag(to, target);
  }

  static std::string Text(const StorageRef& storage) {
    std::string text;
    for (const CellRef& cell : storage->Cells())
      if (cell->Thing()) text += cell->Thing()->GetUid() + std::to_string(cell->Quantity()) + " ";
    return text;
  }

  engine::Container& scene = Enter("Game");
  ContainersFactory& factory = Get<ContainersFactory>();
  const Items& items = Get<Items>();
  const StorageRef pockets = factory.Backpack(), belt = factory.Belt();
  std::shared_ptr<world::Container> box;
};

TEST_F(Loot, LiesInCellsThatTakeThings) {
  box->ItemsToDrop->Cells()[15]->SetBlocked(true);
  Open();
  const auto isSeen = [this](int cell) { return In("View/Cells").Children()[cell]->IsActive(); };
  EXPECT_TRUE(isSeen(14));
  EXPECT_FALSE(isSeen(15));
  box->ItemsToDrop->Cells()[15]->SetBlocked(false);
  Get<UIDropContainerPanel>().Refresh();
  EXPECT_TRUE(isSeen(15));
}

TEST_F(Loot, IsTakenAndCounted) {
  Open();
  Press("Buttons/Take");
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Text(belt), "WoodenSpear1 ");  // the free hand takes the spear
  EXPECT_EQ(Text(pockets), "Log5 Rope2 ");
  EXPECT_EQ(Text(box->ItemsToDrop), "");
  EXPECT_EQ(Counted("item.collect.Log"), 5);
  EXPECT_EQ(Counted("drop.change.Rope"), -2);
  EXPECT_EQ(Counted("close.drop.Crate"), 1);
  EXPECT_EQ(Counted("item.add.Rope"), 2);

  Find("Barrel", 20);
  Open();
  Drag(2, *box->ItemsToDrop, 1, *pockets);
  Close();
  EXPECT_EQ(Text(pockets), "Log5 Rope4 ");
  EXPECT_EQ(Counted("item.add.Rope"), 4);  // errands also count things that were dragged
  Open();
  for (int time = 0; time < 2; ++time) {
    Drag(0, *pockets, 5, *box->ItemsToDrop);
    Close();
    Open();
    Drag(5, *box->ItemsToDrop, 0, *pockets);
  }
  Close();
  EXPECT_EQ(Counted("item.add.Log"), 5);  // things that the player had put in don't count again
  EXPECT_THAT(Get<engine::ServiceStubs>().Notes(),
              testing::Contains(testing::HasSubstr(R"(get.item {"DropContainer":{"Barrel":{"Rope":"2"}}})")));

  Find("Hole", 20);
  box->TypeDropContainer = world::TypeDropContainers::BlackHole;
  Open();
  Press("Buttons/Give");
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Text(box->ItemsToDrop), "");
  EXPECT_EQ(Counted("item.Hole.Log"), 1);
}

TEST_F(Loot, StaysWhereItFindsNoRoom) {
  for (const CellRef& cell : pockets->Cells()) cell->Put(items.Get("StartBackpack"), 1);
  pockets->Cells()[0]->Reset();
  Open();
  Press("Buttons/Take");
  EXPECT_TRUE(IsOpen());
  EXPECT_TRUE(*DropContainerManagerOpened::NoSpaceWasInDrop);
  EXPECT_EQ(Text(box->ItemsToDrop), "Rope2 ");
  EXPECT_TRUE(In("Full").IsActive());
  EXPECT_EQ(pockets->Cells()[0]->Quantity(), 5);
}

TEST_F(Loot, TheHookIsNeverLostWithABox) {
  for (const char* uid : {"Crate", "PlayerCorpse"}) {
    SCOPED_TRACE(uid);
    for (const auto& storage : {belt, pockets}) storage->Clear(true);
    for (const int hand : {0, 1}) Put(*belt, hand, "Axe", 1);
    for (int cell = 0; cell < 7; ++cell) Put(*pockets, cell, "StartBackpack", 1);
    Find(uid, 20);
    Put(*box->ItemsToDrop, 3, "Hook", 1);
    box->AddDrop = {
        .ItemsDoubleBottom = Make(box->Uid + ".Bottom", 5), .ItemToOpen = "Rope", .ItemToOpenCount = 2};
    Open();
    Press("Buttons/Take");
    EXPECT_EQ(Text(box->ItemsToDrop), "Hook1 ");
    pockets->Cells()[0]->Reset();
    Press("Buttons/Take");
    EXPECT_TRUE(pockets->Find("Hook"));
    EXPECT_EQ(Text(box->ItemsToDrop), "");
    Close();
  }
}

TEST_F(Loot, LiesOpenWhileThePlayerDrinksAndPaints) {
  for (const CellRef& cell : pockets->Cells()) cell->Put(items.Get("StartBackpack"), 1);
  pockets->Cells()[0]->Reset();
  Put(*pockets, 0, "Bottle", 3);
  Put(*box->ItemsToDrop, 3, "Canopy.Yellow", 1);
  Open();
  auto& selection = Get<SelectionManager>();
  selection.Select(0, *pockets);
  selection.OnConsume();  // the empty bottle goes by mail, which a popup tells
  EXPECT_EQ(pockets->Cells()[0]->Quantity(), 2);
  Get<core::OnBack>().Fire();
  Play(0.5);
  selection.Select(3, *box->ItemsToDrop);
  selection.OnUseSkin();
  EXPECT_TRUE(Get<progression::SkinsBuyManager>().IsBought("Canopy.Yellow"));
  EXPECT_EQ(Text(box->ItemsToDrop), "Log5 WoodenSpear1 Rope2 ");
}

TEST_F(Loot, IsDoubledButNotWhatThePlayerPutsIn) {
  Open();
  Press("Buttons/Double");
  EXPECT_EQ(Text(box->ItemsToDrop), "Log10 WoodenSpear1 Rope4 ");
  EXPECT_FALSE(In("Buttons/Double").IsActive());
  Close();

  Find("Chest", 20);
  shop::MarketProxy::IS_ONE_BUY = true;
  const int& dublons = Dublons();
  const int before = dublons;
  Open();
  Press("Buttons/Double");
  EXPECT_EQ(Text(box->ItemsToDrop), "Log10 WoodenSpear1 Rope4 ");
  EXPECT_EQ(dublons, before - 5);

  Put(*pockets, 0, "Plank", 3);
  Put(*belt, 0, "Axe", 1);
  Get<SelectionManager>().Register({belt});
  const IStorage& loot = *box->ItemsToDrop;
  const struct {
    int from;
    const IStorage& storage;
    int to;
    const IStorage& target;
    bool isOffered;
  } drags[] = {{2, loot, 5, *pockets, true},
               {0, *belt, 6, loot, false},
               {0, *pockets, 7, loot, false},
               {0, loot, 5, *pockets, false}};
  for (const auto& drag : drags) {
    box->IsDoubled = true;
    Drag(drag.from, drag.storage, drag.to, drag.target);
    EXPECT_EQ(box->IsDoubled, drag.isOffered) << drag.from << " to " << drag.to;
  }
}

TEST_F(Loot, IsNotDoubledInVain) {
  for (const int cell : {0, 2}) box->ItemsToDrop->Cells()[cell]->Reset();
  Open();
  EXPECT_FALSE(In("Buttons/Double").IsActive()) << "a spear stays one";
}

TEST_F(Loot, APageIsReadWhateverIsExchangedForIt) {
  Put(*box->ItemsToDrop, 3, "DiaryRecord", 1);
  Put(*pockets, 0, "Plank", 1);
  Open();
  Drag(0, *pockets, 3, *box->ItemsToDrop);
  Play(0.5);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Text(pockets), "Plank1 ");
  EXPECT_EQ(Text(box->ItemsToDrop), "Log5 WoodenSpear1 Rope2 ");
}

TEST_F(Loot, StaysOpenWhileAFilmPlays) {
  Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Agree, 3);
  Open();
  Press("Buttons/Double");
  for (const bool isDown : {true, false}) {
    engine::Input::PressKey("Escape", isDown);
    Play(0.1);
  }
  EXPECT_TRUE(IsOpen());

  Close();  // as when the player dies
  Find("Barrel", 20);
  Open();
  Play(3);
  EXPECT_EQ(Text(box->ItemsToDrop), "Log5 WoodenSpear1 Rope2 ") << "the film was for the other one";
}

TEST_F(Loot, HasADoubleBottomForThreeFilmsOrInKind) {
  const auto addBottom = [&] {
    box->AddDrop = {
        .ItemsDoubleBottom = Make(box->Uid + ".DoubleBottom", 5), .ItemToOpen = "Rope", .ItemToOpenCount = 2};
    Put(*box->AddDrop->ItemsDoubleBottom, 0, "Steel", 3);
  };
  addBottom();
  Open();
  Press("Buttons/Take");
  EXPECT_TRUE(IsOpen());
  for (int film = 0; film < 2; ++film) Press("Bottom/Film");
  Close();
  Open();
  EXPECT_FALSE(box->AddDrop->IsDoubleBottomOpen);
  Press("Bottom/Film");
  EXPECT_TRUE(box->AddDrop->IsDoubleBottomOpen);
  Drag(0, *box->AddDrop->ItemsDoubleBottom, 5, *pockets);
  EXPECT_EQ(Text(pockets), "Log5 Rope2 Steel3 ");
  Close();

  Find("Chest", 20);
  addBottom();
  Open();
  Press("Bottom/Pay");
  EXPECT_EQ(Text(pockets), "Log5 Steel3 ");
  Press("Buttons/Take");
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Text(pockets), "Log10 Rope2 Steel6 ");
}

TEST_F(Loot, HasADoubleBottomForLockpicksWhereverTheyLie) {
  box->AddDrop = {
      .ItemsDoubleBottom = Make(box->Uid + ".Bottom", 5), .ItemToOpen = "Lockpick", .ItemToOpenCount = 3};
  for (const int cell : {0, 3}) Put(*pockets, cell, "Lockpick", 2);
  Open();
  Press("Bottom/Pay");
  EXPECT_TRUE(box->AddDrop->IsDoubleBottomOpen);
  EXPECT_EQ(Text(pockets), "Lockpick1 ");
}

TEST_F(Loot, IsOnlyLookedAtBehindALock) {
  box->TypeDropContainer = world::TypeDropContainers::Close;
  Put(*pockets, 0, "Lockpick", 2);
  engine::Container closed(&scene);
  ui::BindView<UIDropContainerClosedPanel>(closed, "DropContainerClosed");
  closed.Bind<DropContainerManagerClosed>();
  auto& panel = closed.Get<DropContainerManagerClosed>();
  const auto press = [&](const char* button) {
    closed.Get<UIDropContainerClosedPanel>().Owner().At(button)->Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  };
  panel.Attach(nullptr);
  panel.Listen();
  Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Refuse);
  press("Buttons/Film");
  EXPECT_EQ(Counted("player.break.Crate"), 1);
  EXPECT_FALSE(IsOpen());
  press("Buttons/Lockpick");
  EXPECT_TRUE(IsOpen());
  EXPECT_FALSE(box->IsDoubled);
  EXPECT_EQ(Text(pockets), "Lockpick1 ");
  panel.Unlisten();
}

TEST_F(Loot, IsScrolledWhenThereIsMuchOfIt) {
  const std::pair<int, float> cases[] = {{21, 44}, {25, 44}, {30, 144}};
  for (const auto& [cells, way] : cases)
    EXPECT_EQ(DropContainerManagerOpened::ScoreDelta(cells), way) << cells;
  const auto buttons = [&] {
    return std::string(In("Down").IsActive() ? "down" : "") + (In("Up").IsActive() ? "up" : "");
  };
  Open();
  EXPECT_EQ(buttons(), "");
  Close();
  Find("PlayerCorpse", 25);
  for (int time = 0; time < 2; ++time) {  // each time from the top
    Open();
    EXPECT_EQ(buttons(), "down");
    Press("Down");
    Get<SelectionManager>().Select(time, *box->ItemsToDrop);
    Get<player::ActionWithItemsManager>().ThrowAway();
    Play(0.5);
    Get<ui::YesNoPopup>().Owner().At("Main/Panel/Buttons/Yes")->Find<ui::UISimpleButton>()->Click();
    Play(0.5);
    EXPECT_EQ(buttons(), "up");
    EXPECT_FLOAT_EQ(In("View/Cells").Find<engine::Rect>()->GetPosition().y, 44);
    Close();
  }
}

}  // namespace loot_test
