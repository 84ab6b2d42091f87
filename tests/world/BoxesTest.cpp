// Boxes that can be looted, and the windows in which they open.
#include <gmock/gmock.h>

#include "engine/services/ServiceStubs.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/items/DropContainerManagerOpened.hpp"
#include "game/player/Movement.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/windows/BankManager.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "game/world/CloseDropPopup.hpp"
#include "game/world/DestroyTimeStorage.hpp"
#include "game/world/DublonChest.hpp"
#include "game/world/LockpickShop.hpp"
#include "tests/stations/Homestead.hpp"

namespace boxes_test {

using namespace game;
using namespace game::world;
using testing::ElementsAre;
using testing::HasSubstr;

struct Boxes : Homestead {
  Boxes() { Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Agree); }

  static DropContainerManager& All() { return Get<DropContainerManager>(); }
  /// False for the shark's loot, which is always there.
  static bool IsBox(const LootableObjects::value_type& each) { return each.second.Box->Uid != "SharkDrop"; }
  static bool IsAnyThere() { return std::ranges::any_of(All().All(), IsBox); }
  static DropContainerComponent& Place(const std::string& uid, float away = 1) {
    engine::Object& object = engine::Object::Make(uid);
    object.SetTag("DropContainer");
    object.SetPosition(Get<player::Movement>().Position() + glm::vec3(away, 0, 0));
    auto& box = object.Add<DropContainerComponent>();
    box.Uid = uid;
    return box;
  }
  static std::string Text(const items::IStorage& storage) {
    std::string text;
    for (const items::CellRef& cell : storage.Cells())
      if (cell->Thing()) text += cell->Thing()->GetUid() + std::to_string(cell->Quantity()) + " ";
    return text;
  }
  static std::string Open(const items::IStorage& storage) {
    std::string open;
    for (const items::CellRef& cell : storage.Cells()) open += cell->IsBlocked() ? '-' : '+';
    return open;
  }
  static int Windows() { return Get<ui::WindowsController>().OpenWindows(); }
  static void Close() {
    Get<core::OnBackFull>().Fire();
    Play(0.5);
  }
  template <class View>
  static void Press(const char* button) {
    Get<View>().Owner().At(std::string("Main/Panel/") + button)->template Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  }
  template <class View>
  static bool IsOpen() {
    return Get<View>().Owner().IsActive();
  }
  /// Buys three of them for 36 dublons.
  static void BuyLockpicks() {
    Get<LockpickShopWindowView>()
        .Owner()
        .At("Main/Panel/Content/Packs/Content")
        ->Children()[1]
        ->Find<ui::UISimpleButton>()
        ->Click();
    Play(0.5);
  }
  void OnUsedUp() { ++usedUp; }

  int usedUp = 0;
};

TEST_F(Boxes, AnEmptyCarcassGoesOnceItIsClosed) {
  const ContainerRef carcass = All().CreateContainer(Place("BoarDrop"), false);
  items::IStorage& loot = *carcass->ItemsToDrop;
  auto& all = Get<ui::WindowsController>();
  const auto cover = [&](const std::function<void()>& open) {
    open();
    Play(0.5);
    Get<core::OnBack>().Fire();
    Play(0.5);
  };
  const auto popup = [&] { all.Window<ui::AlertPopupManager, std::string>().Fire("FullInventory"); };
  const auto shop = [&] { all.Window<windows::BankManager, std::string>().Fire("Offers"); };
  All().Open(*engine::World::FindByName("BoarDrop")->Find<DropContainerComponent>());
  loot.Clear(true);
  Put(loot, 0, "DiaryRecord", 1);
  cover(popup);
  EXPECT_EQ(Text(loot), "DiaryRecord1 ");
  loot.Clear(true);
  cover(popup);
  cover(shop);
  EXPECT_TRUE(IsAnyThere());
  Put(loot, 0, "Plank", 7);
  Close();
  EXPECT_TRUE(IsAnyThere());

  All().Open(*engine::World::FindByName("BoarDrop")->Find<DropContainerComponent>());
  loot.Clear(true);
  all.Window<windows::BackpackManager, std::string>().Fire("InventoryInfoNEW");
  EXPECT_FALSE(IsAnyThere()) << "the same window shows something else";
}

