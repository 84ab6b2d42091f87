#include <gmock/gmock.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/base/Clock.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/DataService.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/save/PlayerJson.hpp"
#include "game/save/SaveDataManager.hpp"
#include "game/save/SaveHistory.hpp"
#include "tests/save/Device.hpp"
#include "tests/scene/Authoring.hpp"

namespace cloud_save_test {

using namespace game;
using namespace game::save;
using engine::Scenes;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using State = GetStatusOutputData::ResultState;

struct CloudSave : Authoring {
  CloudSave() {
    for (const char* scene : {"Run", "Splash", "Map"}) Write(std::string("scenes/") + scene + ".json", "[]");
    Enter("Map");
  }
  ~CloudSave() override {
    Scenes::Close();
    engine::LastingValue::ResetAll();
  }

  static void Enter(const std::string& scene) {
    Scenes::Load(scene);
    Scenes::ChangeIfAsked();
  }
  static void Play(Device& device, int level, bool upload = true) {
    auto& data = device.Get<core::IDataService>();
    data.SetObject(PlayerJson::KEY, PlayerJson{.Level = level, .Dublon = 10 * level});
    data.SetInt("level " + std::to_string(level), level);
    data.Save(upload);
    if (upload) device.Wait();
  }
  static int Level(Device& device) {
    return device.Get<core::IDataService>().GetObject(PlayerJson::KEY, PlayerJson()).Level;
  }
  static void LogIn(Device& device) {
    device.Get<engine::ServiceStubs>().Set(engine::Service::Social, engine::Conduct::Agree);
    device.Get<LoginProxy>().FbManager.Login(nullptr);
    device.Wait();
  }
  static void ComeBack(Device& device) {
    device.Get<engine::AppPaused>().Fire(true);
    device.Get<engine::AppPaused>().Fire(false);
  }

  template <class Answer, class Question>
  static Answer Ask(Device& device,
                    void (IGetFromServer::*start)(const Question&, std::function<void(const Answer&)>),
                    const std::type_identity_t<Question>& question) {
    std::vector<Answer> answers;
    (device.Get<IGetFromServer>().*start)(question, [&](const Answer& answer) { answers.push_back(answer); });
    device.Wait();
    EXPECT_EQ(answers.size(), 1u);
    return answers.at(0);
  }
  /// Goes on with the game of the device `from`, as the player's choice at the start does.
  static void Take(Device& device, const std::string& from) {
    const SaveDataList save = Ask(device, &IGetFromServer::StartGetSave, {from}).DataFromJson();
    auto& data = device.Get<core::IDataService>();
    data.Clear();
    for (const SaveData& entry : save.List) data.SetString(entry.Key, entry.Value);
    data.Save(false);
  }

