// The shop and its offers, and the mailbox, whose things reach the player exactly once.
#include <gmock/gmock.h>

#include "engine/services/ServiceStubs.hpp"
#include "engine/services/Store.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/shop/LootboxManager.hpp"
#include "game/shop/ModernShopCards.hpp"
#include "game/shop/ModernShopHelper.hpp"
#include "game/shop/ModernShopView.hpp"
#include "game/shop/OneItemOffer.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/startup/Geo.hpp"
#include "game/windows/BankManager.hpp"
#include "game/windows/SuperboxManager.hpp"
#include "game/windows/SuperboxReceivePrize.hpp"
#include "tests/stations/Homestead.hpp"

namespace shop_test {

using namespace game;
using namespace game::shop;

struct Shop : Homestead {
  Shop() {
    for (const engine::Service service : {engine::Service::Video, engine::Service::Store})
      Get<engine::ServiceStubs>().Set(service, engine::Conduct::Agree);
    Dublons() = 1000;
    Play(0.5);
  }
  static void Open(const std::string& rubric) {
    Get<ui::WindowsController>().Window<windows::BankManager, std::string>().Fire(rubric);
    Play(0.2);
  }
  /// Presses the card in `list` that shows this name.
  static void Press(const char* list, const std::string& name) {
    const bool isGoods = std::string(list) == "Goods";
    for (engine::Object* card :
         Get<ModernShopView>().Owner().At(std::string(list) + "/Content")->Children()) {
      const auto* const label = card->At(isGoods ? "About/Name" : "Name")->Find<engine::Label>();
      if (!card->IsActive() || label->GetText() != name) continue;
      (isGoods ? card->At("Buy") : card)->Find<ui::UISimpleButton>()->Click();
      return Play(0.5);
    }
    FAIL() << "there is no " << name;
  }
  static std::string Mail() {
    std::string text;
    for (const MailMessage& message : Get<MailManager>().GetMessages())
      text += " " + message.Item + ":" + std::to_string(message.Quantity);
    return text;
  }
};

TEST_F(Shop, TheMailboxKeepsWhatFindsNoRoom) {
  const auto backpack = Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  const int stack = Get<const items::Items>().Get("Log").StackSize;
  backpack->ClearAll();
  while (backpack->GetFitAmount({"Stone"}, 1) > 0) backpack->Put({"Stone"}, 1);
  Get<core::RemoveItem>().Fire("Stone", Get<const items::Items>().Get("Stone").StackSize, "test");
  backpack->Put({"Log"}, stack - 3);
  Get<ModernShopMail>().AddItems({{"Log", 5}, {"Rope", 1}});
  Open("Mail");
  const auto before = Owned();
  Press("Mail", "Log");
  EXPECT_EQ(Mail(), " Log:2 Rope:1");
  EXPECT_EQ(Owned(), before);
  while (Get<ui::WindowsController>().OpenWindows() > 2) {  // something tells that the pockets are full
    Get<core::OnBack>().Fire();
    Play(0.5);
  }
  Get<ModernShopMail>().AddItems({{"SailorBox", 1}});  // the box comes first, and can be opened
  std::string live;
  for (const MailCard& card : Get<ModernShopMail>().Cards()) live += card.Live ? card.Name + " " : "- ";
  EXPECT_EQ(live, "Sailor’s Box - Rope ");
  Play(0.1);
  Press("Mail", "Sailor’s Box");  // the open mailbox shows the box at once
}

TEST_F(Shop, TheMailboxKeepsInsightForWhichThereIsNoLevel) {
  auto& levels = Get<progression::ExpirienceManager>();
  levels.SetPlayerLevel(engine::Asset<progression::ExpData>("ExpData").LevelMax() - 1);
  Get<MailManager>().PutMessage({"LevelUp", 3});
  Get<ModernShopMail>().Take(0);
  EXPECT_EQ(Mail(), " LevelUp:2");
  EXPECT_FALSE(Get<ModernShopMail>().Cards().front().Live);
  Get<ModernShopMail>().PutInPockets({{"LevelUp", 2}});
  EXPECT_EQ(Mail(), " LevelUp:2");
}

TEST_F(Shop, AChestFromTheMailKeepsItsSecretWhileItsWheelTurns) {
  const auto backpack = Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  while (backpack->GetFitAmount({"Stone"}, 1) > 0) backpack->Put({"Stone"}, 1);
  Get<MailManager>().PutLootbox("QuestBox", 1);
  Open("Mail");
  Press("Mail", "Chest of Thanks");
  Get<windows::SuperboxWindow>().Owner().At("Main/Panel/Buttons/Free")->Find<ui::UISimpleButton>()->Click();
  Play(1);
  const engine::Object& wheel = Get<windows::SuperboxWindowReceivePrize>().Owner();
  ASSERT_TRUE(wheel.IsActive());
  EXPECT_EQ(wheel.At("Main/Panel/Header")->Find<engine::Label>()->GetText(), "Chest of Thanks");
  for (const engine::Object* const card : Get<ModernShopView>().Owner().At("Mail/Content")->Children())
    EXPECT_FALSE(card->IsActive()) << card->At("Name")->Find<engine::Label>()->GetText();
}

TEST_F(Shop, TheMailboxForgetsWhatThereIsNoMore) {
  Get<core::IDataService>().SetString("mail.messages.data", R"({"Messages": [
      {"Item": "GoldenGoose", "Quantity": 1}, {"Item": "Plank", "Quantity": -4}, {"Item": "Rope", "Quantity": 2},
      {"Item": "Bullet", "Quantity": 9}]})");
  Begin();
  EXPECT_EQ(Mail(), " Rope:2 Ammo:9") << "bullets have another name by now";
}

