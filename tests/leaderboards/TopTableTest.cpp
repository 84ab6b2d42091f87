// Requests to the boards, the names on them, and rivals that are made up without a server.
#include <gmock/gmock.h>

#include "engine/base/Log.hpp"
#include "engine/scene/Asset.hpp"
#include "game/leaderboards/BoardName.hpp"
#include "game/leaderboards/Leaderboard.hpp"
#include "game/leaderboards/TopTableIO.hpp"
#include "server/LocalServer.hpp"
#include "tests/save/SaveFixture.hpp"

namespace top_table_test {

using namespace engine;
using namespace game::leaderboards;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(BoardName, IsOneShortLine) {
  const struct {
    const char *Sent, *Shown;
  } kNames[] = {{"Ada", "Ada"},
                {"Ada\nBea\t\x7f", "AdaBea"},
                {"\u202eadA\u2028", "adA"},
                {"Капитан Быть-Может-Быть", "Капитан Быть-Может-Бы"}};
  for (const auto& [sent, shown] : kNames) EXPECT_EQ(CutName(sent), shown);
}

struct Services : Container {
  explicit Services(const server::LocalServer& server) {
    Bind<Http>();
    Bind<game::core::EpochLinuxTimeParser, game::core::ITimestampParser>();
    BindValue<std::string>(server.GetAddresses().Leaderboards).Id("LeaderboardsUrl");
    Bind<GetServerTime>();
    Bind<ServerCreateId>();
    Bind<ServerSendName>();
    Bind<ServerSendScore>();
    Bind<ServerGetTop>();
    Bind<ServerGetMyPlace>();
    Bind<ServerStartTournament>();
    Bind<TopTableIOServer>();
    Bind<TopTableIOTest>();
  }
};

struct TopTable : testing::Test {
  ~TopTable() override {
    clock::Reset();
    StopListeningToLog(listening);
  }

  void Hear(const std::string& what, TopTableIOResult result) {
    constexpr const char* kNames[] = {"", " no network", " error"};
    heard.push_back(what + kNames[static_cast<int>(result)]);
  }
  OnResult Result(const std::string& name) {
    return [=, this](TopTableIOResult result) { Hear(name, result); };
  }
  OnTable Table(const std::string& name) {
    return [=, this](const TopTableRows& rows, TopTableIOResult result) {
      Hear(name + " " + std::to_string(rows.size()), result);
    };
  }
  OnPlace Place() {
    return [this](const TopTableValue& place, TopTableIOResult result) {
      Hear("place " + std::to_string(place.Place), result);
    };
  }
  OnUser User() {
    return [this](const UserData& created, const std::string& name, TopTableIOResult result) {
      user = created;
      Hear("user " + name, result);
    };
  }
  std::vector<std::string> Heard() {
    while (http.IsBusy([this](int port) { return server.IsDelaying(port); })) http.Poll(0.01);
    return std::exchange(heard, {});
  }
  void Pass(double seconds) {
    clock::Advance(seconds);
    http.Poll();
    boards.Tick();
  }

