// What the player has paid for arrives exactly once, whatever happens in between.
#include <gmock/gmock.h>

#include "engine/services/Dialog.hpp"
#include "engine/services/ServiceStubs.hpp"
#include "game/items/AddInventory.hpp"
#include "game/items/ResourceCategoryManager.hpp"
#include "game/player/BlackWaterBuy.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/store/Merchant.hpp"
#include "game/windows/NewGameManager.hpp"
#include "tests/SmallDisk.hpp"
#include "tests/stations/Homestead.hpp"

namespace purchases_test {

using namespace game;
using engine::Conduct;

struct Purchases : Homestead {
  Purchases() { Say(Conduct::Agree); }
  static void Say(Conduct conduct, double delay = 0) {
    engine::Scenes::RunServices().Get<engine::ServiceStubs>().Set(engine::Service::Store, conduct, delay);
  }
  static const engine::Product& InStore(const std::string& id) {
    return *engine::Scenes::RunServices().Get<engine::Store>().Find(id);
  }
  /// `atLast` runs before the scene of the old life ends.
  static void BeginNewLife(const std::function<void()>& atLast = [] {}) {
    Get<ui::WindowsController>().Window<windows::NewGameManager>().Fire();
    Play(0.5);
    engine::Object* const popup = engine::World::FindByName("YesNoPopup(Clone)");
    popup->At("Main/Panel/Buttons/Yes")->Find<ui::UISimpleButton>()->Click();
    atLast();
    Play(1);
  }
  /// Buys a product. Returns "yes" or "no" as the buyer hears it, or "nothing" without an answer.
  static std::string Buy(const std::string& uid, double wait = 0.5) {
    const auto heard = std::make_shared<std::string>("nothing");
    const auto onComplete = [heard](const store::Goods& goods, store::Response response) {
      *heard = store::IsSuccess(response) ? "yes" : "no";
      if (store::IsSuccess(response))
        Get<core::DublonSignals>().DublonAdd.Fire(goods.Reward.at(0).Amount, "test");
    };
    Get<shop::MarketProxy>().Buy(uid, onComplete, "test", shop::InappRestoreManager::kShop);
    Play(wait);
    return *heard;
  }
};

TEST_F(Purchases, ArriveOnceHoweverTheStoreAnswers) {
  const struct {
    Conduct First, Then;
    const char *Heard, *HeardAgain;  // HeardAgain: for a second purchase of the same
    int Dublons;
  } kCases[] = {
      {Conduct::Agree, Conduct::Agree, "yes", "yes", 250},
      {Conduct::Refuse, Conduct::Agree, "no", "no", 0},
      {Conduct::Fail, Conduct::Agree, "no", "no", 0},
      {Conduct::Postpone, Conduct::Agree, "no", "nothing", 125},
      {Conduct::Postpone, Conduct::Refuse, "no", "nothing", 0},
      {Conduct::Silent, Conduct::Agree, "nothing", "nothing", 0},
  };
  for (const auto& each : kCases) {
    const int before = Dublons();
    Say(each.First);
    EXPECT_EQ(Buy("nuclear_coins_0125"), each.Heard);
    EXPECT_EQ(Buy("nuclear_coins_0125"), each.HeardAgain);
    Say(each.Then);
    SaveAndBegin();
    Play(each.First == Conduct::Postpone ? 36 : 1);  // until the store has decided
    EXPECT_EQ(Dublons() - before, each.Dublons);
  }
}

TEST_F(Purchases, MissingThingsComeLaterAsTheyWereAsked) {
  Say(Conduct::Postpone);
  const auto buy = [&](const char* thing, int count) {
    Get<items::ResourceCategoryManager>().Buy(
        "missing_1", {{{thing}, nullptr, count}}, [](auto&, auto) {}, "test");
    Play(0.5);
  };
  buy("Log", 7);
  buy("Rope", 2);  // refused while the logs are on their way
  BeginNewLife();  // the logs arrive all the same
  Say(Conduct::Agree);
  Play(36);
  const auto now = Owned();
  const auto count = [](const auto& owned, const char* thing) {
    return owned.contains(thing) ? owned.at(thing) : 0;
  };
  EXPECT_EQ(count(now, "Log"), 7);
  EXPECT_EQ(count(now, "Rope"), 0);
}

TEST_F(Purchases, InTheLastFrameOfALifeAreForTheNext) {
  Get<shop::MailManager>().PutMessage({"Coal", 3});
  BeginNewLife([] {
    Get<shop::InappRestoreManager>().AddInapp("missing_1", items::ResourceCategoryManager::Place,
                                              {{{"Wire"}, nullptr, 5}});
    Get<store::MarketController>().Buy("missing_1", Get<shop::MarketProxy>(), [](const auto&, auto) {
      Get<core::AddItemGroup>().Fire({.Items = {{"Wire", 5}}, .IfNotEnoughPlaceThenSendToMail = true});
    });
    Get<shop::MailManager>().PutMessage({"Stone", 1});
  });
  EXPECT_THAT(Get<shop::MailManager>().GetMessages(), testing::ElementsAre(shop::MailMessage{"Stone", 1}));
  Play(6);
  EXPECT_EQ(Owned()["Wire"], 5);
}

TEST_F(Purchases, MissingThingsWhoseListIsLostComeAsTheNextOne) {
  const auto buy = [](const char* thing) {
    Get<items::ResourceCategoryManager>().Buy(
        "missing_1", {{{thing}, nullptr, 5}}, [](auto&, auto) {}, "test");
    Play(0.5);
  };
  Say(Conduct::Postpone);
  buy("Coal");
  Get<core::IDataService>().Delete(shop::InappRestoreManager::kData);  // as a power cut does
  Say(Conduct::Agree);
  Play(36);
  EXPECT_TRUE(InStore("missing_1").IsOpen);
  buy("Wire");
  Play(6);
  EXPECT_EQ(Owned()["Wire"], 5);
  EXPECT_FALSE(InStore("missing_1").IsOpen);
}

TEST_F(Purchases, UncoverTheScreenWhenTheirSceneEnds) {
  Say(Conduct::Silent);
  Buy("nuclear_coins_0125");
  const auto isCovered = [] { return engine::Scenes::RunServices().Get<core::Loading>().IsShown(); };
  EXPECT_TRUE(isCovered());
  Enter("GameOver");
  EXPECT_FALSE(isCovered());
}

/// Or somebody who looks for his card dies behind the question.
TEST_F(Purchases, HoldTheWorldWhileTheStoreAsks) {
  const int before = Dublons();
  Say(Conduct::Ask);
  EXPECT_EQ(Buy("nuclear_coins_0125"), "nothing");
  Get<engine::AppPaused>().Fire(true);
  Get<engine::AppPaused>().Fire(false);
  Play(20);
  EXPECT_EQ(engine::clock::Scale(), 0);
  const engine::Object& question = engine::World::Find<engine::Dialog>()->Owner();
  question.At("Popup/Panel/Buttons/Agree")->Find<engine::Button>()->Press();
  Play(0.5);
  EXPECT_EQ(engine::clock::Scale(), 1);
  EXPECT_EQ(Dublons() - before, 125);
}

struct Disk {
  void OnCommitted() {
    const auto& data = engine::Scenes::Services().Get<core::IDataService>();
    const auto player = data.GetObject<save::PlayerJson>(save::PlayerJson::KEY);
    states.insert({player->Dublon, data.Has("Market.Purchases")});
  }
  std::set<std::pair<int, bool>> states;
};

TEST_F(Purchases, ReachTheDiskTogetherWithTheirNumber) {
  const int before = Dublons();
  Enter("GameOver");  // there each save is a commit
  Disk disk;
  auto& settings = engine::Scenes::RunServices().Get<engine::SettingsStore>();
  settings.Committed.Listen(&disk, &Disk::OnCommitted);
  EXPECT_EQ(Buy("nuclear_coins_0125"), "yes");
  settings.Committed.Leave(&disk, &Disk::OnCommitted);
  EXPECT_THAT(disk.states,
              testing::ElementsAre(testing::Pair(before, false), testing::Pair(before + 125, true)));
}

TEST_F(Purchases, ComeOnceAlsoWhenWhoeverHearsOfThemFails) {
  const int before = Dublons();
  const auto onComplete = [](const store::Goods&, store::Response) {
    Get<core::DublonSignals>().DublonAdd.Fire(125, "test");
    throw std::logic_error("the station has gone");
  };
  Get<shop::MarketProxy>().Buy("nuclear_coins_0125", onComplete, "test", shop::InappRestoreManager::kShop);
  Play(0.5);
  SaveAndBegin();
  Play(6);
  EXPECT_EQ(Dublons() - before, 125);
}

/// Gold buys a way back after a death, so the next scene would be too late for it.
TEST_F(Purchases, OfGoldReachTheDeadAlsoWhenTheStoreIsSlow) {
  Enter("GameOver");
  Play(0.5);
  Dublons() = 0;
  Say(Conduct::Agree, 16);
  Get<ui::WindowsController>().Window<player::BlackWaterBuyManager>().Fire();
  Play(0.5);
  engine::Object* const packs = Get<player::BlackWaterBuyWindow>().Owner().At("Main/Panel/Content/Packs");
  packs->Children().at(2)->Find<ui::UISimpleButton>()->Click();
  Play(0.5);
  Get<shop::OfferView>().Owner().At("Main/Panel/Buttons/Buy")->Find<ui::UISimpleButton>()->Click();
  for (int second = 0; second < 23; ++second) engine::RunFrame(1);
  EXPECT_EQ(Dublons(), 125);
}

TEST_F(Purchases, AreConfirmedOnceTheyAreOnTheDisk) {
  EXPECT_EQ(Buy("nuclear_coins_0050"), "yes");
  EXPECT_FALSE(InStore("nuclear_coins_0050").HasReceipt);
  Say(Conduct::Agree, 1);
  Buy("nuclear_coins_0050");
  {
    const SmallDisk disk(2000);
    Play(1);
    EXPECT_TRUE(InStore("nuclear_coins_0050").HasReceipt);
  }
  Get<save::SaveGameManager>().Save(false, "test");
  EXPECT_FALSE(InStore("nuclear_coins_0050").HasReceipt);
  EXPECT_EQ(Get<store::MerchantInventory>().Count("Dublon"), 100);
}

TEST_F(Purchases, DoNotBeginWhileTheDiskRefusesToNameThem) {
  const auto isCovered = [] { return engine::Scenes::RunServices().Get<core::Loading>().IsShown(); };
  {
    const SmallDisk disk(2000);
    EXPECT_EQ(Buy("nuclear_coins_0050"), "nothing");
    EXPECT_FALSE(InStore("nuclear_coins_0050").IsOpen);
    EXPECT_FALSE(isCovered());
  }
  EXPECT_EQ(Buy("nuclear_coins_0050"), "yes");
}

/// The backup that replaces a damaged save has the purchase, too.
TEST_F(Purchases, OutliveASaveThatIsDamaged) {
  const int before = Dublons();
  EXPECT_EQ(Buy("nuclear_coins_0125"), "yes");
  const auto& settings = engine::Scenes::RunServices().Get<engine::SettingsStore>();
  const auto backup = engine::FromText<save::PlayerJson>(settings.GetBackup(save::PlayerJson::KEY));
  EXPECT_EQ(backup->Dublon, before + 125);
}

TEST_F(Purchases, AreConfirmedAlsoWhenARecordWasUnreadable) {
  Enter("Map");
  Get<core::IDataService>().SetString(save::PlayerJson::KEY, R"({"Level":3,"Cont)");
  Begin();
  EXPECT_TRUE(Get<core::IDataService>().Has("Player.Data.unreadable"));
  EXPECT_EQ(Buy("nuclear_coins_0050"), "yes");
  EXPECT_FALSE(InStore("nuclear_coins_0050").HasReceipt);
}

TEST_F(Purchases, APocketIsPaidForOnceAndRestoredInEachLife) {
  const auto pockets = [] { return Get<items::AddInventory>().CurrentLevel(); };
  const auto restore = [] {
    Get<shop::MarketProxy>().Restore();
    Play(7);
  };
  EXPECT_EQ(Buy("third_inventory"), "yes");
  Get<items::AddInventory>().AddInventoryLevel();
  EXPECT_EQ(Buy("third_inventory_new"), "nothing");  // the same pocket under another name
  restore();
  EXPECT_EQ(pockets(), 1);
  BeginNewLife();
  EXPECT_EQ(pockets(), 0);
  EXPECT_EQ(Buy("third_inventory"), "nothing");
  restore();
  restore();
  EXPECT_EQ(pockets(), 2);
  EXPECT_TRUE(*shop::MarketProxy::IS_ONE_BUY);
}

}  // namespace purchases_test