TEST_F(Shop, ABoxGivesItsPrizesOnceAndNoneTwiceInARow) {
  Get<MailManager>().PutLootbox("SailorBox", 12);
  std::string last;
  for (int left = 11; left >= 0; --left) {
    const auto before = Owned();
    Get<ui::WindowsController>().Window<LootboxManager, std::string>().Fire("SailorBox");
    Play(0.5);
    Get<LootboxWindow>().Owner().At("Main/Panel/Buttons/Open")->Find<ui::UISimpleButton>()->Click();
    std::string prizes;
    for (const auto& [uid, count] : Owned())
      if (count > (before.contains(uid) ? before.at(uid) : 0)) prizes += uid;
    EXPECT_FALSE(prizes.empty());
    EXPECT_NE(prizes, std::exchange(last, prizes));
    EXPECT_EQ(Get<MailManager>().GetLootboxCount("SailorBox.1"), left);
    Get<core::OnBackFull>().Fire();
    Play(0.5);
  }
}

/// The popup that tells of a box leads to it by one press. One more puts its prizes into the pockets.
TEST_F(Shop, APrizeIsAFewPressesAway) {
  const auto go = [] {
    Get<windows::UIPurchasePopup>().Owner().At("Main/Panel/Buttons/Go")->Find<ui::UISimpleButton>()->Click();
    Play(0.6);
  };
  const auto backpack = Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  for (const bool hasRoom : {true, false}) {
    backpack->ClearAll();
    while (!hasRoom && backpack->GetFitAmount({"Stone"}, 1) > 0) backpack->Put({"Stone"}, 1);
    Get<MailManager>().PutLootbox("SailorBox", 1);
    const auto before = Owned();
    Get<ui::WindowsController>().Window<windows::PurchasePopupManager, windows::PurchasePopupValue>().Fire(
        {.IsSuperBox = true, .Things = {{"SailorBox"}}});
    Play(0.6);
    go();
    Get<LootboxWindow>().Owner().At("Main/Panel/Buttons/Open")->Find<ui::UISimpleButton>()->Click();
    Play(5);
    const auto won = Owned();
    EXPECT_NE(won, before);
    go();
    EXPECT_EQ(Mail().empty(), hasRoom) << Mail();
    EXPECT_EQ(Owned(), won);
    EXPECT_EQ(Get<windows::UIPurchasePopup>().Owner().IsActive(), !hasRoom);  // the popup tells what is left
    if (!hasRoom) go();
    EXPECT_EQ(Get<ModernShopView>().Owner().IsActive(), !hasRoom);
    Get<core::OnBackFull>().Fire();
    Play(0.6);
  }
}