  server::LocalServer server;
};

TEST_F(CloudSave, StampsByTheServersClock) {
  Device desk("desk", server);
  const std::int64_t now = MillisecondsOfUpload();
  engine::clock::SetServer(engine::clock::Utc() + 3600 * engine::clock::kTicksPerSecond);
  Ask(desk, &IGetFromServer::StartGetStatus, GetStatusInputData{.amid = "desk"});
  EXPECT_NEAR(MillisecondsOfUpload(), now, 5000);
}

TEST_F(CloudSave, UploadsTheWholeState) {
  Device desk("desk", server);
  auto& data = desk.Get<core::IDataService>();
  data.SetString("odd & long", std::string(100'000, '"'));
  data.Save(true);
  EXPECT_THAT(server.GetRequests(), IsEmpty()) << "there was no player yet";
  EXPECT_EQ(desk.Get<SaveDataManager>().GetTime(), "") << "or an older save would be no choice at the start";
  LogIn(desk);
  Play(desk, 1, false);
  EXPECT_THAT(server.GetRequests(), IsEmpty());
  Play(desk, 2);
  data.SetInt("level 2", 0);  // too late for the upload
  EXPECT_THAT(server.GetRequests(),
              ElementsAre(HasSubstr("POST /cloud/save amid=desk&fbid=fb_ada&plid=&time=")));

  const auto list = *Ask(desk, &IGetFromServer::StartGetData, {.fbid = "fb_ada"}).list;
  ASSERT_EQ(list.size(), 1u);
  EXPECT_EQ(list[0].time, desk.Get<SaveDataManager>().GetTime());
  EXPECT_EQ(list[0].level, 2);
  EXPECT_EQ(list[0].coins, 20);
  std::map<std::string, std::string> save;
  for (const auto& entry : Ask(desk, &IGetFromServer::StartGetSave, {"desk"}).DataFromJson().List)
    save[entry.Key] = entry.Value;
  EXPECT_EQ(save["odd & long"], std::string(100'000, '"'));
  EXPECT_EQ(save["level 1"], "1");
  EXPECT_EQ(save["level 2"], "2");
  EXPECT_FALSE(save.contains("fb.id.key"));
}

TEST_F(CloudSave, RemembersLogins) {
  Device desk("desk", server);
  const auto login = [&](ILoginManager& manager, engine::Conduct conduct) {
    desk.Get<engine::ServiceStubs>().Set(engine::Service::Games, conduct);
    std::optional<bool> success;
    manager.Login([&](bool isLogin) { success = isLogin; });
    desk.Wait();
    return success;
  };
  const auto first = desk.Get<engine::Container>().New<GameCenterLoginManager>();
  EXPECT_EQ(login(*first, engine::Conduct::Agree), true);
  EXPECT_TRUE(first->GetId().starts_with("gc_"));
  const auto later = desk.Get<engine::Container>().New<GameCenterLoginManager>();
  later->Load();
  EXPECT_TRUE(later->IsLogin());
  EXPECT_EQ(later->GetId(), first->GetId());

  EXPECT_EQ(login(*later, engine::Conduct::Refuse), false);
  EXPECT_EQ(later->GetId(), first->GetId());
  first->Load();
  EXPECT_FALSE(first->IsLogin());
  first->Logout();
  first->Load();
  EXPECT_EQ(first->GetId(), "");
}

TEST_F(CloudSave, StaysSignedOutAfterAPowerCut) {
  Device desk("desk", server);
  LogIn(desk);
  desk.Get<LoginProxy>().FbManager.Logout();
  while (desk.Get<engine::SettingsStore>().IsBusy()) usleep(1000);
  const TempFolder after;
  std::filesystem::copy(desk.Folder(), after.Get(), std::filesystem::copy_options::recursive);
  EXPECT_FALSE(engine::SettingsStore(after / "settings.db").Has("fb.id.key"));
}

TEST_F(CloudSave, UploadsOneAtATimeAndOnlyWhenItCan) {
  Device desk("desk", server);
  std::vector<std::string> told;
  const auto upload = [&](const std::string& name) {
    const auto data = [=] {
      return SaveToServerData{.amid = "desk", .time = "1", .data = R"({"List":[]})", .version = name};
    };
    desk.Get<ISaveToServer>().StartSave(
        data, [&, name](bool isDone) { told.push_back(name + (isDone ? " done" : " failed")); });
  };
  upload("first");
  upload("second");
  upload("latest");
  desk.Wait();
  server.SetFault({.Status = 500});
  upload("third");
  upload("behind it");  // not sent: another device may have uploaded a newer one by now
  desk.Wait();
  server.SetFault({});
  desk.Get<engine::Http>().SetReachability(engine::Reachability::None);
  upload("fourth");
  desk.Get<engine::Http>().SetReachability(std::nullopt);
  desk.Get<LoginProxy>().Logout();
  upload("fifth");
  desk.Wait();
  EXPECT_THAT(told, ElementsAre("first done", "latest done", "third failed", "fourth failed"));

  // An upload that never ends doesn't hold up the later ones for good.
  desk.Get<LoginProxy>().LoadAll();
  server.SetFault({.Delay = 10'000});
  upload("sixth");
  auto& http = desk.Get<engine::Http>();
  while (http.IsBusy([this](int port) { return server.IsDelaying(port); })) http.Poll(0.01);
  engine::clock::Advance(SaveToServerManager::TIMEOUT + 1);
  desk.Wait();
  server.SetFault({});
  upload("seventh");
  desk.Wait();
  EXPECT_THAT(told, testing::IsSupersetOf({"sixth failed", "seventh done"}));
}

TEST_F(CloudSave, PassesFromDeviceToDevice) {
  Device desk("desk", server), boat("boat", server);
  for (Device* device : {&desk, &boat}) LogIn(*device);
  Play(desk, 3);
  Play(boat, 1, false);
  const GetDataOutputDataList list =
      Ask(boat, &IGetFromServer::StartGetData, {.amid = "boat", .fbid = "fb_ada"});
  EXPECT_FALSE(list.IsNewPlayer());
  Take(boat, list.list->at(0).amid);
  EXPECT_EQ(Level(boat), 3);
  EXPECT_FALSE(boat.Get<core::IDataService>().Has("level 1"));
  boat.Get<LoginProxy>().LoadAll();
  EXPECT_EQ(boat.Get<LoginProxy>().FbManager.GetId(), "fb_ada");

  int level = 3;
  for (auto [owner, other] : {std::pair(&boat, &desk), {&desk, &boat}, {&boat, &desk}}) {
    Play(*owner, ++level);
    ComeBack(*owner);
    EXPECT_TRUE(*core::SaveSwitches::StopSave) << "nobody knows yet";
    owner->Wait();
    EXPECT_FALSE(*core::SaveSwitches::StopSave);
    EXPECT_FALSE(Scenes::IsLeaving());

    ComeBack(*other);
    other->Wait();
    EXPECT_FALSE(*core::SaveSwitches::StopSave);
    ASSERT_TRUE(Scenes::IsLeaving());
    Scenes::ChangeIfAsked();
    ASSERT_EQ(Scenes::ActiveName(), "Splash");
    ComeBack(*other);  // where the player is asked which game to go on with
    EXPECT_FALSE(*core::SaveSwitches::StopSave);
    Take(*other, owner == &desk ? "desk" : "boat");
    EXPECT_EQ(Level(*other), level);
    Enter("Map");
  }
}

TEST_F(CloudSave, WhoeverHasChosenGoesOn) {
  Device desk("desk", server), boat("boat", server);
  for (Device* device : {&desk, &boat}) LogIn(*device);
  Play(desk, 3);
  Play(boat, 4);
  server.SetFault({.Delay = 20});
  ComeBack(desk);
  auto& http = desk.Get<engine::Http>();
  while (http.IsBusy([this](int port) { return server.IsDelaying(port); })) http.Poll(0.01);
  server.SetFault({});
  ComeBack(desk);
  while (http.IsBusy([this](int port) { return server.IsDelaying(port); })) http.Poll(0.01);
  EXPECT_TRUE(Scenes::IsLeaving());
  Enter("Map");  // the player has chosen
  engine::clock::Advance(21);
  desk.Wait();
  EXPECT_FALSE(Scenes::IsLeaving());

  // The player isn't asked again either when he comes back before his own game is in the cloud.
  const auto saves = Ask(desk, &IGetFromServer::StartGetData, {.fbid = "fb_ada"});
  desk.Get<SaveHistory>().See(*saves.list);
  ComeBack(desk);
  desk.Wait();
  EXPECT_FALSE(Scenes::IsLeaving());
  EXPECT_FALSE(*core::SaveSwitches::StopSave);
  // An answer tells whole seconds, so the next upload could have the time of the one before.
  engine::clock::SetServer(engine::clock::Server() + engine::clock::kTicksPerSecond);
  Play(boat, 5);
  ComeBack(desk);
  desk.Wait();
  EXPECT_TRUE(Scenes::IsLeaving());
}

TEST_F(CloudSave, HoldsUploadsUntilAnAnswerIsGood) {
  Device desk("desk", server);
  struct Case {
    server::Fault fault;
    bool holds, leaves;
  };
  const Case cases[] = {
      {{.Status = 500}, true, false},
      {{.CutAnswer = true}, true, false},
      {{.BrokenAnswer = R"({"amid":"Error","state":1})"}, true, false},
      {{.BrokenAnswer = R"({"amid":"boat","state":0})"}, false, false},
      {{.BrokenAnswer = R"({"amid":"desk","state":1})"}, false, false},
      {{.BrokenAnswer = R"({"amid":"boat","state":1})"}, false, true},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(&each - cases);
    server.SetFault(each.fault);
    ComeBack(desk);
    desk.Wait();
    EXPECT_EQ(*core::SaveSwitches::StopSave, each.holds);
    EXPECT_EQ(Scenes::IsLeaving(), each.leaves);
  }
  Enter("Map");

  server.SetFault({.Status = 500});
  ComeBack(desk);
  desk.Wait();
  Play(desk, 1);
  server.SetFault({});
  Play(desk, 2);  // asks again who owns the save
  Play(desk, 3);
  const std::vector<std::string> requests = server.GetRequests();
  EXPECT_EQ(std::ranges::count_if(requests, [](const auto& each) { return each.starts_with("POST"); }), 1);
}

TEST_F(CloudSave, RefusesAnswersThatAreBrokenOrHalf) {
  Device desk("desk", server);
  Play(desk, 5);
  const std::vector<std::string> kept = desk.Get<engine::SettingsStore>().Keys();
  const std::string save =
      R"({"flags":0,"version":"1","data":"{\"List\":[{\"Key\":\"Player.Data\",\"Value\":)";
  std::vector<server::Fault> faults = {{.Status = 404}, {.CutAnswer = true}};
  for (const std::string& answer :
       {std::string("<html>"), std::string("null"), std::string("7"), std::string("{}"),
        std::string(R"([7])"), std::string(R"({"state":1})"), std::string(R"({"amid":"boat","state":2})"),
        save + R"(\"{}\"}]})", save + R"(\"{\"}]}"})", save + R"(7}]}"})", save + R"(\"7\"}]}"})",
        save + R"(\"{\\\"Level\\\":[]}\"}]}"})",
        std::string(R"({"flags":0,"version":"1","data":"{\"List\":[]}"})"),
        std::string(R"({"flags":1,"version":"1","data":"UEsDB"})")})
    faults.push_back({.BrokenAnswer = answer});
  for (const server::Fault& fault : faults) {
    SCOPED_TRACE(fault.BrokenAnswer);
    server.SetFault(fault);
    EXPECT_TRUE(Ask(desk, &IGetFromServer::StartGetStatus, {.amid = "desk"}).IsError());
    EXPECT_TRUE(Ask(desk, &IGetFromServer::StartGetData, {.amid = "desk"}).IsError());
    EXPECT_TRUE(Ask(desk, &IGetFromServer::StartGetSave, {"desk"}).IsError());
  }
  server.SetFault({.BrokenAnswer = save + R"(\"{}\"}]}"})"});
  EXPECT_FALSE(Ask(desk, &IGetFromServer::StartGetSave, {"desk"}).IsError());
  server.SetFault({.BrokenAnswer = R"([{"time":"soon"},{"amid":"boat","time":"5"}])"});
  EXPECT_EQ(Ask(desk, &IGetFromServer::StartGetData, {.amid = "desk"}).list->size(), 2);
  EXPECT_EQ(desk.Get<engine::SettingsStore>().Keys(), kept);
  EXPECT_EQ(Level(desk), 5);
}

