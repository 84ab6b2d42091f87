#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/container/Container.hpp"
#include "engine/services/Services.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/analytics/Install.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/quests/Quest.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/store/Identifiers.hpp"
#include "tests/save/SaveFixture.hpp"

namespace analytics_test {

using namespace game;
using analytics::AnalyticsPoldra;
using analytics::AttributionController;
using engine::Conduct;
using engine::Service;
using save::LoginService;
using save::RespawnType;
using testing::ElementsAre;
using testing::IsEmpty;

struct Analytics : SaveFixture {
  Analytics() {
    engine::files::SetSaved(folder.Get());
    engine::clock::Detach(engine::clock::kUnixEpoch + 1'700'000'000 * engine::clock::kTicksPerSecond);
    Begin();
  }
  ~Analytics() override {
    run.reset();
    engine::LastingValue::ResetAll();
    engine::clock::Reset();
    engine::files::SetSaved({});
  }

  /// Starts the game anew, up to where every service has answered.
  void Begin(Conduct conduct = Conduct::Agree) {
    run.reset();
    _known = 0;
    Restart();
    run.emplace();
    run->BindInstance(*settings);
    run->BindInstance<core::MockDataService, core::IDataService>(*data);
    run->BindOnly<core::DateTimeProvider, core::BaseTimeProvider>();
    engine::BindServices(*run);
    run->Bind<store::Identifiers>();
    analytics::InstallAnalytics(*run);
    run->Get<engine::ServiceStubs>().Set(Service::Analytics, conduct);
    run->Start();
    run->Initialize();
    run->Tick();
  }
  /// What was sent since the last call, without the channel when it is the usual one.
  std::vector<std::string> Sent() {
    const auto& notes = run->Get<engine::ServiceStubs>().Notes();
    std::vector<std::string> sent;
    for (; _known < notes.size(); ++_known) {
      const std::string& note = notes[_known];
      sent.push_back(note.starts_with("Metrics: ") ? note.substr(9) : note);
    }
    return sent;
  }
  AnalyticsPoldra& Game() { return run->Get<AnalyticsPoldra>(); }
  template <class T>
  T& Get() {
    return run->Get<T>();
  }

  std::optional<engine::Container> run;

 private:
  size_t _known = 0;
};

TEST_F(Analytics, WritesEventsAsTheyAreAgreed) {
  Sent();
  const struct {
    std::function<void(AnalyticsPoldra&)> tell;
    std::string event;
  } cases[] = {
      {[](auto& game) { game.GetItem("Belt", "Log", 3); }, R"(get.item {"Belt":{"Log":"3"}})"},
      {[](auto& game) { game.GetItem("Station.Campfire.2", "Fish", 1); },
       R"(get.item {"Station":{"Campfire":{"Fish":"1"}}})"},
      {[](auto& game) { game.SkillUp(1, 3, "Swim", 2); }, R"(game.skill {"tree1":{"line3":{"Swim":"2"}}})"},
      {[](auto& game) { game.OnBuildingUpgrade("Campfire", 2); },
       R"(game.craft.upgrade {"Campfire":"level2"})"},
      {[](auto& game) { game.SharkAwayOfDove(); }, R"(game.shark {"away":""})"},
      {[](auto& game) { game.SendLongUnlock("Plane"); }, R"(LongUnlock {"Plane":""})"},
      {[](auto& game) { game.PlayerRespawn(RespawnType::NewGame); }, R"(player.respawn {"type":"NewGame"})"},
      {[](auto& game) { game.OnDublonSubstract("speedup"); }, R"(ad.coins.spend {"placement":"speedup"})"},
      {[](auto& game) { game.OnDublonSubstract("Campfire-speedup"); },
       R"(ad.coins.spend {"placement":{"speedup":"Campfire"}})"},
      {[](auto& game) { game.OnDublonAdd("bank/free"); }, R"(ad.coins.get {"placement":{"free":"bank"}})"},
      {[](auto& game) { game.DublonOfferShow("pack", "shop"); },
       R"(ad.impression.offer {"ad_place":{"Dublon":{"pack":"shop"}}})"},
      {[](auto& game) { game.PurchaseSit("Axe", true, true); },
       R"(games.purchase.fake {"sit_iap_video":"Axe"})"},
      {[](auto& game) { game.NewYearBallsPurchases(analytics::TypeNewYearPurchases::Small); },
       R"(games.christmas {"get_balls":{"small":""}})"},
  };
  for (const auto& each : cases) {
    each.tell(Game());
    EXPECT_THAT(Sent(), ElementsAre(each.event));
  }
  Game().OnDublonAdd("");
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(Analytics, CountsEveryThirdStartAsAConversion) {
  std::vector<int> conversions;
  for (int start = 1; start <= 6; ++start) {
    if (start > 1) Begin();
    if (testing::Matches(testing::Contains("conversion"))(Sent())) conversions.push_back(start);
  }
  EXPECT_THAT(conversions, ElementsAre(3, 6));
}

TEST_F(Analytics, TrackHowFarPlayersComeOnce) {
  Sent();
  const auto tracked = [this] {
    std::vector<std::string> events;
    for (const std::string& note : Sent())
      if (note.starts_with("Mobile: tracking_")) events.push_back(note.substr(17));
    return events;
  };
  for (int video = 1; video <= 6; ++video) Game().ShowVideo();
  EXPECT_THAT(tracked(), ElementsAre("ad_vast_count_1", "ad_vast_count_2", "ad_vast_count_5"));
  for (const int coins : {15, 4, 1, 30}) Game().PlayerSpend20Coins(coins);
  EXPECT_THAT(tracked(), ElementsAre("ad_coins_spent_20"));
  EXPECT_EQ(data->GetInt("save.spent.coins.20"), 20);
  for (const char* construction : {"furnace", "Furnace"}) Game().BuildConstruction(construction);
  EXPECT_THAT(tracked(), ElementsAre("building_Furnace"));

  Game().PlayerInGameRetention();
  for (const int hours : {23, 27, 2, 19, 1, 1}) {  // 23, 50, 52, 71, 72 and 73 hours after the first start
    engine::clock::Advance(hours * 3600);
    Game().PlayerInGameRetention();
  }
  EXPECT_THAT(tracked(), ElementsAre("retention_2", "retention_3"));
}

TEST_F(Analytics, FollowQuestsThroughTheirPhases) {
  const quests::Quest fish{.Uid = "Quest1", .Analytics = "Fish"};
  const quests::Quest daily{.Uid = "Daily1", .Tab = quests::QuestTabType::Daily, .Analytics = "Cook"};
  Sent();
  for (int time = 0; time < 2; ++time) {
    Game().StartQuest(fish);
    Game().StartQuest(daily);
    Game().FinishStep(fish, 1);
    Game().RewardQuest(daily);
    Game().StartFakeQuest("Splash", "Load");
  }
  EXPECT_THAT(
      Sent(),
      ElementsAre(R"(game.funnel {"Fish":"Fish.start"})", R"(game.daily.quests {"Cook":{"count":"0"}})",
                  R"(game.daily.quests {"Cook":"Cook.start"})", R"(game.funnel {"Fish":"FishSub1.finish"})",
                  R"(game.daily.quests {"Cook":"Cook.reward"})", R"(game.funnel {"Splash":"Load.start"})",
                  R"(game.daily.quests {"Cook":{"count":"1"}})",
                  R"(game.daily.quests {"Cook":"Cook.start"})"));
  Begin();
  Sent();
  Game().StartQuest(fish);
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(Analytics, CountJourneysDeathsAndLogins) {
  Sent();
  Game().OnIslandGoBack();
  Game().OnIslandStart();
  Game().SendDeathEvent("Shark", RespawnType::NewGame);
  Game().SendDeathEvent("Shark", RespawnType::Free);
  Game().SendDeathEvent("Hunger", RespawnType::BlackWater);
  Game().SendDeathEvent("Shark", RespawnType::Video);
  Game().LoginTry(LoginService::google);
  Game().LoginTry(LoginService::facebook);
  Game().LogOut(LoginService::google);
  EXPECT_THAT(
      Sent(),
      ElementsAre(R"(game.island.travel {"goback":""})", R"(Attribution: island_visited {"value":"1"})",
                  R"(game.island.travel {"count":{"travel.count":"2"}})",
                  R"(game.death {"reason":"Shark","resurrection":"free","Shark":1,"counter":1})",
                  R"(game.death {"reason":"Hunger","resurrection":"blackwater","Hunger":1,"counter":2})",
                  R"(game.death {"reason":"Shark","resurrection":"video","Shark":2,"counter":3})",
                  R"(service.game.login {"google":"try"})", R"(game.login {"try":"1"})",
                  R"(service.game.login {"facebook":"try"})", R"(game.login {"try":"2"})",
                  R"(game.logout {"google":""})"));
}

TEST_F(Analytics, RememberWhatDriftedPast) {
  Game().Floating.Items = {{"Barrel", 3}};
  Game().SaveItems();
  Game().Floating.Items.front().Count = 4;  // not saved, so the next start has the old count
  Begin();
  ASSERT_EQ(Game().Floating.Items.size(), 1);
  EXPECT_EQ(Game().Floating.Items.front().Uid, "Barrel");
  EXPECT_EQ(Game().Floating.Items.front().Count, 3);
}

TEST_F(Analytics, NameTheOfferThatLedToAPurchase) {
  Sent();
  const std::string id = Get<store::Identifiers>().MetricsDeviceId;
  const auto purchase = [&](const std::string& place) {
    return R"(games.purchase.test {"pack":{"userId":")" + id + R"(","placement ":")" + place + R"("}})";
  };
  AnalyticsPoldra::OFFER_PLACE = "offer";
  Game().PurchaseTest("pack", "shop");
  Game().PurchaseTest("pack", "shop");
  Game().StartGame();
  EXPECT_THAT(Sent(), ElementsAre(purchase("offer"), purchase("shop"), R"(users {"id":")" + id + "\"}"));
  Get<store::Identifiers>().MetricsDeviceId.clear();
  Game().StartGame();
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(Analytics, TellEachServiceWhatItWatches) {
  Sent();
  auto& attribution = Get<AttributionController>();
  attribution.SendLevelUp("7");
  attribution.SendLevelUp("8");
  core::SaveSwitches::SandboxEnabled = true;
  Game().OnCraftBuilding("Furnace");
  Game().OnCraftResources("LockPick");
  attribution.SendTutorialDone();
  attribution.SendTutorialDone();
  for (const char* films : {"4", "5"}) attribution.SendVideoShowed(films);
  Get<analytics::SocialAnalytics>().SendEvent("a.b", engine::EventValues{{"c.d", 1}});
  EXPECT_THAT(Sent(), ElementsAre(R"(Attribution: level_get {"level":"7"})",
                                  R"(Attribution: level_tracking_7 {"value":"1"})",
                                  R"(Attribution: level_get {"level":"8"})",
                                  R"(game.craft.building.sandbox {"building":"Furnace"})",
                                  R"(Attribution: building_complete {"value":"Furnace"})",
                                  R"(Attribution: building_tracking_furnace {"value":"1"})",
                                  R"(game.craft.resources {"resource":"LockPick"})",
                                  R"(Attribution: craft_complete {"value":"LockPick"})",
                                  R"(Attribution: craft_tracking_picklock {"value":"1"})",
                                  R"(Attribution: tutorial_complete {"success":"true"})",
                                  R"(Attribution: ad_video_5 {"value":"1"})", R"(Social: a_b {"c_d":1})"));
}

TEST_F(Analytics, KeepWhatTheMobileServiceIsNotReadyFor) {
  Begin(Conduct::Silent);
  Sent();
  auto& stubs = Get<engine::ServiceStubs>();
  stubs.Set(Service::Analytics, Conduct::Agree);
  const auto mobile = run->New<analytics::MobileAnalyticsManager>();
  mobile->SendEvent("tracking.purchase");
  mobile->SendEvent("second");
  EXPECT_THAT(Sent(), IsEmpty());
  run->Tick();
  mobile->SendEvent("third");
  EXPECT_THAT(Sent(), ElementsAre("Mobile: tracking_purchase", "Mobile: second", "Mobile: third"));
}

}  // namespace analytics_test
