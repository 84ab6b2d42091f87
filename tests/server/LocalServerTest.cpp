#include <gmock/gmock.h>

#include "engine/base/Clock.hpp"
#include "engine/base/Fields.hpp"
#include "engine/storage/Database.hpp"
#include "server/LocalServer.hpp"
#include "tests/SmallDisk.hpp"
#include "tests/TempFolder.hpp"
#include "tests/server/Asking.hpp"

namespace {

using namespace engine;
using testing::HasSubstr;

HttpRequest::Pairs Save(const std::string& device, const std::string& login, const std::string& data) {
  return {{"amid", device}, {"fbid", login},      {"plid", ""},     {"time", "1700000000000"},
          {"data", data},   {"flags", "0"},       {"version", "1"}, {"level", "3"},
          {"coins", "40"},  {"platform", "Linux"}};
}

TEST(LocalServer, TellsWhichDeviceOwnsAPlayer) {
  const TempFolder folder;
  const std::string data = R"({"List":[{"Key":"a","Value":")" + std::string(100'000, 'x') + R"("}]})";
  {
    const server::LocalServer server(folder / "online.db");
    for (const auto& [device, login] :
         {std::pair("old", "fb_1"), {"new", "fb_1"}, {"old", "fb_1"}, {"other", ""}})
      EXPECT_EQ(Ask({.Url = server.GetAddresses().SaveUrl,
                     .Method = HttpMethod::Post,
                     .Form = Save(device, login, data)})
                    .Status,
                200);
  }
  const server::LocalServer server(folder / "online.db");
  const server::Addresses& at = server.GetAddresses();
  EXPECT_EQ(Ask({.Url = at.GetStatusUrl + "?amid=new&fbid=fb_1"}).Body, R"({"amid":"old","state":1})");
  EXPECT_EQ(Ask({.Url = at.GetStatusUrl + "?amid=old&fbid=fb_1"}).Body, R"({"amid":"old","state":0})");
  EXPECT_EQ(Ask({.Url = at.GetStatusUrl + "?amid=unknown"}).Body, R"({"amid":"unknown","state":0})");
  const std::string rest = R"(","time":"1700000000000","level":3,"coins":40,"version":"1"})";
  EXPECT_EQ(Ask({.Url = at.GetDataUrl + "?fbid=fb_1&amid=unknown"}).Body,
            R"([{"plid":"","fbid":"fb_1","amid":"new)" + rest + R"(,{"plid":"","fbid":"fb_1","amid":"old)" +
                rest + "]");
  EXPECT_EQ(Ask({.Url = at.GetDataUrl + "?amid=unknown"}).Body, "[]");

  const std::string save = Ask({.Url = at.GetSaveUrl + "?amid=old"}).Body;
  EXPECT_THAT(save, HasSubstr(R"("flags":0,"version":"1"})"));
  EXPECT_GT(save.size(), data.size());
  EXPECT_TRUE(Ask({.Url = at.GetSaveUrl + "?amid="}).IsHttpError());
}

TEST(LocalServer, RefusesFieldsThatCantBeRight) {
  const server::LocalServer server;
  const std::string url = server.GetAddresses().SaveUrl;
  const std::pair<const char*, std::string> wrong[] = {
      {"amid", ""},    {"amid", "Error"},   {"amid", std::string(201, 'a')},
      {"time", "now"}, {"data", "{\"List"}, {"data", "[]"},
      {"flags", "3"},  {"version", ""},     {"level", "2147483648"}};
  for (const auto& [name, value] : wrong) {
    HttpRequest::Pairs form = Save("device", "", R"({"List":[]})");
    for (auto& field : form)
      if (field.first == name) field.second = value;
    const HttpResponse response = Ask({.Url = url, .Method = HttpMethod::Post, .Form = form});
    EXPECT_EQ(response.Status, 400) << name << " " << value;
    EXPECT_THAT(response.Body, HasSubstr(name));
  }
  EXPECT_EQ(Ask({.Url = server.GetAddresses().GetDataUrl + "?amid=device"}).Body, "[]");
  EXPECT_EQ(Ask({.Url = server.GetAddresses().GetDataUrl + "/../../etc"}).Status, 404);
}

TEST(LocalServer, AnswersAlsoWithoutRoomOnTheDisk) {
  const TempFolder folder;
  const server::LocalServer server(folder / "online.db");
  const server::Addresses& at = server.GetAddresses();
  const SmallDisk disk(4096);
  EXPECT_EQ(Ask({.Url = at.GetStatusUrl + "?amid=device"}).Status, 200);
  const auto form = Save("device", "", R"({"List":[]})");
  EXPECT_EQ(Ask({.Url = at.SaveUrl, .Method = HttpMethod::Post, .Form = form}).Status, 500);
}

TEST(LocalServer, ForgetsWhatHasChangedByItself) {
  const TempFolder folder;
  const Path file = folder / "online.db";
  const auto now = [] { return (clock::Utc() - clock::kUnixEpoch) / clock::kTicksPerSecond; };
  {
    const server::LocalServer server(file);
    const auto form = Save("device", "", R"({"List":[]})");
    Ask({.Url = server.GetAddresses().SaveUrl, .Method = HttpMethod::Post, .Form = form});
  }
  const auto saves = [&](const server::LocalServer& server) {
    return Ask({.Url = server.GetAddresses().GetDataUrl + "?amid=device"}).Body;
  };
  Database(file).Run("ALTER TABLE saves DROP COLUMN sum; UPDATE saves SET version = '2'");  // an older file
  EXPECT_THAT(saves(server::LocalServer(file)), HasSubstr(R"("version":"2")"));
  Database(file).Run("UPDATE saves SET version = '9'; UPDATE clock SET told = 9 * told");
  const server::LocalServer server(file);
  EXPECT_EQ(saves(server), "[]");
  EXPECT_NEAR(std::stod(Ask({.Url = server.GetAddresses().TimeUrl}).Body), double(now()), 60);
}

