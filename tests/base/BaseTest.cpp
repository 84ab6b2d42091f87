#include <gtest/gtest.h>

#include <glm/geometric.hpp>
#include <limits>

#include "engine/base/Clock.hpp"
#include "engine/base/Color.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"

namespace base_test {

using namespace engine;

enum class Kind { Wood, Stone };
NAMES(Kind, Wood, Stone)

struct Item {
  std::string Uid;
  int Amount = 7;
  FIELDS(Item, Uid, Amount)
};
class Chest : public Item {
 public:
  float Time = 0;
  std::optional<std::vector<int>> Absent, Empty;
  std::vector<Item> Items;
  Kind Made = Kind::Stone;
  std::int64_t Ticks = std::numeric_limits<std::int64_t>::max();
  glm::vec3 Place{1, 0.1f, -3};
  bool IsOpen() const { return _open; }

 private:
  bool _open = true;
  FIELDS_AFTER(Item, Chest, Time, Absent, Empty, Items, Made, Ticks, Place, _open)
};

TEST(Fields, SurviveTheWayThroughText) {
  Chest chest;
  chest.Uid = "Лодка";
  chest.Time = std::numeric_limits<float>::quiet_NaN();
  chest.Empty.emplace();
  chest.Items = {{"Log", 2}};
  const std::string text = ToText(chest);
  EXPECT_TRUE(text.starts_with(R"({"Uid":"Лодка","Amount":7,"Time":"NaN","Absent":null,"Empty":[],)"))
      << text;
  const auto read = FromText<Chest>(text);
  ASSERT_TRUE(read);
  EXPECT_TRUE(std::isnan(read->Time));
  EXPECT_FALSE(read->Absent);
  EXPECT_TRUE(read->Empty);
  EXPECT_EQ(read->Items[0].Amount, 2);
  EXPECT_EQ(read->Ticks, chest.Ticks);
  EXPECT_EQ(read->Place, chest.Place);
}

TEST(Fields, KeepTheirDefaultWhereTheTextIsWrong) {
  const auto read = FromText<Chest>(
      R"({"Amount":"many","Made":"Wood","Items":[{"Uid":5}],"Place":[4,5,6],"New":1,"Ticks":1e300,"_open":false})");
  ASSERT_TRUE(read);
  EXPECT_EQ(read->Amount, 7);
  EXPECT_EQ(read->Made, Kind::Wood);
  EXPECT_EQ(read->Items[0].Uid, "");
  EXPECT_EQ(read->Place, glm::vec3(4, 5, 6));
  EXPECT_EQ(read->Ticks, std::numeric_limits<std::int64_t>::max());
  EXPECT_FALSE(read->IsOpen());
  EXPECT_FALSE(FromText<Chest>(""));
  EXPECT_FALSE(FromText<Chest>("{\"Uid\":"));
}

TEST(Fields, RefuseWhatAProgramCannotStand) {
  const auto nested = [](size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
  const std::pair<std::string, bool> cases[] = {{nested(200), true},
                                                {nested(1'000'000), false},
                                                {"\"" + std::string(1000, '[') + "\\\"[\"", true},
                                                {R"({"Amount":1e999})", false},
                                                {std::string(100 << 20, ' ') + "1", false}};
  for (const auto& [text, isRead] : cases)
    EXPECT_EQ(JsonReader(text).IsValid(), isRead) << text.substr(0, 20) << " " << text.size();
}

TEST(Text, ChangesCaseAndFillsPlaceholders) {
  EXPECT_EQ(Upper("Дрова, ελιά, straße"), "ДРОВА, ΕΛΙΆ, STRASSE");
  EXPECT_EQ(Lower("ÄÖ Ш"), "äö ш");
  EXPECT_EQ(Title("the tall lamp"), "The Tall Lamp");
  EXPECT_EQ(FromCodePoints(CodePoints("a\xff日本")), "a\uFFFD日本");
  EXPECT_EQ(Format("{1}: {0:D2}:{2:00} {{x}}", -5, "left", 7.5), "left: -05:08 {x}");
  EXPECT_THROW(Format("{0} of {1}", 3), FormatError);
  EXPECT_THROW(Format("{0", 3), FormatError);
}

TEST(Numbers, ReadWholeTextsAndRoundToEven) {
  EXPECT_EQ(Round(2.5), 2);
  EXPECT_EQ(Round(3.5), 4);
  EXPECT_EQ(ToNumber<int>("-12"), -12);
  EXPECT_FALSE(ToNumber<int>("12a"));
  EXPECT_FALSE(ToNumber<int>(""));
  EXPECT_FALSE(ToNumber<int>("99999999999"));
  EXPECT_EQ(NumberText(2.5f), "2.5");
  EXPECT_EQ(WrapAngle(-1e-9f), 0);
  EXPECT_EQ(WrapAngle(-90), 270);
}

TEST(Random, RepeatsWithItsSeedAndKeepsItsBounds) {
  Random one(5), other(5);
  bool low = false, high = false;
  for (int draw = 0; draw < 2000; ++draw) {
    const int number = one.Int(-2, 3);
    EXPECT_EQ(number, other.Int(-2, 3));
    EXPECT_TRUE(number >= -2 && number < 3);
    low |= number == -2;
    high |= number == 2;
    EXPECT_LE(glm::dot(one.PointInCircle(), other.PointInCircle()), 1.0001f);
  }
  EXPECT_TRUE(low && high);
  EXPECT_EQ(one.Int(4, 4), 4);
  EXPECT_EQ(one.Guid().size(), 36u);
}

TEST(Color, ReadsTextsAndRunsAlongLines) {
  EXPECT_EQ(Color::FromText("#FF8000")->Text(), "#FF8000FF");
  EXPECT_FALSE(Color::FromText("#ff80"));
  EXPECT_FALSE(Color::FromText("#ff80zz"));
  const Curve curve{{{1, 10}, {3, 20}}};
  EXPECT_EQ(curve.At(0), 10);
  EXPECT_EQ(curve.At(2), 15);
  EXPECT_EQ(curve.At(9), 20);
  EXPECT_EQ(Curve().At(1), 0);
}

Lasting<int> wave{3};

TEST(Lasting, GoesBackToItsStart) {
  wave = 8;
  EXPECT_EQ(*wave, 8);
  LastingValue::ResetAll();
  EXPECT_EQ(*wave, 3);
}

TEST(Clock, ScalesTheGameAndLeavesRealTimeAlone) {
  clock::Reset();
  clock::Detach(1000 * clock::kTicksPerSecond, 60);
  clock::SetScale(0.5f);
  clock::Advance(0.1);
  clock::Advance(5);
  EXPECT_NEAR(clock::Real(), 5.1, 1e-9);
  EXPECT_NEAR(clock::Game(), 0.05 + 0.125, 1e-9);
  EXPECT_EQ(clock::Utc(), 10'051'000'000);
  EXPECT_EQ(clock::DateText(clock::Local()), "1-01-01_01-16-45");
  EXPECT_EQ(clock::Local() - clock::Utc(), 3600 * clock::kTicksPerSecond);
  EXPECT_EQ(clock::DayOfYear(clock::kUnixEpoch), 1);
  EXPECT_EQ(clock::DayOfYear(clock::kUnixEpoch + 1'735'689'599 * clock::kTicksPerSecond), 366);  // of 2024
  clock::Reset();
}

TEST(Clock, KnowsTheSummerTimeOfOtherMonths) {
  const char* const before = std::getenv("TZ");
  const std::string zone = before ? before : "";
  const auto set = [](const std::string& name) {
    name.empty() ? unsetenv("TZ") : setenv("TZ", name.c_str(), 1);
    tzset();
  };
  set("CET-1CEST,M3.5.0,M10.5.0/3");
  const clock::Ticks january = clock::kUnixEpoch + 1'704'100'000 * clock::kTicksPerSecond;
  const clock::Ticks july = january + 182 * clock::kTicksPerDay;
  EXPECT_EQ(clock::LocalAt(january) - january, 3600 * clock::kTicksPerSecond);
  EXPECT_EQ(clock::LocalAt(july) - july, 2 * 3600 * clock::kTicksPerSecond);
  set(zone);
}

TEST(Log, SurvivesAListenerThatFails) {
  int heard = 0;
  const int failing = ListenToLog([](auto&&...) { throw std::runtime_error("full"); });
  const int good = ListenToLog([&](auto&&...) { ++heard; });
  LogInfo("one");
  LogInfo("two");
  EXPECT_EQ(heard, 2);
  StopListeningToLog(failing);
  StopListeningToLog(good);
}

TEST(Log, KeepsPasswordsOfAddressesToItself) {
  std::vector<std::string> heard;
  const int listening = ListenToLog([&](const auto& message, auto&&...) { heard.push_back(message); });
  LogInfo("[http://poldra:123@127.0.0.1:80/a, http://me:1@host] a@b");
  LogInfo("http://host/me@home https://");
  StopListeningToLog(listening);
  EXPECT_EQ(heard, (std::vector<std::string>{"[http://127.0.0.1:80/a, http://host] a@b",
                                             "http://host/me@home https://"}));
}

}  // namespace base_test
