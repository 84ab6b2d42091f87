// The way from the title to the main menu, with a cloud that holds games of other devices.
#include <gmock/gmock.h>

#include "engine/app/Device.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/core/GameTimer.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/PlayerJson.hpp"
#include "game/save/SaveDataManager.hpp"
#include "game/save/SaveHistory.hpp"
#include "game/startup/Online.hpp"
#include "game/startup/ProgressChoice.hpp"
#include "game/startup/SplashScreenView.hpp"
#include "tests/startup/GameFixture.hpp"

namespace {

using namespace engine;
using namespace game;
using save::PlayerJson;

constexpr const char* kPopups[] = {"Alert",   "LoginError",   "SelectProgress",
                                   "Confirm", "VersionError", "DownloadError"};

struct Splash : GameFixture {
  using Content = std::vector<save::SaveData>;
  /// The content of a game that has continued the one of this device.
  static Content Continued() { return {{save::SaveHistory::KEY, R"({"_keys":["desk"],"_values":["5"]})"}}; }

  /// A player with an account that other devices know, and a game on this device.
  Splash() {
    files::Write(files::Saved() / "ids.json", R"({"Device": "desk"})");
    Enter("Map");
    Get<SettingsStore>().SetText("fb.id.key", "fb_ada");
    Get<core::IDataService>().SetObject(PlayerJson::KEY, PlayerJson{.Name = "Desk"});
    Get<save::SaveDataManager>().SetAwaitsCloud(false);
    Get<save::SaveDataManager>().Save("5");
  }

  static void Upload(const std::string& device, double secondsAgo, Content content = Continued()) {
    const auto now = (clock::Utc() - clock::kUnixEpoch) / (clock::kTicksPerSecond / 1000);
    content.push_back({PlayerJson::KEY, ToText(PlayerJson{.Name = device})});
    const HttpCall upload = Get<Http>().Send(
        {.Url = Get<startup::OnlineSettings>().CloudSave.Prod.SaveUrl,
         .Method = HttpMethod::Post,
         .Form = {{"amid", device},
                  {"fbid", "fb_ada"},
                  {"time", std::to_string(now - static_cast<std::int64_t>(secondsAgo * 1000))},
                  {"data", ToText(save::SaveDataList{content})},
                  {"flags", "0"},
                  {"version", "1.999.0"},  // only the version in the content counts
                  {"level", "1"},
                  {"coins", "0"}}});
    while (!upload.IsDone()) Get<Http>().Poll(0.1);
    ASSERT_EQ(upload.Response().Status, 200) << upload.Response().Body;
  }
  static void LogInAnew(const std::string& account = "fb_ada") {
    Get<core::IDataService>().SetString("new.login.id", account);
  }