TEST_F(CloudSave, KeepsTheGoodCopyOfALostPlayer) {
  Device desk("desk", server);
  const auto levelInTheCloud = [&] {
    return Ask(desk, &IGetFromServer::StartGetData, {.amid = "desk"}).list->at(0).level;
  };
  Play(desk, 5);
  const std::string torn = R"({"Name":"Ann","Level":5,"Cont)";
  desk.Get<core::IDataService>().SetString(PlayerJson::KEY, torn);
  for (int start = 0; start < 2; ++start) {
    desk.Start(server.GetAddresses(), false);
    Play(desk, 1);
    EXPECT_EQ(levelInTheCloud(), 5);
  }
  EXPECT_EQ(Level(desk), 1);
  EXPECT_EQ(desk.Get<core::IDataService>().GetString("Player.Data.unreadable"), torn);
  desk.Get<SaveDataManager>().SetAwaitsCloud(false);  // the player has chosen the new life
  Play(desk, 2);
  EXPECT_EQ(levelInTheCloud(), 2);
}

TEST_F(CloudSave, RepairsWithoutANetworkFromTheLastStart) {
  using RepairResult = SaveDataManager::RepairResult;
  Device desk("desk");
  const auto damage = [&] {
    auto& data = desk.Get<core::IDataService>();
    std::string text = data.GetString(PlayerJson::KEY);
    text.at(text.find("Containers")) = 'D';
    data.SetString(PlayerJson::KEY, text);
  };
  const auto start = [&] {
    desk.Start({});
    desk.Get<SaveDataManager>().RepairFromBackup();
    return desk.Get<SaveDataManager>().GetRepairResult();
  };
  EXPECT_EQ(start(), RepairResult::Nothing);
  Play(desk, 4, false);
  damage();
  EXPECT_EQ(start(), RepairResult::NotAll) << "there is no backup yet";
  EXPECT_EQ(Level(desk), 4);
  Play(desk, 5, false);
  EXPECT_EQ(start(), RepairResult::Nothing);
  Play(desk, 6, false);
  for (int time = 0; time < 2; ++time) {
    damage();
    EXPECT_EQ(start(), RepairResult::FromBackup);
    EXPECT_EQ(Level(desk), 5);
  }
}

