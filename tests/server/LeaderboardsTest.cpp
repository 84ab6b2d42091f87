#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/base/Fields.hpp"
#include "engine/storage/Database.hpp"
#include "server/LocalServer.hpp"
#include "tests/TempFolder.hpp"
#include "tests/server/Asking.hpp"

namespace leaderboards_server_test {

using namespace engine;
using testing::HasSubstr;
using testing::Not;

struct Player {
  int id = 0;
  std::string password, name;
  FIELDS(Player, id, password, name)
};

struct Boards : testing::Test {
  Boards() { clock::Detach(clock::kUnixEpoch + 1'700'000'000 * clock::kTicksPerSecond); }
  ~Boards() override { clock::Reset(); }

  std::string Get(const std::string& path) const {
    return Ask({.Url = server->GetAddresses().Leaderboards + "poldra/" + path}).Body;
  }
  int Post(const std::string& path, HttpRequest::Pairs form) const {
    return Ask({.Url = server->GetAddresses().Leaderboards + "poldra/" + path,
                .Method = HttpMethod::Post,
                .Form = std::move(form)})
        .Status;
  }
  int Save(const std::string& field, const std::string& value) const {
    return Post("player/save",
                {{"id", std::to_string(player.id)}, {"password", player.password}, {field, value}});
  }
  int Start(const std::string& hours) const {
    return Post("tournament/start", {{"player", std::to_string(player.id)},
                                     {"password", player.password},
                                     {"tournament", "1"},
                                     {"hours", hours}});
  }
  void Generate() { player = *FromText<Player>(Get("player/generate?name=Ada%20%26%20Co")); }
  std::string Place() const { return Get("player/position?id=" + std::to_string(player.id)); }
  std::string Gained() const {
    return Get("tournament/position?tournament=1&player=" + std::to_string(player.id));
  }

  const TempFolder folder;
  std::optional<server::LocalServer> server{folder / "online.db"};
  Player player;
};

TEST_F(Boards, RankThePlayerAmongStrangers) {
  Generate();
  EXPECT_EQ(player.name, "Ada & Co");
  EXPECT_EQ(Place(), R"({"position":12,"score":0})");
  EXPECT_EQ(Save("score", "2000000000"), 200);
  EXPECT_EQ(Save("name", "Ада"), 200);
  EXPECT_EQ(Place(), R"({"position":1,"score":2000000000})");
  EXPECT_THAT(Get("player/top"), HasSubstr(R"("name":"Ада","score":2000000000},{"id":-)"));
  EXPECT_EQ(Save("score", "-7"), 200);
  EXPECT_EQ(Place(), R"({"position":12,"score":-7})");

  Generate();  // a new life
  EXPECT_EQ(Place(), R"({"position":12,"score":0})");
  EXPECT_THAT(Get("player/top"), Not(HasSubstr("Ада")));
}

TEST_F(Boards, CountWhatWasGainedInATournament) {
  Generate();
  EXPECT_EQ(Gained(), R"({"position":0,"score":0})");
  Save("score", "500");
  Start("100");
  EXPECT_EQ(Gained(), R"({"position":1,"score":0})");
  Save("score", "499");
  EXPECT_EQ(Gained(), R"({"position":1,"score":0})");
  Save("score", "520");
  Save("score", "510");  // a shark ate a part of the dove
  clock::Advance(50 * 3600);
  Start("50");  // once more, because the answer to the first was lost
  EXPECT_THAT(Gained(), HasSubstr(R"("score":20})"));
  EXPECT_THAT(Get("tournament/top?tournament=1"), HasSubstr(R"("name":"Captain Maybe","score":45})"));

  clock::Advance(50 * 3600);
  Save("score", "900");
  EXPECT_THAT(Gained(), HasSubstr(R"("score":20})"));
  EXPECT_THAT(Get("tournament/top?tournament=1"), HasSubstr(R"("name":"Captain Maybe","score":90})"));
  Start("100");
  EXPECT_THAT(Gained(), HasSubstr(R"("score":0})"));
  Save("score", "901");
  EXPECT_THAT(Gained(), HasSubstr(R"("score":1})"));

  Generate();
  Start("100");
  Save("score", "-2000000000");
  EXPECT_THAT(Gained(), HasSubstr(R"("score":0})"));
  Save("score", "2000000000");
  EXPECT_THAT(Gained(), HasSubstr(R"("score":2147483647})"));
}

TEST_F(Boards, RefuseWhatCantBeRight) {
  Generate();
  Save("score", "30");
  const std::pair<const char*, std::string> wrong[] = {
      {"score", "2147483648"},           {"score", "1.5"}, {"score", ""}, {"name", ""}, {"name", "Ada\n1"},
      {"name", "Twenty-two letters now"}};
  for (const auto& [field, value] : wrong) EXPECT_EQ(Save(field, value), 400) << field << " " << value;
  for (const char* hours : {"0", "-1", "1001"}) EXPECT_EQ(Start(hours), 400) << hours;
  const Player own = player;
  player.password += "0";
  EXPECT_EQ(Save("score", "40"), 403);
  player = {own.id + 1, own.password, ""};
  EXPECT_EQ(Start("100"), 403);
  player = own;
  EXPECT_THAT(Place(), HasSubstr(R"("score":30})"));
}

TEST_F(Boards, TakeAPlayerInAgainWhoseRecordIsDamaged) {
  Generate();
  Start("100");
  Save("score", "30");
  Save("score", "50");
  server.reset();
  Database(folder / "online.db").Run("UPDATE players SET password = 'x' || password");
  server.emplace(folder / "online.db");
  EXPECT_EQ(Save("score", "60"), 200);
  EXPECT_THAT(Place(), HasSubstr(R"("score":60})"));
  EXPECT_THAT(Gained(), HasSubstr(R"("score":30})")) << "his tournament goes on";
}

TEST_F(Boards, KeepNoPassword) {
  Generate();
  Save("score", "30");
  EXPECT_THAT(server->GetRequests(),
              testing::ElementsAre("GET /poldra/player/generate?name=Ada%20%26%20Co",
                                   "POST /poldra/player/save id=" + std::to_string(player.id) + "&score=30"));
  server.reset();
  for (const auto& file : std::filesystem::directory_iterator(folder.Get()))
    EXPECT_THAT(files::Read(file.path()).value(), Not(HasSubstr(player.password))) << file.path();

  server.emplace(folder / "other.db");  // as if the first file was lost
  EXPECT_EQ(Save("score", "40"), 200);
  EXPECT_THAT(Place(), HasSubstr(R"("score":40})"));
}

}  // namespace leaderboards_server_test
