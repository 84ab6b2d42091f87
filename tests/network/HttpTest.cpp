#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/network/Http.hpp"
#include "server/LocalServer.hpp"
#include "tests/TempFolder.hpp"

namespace {

using namespace engine;
using testing::Contains;
using testing::HasSubstr;

class HttpTest : public testing::Test {
 protected:
  const HttpResponse& Wait(HttpCall& call) {
    while (!call.IsDone()) http.Poll(1);
    return call.Response();
  }
  HttpResponse Get(const std::string& url) {
    HttpCall call = http.Send({.Url = url});
    return Wait(call);
  }
  /// Waits until the server holds back the answers to all open requests.
  void WaitUntilHeld() {
    while (http.IsBusy([this](int port) { return server.IsDelaying(port); })) http.Poll(0.001);
  }

  Http http;
  server::LocalServer server;
  const server::Addresses at = server.GetAddresses();
  const std::string social = "http://fs." + at.FileServer + "/Poldra/Social.json";
};

TEST_F(HttpTest, PostsAFormInItsOrder) {
  HttpCall call = http.Send({.Url = at.SaveUrl,
                             .Method = HttpMethod::Post,
                             .Form = {{"platform", "a b&c=d+é"}, {"amid", ""}, {"level", "-1"}}});
  const HttpResponse& response = Wait(call);
  EXPECT_THAT(server.GetRequests(),
              Contains("POST /cloud/save platform=a%20b%26c%3Dd%2B%C3%A9&amid=&level=-1"));
  EXPECT_EQ(response.Status, 400);
  EXPECT_TRUE(response.IsHttpError());
  EXPECT_EQ(response.Error, "400 Bad Request");
  EXPECT_THAT(response.Body, HasSubstr("amid"));
}

TEST_F(HttpTest, AppendsToAFileWhatItLacks) {
  const TempFolder folder;
  const Path file = folder / "geo.json";
  const std::string whole = Get(at.GeoUrl).Body;
  ASSERT_GT(whole.size(), 100u);

  HttpCall head = http.Send({.Url = at.GeoUrl, .Method = HttpMethod::Head});
  EXPECT_EQ(Wait(head).Header("content-length"), std::to_string(whole.size()));
  EXPECT_EQ(head.Received(), 0);

  struct Case {
    std::string before;
    server::Fault fault;
    std::int64_t start;
    bool succeeds;
    std::string after;
  };
  const std::string half = whole.substr(0, whole.size() / 2);
  const Case cases[] = {
      {"", {}, 0, true, whole},
      {half, {}, std::ssize(half), true, whole},
      {half, {.WholeAnswer = true}, 0, true, whole},
      {half, {.Status = 500, .BrokenAnswer = "no part of the file"}, std::ssize(half), false, half},
      {"", {.CutAnswer = true}, 0, false, half},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(&one - cases);
    files::Write(file, one.before);
    server.SetFault(one.fault);
    HttpCall call = http.Send({.Url = at.GeoUrl, .File = file});
    EXPECT_EQ(Wait(call).IsError(), !one.succeeds);
    EXPECT_EQ(call.FileStart(), one.start);
    EXPECT_EQ(files::Read(file), one.after);
  }
}

TEST_F(HttpTest, TellsNetworkErrorsFromBadAnswers) {
  server.SetFault({.BrokenAnswer = "<html>"});
  EXPECT_EQ(Get(at.GeoUrl).Body, "<html>");
  EXPECT_FALSE(Get(at.GeoUrl).IsError());

  server.SetFault({.CutAnswer = true}, "/geodb/api/geo");
  EXPECT_TRUE(Get(at.GeoUrl).IsNetworkError());
  EXPECT_FALSE(Get(social).IsError());
  EXPECT_TRUE(Get("http://127.0.0.1:1/").IsNetworkError());
  EXPECT_TRUE(Get("file:///etc/hostname").IsNetworkError());

  http.SetReachability(Reachability::None);
  EXPECT_EQ(http.GetReachability(), Reachability::None);
  const size_t before = server.GetRequests().size();
  const HttpResponse response = Get(social);
  EXPECT_TRUE(response.IsNetworkError());
  EXPECT_NE(response.Error, "");
  EXPECT_EQ(server.GetRequests().size(), before);
}

TEST_F(HttpTest, CountsDelaysAndTimeOutsInTheGamesTime) {
  server.SetFault({.Delay = 10});
  HttpCall patient = http.Send({.Url = at.TimeUrl, .TimeOut = 30});
  HttpCall hasty = http.Send({.Url = at.TimeUrl, .TimeOut = 9.5});
  HttpCall nervous = http.Send({.Url = at.TimeUrl, .IdleTimeOut = 9});
  HttpCall aborted = http.Send({.Url = at.TimeUrl});
  WaitUntilHeld();
  clock::Advance(8);
  http.Poll();
  EXPECT_FALSE(hasty.IsDone() || nervous.IsDone());
  aborted.Abort();

  clock::Advance(1.5);
  http.Poll();
  EXPECT_TRUE(hasty.IsDone() && nervous.IsDone());
  EXPECT_TRUE(hasty.Response().IsNetworkError() && nervous.Response().IsNetworkError());
  EXPECT_FALSE(patient.IsDone());

  clock::Advance(0.5);
  EXPECT_TRUE(http.IsBusy([this](int port) { return server.IsDelaying(port); }));
  EXPECT_EQ(Wait(patient).Error, "");
  EXPECT_FALSE(http.IsBusy());
  EXPECT_FALSE(aborted.IsDone());
}

TEST_F(HttpTest, TellsOwnersThatStillLive) {
  struct Owner : Alive {};
  Owner lives;
  auto gone = std::make_unique<Owner>();
  std::vector<std::string> told;
  http.Send({.Url = at.TimeUrl}, gone.get(), [&](const HttpResponse&) { told.push_back("gone"); });
  http.Send({.Url = at.TimeUrl}, lives, [&](const HttpResponse&) {
    told.push_back("first");
    http.Send({.Url = at.TimeUrl}, lives, [&](const HttpResponse&) { told.push_back("second"); });
    throw std::runtime_error("one caller's fault");
  });
  EXPECT_TRUE(told.empty());
  gone.reset();
  while (http.IsBusy()) http.Poll(1);
  EXPECT_THAT(told, testing::ElementsAre("first", "second"));
  EXPECT_EQ(server.GetRequests().size(), 3u);
}

}  // namespace
