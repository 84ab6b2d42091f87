// Offers come by themselves in a quiet moment, one at a time, and end when they should.
#include <gmock/gmock.h>

#include "engine/scene/World.hpp"
#include "engine/services/ServiceStubs.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/player/RespawnWindowManager.hpp"
#include "game/progression/DailyPrizes.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/shop/GiveMoneyManager.hpp"
#include "game/shop/SpecialOffers.hpp"
#include "game/shop/StartOfferWindow.hpp"
#include "game/shop/StartOffersManager.hpp"
#include "game/shop/TimeOffers.hpp"
#include "game/startup/Geo.hpp"
#include "game/windows/NewGameManager.hpp"
#include "game/windows/OfferPopups.hpp"
#include "tests/stations/Homestead.hpp"

namespace offers_test {

using namespace game;
using namespace game::shop;
using ui::PriorityWindow;

struct Offers : Homestead {
  Offers() {
    for (const engine::Service service : {engine::Service::Video, engine::Service::Store})
      Say(service, engine::Conduct::Agree);
    // The daily gift would open before any offer.
    Get<progression::UltraModernDailyPrizeManager>().LoadTime();
    Play(0.5);
    Get<progression::UltraModernDailyPrizeManager>().TakePrize();
    Play(0.5);
    Get<core::OnBackFull>().Fire();
    PriorityWindow::Current = PriorityWindow::WindowNames::NoShowNow;
    Get<core::IDataService>().SetInt("RateUs.Show.Count", 1);  // hides the question for a rating
  }
  static void Say(engine::Service service, engine::Conduct conduct) {
    engine::Scenes::RunServices().Get<engine::ServiceStubs>().Set(service, conduct);
  }
  static void Happen(const char* key) { Get<core::StatisticsAdd>().Fire(key, 1); }
  /// The headers of all windows that are open.
  static std::string Window() {
    std::string headers;
    for (const auto* const view : engine::World::FindAll<ui::SlidingWindowPrefab>())
      if (const engine::Object* const header = view->Owner().At("Main/Panel/Header"))
        headers += header->Find<engine::Label>()->GetText();
    return headers;
  }
  static std::string AfterAWhile() {
    Calm();
    return Window();
  }
  static void PassCooldown(double minutes = 30) { engine::clock::Advance(60 * minutes); }
  static void Press(const std::string& button) {
    for (auto* const view : engine::World::FindAll<ui::SlidingWindowPrefab>())
      if (engine::Object* const found = view->Owner().At("Main/Panel/" + button)) {
        found->Find<ui::UISimpleButton>()->Click();
        return Play(0.8);
      }
    FAIL() << "there is no " << button;
  }
  static void Buy(const std::string& product) {
    Get<ModernShopManager>().Buy({.Product = product});
    Play(0.5);
    Get<core::OnBackFull>().Fire();
  }
  static std::string Running() {
    std::string running;
    for (const auto& [product, left] : Get<TimeOffersManager>().GetOffers())
      running += product + " " + std::to_string(left / 3600) + " ";
    return running;
  }
};

TEST_F(Offers, HaveNoPartsForAPlaneThatFlies) {
  core::Lessons::TutorialDone = true;
  Happen("need.show.PlaneOffer");
  EXPECT_EQ(Running(), "Story_offer_plane 48 ");
  Get<save::GameDataSaver>().Add("repair.AirplaneBroken");
  EXPECT_EQ(Running(), "");
  EXPECT_EQ(AfterAWhile(), "");
}

TEST_F(Offers, RunForDaysWhateverTheClockDoes) {
  core::Lessons::TutorialDone = false;
  Happen("travel.animal.island");
  EXPECT_EQ(Running(), "");
  core::Lessons::TutorialDone = true;
  Happen("travel.animal.island");
  Happen("travel.bunker.island");
  Play(1);
  EXPECT_EQ(Window(), "");  // an offer doesn't come at once
  EXPECT_EQ(AfterAWhile(), "Picnic for Two");
  Play(6);
  EXPECT_EQ(Window(), "Picnic for Two");  // offers come one at a time
  SaveAndBegin();
  Play(5);
  PassCooldown();
  EXPECT_EQ(AfterAWhile(), "The Hunter’s Set");
  Press("Close");

  Later(-100 * 3600);
  Play(2.5);
  Later(10 * 3600);
  EXPECT_EQ(Running(), "hunter_set 37 food_offer 37 ");
  Happen("travel.bunker.island");
  EXPECT_EQ(Running(), "hunter_set 37 food_offer 37 ");  // a running offer keeps its time
  EXPECT_EQ(AfterAWhile(), "");                          // the offers' windows were shown before
  Buy("hunter_set");
  Later(38 * 3600);
  Happen("travel.animal.island");  // this offer has ended unbought
  EXPECT_EQ(Running(), "");

  Happen("weapons.offer.start");
  EXPECT_EQ(AfterAWhile(), "");  // too soon after the last offer
  PassCooldown();
  EXPECT_EQ(AfterAWhile(), "An Argument or Two");
  Later(48 * 3600);
  Play(1);
  EXPECT_EQ(Window(), "");
  EXPECT_EQ(Counted("close.window.weapons_offer"), 1);

  Buy("weapons_offer");
  Happen("weapons.offer.start");
  EXPECT_EQ(Running(), "weapons_offer 48 ");
  PassCooldown();
  EXPECT_NE(AfterAWhile(), "An Argument or Two");  // no window for what was bought before
}

TEST_F(Offers, LeaveWhoFishesAlone) {
  core::Lessons::TutorialDone = true;
  const auto line = hud::kFishing.Own(Get<core::ObserverManager>());
  line->SetValue(true);
  Happen("travel.animal.island");
  EXPECT_EQ(AfterAWhile(), "");
  line->SetValue(false);
  EXPECT_EQ(AfterAWhile(), "Picnic for Two");
}

/// Sharks bite often, but the set that mends the dove is offered only once.
TEST_F(Offers, MendTheDoveOnce) {
  core::Lessons::TutorialDone = true;
  for (const char* const offered : {"After the Teeth", ""}) {
    Happen("dove.bitten");
    EXPECT_EQ(AfterAWhile(), offered);
    Get<core::OnBackFull>().Fire();
    PassCooldown();
  }
}

/// The gift is for a player who wakes up in a bed.
TEST_F(Offers, GiveGoldOnceADay) {
  core::Lessons::TutorialDone = true;
  Happen("travel.animal.island");
  EXPECT_EQ(AfterAWhile(), "Picnic for Two");  // other offers have to wait now, but not the gift
  Press("Close");
  const auto wakeUp = [] {
    Get<GiveMoneyManager>().GiveMoney();
    const engine::Object& popup = Get<windows::UIGiveMoneyPopup>().Owner();
    Play(0.5);
    const bool isGiven = popup.IsActive();
    if (isGiven) popup.At("Main/Panel/Buttons/Take")->Find<ui::UISimpleButton>()->Click();
    Play(0.5);
    return isGiven;
  };
  EXPECT_TRUE(wakeUp());
  EXPECT_FALSE(wakeUp());
  Later(24 * 3600);
  EXPECT_TRUE(wakeUp());
  Later(-30 * 24 * 3600);  // the clock was a month ahead
  EXPECT_FALSE(wakeUp());
  Later(24 * 3600);
  EXPECT_TRUE(wakeUp());
}

TEST_F(Offers, WaitForTheDeadAndEndWithTheirLife) {
  Get<core::Die>().Fire("Hunger");
  for (int second = 0; second < 10 && engine::Scenes::ActiveName() == "Game"; ++second) {
    EXPECT_EQ(Window(), "");
    Play(1);
  }
  Get<player::RespawnWindowManager>().OnNewGame();
  Play(0.1);
  ASSERT_EQ(engine::Scenes::ActiveName(), "Game");
  PassCooldown(9);
  EXPECT_EQ(AfterAWhile(), "");
  PassCooldown(1);
  EXPECT_EQ(AfterAWhile(), "Get Well Soon");
  Press("Buttons/Buy");
  EXPECT_EQ(Running(), "");
  Get<core::OnBackFull>().Fire();

  const auto hasButton = [] { return Get<SpecialOfferIconPanel>().Owner().Child("Offer")->IsActive(); };
  Happen("travel.animal.island");
  EXPECT_EQ(Running(), "food_offer 48 ");
  Get<core::LevelUpSignal>().Fire(12);
  Play(11);
  EXPECT_TRUE(hasButton());
  Get<ui::WindowsController>().Window<windows::NewGameManager>().Fire();
  Play(0.5);
  Press("Buttons/Yes");
  Play(1);
  EXPECT_EQ(Running(), "");
  core::Lessons::TutorialDone = true;
  Enter("Game");
  EXPECT_FALSE(hasButton());
}

TEST_F(Offers, AtTheStartTurnToFilmsForWhoeverLetsThemPass) {
  constexpr const char* kGift = "While You Play";
  Get<save::GameDataSaver>().Add("quest.end.EndTutorial");
  std::string seen;
  for (int launch = 1; launch <= 6; ++launch) {
    StartOffersManager::FirstStart = true;
    SaveAndBegin();
    for (std::string window; !(window = AfterAWhile()).empty();) {
      Press("Close");
      if (window == kGift) continue;
      seen += window + ", ";
      Play(6);
      EXPECT_THAT(Window(), testing::AnyOf("", kGift));  // no second offer right after the first
      PassCooldown();
    }
    seen += "\n";
    EXPECT_FALSE(*StartOffersManager::FirstStart);
    EXPECT_EQ(*PriorityWindow::Current, PriorityWindow::WindowNames::NoShowNow);
    if (launch == 5) Buy("start_coins");
  }
  EXPECT_EQ(seen,
            "Back on Your Feet, \nThe Carpenter’s Parcel, \nTake Your Pick, \n"
            "Supper and a Film, Back on Your Feet, \nBoards and a Film, The Carpenter’s Parcel, \n"
            "Five Tarred Boxes, \n");
}

TEST_F(Offers, FreePacksCostTheirFilms) {
  Get<ui::WindowsController>().Window<StartOfferWindowManager, StartOfferValue>().Fire({{"start_film_food"}});
  const auto press = [](engine::Conduct conduct) {
    Say(engine::Service::Video, conduct);
    Press("Content/Packs/0/Buy");
  };
  press(engine::Conduct::Agree);
  press(engine::Conduct::Refuse);
  EXPECT_EQ(Owned()["Potato"], 0);
  press(engine::Conduct::Agree);
  EXPECT_EQ(Owned()["Potato"], 4);
}

/// The button of a bought pack leads to the mailbox, and is hidden when there is no mail.
TEST_F(Offers, AtTheStartTellWhatIsBought) {
  for (const bool isWaiting : {true, false}) {
    Get<ui::WindowsController>().Window<StartOfferWindowManager, StartOfferValue>().Fire(
        {{"start_carpenter", "start_film_food"}});
    Press("Content/Packs/0/Buy");
    auto& mail = Get<MailManager>();
    while (!isWaiting && mail.CountMessages() > 0) mail.RemoveMessage(0);
    Get<core::OnBack>().Fire();  // closes the thanks
    Play(0.8);
    const engine::Object& pack = *Get<StartOfferWindowView>().Owner().At("Main/Panel/Content/Packs/0");
    EXPECT_EQ(pack.At("Text")->Find<engine::Label>()->GetText(), "Already bought");
    EXPECT_EQ(pack.At("Buy")->IsActive(), isWaiting);
    Get<core::OnBackFull>().Fire();
  }
}

TEST_F(Offers, OfBoxesTellWhatMayBeInside) {
  Get<ui::WindowsController>().Window<StartOfferWindowManager, StartOfferValue>().Fire(
      {{"start_coins", "start_boxes"}});
  Play(0.8);
  const engine::Object& packs = *Get<StartOfferWindowView>().Owner().At("Main/Panel/Content/Packs");
  EXPECT_FALSE(packs.At("0/Picture/Info")->IsActive());
  packs.At("1/Picture/Info")->Find<ui::UISimpleButton>()->Click();
  Play(0.8);
  EXPECT_EQ(Window(), "Take Your PickSailor’s Box");
}

TEST_F(Offers, OfALevelComeToPayersTwice) {
  const struct {
    int Level, Days;  // Days: since the case before
    bool Pays;
    const char* Window;
  } kCases[] = {{6, 0, false, ""}, {7, 0, false, "Moving Day"},        {8, 0, false, ""},
                {12, 0, true, ""}, {12, 1, true, "The Second Floor"},  {13, 0, true, ""},
                {12, 1, true, ""}, {14, 0, true, "The Workshop Wing"}, {15, 1, true, ""}};
  startup::Geo::Tier = core::TierType::Tier3;
  PassCooldown();
  EXPECT_EQ(AfterAWhile(), "While You Play");
  Get<core::OnBackFull>().Fire();
  for (const auto& each : kCases) {
    Later(each.Days * 86400);
    MarketProxy::IS_ONE_BUY = each.Pays;
    Get<enemies::EnemyFabric>().DestroyAllEnemies();
    Get<core::LevelUpSignal>().Fire(each.Level);
    PassCooldown();
    Later(-30 * 60);  // so that the pause doesn't lead into the next day
    EXPECT_EQ(AfterAWhile(), each.Window) << each.Level;
    Get<core::OnBackFull>().Fire();
  }
}

}  // namespace offers_test
