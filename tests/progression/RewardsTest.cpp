// Prizes for coming back: each once, whatever happened to the clock or the network.
#include "game/progression/RewardsAfterTutorialStarter.hpp"
#include "game/world/WorldTimeManager.hpp"
#include "tests/stations/Homestead.hpp"

namespace rewards_test {

using namespace game;
using testing::HasSubstr;

constexpr const char* kKey = "daily.new.rewards.save";

struct Rewards : Homestead {
  static progression::UltraModernDailyPrizeManager& Days() {
    return Get<progression::UltraModernDailyPrizeManager>();
  }
  /// Presses the button, and returns what it brought.
  static std::string Take() {
    const auto before = Owned();
    Days().TakePrize();
    Play(0.1);
    std::string prizes;
    for (const auto& [uid, count] : Owned())
      if (const int more = count - (before.contains(uid) ? before.at(uid) : 0); more != 0)
        prizes += " " + uid + ":" + std::to_string(more);
    return prizes;
  }
  static void Pass(double hours) { engine::clock::Advance(hours * 3600); }
};

TEST_F(Rewards, ComeOnceADayAndTheFirstOneAgainAfterAWeek) {
  for (const char* prizes : {" Canned:2 SailorBox:1", " Rope:5", " Dublon:5", " Bandage:3", " QuestBottle:3",
                             " Nails:20", " Dublon:10", " Canned:2"}) {
    EXPECT_EQ(Take(), prizes);
    EXPECT_EQ(Take(), "");
    Pass(23.9);
    SaveAndBegin();
    EXPECT_EQ(Take(), "");
    Pass(0.2);
  }
  EXPECT_TRUE(Get<progression::SkinsBuyManager>().IsBought("Canopy.Yellow"));
  Pass(100 * 24);
  EXPECT_EQ(Take(), " Rope:5");  // nothing is lost by staying away, and nothing piles up
  EXPECT_EQ(Take(), "");
}

TEST_F(Rewards, WaitForTheServerAndNotForTheClock) {
  auto& http = engine::Scenes::RunServices().Get<engine::Http>();
  http.SetReachability(engine::Reachability::None);
  EXPECT_EQ(Take(), "");
  EXPECT_TRUE(Days().IsServerSilent() && Days().IsActualDayReady());
  http.SetReachability(engine::Reachability::Local);
  Days().Watch();
  EXPECT_TRUE(Days().IsServerSilent());
  Pass(0.02);
  Days().Watch();
  Play(0.1);
  EXPECT_FALSE(Days().IsServerSilent());
  EXPECT_NE(Take(), "");

  for (const double days : {1., -30., 45.}) {
    Later(days * 86'400);
    Pass(0.1);
    EXPECT_EQ(Take(), "") << days;
  }
  Later(-16 * 86'400);
  Pass(23.8);
  EXPECT_NE(Take(), "");
}

TEST_F(Rewards, GoOnAfterARecordThatCantBeRight) {
  auto& data = Get<core::IDataService>();
  const struct {
    const char *record, *told;
    double hours;
  } cases[] = {{R"({"Day":-5,"TimePoint":-1,"Status":1})", "at day -5", 0},
               {R"({"Day":2147483647,"TimePoint":-1,"Status":1})", "at day 2147483647", 0},
               {R"({"Day":0,"TimePoint":900000000000000000,"Status":0})", "far in the future", 24.1}};
  for (const auto& one : cases) {
    data.SetString(kKey, one.record);
    SaveAndBegin();
    if (one.hours > 0) EXPECT_EQ(Take(), "");
    Pass(one.hours);
    EXPECT_EQ(Take(), " Canned:2 SailorBox:1") << one.record;
    EXPECT_THAT(log, testing::Contains(HasSubstr(one.told)));
  }
}

TEST_F(Rewards, ForTimeAtSeaWaitOnlyAsLongAsTheyTake) {
  const auto gifts = [] { return &Get<progression::TimeRewardManager>(); };
  Pass(1. / 12);
  SaveAndBegin();
  EXPECT_NEAR(gifts()->GetRemainingTime(), 300, 2);
  Pass(1. / 12);
  SaveAndBegin();
  EXPECT_TRUE(gifts()->IsTimeForPrize());
  const auto before = Owned();
  for (int press = 0; press < 2; ++press) gifts()->TakePrize();
  EXPECT_EQ(Owned()["Bottle"], before.contains("Bottle") ? before.at("Bottle") + 2 : 2);
  EXPECT_NEAR(gifts()->GetRemainingTime(), 900, 2);

  const struct {
    const char *record, *why;
    int place, left;
  } cases[] = {
      {R"({"CurrentPrize":3,"TimeRemaining":100,"StartDay":NOW})", "the same day", 3, 100},
      {R"({"CurrentPrize":3,"TimeRemaining":100,"StartDay":1})", "a new day", 0, 600},
      {R"({"CurrentPrize":3,"TimeRemaining":100,"StartDay":9000000000000000000})", "the future", 3, 100},
      {R"({"CurrentPrize":5,"TimeRemaining":0,"StartDay":NOW})", "all were taken", 0, 600},
      {R"({"CurrentPrize":-1,"TimeRemaining":100,"StartDay":NOW})", "none comes before the first", 0, 600},
      {R"({"CurrentPrize":1,"TimeRemaining":99999,"StartDay":NOW})", "longer than it takes", 1, 900}};
  for (const auto& one : cases) {
    std::string record = one.record;
    if (const size_t now = record.find("NOW"); now != record.npos)
      record.replace(now, 3, std::to_string(engine::clock::Local()));
    Get<core::IDataService>().SetString("time.rewards.save", record);
    Begin();
    EXPECT_EQ(gifts()->GetTimePlace(), one.place) << one.why;
    EXPECT_NEAR(gifts()->GetRemainingTime(), one.left, 2) << one.why;
  }
}

TEST_F(Rewards, OpenByThemselvesAtAQuietMoment) {
  using ui::PriorityWindow;
  const auto isOpen = [](const ui::AbstractView& view) { return view.Owner().IsActive(); };
  auto& windows = Get<ui::WindowsController>();
  Pass(0.2);
  PriorityWindow::Current = PriorityWindow::WindowNames::NoShowNow;
  Get<core::SharkAttacked>().Fire(true);
  Calm();
  EXPECT_EQ(windows.OpenWindows(), 1);
  Get<core::SharkAttacked>().Fire(false);
  Calm();
  EXPECT_TRUE(isOpen(Get<progression::TimeRewardWindowView>()));
  EXPECT_TRUE(Get<world::WorldTimeManager>().IsPaused()) << "who isn't there grows no thirstier";
  Get<core::OnBack>().Fire();
  Calm();
  EXPECT_TRUE(isOpen(Get<progression::UltraModernDailyPrizePanel>()));
  Get<core::OnBack>().Fire();
  Calm();
  EXPECT_EQ(windows.OpenWindows(), 1);
}

TEST_F(Rewards, AreFoldedBehindAChestWhileItIsThere) {
  using progression::TypeRewardsButton;
  auto& buttons = Get<progression::UnfoldButtonForRewardsManager>();
  const auto seen = [] {
    std::string seen;
    for (const auto* const button :
         Get<progression::UnfoldButtonForRewardsPanel>().Owner().FindAllBelow<progression::RewardButton>())
      if (button->Owner().IsActive()) seen += std::string(engine::NameOf(button->Type())) + " ";
    return seen;
  };
  Play(1);
  EXPECT_EQ(seen(), "Time ");
  buttons.EnableButton(TypeRewardsButton::Chest, true);
  buttons.SetMain(TypeRewardsButton::Chest);
  buttons.SetMain(TypeRewardsButton::Time);
  Play(0.5);
  EXPECT_EQ(seen(), "Chest ");
  Pass(0.2);
  Play(0.5);
  EXPECT_EQ(seen(), "Chest Time ");  // a gift shows itself once
  Play(12);
  EXPECT_EQ(seen(), "Chest ");
  buttons.EnableButton(TypeRewardsButton::Chest, false);
  Play(0.5);
  EXPECT_EQ(seen(), "Time ");
}

TEST_F(Authoring, PrizesThatCantBeRightMakeWayForOthers) {
  Write("tables/daily-prizes.tsv", "Uid\tQuantity\nGhostShip\t1\nRope\t5\nNails\t2\n");
  Write("tables/weekly-prizes.tsv", "Time\tUid\tQuantity\n14\tSuperBox\t1\n7\tGhostBox\t1\n");
  const auto& data = engine::Asset<progression::RewardsData>("RewardsData");
  std::string days;
  for (const auto& prize : data.GetDailyRewards()) days += " " + prize.Uid;
  EXPECT_EQ(days, " Rope Rope Nails Rope Rope Rope Rope");
  for (int day = 0; day < 28; ++day) {
    const auto* const larger = data.GetWeekly(day);
    EXPECT_EQ(larger ? larger->Uid : "", day % 7 == 6 ? "SuperBox" : "") << day;
  }
  for (const char* told : {"GhostShip", "GhostBox", "seven days, not 3", "comes on day 0"})
    EXPECT_THAT(log, testing::Contains(HasSubstr(told)));
}

}  // namespace rewards_test