TEST_F(Boxes, AreOpenedWhereThePlayerStands) {
  DropContainerComponent &near = Place("MedicBox", 2), &far = Place("FuelDepot", 4);
  int opened = 0;
  const ContainerRef box = All().CreateContainer(near, true, [&] { ++opened; });
  const ContainerRef other = All().CreateContainer(far, false);
  box->IsOpenAnimation = other->IsOpenAnimation = false;
  EXPECT_EQ(Open(*box->ItemsToDrop).substr(5), "---------------");
  Get<core::SharkAttacked>().Fire(true);
  All().Open(near);
  EXPECT_EQ(Windows(), 1);
  Get<core::SharkAttacked>().Fire(false);
  All().Open(near);
  EXPECT_EQ(Windows(), 2);
  EXPECT_EQ(All().Current, box);
  EXPECT_EQ(Open(*box->ItemsToDrop), "++++++++++----------");
  Close();
  All().Open(far);
  EXPECT_EQ(All().Current, box);  // the player still walks to the other box
  Play(4);
  EXPECT_EQ(All().Current, other);
  EXPECT_EQ(opened, 1);  // the callback belongs to the first box
  Close();

  All().Destroy(far.Owner());
  Play(0.1);
  EXPECT_FALSE(engine::World::FindByName("FuelDepot"));
  All().Open(near);
  near.Owner().SetTag("");
  All().DestroyCurrent();
  Play(0.1);
  ASSERT_TRUE(engine::World::FindByName("MedicBox"));  // the object stays, but is no box any more
  EXPECT_FALSE(engine::World::FindByName("MedicBox")->Find<DropContainerComponent>());
  EXPECT_FALSE(IsAnyThere());
}

TEST_F(Boxes, LureNobodyIntoTheSea) {
  DropContainerComponent& afloat = Place("FuelDepot", 9);
  const ContainerRef box = All().CreateContainer(afloat, true);
  afloat.Owner().SetPosition(afloat.Owner().Position() * glm::vec3(1, 0, 1));
  const glm::vec3 before = Get<player::Movement>().Position();
  All().Open(afloat);
  Play(4);
  EXPECT_LT(glm::distance(Get<player::Movement>().Position(), before), 0.1f);
}

TEST_F(Boxes, GiveBackWhatWasLeftInThem) {
  DropContainerComponent& crate = Place("ToolBox");
  std::vector<items::ItemForAdd> many(23, {"Rope", 2});
  many[3] = {"Axe", 1, 7};
  many[4] = {"Hook", 1};
  const ContainerRef box = All().CreateContainer(
      crate,
      DropContainerManager::Stored{
          .Items = many, .ItemsDoubleBottom = {{"Steel", 2}}, .IsDoubleBottomOpen = true, .VideoShown = 2});
  EXPECT_EQ(box->GetItemsFromStorage().Items.size(), 23u);
  EXPECT_EQ(box->ItemsToDrop->Cells()[3]->Durability(), 7);
  EXPECT_EQ(Text(*box->AddDrop->ItemsDoubleBottom), "Steel2 ");
  EXPECT_TRUE(box->AddDrop->IsDoubleBottomOpen);
  EXPECT_EQ(All().CreateContainer(crate, std::nullopt), box);
  EXPECT_FALSE(All().CreateContainer("Open", crate.Owner()));

  DropContainerComponent& body = Place("PlayerCorpse_4");
  int got = 0;
  const ContainerRef left = All().CreatePlayerDrop(body, {{"Log", 5}}, [&](int number) { got = number; });
  EXPECT_EQ(Text(*left->ItemsToDrop), "Log5 ");
  All().AddItemsToContainer(body.Owner(), {"Axe", "Rope"}, {9, 0});
  EXPECT_EQ(Text(*left->ItemsToDrop), "Log5 Axe1 Rope1 ");
  EXPECT_EQ(Open(*left->ItemsToDrop), "+++-----------------");
  All().Destroy(*left);
  EXPECT_EQ(got, 4);
}

TEST_F(Boxes, BehindALockTakeALockpickOrAFilm) {
  const auto open = [] {
    DropContainerComponent& crate = Place("LockedCrate");
    const ContainerRef box = All().CreateContainer(crate, false);
    box->IsOpenAnimation = false;
    All().Open(crate);
    Play(0.5);
    return box;
  };
  ContainerRef box = open();
  Press<CloseDropPopup>("Buttons/Lockpick");  // the player has no lockpick
  ASSERT_TRUE(IsOpen<LockpickShopWindowView>());
  Dublons() = 40;
  BuyLockpicks();
  EXPECT_EQ(Dublons(), 4);
  EXPECT_FALSE(IsOpen<LockpickShopWindowView>());
  EXPECT_EQ(Owned()["Lockpick"], 3);
  Press<CloseDropPopup>("Buttons/Lockpick");
  EXPECT_EQ(Owned()["Lockpick"], 2);
  EXPECT_EQ(box->TypeDropContainer, TypeDropContainers::Standart);
  EXPECT_GE(box->GetItemsFromStorage().Items.size(), 1u);
  EXPECT_FALSE(IsOpen<CloseDropPopup>());
  EXPECT_TRUE(IsOpen<items::UIDropContainerPanel>());
  Close();

  box = open();
  const std::string before = Text(*box->ItemsToDrop);
  Press<CloseDropPopup>("Buttons/Film");
  EXPECT_EQ(box->TypeDropContainer, TypeDropContainers::Standart);
  EXPECT_EQ(Text(*box->ItemsToDrop), before);
}

