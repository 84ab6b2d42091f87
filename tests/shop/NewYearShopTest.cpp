// The festive shop, and the film for a player short of gold.
#include <gmock/gmock.h>

#include "engine/services/ServiceStubs.hpp"
#include "game/shop/NewYearShop.hpp"
#include "game/shop/ShowFreeCoins.hpp"
#include "game/windows/OfferPopups.hpp"
#include "tests/stations/Homestead.hpp"

namespace new_year_shop_test {

using namespace game;
using namespace game::shop;

core::Ticks At(int days, int hours = 0, int minutes = 0) {  // after the start of 2026
  constexpr core::Ticks kNewYear = engine::clock::kUnixEpoch + 1'767'225'600 * engine::clock::kTicksPerSecond;
  return kNewYear + ((days * 24 + hours) * 60 + minutes) * 60 * engine::clock::kTicksPerSecond;
}

struct NewYear : Homestead {
  NewYear() {
    for (const engine::Service service : {engine::Service::Video, engine::Service::Store})
      Get<engine::ServiceStubs>().Set(service, engine::Conduct::Agree);
    Dublons() = 1000;
    Play(0.5);
  }
  template <class Logic, class... Value>
  static void Open(Value... value) {
    Get<ui::WindowsController>().Window<Logic, Value...>().Fire(value...);
    Play(0.5);
  }
  template <class View>
  static void Press(const char* path) {
    Get<View>().Owner().At(path)->template Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  }
  template <class View>
  static bool IsOpen() {
    return Get<View>().Owner().IsActive();
  }
  static int Count(const char* thing) {
    return Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Count(core::ThingType{thing});
  }
};

TEST_F(NewYear, CountsToTheNextTwentyFirstOfJanuary) {
  EXPECT_EQ(NewYearShop::TimeLeft(At(16, 19, 55)), At(3, 4, 5) - At(0));
  EXPECT_EQ(NewYearShop::TimeLeft(At(20)), At(365) - At(0));
  EXPECT_EQ(NewYearShop::TimeLeft(At(364)), At(21) - At(0));
}

/// A player with too few balls is offered some, and can then buy the garlands and the hook.
TEST_F(NewYear, SellsForBalls) {
  const auto backpack = Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  backpack->ClearAll();
  Open<NewYearWindowManager>();
  Press<NewYearWindowView>("Main/Panel/Content/Skin/Buy");
  ASSERT_TRUE(IsOpen<NewYearItemPurchaseView>());
  EXPECT_FALSE(*NewYearSkinInitializer::NewYearSkin);
  Press<NewYearItemPurchaseView>("Main/Panel/Content/Packs/Content/Row(Clone)");  // one ball for a film
  EXPECT_EQ(Count("NewYearBall"), 1);
  EXPECT_FALSE(*NewYearSkinInitializer::NewYearSkin);

  backpack->Put({"NewYearBall"}, 12);
  Press<NewYearWindowView>("Main/Panel/Content/Skin/Buy");
  EXPECT_TRUE(*NewYearSkinInitializer::NewYearSkin);
  EXPECT_EQ(Count("NewYearBall"), 1);

  backpack->Put({"NewYearBall"}, 19);
  while (backpack->GetFitAmount({"Stone"}, 1) > 0) backpack->Put({"Stone"}, 1);
  Get<items::InventoryInfoManagerNEW>().DistributionItemOnBelt(Get<items::Items>().Get("Axe"), 0);
  Press<NewYearWindowView>("Main/Panel/Content/Hook/Buy");
  EXPECT_EQ(Count("NewYearBall"), 0);
  EXPECT_EQ(Count("ChristmasHook"), 1) << "its price has made room";

  SaveAndBegin();
  EXPECT_TRUE(*NewYearSkinInitializer::NewYearSkin);
  Open<NewYearWindowManager>();
  EXPECT_FALSE(Get<NewYearWindowView>().Owner().At("Main/Panel/Content/Hook/Buy")->IsActive());
}

/// A player short of gold can earn some by a film, but has to wait for the next one.
TEST_F(NewYear, ShowsThePoorAFilm) {
  const auto isShown = [] { return Get<ShowFreeCoinsPanel>().Owner().At("Open")->IsActive(); };
  Get<core::DublonSignals>().DublonSubtract.Fire({.Value = 5000, .Placement = "test"});
  Play(0.5);
  Get<core::OnBackFull>().Fire();
  Play(0.5);
  ASSERT_TRUE(isShown());
  Press<ShowFreeCoinsPanel>("Open");
  EXPECT_FALSE(isShown());
  Press<windows::UIItemsPurchasePopup>("Main/Panel/Buttons/Yes");
  EXPECT_EQ(Dublons(), 1002);
  Get<core::OnBackFull>().Fire();
  Get<core::DublonSignals>().DublonSubtract.Fire({.Value = 5000, .Placement = "test"});
  EXPECT_FALSE(isShown());  // the next film isn't there yet
}

}  // namespace new_year_shop_test