TEST_F(CloudSave, RepairsPocketsTogetherWithTheMailbox) {
  constexpr const char* kMail = "mail.messages.data";
  const std::string full = R"({"Messages":[{"Item":"Nails","Quantity":40}]})";
  Device desk("desk");
  desk.Start({});
  const auto store = [&](const std::string& mail, int level) {
    desk.Get<core::IDataService>().SetString(kMail, mail);
    Play(desk, level, false);
  };
  for (const char* const damaged : {PlayerJson::KEY, kMail}) {
    store(full, 4);
    desk.Start({});
    store(R"({"Messages":[]})", 5);  // the nails are in the pockets
    desk.Get<core::IDataService>().SetString(damaged, R"({"Mess)");
    desk.Start({});
    desk.Get<SaveDataManager>().RepairFromBackup();
    EXPECT_EQ(desk.Get<core::IDataService>().GetString(kMail), full) << damaged;
    EXPECT_EQ(Level(desk), 4) << damaged;
  }
}

constexpr int kLevels = 100;  // the file descriptor on which the other process tells what it has saved

/// The other process of the test below.
TEST_F(CloudSave, DISABLED_PlaysUntilItIsKilled) {
  Device desk("desk", std::filesystem::temp_directory_path());
  const server::LocalServer inside(desk.Folder() / "online.db");
  desk.Start(inside.GetAddresses());
  for (int level = 1;; ++level) {
    Play(desk, level, level % 3 == 0);
    if (write(kLevels, &level, sizeof level) < 0) return;
  }
}