  /// The popup that the player sees, or the scene's name without one.
  static std::string Shown() {
    for (const char* popup : kPopups)
      if (const Object* window = World::FindByName(popup); window && window->IsActive()) return popup;
    return Scenes::ActiveName();
  }
  static std::string Begin() {
    Enter("Splash");
    Play(3);
    return Shown();
  }
  static void Press(const std::string& popup, const std::string& button) {
    World::FindByName(popup)->At("Main/Panel/Buttons/" + button)->Find<ui::UISimpleButton>()->Click();
    Play(0.5);
  }
  static void Close(const std::string& popup) {
    World::FindByName(popup)->At("Main/Panel/Close")->Find<ui::UISimpleButton>()->Click();
    Play(3);
  }
  static void TakeOther() {
    Press("SelectProgress", "Ok");
    Press("Confirm", "Ok");
  }
  static std::string Player() {
    return Get<core::IDataService>().GetObject(PlayerJson::KEY, PlayerJson()).Name;
  }
};

TEST_F(Splash, TakesTheNewestGameSilently) {
  Upload("boat", 300);
  Content content = Continued();
  content.push_back({"fb.id.key", "fb_eve"});
  content.push_back({"new.login.id", "fb_ada"});
  content.push_back({"Game.DataInt", R"({"_keys":["quest.end.Radio"],"_values":[1]})"});
  Upload("raft", 200, content);
  EXPECT_EQ(Begin(), "Splash");
  EXPECT_EQ(Player(), "raft");
  EXPECT_EQ(Get<SettingsStore>().GetText("fb.id.key"), "fb_ada") << "a game brings no login";
  EXPECT_FALSE(Get<SettingsStore>().Has("new.login.id"));
  Play(1.9);
  EXPECT_EQ(Shown(), "Splash") << "the bar takes its time";
  Play(0.5);
  EXPECT_EQ(Shown(), "Map");
  EXPECT_EQ(Get<save::GameDataSaver>().Get("quest.end.Radio"), 1) << "the story goes on, too";
}

TEST_F(Splash, KeepsTheTimersOfTheGameThatGoesOnWhenTheWindowIsLeft) {
  Get<core::GameTimer>().Start(60, true, true);  // in the game that ends here
  Content content = Continued();
  content.push_back(
      {core::GameTimer::SAVE_KEY, R"({"Timers":[{"Id":7,"Seconds":9000000000,"Scene":"Game"}]})"});
  Upload("raft", 200, content);
  EXPECT_EQ(Begin(), "Splash");
  EXPECT_EQ(Player(), "raft");
  RunFrame(3);  // another window is looked at
  Play(2);
  EXPECT_EQ(Shown(), "Map");
  EXPECT_TRUE(Get<core::GameTimer>().GetTimer(7));
}

TEST_F(Splash, OffersTheGameOfAnotherDeviceAfterALogin) {
  for (const bool wants : {false, true}) {
    Upload("desk", 400);
    Upload("boat", 300);
    LogInAnew();
    EXPECT_EQ(Begin(), "SelectProgress");
    Press("SelectProgress", "Ok");
    EXPECT_EQ(Shown(), "Confirm");
    EXPECT_EQ(Player(), "Desk") << "nothing is lost before the player has agreed";
    Press("Confirm", wants ? "Ok" : "Cancel");
    EXPECT_EQ(Player(), wants ? "boat" : "Desk");
    EXPECT_FALSE(Get<core::IDataService>().Has("new.login.id"));
    Play(3);
    EXPECT_EQ(Scenes::ActiveName(), "Map");
  }
}

TEST_F(Splash, ForgetsALoginThatHasNoOtherGame) {
  Upload("desk", 300);
  LogInAnew();
  EXPECT_EQ(Begin(), "Splash");
  EXPECT_FALSE(Get<core::IDataService>().Has("new.login.id"));

  Upload("boat", 200);
  LogInAnew("pgs_bob");
  EXPECT_EQ(Begin(), "Splash");
  EXPECT_EQ(Player(), "boat") << "which the other account knows";
}

TEST_F(Splash, BringsALostPlayerBack) {
  const auto lose = [](const std::string& record) {
    Upload("desk", 300);
    Get<core::IDataService>().SetString(PlayerJson::KEY, record);
    Get<save::SaveDataManager>().Save("9000000000000");
    Get<save::SaveDataManager>().SetAwaitsCloud(true);
  };
  lose(R"({"Name":"Desk)");
  EXPECT_EQ(Begin(), "Splash");
  EXPECT_EQ(Player(), "desk");
  EXPECT_FALSE(Get<save::SaveDataManager>().AwaitsCloud());

  lose(ToText(PlayerJson{.Name = "New"}));  // a life that began without a network
  EXPECT_EQ(Begin(), "SelectProgress");
  EXPECT_TRUE(Get<save::SaveDataManager>().AwaitsCloud());
  Press("SelectProgress", "Cancel");
  EXPECT_EQ(Player(), "New");
  EXPECT_FALSE(Get<save::SaveDataManager>().AwaitsCloud());
}

TEST_F(Splash, AsksBeforeADifferentGameReplacesThisOne) {
  Upload("boat", 300, {});
  EXPECT_EQ(Begin(), "SelectProgress");
  Press("SelectProgress", "Cancel");
  EXPECT_EQ(Begin(), "Splash") << "once is enough";
  EXPECT_EQ(Player(), "Desk");

  Upload("boat", 200, {});
  EXPECT_EQ(Begin(), "SelectProgress");
  Press("SelectProgress", "Ok");
  Press("Confirm", "Ok");
  EXPECT_EQ(Player(), "boat");
  Upload("boat", 100, {});
  EXPECT_EQ(Begin(), "Splash") << "the boat goes on with its own game";
  Get<save::SaveDataManager>().SetPlayedOn(true);
  Upload("boat", 80);
  EXPECT_EQ(Begin(), "SelectProgress") << "nobody else has what was played here since";
}

TEST_F(Splash, TellsWhenAGameDoesNotArrive) {
  Upload("desk", 400);
  Upload("boat", 300);
  LogInAnew();
  auto& server = *Get<startup::Online>().Server();
  server.SetFault({.Status = 404}, "/cloud/save");
  EXPECT_EQ(Begin(), "SelectProgress");
  TakeOther();
  EXPECT_EQ(Shown(), "DownloadError");
  Close("DownloadError");
  EXPECT_EQ(Shown(), "Map");
  EXPECT_EQ(Player(), "Desk");

  EXPECT_EQ(Begin(), "SelectProgress") << "nothing was decided";
  TakeOther();
  server.SetFault({}, "/cloud/save");
  Press("DownloadError", "Ok");
  Play(6);
  TakeOther();
  EXPECT_EQ(Player(), "boat");
}

TEST_F(Splash, TrustsNoClock) {
  Upload("desk", -3600, {});  // before this device's clock was set back
  EXPECT_EQ(Begin(), "Splash");
  EXPECT_EQ(Player(), "Desk");
  Upload("boat", -3600);
  EXPECT_EQ(Begin(), "Splash") << "nobody plays in the future";
  EXPECT_EQ(Player(), "boat");
  Upload("raft", -1e15, {});
  EXPECT_EQ(Begin(), "SelectProgress");
  Press("SelectProgress", "Cancel");
  Play(5);
  EXPECT_EQ(Shown(), "Map") << "also when a time can't be told";
}

TEST_F(Splash, RepairsADamagedRecordFromItsLastUpload) {
  auto& data = Get<core::IDataService>();
  Upload("desk", 300, {{"dove", R"({"Floors":9})"}, {"boxes", "1"}});
  data.SetString("dove", R"({"Floors":)");
  data.SetString("boxes", "2");
  Get<save::SaveDataManager>().SetAwaitsCloud(true);
  EXPECT_EQ(Begin(), "Splash");
  EXPECT_EQ(data.GetString("dove"), R"({"Floors":9})");
  EXPECT_EQ(data.GetString("boxes"), "2");
  EXPECT_EQ(Player(), "Desk");
  EXPECT_FALSE(Get<save::SaveDataManager>().AwaitsCloud());
}

TEST_F(Splash, WaitsForAGameThatStillRunsElsewhere) {
  Upload("boat", 5);
  EXPECT_EQ(Begin(), "LoginError");
  Press("LoginError", "Ok");
  Play(5);
  EXPECT_EQ(Shown(), "LoginError");
  clock::Advance(60);
  Press("LoginError", "Ok");
  Play(6);
  EXPECT_EQ(Shown(), "Map");
  EXPECT_EQ(Player(), "boat");
}

TEST_F(Splash, LeavesOutTheGameOfANewerVersion) {
  const Content newer = {{"Save.Version", "1.999.0"}};
  Upload("boat", 300, newer);
  EXPECT_EQ(Begin(), "Splash");
  EXPECT_EQ(Player(), "Desk");
  EXPECT_THAT(Get<SettingsStore>().GetText(save::SaveHistory::SEEN_KEY),
              testing::Not(testing::HasSubstr("boat")))
      << "a later version can go on with it";
  Upload("raft", 400);
  EXPECT_EQ(Begin(), "Splash");
  EXPECT_EQ(Player(), "raft") << "which is older than the boat's";

  LogInAnew();
  EXPECT_EQ(Begin(), "SelectProgress");
  TakeOther();
  EXPECT_EQ(Shown(), "VersionError") << "the player has chosen it";
  Press("VersionError", "Cancel");
  EXPECT_EQ(device::Clipboard(), "desk");
  EXPECT_EQ(Shown(), "VersionError");
  Close("VersionError");
  EXPECT_EQ(Shown(), "Map");
  EXPECT_EQ(Player(), "raft");
}

TEST_F(Splash, StopsWhoeverHasOnlyTheGameOfANewerVersion) {
  const auto isStopped = [] {
    const std::string shown = Begin();
    Close("VersionError");
    return shown == "VersionError" && Shown() == shown;
  };
  Get<core::IDataService>().SetString("Save.Version", "1.999.0");
  EXPECT_TRUE(isStopped()) << "the cloud is empty";
  Get<Http>().SetReachability(Reachability::None);
  EXPECT_TRUE(isStopped()) << "or can't be asked";

  Get<Http>().SetReachability(Reachability::Local);
  Get<core::IDataService>().Clear();
  Get<save::SaveDataManager>().SetAwaitsCloud(true);
  Upload("boat", 300, {{"Save.Version", "1.999.0"}});
  EXPECT_TRUE(isStopped()) << "nothing is on this device";
}

TEST_F(Splash, LetsThePlayerInWithoutANetwork) {
  Upload("boat", 300);
  Get<Http>().SetReachability(Reachability::None);
  EXPECT_EQ(Begin(), "Alert");
  Press("Alert", "Ok");
  Play(3);
  EXPECT_EQ(Shown(), "Map");
  EXPECT_EQ(Player(), "Desk");
}

TEST_F(Splash, LetsThePlayerInWhenTheNetworkGoesMeanwhile) {
  Upload("boat", 5);
  EXPECT_EQ(Begin(), "LoginError");
  Get<Http>().SetReachability(Reachability::None);
  Press("LoginError", "Ok");
  Play(6);
  EXPECT_EQ(Shown(), "Alert");
  Press("Alert", "Ok");
  Play(5);
  EXPECT_EQ(Shown(), "Map");
}

TEST_F(Splash, CountsTheStartsBeforeThisOne) {
  auto& data = Get<core::IDataService>();
  data.SetString("save.version.game", "1.45.0");
  for (const int count : {0, 1}) {
    Begin();
    EXPECT_EQ(data.GetInt("game.started.count"), count);
    EXPECT_EQ(*player::PlayerManager::IsGameUpdate, count ? "No" : device::Version());
  }
  EXPECT_EQ(*player::PlayerManager::OldVersion, "1.45.0");
}

TEST(ProgressChoice, ComparesTheSecondPartOfVersions) {
  const std::pair<const char*, int> cases[] = {{"1.45", 45}, {"1.45.2", 45}, {"1,9", 9},
                                               {"2.0", 0},   {"2", -1},      {"2.beta", -1}};
  for (const auto& [version, number] : cases)
    EXPECT_EQ(startup::ProgressChoice::GetVersion(version), number) << version;
}

}  // namespace