TEST(LocalServer, AnswersAlsoWhenItsFileCantBeUsed) {
  const TempFolder folder;
  files::MakeFolder(folder / "online.db");
  const server::LocalServer server(folder / "online.db");
  const auto form = Save("device", "", R"({"List":[]})");
  EXPECT_EQ(Ask({.Url = server.GetAddresses().SaveUrl, .Method = HttpMethod::Post, .Form = form}).Status,
            200);
}

TEST(LocalServer, KeepsLettersWhereThePlayerCanReadThem) {
  const TempFolder folder;
  const server::LocalServer server(folder / "online.db");
  for (const char* const words : {"It rains too much.", "Больше чаек!"})
    EXPECT_EQ(Ask({.Url = server.GetAddresses().FeedbackUrl,
                   .Method = HttpMethod::Post,
                   .Form = {{"graphics", "0"},
                            {"gameplay", "1"},
                            {"errors", "0"},
                            {"interface", "0"},
                            {"other", words}}})
                  .Status,
              200);
  const auto letters = files::Read(folder / server::LocalServer::kLetters);
  EXPECT_THAT(letters.value_or(""), testing::ContainsRegex("gameplay\nIt rains too much.\n\n(.|\n)*чаек"));
}

/// Another user of this machine, or a web page in its browser, may find the port.
TEST(LocalServer, ShowsOthersNothingOfThePlayerAndKeepsNothingOfThem) {
  const TempFolder folder;
  const server::LocalServer server(folder / "online.db");
  const server::Addresses& at = server.GetAddresses();
  const auto form = Save("device", "", R"({"List":[]})");
  for (const char* const user : {"", "poldra:@", "poldra:1234567890123456789012345678901234567890@"}) {
    const auto ask = [&](std::string url, const HttpRequest::Pairs& posted = {}) {
      url.replace(7, url.find('@') - 6, user);
      return Ask({.Url = url, .Method = posted.empty() ? HttpMethod::Get : HttpMethod::Post, .Form = posted})
          .Status;
    };
    EXPECT_EQ(ask(at.GetDataUrl), 403) << user;
    EXPECT_EQ(ask(at.TimeUrl), 403) << user;
    EXPECT_EQ(ask(at.SaveUrl, form), 403) << user;
    EXPECT_EQ(ask(at.FeedbackUrl, {{"other", "not yours"}}), 403) << user;
  }
  EXPECT_FALSE(files::Exists(folder / server::LocalServer::kLetters));
  EXPECT_THAT(server.GetRequests(), testing::IsEmpty());
  EXPECT_EQ(Ask({.Url = at.GetDataUrl + "?amid=device"}).Body, "[]");
}

TEST(LocalServer, KeepsTheSavesOfTheLastDevices) {
  const server::LocalServer server;
  const server::Addresses& at = server.GetAddresses();
  for (int device = 0; device < 25; ++device)
    Ask({.Url = at.SaveUrl,
         .Method = HttpMethod::Post,
         .Form = Save("device " + std::to_string(device), "fb_1", R"({"List":[]})")});
  const std::string list = Ask({.Url = at.GetDataUrl + "?fbid=fb_1"}).Body;
  EXPECT_THAT(list, testing::Not(HasSubstr("device 4\"")));
  EXPECT_THAT(list, HasSubstr("device 5\""));
  EXPECT_THAT(list, HasSubstr("device 24\""));
}

TEST(LocalServer, TellsTheTimeThatHasPassedWhateverTheClockSays) {
  constexpr clock::Ticks kSecond = clock::kTicksPerSecond, kDay = clock::kTicksPerDay;
  constexpr clock::Ticks kStart = clock::kUnixEpoch + 1'700'000'000 * kSecond;
  const TempFolder folder;
  clock::Detach(kStart);
  const auto passed = [](const server::LocalServer& server) {
    return std::stoll(Ask({.Url = server.GetAddresses().TimeUrl}).Body) - 1'700'000'000;
  };
  {
    const server::LocalServer server(folder / "online.db");
    EXPECT_EQ(passed(server), 0);
    for (const clock::Ticks turned : {kDay, -30 * kDay}) {
      clock::Advance(100);
      clock::Set(clock::Utc() + turned);
    }
    EXPECT_EQ(passed(server), 200);
    clock::Set(clock::Utc() + kDay);  // without a request afterwards
  }
  const struct {
    clock::Ticks turned;
    long long passed;
  } nights[] = {{3600 * kSecond, 3800}, {-30 * kDay, 3800}, {60 * kSecond, 3860}};
  for (const auto& night : nights) {
    clock::Set(clock::Utc() + night.turned);
    EXPECT_EQ(passed(server::LocalServer(folder / "online.db")), night.passed);
  }
  clock::Reset();
}

TEST(LocalServer, AnswersAuthoredFiles) {
  const server::LocalServer server;
  const server::Addresses& at = server.GetAddresses();
  for (const std::string& url : {at.GeoUrl, "http://" + at.FileServer + "/Poldra/Social.json"})
    EXPECT_TRUE(JsonReader(Ask({.Url = url}).Body).IsValid()) << url;
}

}  // namespace
