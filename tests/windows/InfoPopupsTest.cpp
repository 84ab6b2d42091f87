// Popups that tell what is missing, and lead to it.
#include <gmock/gmock.h>

#include "engine/services/ServiceStubs.hpp"
#include "game/shop/ModernShopCellView.hpp"
#include "game/story/Notes.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/windows/DownloadWindows.hpp"
#include "game/windows/FilmOffers.hpp"
#include "game/windows/StoragePopups.hpp"
#include "tests/stations/Homestead.hpp"

namespace info_popups_test {

using namespace game;
using namespace game::windows;

struct InfoPopups : Homestead {
  template <class Logic, class Value>
  static void Open(Value value) {
    Get<ui::WindowsController>().Window<Logic, Value>().Fire(value);
    Play(0.5);
  }
  template <class View>
  static void Press(const char* button) {
    Get<View>().Owner().At(std::string("Main/Panel/") + button)->template Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  }
  static int Windows() { return Get<ui::WindowsController>().OpenWindows(); }
};

TEST_F(InfoPopups, TheWaitForANetworkEndsWithItsWindow) {
  engine::Scenes::RunServices().Get<engine::Http>().SetReachability(engine::Reachability::None);
  int answers = 0;
  const auto ask = [&] {
    Open<WaitLoadingWindowManager>(WaitLoadingMapWindowAnswer{.OnOk = [&] { ++answers; }});
  };
  ask();
  Press<WaitLoadingWindow>("Buttons/Ok");
  EXPECT_TRUE(Get<WaitLoadingWindow>().Owner().At("Main/Panel/Attention")->IsActive());
  Press<WaitLoadingWindow>("Close");
  Play(20);
  EXPECT_EQ(answers, 0);

  ask();
  Press<WaitLoadingWindow>("Buttons/Ok");
  EXPECT_EQ(answers, 0);
  Play(20);  // the wait for a network ends
  EXPECT_EQ(answers, 1);
  EXPECT_EQ(Windows(), 1);
}

TEST_F(InfoPopups, TheLastNoteWaitsForOtherWindowsAndTellsWhenItIsRead) {
  Open<BackpackManager>(std::string("InventoryInfoNEW"));
  for (const char* note : {"OpenNote.Plane.Newspaper", "OpenNote.Hangar.Note"})
    Get<core::StatisticsAdd>().Fire(note, 1);
  Play(0.5);
  EXPECT_FALSE(Get<story::NoteWindowView>().Owner().IsActive());
  Get<core::OnBack>().Fire();
  Play(1);
  EXPECT_TRUE(Get<story::NoteWindowView>().Owner().IsActive());
  Get<core::OnBack>().Fire();
  Play(1);
  EXPECT_EQ(Windows(), 1);
  EXPECT_EQ(Counted("CloseNote.Hangar.Note"), 1);
  EXPECT_EQ(Counted("CloseNote.Plane.Newspaper"), 0);
}

TEST_F(InfoPopups, AMissingLarderLeadsToItsRecipe) {
  Open<BackpackManager>(std::string("InventoryInfoNEW"));
  Open<BuildStatusStoragePopupManager>(std::string("FoodStorage"));
  Press<ui::UIGoToStatusStoragePopup>("Buttons/Ok");
  EXPECT_FALSE(Get<UIBackpackView>().Owner().IsActive());
  EXPECT_TRUE(Get<UICraftingView>().Owner().IsActive());
  EXPECT_EQ(Windows(), 2);
}

TEST_F(InfoPopups, LootIsTakenOnceOrTwice) {
  Get<engine::ServiceStubs>().Set(engine::Service::Video, engine::Conduct::Agree);
  auto& boxes = Get<world::DropContainerManager>();
  for (const auto& [button, times] : {std::pair("Buttons/Take", 1), std::pair("Buttons/Film", 2)}) {
    std::map<std::string, int> expected = Owned();
    const world::ContainerRef box = boxes.CreateContainer("BeachBox", engine::Object::Make("Box"));
    for (const auto& cell : box->ItemsToDrop->Cells())
      if (cell->Thing()) expected[cell->Thing()->GetUid()] += times * cell->Quantity();
    Open<DoubleRewardManager>(box);
    Press<UIDoubleRewardView>(button);
    EXPECT_EQ(Owned(), expected) << button;
    EXPECT_EQ(Windows(), 1);
  }
}

TEST_F(InfoPopups, ADownloadTellsHowFarItIs) {
  using View = DownloadAssetsWindowView;
  EXPECT_EQ(View::GetKB(2'048'000), "2 000");
  EXPECT_EQ(View::GetKB(1'264'197'632), "1 234 568");
  EXPECT_EQ(View::GetKB(1'023), "0");
  EXPECT_EQ(View::Percent(2'048'000, 1'024'000), 50);
  EXPECT_EQ(View::Percent(0, 0), 0);
}

TEST_F(InfoPopups, WhoIsTooPoorIsTold) {
  const auto pay = [](int value) {
    Get<core::DublonSignals>().DublonSubtract.Fire({.Value = value, .Placement = "test"});
    Play(0.5);
  };
  Dublons() = 5;
  pay(5);
  EXPECT_EQ(Windows(), 1);
  pay(3);
  const engine::Object& popup = Get<shop::OfferView>().Owner();
  EXPECT_THAT(popup.At("Main/Panel/Text")->Find<engine::Label>()->GetText(),
              testing::StartsWith("You have 0 and need 3 more."));
  Press<shop::OfferView>("Close");
  EXPECT_EQ(Windows(), 1);
}

}  // namespace info_popups_test