TEST_F(Shop, SellsSeveralBoxesAtOnce) {
  Get<ui::WindowsController>().Window<LootboxShopManager, std::string>().Fire("SailorBox");
  Play(0.5);
  std::string packs;
  for (const engine::Object* const row :
       Get<LootboxBuyWindow>().Owner().At("Main/Panel/Content/Packs/Content")->Children()) {
    if (!row->IsActive()) continue;
    packs += row->At("Cost")->Find<engine::Label>()->GetText() + (row->At("Coin")->IsActive() ? " " : "$ ");
    if (packs == "60 280 ") row->Find<ui::UISimpleButton>()->Click();
  }
  EXPECT_EQ(packs, "60 280 520 ");
  EXPECT_EQ(Mail(), " SailorBox:5");
  EXPECT_EQ(Dublons(), 1000 - 280);
}

TEST_F(Shop, TakesItsPriceAndSendsTheGoods) {
  Open("Resources");
  Press("Goods", "Lockpicks");
  EXPECT_EQ(Mail(), " Lockpick:3");
  EXPECT_EQ(Dublons(), 1000 - 36);
  Get<core::OnBackFull>().Fire();

  Open("Free");
  Press("Goods", "Two for a Film");
  EXPECT_EQ(Dublons(), 1000 - 36 + 2);
  Get<core::OnBackFull>().Fire();
  Open("Free");
  Press("Goods", "Two for a Film");  // no second film so soon
  EXPECT_EQ(Dublons(), 1000 - 36 + 2);
}

/// A film brings just the thing that its card shows.
TEST_F(Shop, GivesForAFilmWhatItShows) {
  const auto& free = Get<const ModernShopData>().GetRubric(TypeModernShopRubric::Free);
  const auto card = Get<ModernShopCards>().GetCard(free.Cells.at(1));
  Open("Free");
  Press("Goods", "From the Neighbours");
  const std::string amount = card.Look.Count.empty() ? "1" : card.Look.Count;
  EXPECT_EQ(Mail(), " " + card.Look.Hint + ":" + amount);
  EXPECT_GT(card.GetTimes().Wait, 0);
}

TEST_F(Shop, NeitherSellsNorOpensBoxesThatNobodyKnows) {
  auto& boxes = const_cast<LootBoxes&>(Get<const LootBoxes>());
  const auto known = std::exchange(boxes.List, {});
  const auto* const pack = Get<const store::IAPsDataBase>().Get("start_boxes");
  Get<MailManager>().PutLootbox("SailorBox", 1);
  EXPECT_FALSE(Get<ModernShopManager>().IsForSale(*pack));
  EXPECT_FALSE(Get<ModernShopMail>().Cards().at(0).Live);
  boxes.List = known;
  EXPECT_TRUE(Get<ModernShopManager>().IsForSale(*pack));
  EXPECT_TRUE(Get<ModernShopMail>().Cards().at(0).Live);
}

