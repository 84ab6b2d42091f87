#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "game/leaderboards/GetServerTime.hpp"
#include "server/LocalServer.hpp"

namespace server_time_test {

using namespace engine;
using game::leaderboards::TopTableIOResult;

constexpr clock::Ticks kSecond = clock::kTicksPerSecond, kStart = clock::kUnixEpoch + 1'700'000'000 * kSecond;

struct Services : Container {
  explicit Services(const server::LocalServer& server) {
    Bind<Http>();
    Bind<game::core::EpochLinuxTimeParser, game::core::ITimestampParser>();
    BindValue<std::string>(server.GetAddresses().Leaderboards).Id("LeaderboardsUrl");
    Bind<game::leaderboards::GetServerTime>();
  }
};

struct ServerTime : testing::Test {
  ~ServerTime() override { clock::Reset(); }

  /// Asks for the time. `heard` gets the seconds since the start, or what went wrong.
  void Ask() {
    time.GetTime([this](clock::Ticks now, TopTableIOResult result) {
      heard.push_back(result == TopTableIOResult::Ok       ? std::to_string((now - kStart) / kSecond)
                      : result == TopTableIOResult::NoInet ? "no network"
                      : now == 0                           ? "error"
                                                           : "an error with a time");
    });
  }
  std::vector<std::string> Hear() {
    while (http.IsBusy([this](int port) { return server.IsDelaying(port); })) http.Poll(0.01);
    return std::exchange(heard, {});
  }

  struct Start {
    Start() { clock::Detach(kStart); }
  } start;
  server::LocalServer server;
  Services run{server};
  Http& http = run.Get<Http>();
  game::leaderboards::GetServerTime& time = run.Get<game::leaderboards::GetServerTime>();
  std::vector<std::string> heard;
};

TEST_F(ServerTime, AnswersEachCallerOnceAndAsksOnceAMinute) {
  Ask();
  Ask();
  EXPECT_THAT(Hear(), testing::ElementsAre("0", "0"));

  const size_t asked = server.GetRequests().size();
  clock::Advance(60);
  clock::Set(kStart - 1000 * kSecond);  // the device's own clock doesn't count
  Ask();
  EXPECT_THAT(std::exchange(heard, {}), testing::ElementsAre("60"));
  EXPECT_EQ(server.GetRequests().size(), asked);

  clock::Advance(1);
  Ask();
  EXPECT_THAT(Hear(), testing::ElementsAre("61"));
  EXPECT_EQ(server.GetRequests().size(), asked + 1);
}

TEST_F(ServerTime, KnowsNoTimeWithoutAnAnswer) {
  for (const char* answer : {"<html>", "12:30", "1e9", "999999999999999"}) {
    server.SetFault({.BrokenAnswer = answer});
    Ask();
    EXPECT_THAT(Hear(), testing::ElementsAre("error")) << answer;
  }
  server.SetFault({.Status = 500});
  Ask();
  EXPECT_THAT(Hear(), testing::ElementsAre("error"));

  server.SetFault({.Delay = 40});
  Ask();
  EXPECT_THAT(Hear(), testing::IsEmpty());
  clock::Advance(30);
  http.Poll();
  EXPECT_THAT(Hear(), testing::ElementsAre("error"));

  http.SetReachability(Reachability::None);
  Ask();
  EXPECT_THAT(std::exchange(heard, {}), testing::ElementsAre("no network"));
}

}  // namespace server_time_test