  struct Start {
    Start() { clock::Detach(clock::kUnixEpoch + 1'700'000'000 * clock::kTicksPerSecond); }
  } start;
  server::LocalServer server;
  Services run{server};
  Http& http = run.Get<Http>();
  TopTableIOServer& boards = run.Get<TopTableIOServer>();
  std::vector<std::string> heard, log;
  UserData user;
  int listening =
      ListenToLog([this](const std::string& line, const std::string&, LogLevel) { log.push_back(line); });
};

TEST_F(TopTable, AnswersEachInItsTurn) {
  boards.CreateId("Ada & Co", User());
  EXPECT_THAT(Heard(), ElementsAre("user Ada & Co"));
  boards.GetGlobalTable(Table("all"));
  boards.GetTournamentTable(1, Table("tournament"));
  boards.SendScore(user, 7, Result("score"));
  EXPECT_THAT(Heard(), testing::UnorderedElementsAre("all 12", "tournament 11", "score"));
  boards.GetMyGlobalPlace(user, Place());
  boards.GetMyTournamentPlace(1, user, Place());
  EXPECT_THAT(Heard(), ElementsAre("place 12", "place 0"));

  server.SetFault({.Delay = 40});
  boards.GetGlobalTable(Table("all"));
  Pass(20);
  boards.GetTournamentTable(1, Table("tournament"));
  EXPECT_THAT(Heard(), IsEmpty());
  Pass(10);
  EXPECT_THAT(Heard(), ElementsAre("all 0 error"));
  Pass(20);
  EXPECT_THAT(Heard(), ElementsAre("tournament 0 error"));

  http.SetReachability(Reachability::None);
  boards.SendName(user, "Ada", Result("name"));
  boards.GetGlobalTable(Table("all"));
  EXPECT_THAT(std::exchange(heard, {}), ElementsAre("name no network", "all 0 no network"));
}

TEST_F(TopTable, RefusesAnswersAsAWhole) {
  const std::string row = R"({"id":1,"name":"A","score":1})";
  std::string many = "[" + row;
  for (int rows = 0; rows < 1000; ++rows) many += "," + row;
  for (const std::string& answer : {std::string("<html>"), std::string("null"), std::string("{}"), many + "]",
                                    "[{\"name\":\"" + std::string(1000, 'a') + "\"}]", "[" + row + ",7]"}) {
    server.SetFault({.BrokenAnswer = answer});
    boards.GetGlobalTable(Table("all"));
    EXPECT_THAT(Heard(), ElementsAre("all 0 error")) << answer.substr(0, 100);
  }
  server.SetFault({.BrokenAnswer = "[]"});
  boards.GetGlobalTable(Table("all"));
  EXPECT_THAT(Heard(), ElementsAre("all 0"));

  for (const char* answer : {"[]", R"({"position":-1})", R"({"position":"first"})"}) {
    server.SetFault({.BrokenAnswer = answer});
    boards.GetMyGlobalPlace(user, Place());
    EXPECT_THAT(Heard(), ElementsAre("place 0 error")) << answer;
  }
  for (const char* answer : {R"({"id":1,"password":"secret")", R"({"id":"one","password":"secret"})",
                             R"({"password":"secret"})", "{}"}) {
    server.SetFault({.BrokenAnswer = answer});
    boards.CreateId("Player", User());
    EXPECT_THAT(Heard(), ElementsAre("user  error")) << answer;
  }
  EXPECT_THAT(log, testing::Each(testing::Not(testing::HasSubstr("secret"))));

  for (const int status : {204, 302, 500}) {
    server.SetFault({.Status = status});
    boards.SendScore(user, 7, Result("score"));
    EXPECT_THAT(Heard(), ElementsAre("score error")) << status;
  }
}

TEST_F(TopTable, WaitsUntilThePlayerHasEntered) {
  boards.CreateId("Ada", User());
  Heard();
  server.SetFault({.Status = 500}, "/poldra/tournament/start");
  boards.StartTournament(1, 100, user, Result("start"));
  boards.GetTournamentTable(1, Table("first"));
  EXPECT_THAT(Heard(), ElementsAre("start error"));
  Pass(15);
  boards.GetTournamentTable(1, Table("second"));
  Pass(15);
  EXPECT_THAT(Heard(), ElementsAre("first 0 error", "second 0 error"));

  boards.GetTournamentTable(1, Table("first"));
  boards.GetTournamentTable(1, Table("second"));
  server.SetFault({}, "/poldra/tournament/start");
  boards.StartTournament(1, 100, user, Result("start"));
  EXPECT_THAT(Heard(), ElementsAre("start", "first 12", "second 12"));

  server.SetFault({.Status = 500}, "/poldra/tournament/start");
  boards.StartTournament(2, 100, user, Result("start"));
  Heard();
  boards.DropStart();
  boards.GetTournamentTable(2, Table("last"));
  EXPECT_THAT(Heard(), ElementsAre("last 11"));
}

TEST_F(TopTable, HasAStandInWithoutAServer) {
  auto& test = run.Get<TopTableIOTest>();
  test.CreateId("Ada", User());
  test.GetGlobalTable(Table("all"));
  test.GetMyTournamentPlace(1, user, Place());
  test.StartTournament(1, 100, user, Result("start"));
  EXPECT_THAT(heard, ElementsAre("user Castaway", "all 10", "place 1555", "start"));
}

struct Rivals : SaveFixture {};

TEST_F(Rivals, AreAsGoodAsThePlayerGiveOrTake) {
  services->BindInstance(Asset<Nicknames>("Nicknames"));
  services->Bind<Leaderboard>();
  const auto rivals = services->Get<Leaderboard>().Generate(150, 1400);
  std::set<std::string> names;
  for (size_t index = 0; index < rivals.size(); ++index) {
    EXPECT_TRUE(rivals[index].Score >= 1000 && rivals[index].Score <= 1960);
    EXPECT_EQ(rivals[index].Position, rivals[0].Position + static_cast<int>(index));
    names.insert(rivals[index].Nickname);
  }
  EXPECT_EQ(names.size(), 150);
  EXPECT_EQ(rivals[0].Position, 846 - 846 * rivals[0].Score / 30000);
  EXPECT_EQ(data->GetInt("Entries"), 150);
  EXPECT_EQ(data->GetObject<LeaderboardEntry>("149")->Nickname, rivals[149].Nickname);
  EXPECT_LE(services->Get<Leaderboard>().Generate(1, 1)[0].Score, 100);
}

}  // namespace top_table_test