TEST_F(Shop, ShowsOnlyWhatCanBeHad) {
  const auto shown = [](const ModernShopRubric& rubric) {
    std::string text;
    for (const ModernShopCell& cell : Get<ModernShopCards>().GetCells(rubric)) text += " " + cell.Uid;
    return text;
  };
  using Cell = TypeModernShopCell;
  ModernShopRubric rubric{.Uid = "Test",
                          .Cells = {{Cell::OneItem, "third_inventory_new", 2},
                                    {Cell::Small, "no such thing", 1},
                                    {Cell::Small, "insight", 1},
                                    {Cell::TimeOffer, "food_offer", 0},
                                    {Cell::OneItem, "coins_video", 0, TypeRibbon::Free},
                                    {Cell::SuperBoxFree, "super_chest", 0}}};
  EXPECT_EQ(shown(rubric), " coins_video insight");
  MarketProxy::IS_ONE_BUY = true;
  EXPECT_EQ(shown(rubric), " insight");
  const quests::Quest quest;
  quests::QuestManager::IsNowSuperboxQuestActive = &quest;
  EXPECT_EQ(shown(rubric), " super_chest insight");
  Get<player::PlayerManager>().GetPlayerJson()->Level = 39;  // the last level
  EXPECT_EQ(shown(rubric), " super_chest");
  rubric.Type = TypeModernShopRubric::Free;
  EXPECT_EQ(shown(rubric), "");
}

TEST_F(Shop, OffersBesideRecipesWhatGoesWithTheirTab) {
  const auto& data = Get<const ModernShopData>();
  EXPECT_EQ(data.GetShopInCraft("Dove").Uid, "Dove");
  EXPECT_EQ(data.GetShopInCraft("Best").Uid, "Craft") << "a rubric of another kind";
}

TEST_F(Shop, HasWhatIsOfferedAmongTheOffersAlone) {
  const auto count = [](TypeModernShopRubric type) {
    return std::ranges::count(Get<ModernShopCards>().GetCells(Get<const ModernShopData>().GetRubric(type)),
                              "big_backpack", &ModernShopCell::Uid);
  };
  core::Lessons::TutorialDone = true;
  EXPECT_EQ(count(TypeModernShopRubric::Ordinary), 1);
  Get<core::StatisticsAdd>().Fire("big.backpack.offer", 1);
  EXPECT_EQ(count(TypeModernShopRubric::Ordinary), 0);
  EXPECT_EQ(count(TypeModernShopRubric::Offers), 1);
}

TEST_F(Shop, ABackpackIsWornAndSoldOnce) {
  const store::IAPItem& backpack = *Get<store::IAPsDataBase>().Get("big_backpack");
  EXPECT_TRUE(Get<ModernShopManager>().IsForSale(backpack));
  Get<ModernShopManager>().Buy({.Product = backpack.Uid});
  Play(0.5);
  EXPECT_EQ(Mail(), "");
  EXPECT_TRUE(Get<items::PlayerBackpacksManager>().SelectedBackpack);
  EXPECT_FALSE(Get<ModernShopManager>().IsForSale(backpack));
}

TEST_F(Shop, GoesOnOnlyWithEverythingInThePockets) {
  int bought = 0;
  const auto buy = [&] {
    Get<ModernShopManager>().Buy(
        {.Product = "start_carpenter", .OnBought = [&] { ++bought; }, .IntoPockets = true});
    Play(1);
  };
  const auto backpack = Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  backpack->ClearAll();
  buy();
  EXPECT_EQ(bought, 1);
  EXPECT_EQ(backpack->Count(core::ThingType{"Plank"}), 40);
  while (backpack->GetFitAmount({"Stone"}, 1) > 0) backpack->Put({"Stone"}, 1);
  const auto before = Owned();
  buy();
  EXPECT_EQ(bought, 1);
  EXPECT_EQ(Owned().at("Plank"), before.at("Plank") + 40);
}

TEST_F(Shop, NobodyWaitsLongerThanAWaitIsLong) {
  const auto left = [] { return Get<BlockingTimers>().RemainingTime("Test"); };
  Get<BlockingTimers>().Set("Test", 120, false);
  Later(60);
  EXPECT_NEAR(left(), 60, 2);
  Get<BlockingTimers>().Set("Test", 120, false);  // leaves the running wait alone
  EXPECT_NEAR(left(), 60, 2);
  Later(-24 * 3600);
  EXPECT_NEAR(left(), 120, 2);
  Begin();
  Later(119);
  EXPECT_LE(left(), 1);
  Get<BlockingTimers>().Set("Test", 120, true);
  EXPECT_NEAR(left(), 120, 2);
}