TEST_F(CloudSave, LosesNothingWhenTheGameIsKilled) {
  Device desk("desk");
  int finished[2];
  ASSERT_EQ(pipe(finished), 0);
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_adddup2(&files, finished[1], kLevels);
  std::string name = "tests", only = "--gtest_filter=*PlaysUntilItIsKilled",
              all = "--gtest_also_run_disabled_tests", folder = "TMPDIR=" + desk.Folder().string();
  char *arguments[] = {name.data(), only.data(), all.data(), nullptr}, *there[] = {folder.data(), nullptr};
  pid_t game = 0;
  ASSERT_EQ(posix_spawn(&game, "/proc/self/exe", &files, nullptr, arguments, there), 0);
  posix_spawn_file_actions_destroy(&files);
  close(finished[1]);
  int last = 0;
  while (last < 50) ASSERT_EQ(read(finished[0], &last, sizeof last), ssize_t(sizeof last));
  kill(game, SIGKILL);
  waitpid(game, nullptr, 0);
  while (read(finished[0], &last, sizeof last) == sizeof last) {
  }
  close(finished[0]);

  const server::LocalServer again(desk.Folder() / "online.db");
  desk.Start(again.GetAddresses());
  EXPECT_GE(Level(desk), last);
  const auto& keys = desk.Get<SaveDataManager>().GetKeys();
  for (int level = 1; level <= Level(desk); ++level)
    EXPECT_THAT(keys, testing::Contains("level " + std::to_string(level)));
  const auto list = *Ask(desk, &IGetFromServer::StartGetData, {.amid = "desk"}).list;
  ASSERT_EQ(list.size(), 1u);
  EXPECT_GE(std::stoll(desk.Get<SaveDataManager>().GetTime()), std::stoll(list[0].time));
}

}  // namespace cloud_save_test