/// The lockpicks go by mail, which another popup tells.
TEST_F(Boxes, SellLockpicksOnceToWhoeverHasNoRoom) {
  const items::Item& axe = Get<items::Items>().Get("Axe");
  for (const auto& cell : Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Storage->Cells())
    cell->Set(&axe, 1);
  Get<ui::WindowsController>().Window<LockpickShopWindowManager>().Fire();
  Play(0.5);
  Dublons() = 40;
  BuyLockpicks();
  EXPECT_EQ(Dublons(), 4);
  EXPECT_EQ(Owned()["Lockpick"], 3);
  EXPECT_FALSE(IsOpen<LockpickShopWindowView>());
  EXPECT_TRUE(IsOpen<windows::UIPurchasePopup>());
}

TEST_F(Boxes, OnTheDoveKeepWhatIsInThem) {
  const auto build = [](const char* uid) {
    Get<construction::INewBuild>().Build({.Uid = uid, .Position = {1.5f, 0, 1.5f}});
    Play(0.5);
  };
  const auto chest = [] { return std::ranges::find_if(All().All(), IsBox)->second; };
  const auto take = [&] {
    Get<core::OnPickupDropContainer>().Fire(*chest().Root->Find<DropContainerComponent>());
    Play(3);
  };
  build("DublonChest");
  ASSERT_TRUE(IsOpen<DublonChestWindowView>());  // the window tells how long the chest takes
  const std::string inside = Text(*chest().Box->ItemsToDrop);
  Press<DublonChestWindowView>("Buttons/Film");
  const std::string unique = Get<DropContainersOnDoveSaver>().Drops()[0].Unique;
  EXPECT_NEAR(Get<progression::TimeDropManager>().GetRemainingTime(unique), 2400, 5);
  Dublons() = 20;
  Press<DublonChestWindowView>("Buttons/Hurry");
  EXPECT_EQ(Dublons(), 4);
  Close();

  SaveAndBegin();
  EXPECT_FALSE(IsOpen<DublonChestWindowView>());
  EXPECT_EQ(Text(*chest().Box->ItemsToDrop), inside);
  take();
  ASSERT_TRUE(IsOpen<items::UIDropContainerPanel>());
  chest().Box->ItemsToDrop->Cells()[0]->Reset();
  const std::string left = Text(*chest().Box->ItemsToDrop);
  SaveAndBegin();  // as if the game was killed while the chest is open
  EXPECT_EQ(Text(*chest().Box->ItemsToDrop), left);

  take();
  chest().Box->ItemsToDrop->Clear(true);
  Get<RemoveDropContainer>().Listen(this, &Boxes::OnUsedUp);
  Close();
  EXPECT_EQ(usedUp, 1);
  EXPECT_FALSE(IsAnyThere());
  EXPECT_FALSE(Get<construction::NewBuildProxyHelper>().IsBuild("DublonChest"));
  SaveAndBegin();
  EXPECT_FALSE(IsAnyThere());
  EXPECT_THAT(log, Not(testing::Contains(HasSubstr("exception"))));
}

TEST_F(Boxes, HurryingASeaChestCostsByTheTenMinutes) {
  const std::pair<int, int> costs[] = {{0, 0}, {1, 4}, {600, 4}, {601, 8}, {3599, 24}};
  for (const auto& [seconds, cost] : costs)
    EXPECT_EQ(Get<DublonChestWindowManager>().Cost(seconds), cost) << seconds;
  Get<DublonChestWindowStarter>().OpenFake("DublonChest5", nullptr);
  EXPECT_THAT(Get<DublonChestWindowView>().Owner().At("Main/Panel/Text")->Find<engine::Label>()->GetText(),
              HasSubstr("24:00:00"));
}

TEST_F(Boxes, FillWhileTheClockIsSetBackAndSoGrowIslands) {
  using engine::clock::kTicksPerSecond;
  auto& boxes = Get<progression::TimeDropManager>();
  auto& islands = Get<DestroyTimeStorage>();
  boxes.Create("box", "DublonChest");
  islands.SetDestroyTime("1.1");
  const int fills = boxes.GetRemainingTime("box");
  const auto grows = islands.SecondsRemaining("1.1");
  const auto pass = [](int seconds) { engine::clock::Set(engine::clock::Utc() + seconds * kTicksPerSecond); };
  pass(-24 * 3600);
  EXPECT_EQ(boxes.GetRemainingTime("box"), fills);
  EXPECT_EQ(islands.SecondsRemaining("1.1"), grows);
  SaveAndBegin();
  pass(600);
  EXPECT_LE(Get<progression::TimeDropManager>().GetRemainingTime("box"), fills - 600);
  EXPECT_LE(Get<DestroyTimeStorage>().SecondsRemaining("1.1"), grows - 600);
}

}  // namespace boxes_test