TEST_F(Shop, AnOfferSellsOneThingAndTellsWhoMadeIt) {
  EXPECT_FALSE(*PlayersAsBuyers::IsBuyer);
  int bought = 0;
  Get<ui::WindowsController>().Window<OneItemOfferManager, OneItemOfferValue>().Fire(
      {.Item = "UniversalBuff", .OnBuy = [&] { ++bought; }});
  Play(0.5);
  Get<OfferView>().Owner().At("Main/Panel/Buttons/Buy")->Find<ui::UISimpleButton>()->Click();
  Play(1);
  EXPECT_EQ(Mail(), " Canned:3 Bottle:4 Bandage:4");
  EXPECT_EQ(bought, 1);
  EXPECT_TRUE(*PlayersAsBuyers::IsBuyer);
}

TEST_F(Shop, AnOfferOfBoxesSellsThemWithoutFurtherWindows) {
  Get<ModernShopMail>().AddItems({{"SailorBox", 1}, {"Rope", 1}});
  Get<ui::WindowsController>().Window<OneItemOfferManager, OneItemOfferValue>().Fire({.Item = "SailorBox.5"});
  Play(0.5);
  Get<OfferView>().Owner().At("Main/Panel/Buttons/Buy")->Find<ui::UISimpleButton>()->Click();
  Play(1);
  EXPECT_EQ(Mail(), " SailorBox:6 Rope:1");
  EXPECT_EQ(Dublons(), 1000 - 280);
}

TEST_F(Shop, KnowsWhatItsWindowsAskFor) {
  const auto& helper = Get<ModernShopHelper>();
  const store::IAPItem& pack = *helper.GetIapItem("weapons_offer");
  EXPECT_EQ(helper.FindIAPForItem("Club"), "");  // no product has nothing but a club
  EXPECT_EQ(helper.FindIAPForItemAnySlot("Club"), &pack);
  EXPECT_EQ(helper.FindIAPForItemAnySlot("Club", store::IAPsType::ThingOffer), nullptr);
  EXPECT_EQ(helper.FindIAPForItem("Log"), "BigLogPac");
  EXPECT_EQ(helper.GetRewards("weapons_offer").size(), pack.Rewards.size());
  EXPECT_EQ(helper.GetHeader("insight"), "INSIGHT");
  EXPECT_TRUE(helper.GetRewards("no such thing").empty());

  const store::IAPItem dearer{.inapp_cost = 4.99f, .old_cost = 9.99f};
  EXPECT_EQ(ModernShopHelper::GetDiscount(dearer), 50);
  EXPECT_EQ(ModernShopHelper::GetDiscount(pack), 0);
  EXPECT_EQ(helper.GetOldPrice(dearer, {.Price = 4.99f}), "10$");
}

TEST_F(Shop, CountsWhoBuysAndWhoIsExpectedTo) {
  const struct {
    core::TierType Tier;
    int Level;
    bool IsBuyer;
  } kCases[] = {{core::TierType::Tier1, 99, true},
                {core::TierType::Tier1, 100, false},
                {core::TierType::Tier2, 6, true},
                {core::TierType::Tier2, 7, false},
                {core::TierType::Tier3, 1, false}};
  for (const auto& each : kCases) {
    startup::Geo::Tier = each.Tier;
    startup::Geo::IsTierKnown = true;
    Get<core::LevelUpSignal>().Fire(each.Level);
    EXPECT_EQ(*PlayersAsBuyers::IsBuyer, each.IsBuyer) << each.Level;
  }
}

}  // namespace shop_test
