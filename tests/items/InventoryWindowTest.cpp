#include "engine/input/Input.hpp"
#include "engine/scene/World.hpp"
#include "engine/services/ServiceStubs.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/AddInventoryOffer.hpp"
#include "game/items/BackpackPanel.hpp"
#include "game/items/DragInventoryManagerExtendable.hpp"
#include "game/items/InventoryInfoManagerNEW.hpp"
#include "game/items/InventoryPopups.hpp"
#include "game/shop/OneItemOffer.hpp"
#include "game/windows/Descriptions.hpp"
#include "tests/startup/GameFixture.hpp"

namespace inventory_window_test {

using namespace game;
using namespace game::items;

struct Window : GameFixture {
  Window() {
    for (const auto& storage : {belt, equipment, pockets}) storage->Clear(true);
  }
  void Open(const std::string& panel) {
    Get<ui::WindowsController>().Window<windows::BackpackManager, std::string>().Fire(panel);
    Play(0.5);
  }
  template <class View>
  engine::Object& In(const std::string& path) {
    return *Get<View>().Owner().At(path);
  }
  template <class View>
  void Press(const std::string& path) {
    In<View>(path).template Find<ui::UISimpleButton>()->Click();
    Play(1);
  }

  engine::Container& scene = Enter("Game");
  ContainersFactory& factory = Get<ContainersFactory>();
  const Items& items = Get<Items>();
  const std::shared_ptr<IStorage> belt = factory.Belt(), equipment = factory.Equipment(),
                                  pockets = factory.Backpack();
};

TEST_F(Window, TakesThingsWhereTheyAreWorn) {
  const struct {
    const char* item;
    const IStorage* storage;  // none: the item stays where it is
    int place;
  } cases[] = {{"PalmHat", equipment.get(), 0},  {"PalmHat", nullptr, 0},      {"Plank", nullptr, 0},
               {"Axe", belt.get(), 0},           {"Axe", belt.get(), 1},       {"Axe", nullptr, 0},
               {"StartBackpack", belt.get(), 2}, {"StartBackpack", nullptr, 0}};
  for (const auto& [uid, storage, place] : cases) {
    const Item& item = items.Get(uid);
    EXPECT_EQ(Get<InventoryInfoManagerNEW>().DistributionItemOnBelt(item, 30), storage != nullptr) << uid;
    if (storage) EXPECT_EQ(storage->Cells()[place]->Thing(), &item) << uid;
  }
}

TEST_F(Window, RefusesWhatWouldComeBackToAWrongPlace) {
  Open("InventoryInfoNEW");
  const struct {
    const char* worn;
    const std::shared_ptr<IStorage>& from;
    int place;
    const char* other;
    bool isSwapped;
  } cases[] = {{"Axe", belt, 0, "Plank", false},           {"Axe", belt, 0, "WoodenSpear", true},
               {"PalmHat", equipment, 0, "FurHat", true},  {"PalmHat", equipment, 0, "Axe", false},
               {"StartBackpack", belt, 2, "Plank", false}, {"Axe", belt, 1, "", true}};
  for (const auto& [worn, from, place, other, isSwapped] : cases) {
    from->Cells()[place]->Put(items.Get(worn), 1);
    if (*other) pockets->Cells()[0]->Put(items.Get(other), 1);
    auto& selection = Get<SelectionManager>();
    selection.Select(place, *from);
    EXPECT_EQ(selection.OnDrag(0, *pockets), isSwapped) << worn << " and " << other;
    EXPECT_EQ(pockets->Cells()[0]->Contains(worn), isSwapped) << worn << " and " << other;
    for (const auto& storage : {belt, equipment, pockets}) storage->Clear(true);
  }
}

TEST_F(Window, WhatIsSentOverLandsInThePocketsFirstAndNeverInABackpackThatIsNotWorn) {
  const auto wear = [&](const char* backpack) {
    belt->Cells()[2]->Set(&items.Get(backpack), 1);
    Get<core::PlayerBackpackActivate>().Fire(true, backpack);
    Get<DragInventoryManagerExtendable>().Refresh();
  };
  const auto chest = factory.Container("Chest", 8);
  chest->Cells()[0]->Put(items.Get("Plank"), 1);
  wear("StartBackpack");
  for (int time = 0; time < 2; ++time) {
    Open("InventoryInfoNEW");
    if (time == 0) wear("BigBackpack");
    if (time == 0) Get<core::OnBackFull>().Fire();
    Play(0.5);
  }
  auto& selection = Get<SelectionManager>();
  EXPECT_FALSE(selection.IsRegistered("StartBackpack"));
  selection.Register({chest});
  selection.QuickTransfer(0, *chest);
  EXPECT_TRUE(pockets->Find("Plank"));
  selection.Unregister({chest});
}

TEST_F(Window, AFingerThatRestsOnAThingIsToldAboutIt) {
  const struct {
    const char* item;
    const std::shared_ptr<IStorage>& storage;
    int durability;
    std::vector<std::string> buttons;
  } cases[] = {{"Axe", pockets, 20, {"Repair", "Remove"}},
               {"Axe", pockets, 0, {"Equip", "Remove"}},
               {"Axe", belt, 0, {"Remove"}},
               {"Hook", belt, 0, {}},
               {"Coconut", pockets, 0, {"Use", "Remove"}},
               {"Log", pockets, 0, {"Remove"}}};
  Open("InventoryInfoNEW");
  const engine::Object& description = Get<windows::ItemDescriptionView>().Owner();
  for (const auto& [item, storage, durability, buttons] : cases) {
    for (const auto& each : {belt, pockets}) each->Clear(true);
    storage->Cells()[0]->Put(items.Get(item), 1, durability);
    Get<SelectionManager>().Refresh();
    for (const UIDragItemCell* cell : engine::World::FindAll<UIDragItemCell>())
      if (cell->Storage() && cell->Storage()->Uid() == storage->Uid() && cell->Item())
        engine::Input::PressFinger(0, cell->Owner().Find<engine::Rect>()->Middle(), true);
    Play(0.2);
    EXPECT_FALSE(description.IsActive()) << item;
    Play(0.3);
    EXPECT_TRUE(description.IsActive()) << item;
    for (const engine::Object* button : description.At("Box/Buttons")->Children())
      EXPECT_EQ(button->IsActive(), std::count(buttons.begin(), buttons.end(), button->Name()) > 0)
          << item << " " << button->Name();
    engine::Input::ReleaseAll();
    Play(5.1);
    EXPECT_FALSE(description.IsActive()) << item;
  }
}

TEST_F(Window, ADragThatBeginsLateEndsTheDescription) {
  Open("InventoryInfoNEW");
  pockets->Cells()[0]->Put(items.Get("Log"), 1);
  Get<SelectionManager>().Refresh();
  const auto cells = engine::World::FindAll<UIDragItemCell>();
  const auto log = std::ranges::find_if(
      cells, [&](const auto* cell) { return cell->Storage() == pockets && cell->Item(); });
  ASSERT_NE(log, cells.end());
  const glm::vec2 place = (*log)->Owner().Find<engine::Rect>()->Middle();
  engine::Input::PressFinger(0, place, true);
  Play(0.5);
  const engine::Object& description = Get<windows::ItemDescriptionView>().Owner();
  EXPECT_TRUE(description.IsActive());
  engine::Input::MoveFinger(0, place + glm::vec2(0, 40));
  Play(0.1);
  EXPECT_FALSE(description.IsActive());
  engine::Input::ReleaseAll();
  Play(0.1);
}

TEST_F(Window, TabsAreBoughtAndTellWhatHasCome) {
  using Panel = UIInventoryPanelWithPlayerBackpacks;
  Open("InventoryInfoNEW");
  Press<Panel>("Tabs/3");  // the second inventory comes first
  ASSERT_TRUE(Get<InventoryTabOpenWindow>().Owner().IsActive());
  Get<core::DublonSignals::Add>().Fire(Get<core::ExtraSettings>().CostSecondInventory, "test");
  Press<InventoryTabOpenWindow>("Main/Panel/Buttons/Buy");
  const auto second = Get<PlayerBackpacksManager>().GetSecondStorage();
  ASSERT_TRUE(second);

  const auto mark = [&]() -> std::string {
    auto& badge = In<Panel>("Tabs/2/New");
    return badge.IsActive() ? badge.At("Label")->Find<engine::Label>()->GetText() : "";
  };
  EXPECT_EQ(mark(), "");
  for (int cell = 0; cell < 8; ++cell) second->Cells()[cell]->Put(items.Get("Log"), 20);
  Get<InventoryTabSwitcherManager>().Refresh();
  EXPECT_EQ(mark(), "99");
  Get<SelectionManager>().Select(0, *pockets);
  Press<Panel>("Tabs/2");
  EXPECT_FALSE(Get<SelectionManager>().GetSelected());  // or the hidden item could be thrown away
  EXPECT_EQ(mark(), "");
  EXPECT_FALSE(In<Panel>("Rooms/Pockets").IsActive());

  // An item that is dropped on a tab goes to the first free cell behind that tab.
  for (const CellRef& cell : pockets->Cells()) cell->Put(items.Get("Plank"), 1);
  belt->Cells()[2]->Put(items.Get("StartBackpack"), 1);
  Get<SelectionManager>().Refresh();
  Get<SelectionManager>().Select(0, *second);
  In<Panel>("Tabs/1").Find<InventoryTab>()->EndDrag();
  EXPECT_EQ(Get<PlayerBackpacksManager>().SelectedBackpack->Cells()[0]->Quantity(), 20);
}

TEST_F(Window, OtherStoresSellPocketsUnderNamesOfTheirOwn) {
  using Tabs = InventoryTabSwitcherManager;
  Get<engine::ServiceStubs>().Set(engine::Service::Store, engine::Conduct::Agree);
  Get<core::DublonSignals::Add>().Fire(1000, "test");
  int pockets = 0;
  for (const auto buy : {&Tabs::BuySecondInventoryIos, &Tabs::BuyThirdInventoryIos}) {
    (Get<Tabs>().*buy)();
    Play(0.5);
    Press<shop::OfferView>("Main/Panel/Buttons/Buy");
    EXPECT_EQ(Get<AddInventory>().CurrentLevel(), ++pockets);
  }
}

TEST_F(Window, FilmsSeenToTheEndOpenACell) {
  auto& stubs = Get<engine::ServiceStubs>();
  auto& backpacks = Get<PlayerBackpacksManager>();
  Open("InventoryInfoNEW");
  In<UIInventoryPanelWithPlayerBackpacks>("Rooms/Extend").Find<ExtendView>()->ExtendButton->Click();
  Play(1);
  for (const auto conduct : {engine::Conduct::Agree, engine::Conduct::Refuse, engine::Conduct::Agree}) {
    stubs.Set(engine::Service::Video, conduct);
    Press<VideoOrDublonsBaseWindowView>("Main/Inventory/Panel/Buttons/Film");
  }
  EXPECT_EQ(backpacks.SizeExtend(), 0);
  Press<VideoOrDublonsBaseWindowView>("Main/Inventory/Panel/Buttons/Film");
  EXPECT_EQ(backpacks.SizeExtend(), 1);
  EXPECT_FALSE(Get<VideoOrDublonsBaseWindowView>().Owner().IsActive());
}

TEST_F(Window, APaidSizeAddsOneCellAtATime) {
  Open("InventoryInfoNEW");
  pockets->Cells()[9]->Put(items.Get("Log"), 3);
  for (const int size : {11, 12, 13, 14, 15, 15}) {
    Get<core::InventoryNext>().Fire();
    EXPECT_EQ(pockets->Length(), size);
    EXPECT_EQ(pockets->Cells()[9]->Quantity(), 3);
  }
}

struct Offer : Window {
  Offer() { core::Lessons::TutorialDone = true; }
  /// "offer" when something is offered, "+" when the player goes on at once.
  std::string Ask(const std::string& place) {
    bool goesOn = false;
    const bool isOffered = Get<AddInventoryOffer>().CheckShowOffer(place, [&] { goesOn = true; });
    const bool hasPopup = Get<UINotEnoughSpacePopup>().Owner().IsActive();
    Get<core::OnBackFull>().Fire();
    return std::string(isOffered ? "offer" : "") + (hasPopup ? " of a backpack" : "") + (goesOn ? "+" : "");
  }
};

TEST_F(Offer, IsAFirstBackpackThenABiggerOne) {
  EXPECT_EQ(Ask("Water"), "offer of a backpack");
  EXPECT_EQ(Counted("no.space.inventory"), 1);
  pockets->Cells()[0]->Put(items.Get("StartBackpack"), 1);
  for (const char* answer : {"+", "offer+", "+", "+", "offer+"}) EXPECT_EQ(Ask("Water"), answer);
  for (int time = 0; time < 2; ++time) EXPECT_EQ(Ask("ExitIsland"), "offer+");
  EXPECT_EQ(Counted("big.backpack.offer"), 4);
  pockets->Cells()[1]->Put(items.Get("BigBackpack"), 1);
  EXPECT_EQ(Ask("ExitIsland"), "+");
}

TEST_F(Offer, IsEverySecondTimeTheThirdInventory) {
  Get<AddInventory>().AddInventoryLevel();
  pockets->Cells()[0]->Put(items.Get("BigBackpack"), 1);
  Get<core::PlayerBackpackActivate>().Fire(true, "BigBackpack");
  for (const char* answer : {"offer+", "+", "offer+", "+"}) EXPECT_EQ(Ask("Water"), answer);
  Open("InventoryInfoNEW");
  Get<AddInventoryOffer>().CheckShowOffer("Chest", nullptr);
  EXPECT_EQ(Get<ui::WindowsController>().OpenWindows(), 3) << "it lies over the chest";
}

TEST_F(Offer, IsNoneInTheSandbox) {
  core::SaveSwitches::SandboxEnabled = true;
  for (int time = 0; time < 2; ++time) EXPECT_EQ(Ask("Water"), "+");
}

}  // namespace inventory_window_test
