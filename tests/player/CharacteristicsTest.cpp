#include <gmock/gmock.h>

#include <climits>

#include "game/core/Lessons.hpp"
#include "game/core/SettingsPrefs.hpp"
#include "game/player/CharacteristicsManager.hpp"
#include "tests/save/LifeFixture.hpp"

namespace characteristics_test {

using namespace game;
using namespace game::player;
using testing::ElementsAre;
using testing::IsEmpty;
using enum EffectType;

TEST(Characteristic, MovesAsTheChangeSays) {
  const struct {
    std::string what;
    int value;
    ChangesData change;
    int after;
    bool isTold = true;
  } cases[] = {{"to 0", 25, {to, 10, 0}, 15},
               {"not past 0", 5, {to, 10, {}}, 0},
               {"never up to a goal", 25, {to, 10, 50}, 25},
               {"past a goal that isn't 0", 25, {to, 30, 10}, 0},
               {"up to a goal", 40, {up, 30, 50}, 50},
               {"above the goal", 60, {up, 30, 50}, 60, false},
               {"down from anywhere", 5, {down, 7, INT_MIN}, 0},
               {"below the goal", 5, {down, 7, 5}, 5, false},
               {"more", 98, {increment, 5, {}}, 100},
               {"nearer", 10, {increment, 5, 20}, 15},
               {"no nearer", 10, {increment, 5, 12}, 10},
               {"a larger range", 100, {maxLimit, 0, 20}, 100},
               {"a range of nothing", 100, {maxLimit, 0, -150}, 0}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    const auto scale =
        ICharacteristic::Create({.Uid = "Some", .Value = each.value, .CommonRange = {0, 100}}, nullptr);
    int told = 0;
    scale->Listen([&](int value, int, int) {
      ++told;
      EXPECT_EQ(value, each.after);
    });
    scale->Change(each.change);
    EXPECT_EQ(scale->Value(), each.after);
    EXPECT_EQ(told, each.isTold);
  }
}

TEST(Characteristic, TellsWhichIntervalItEntersAndLeaves) {
  std::vector<std::string> told;
  const auto states = [&] { return std::exchange(told, {}); };
  const auto note = [&](const std::string& state) { told.push_back(state); };
  const auto health =
      ICharacteristic::Create({.Uid = "Health",
                               .Value = 80,
                               .CommonRange = {0, 149},
                               .Intervals = {{"low", 0, 30}, {"almost", 0, 0}, {"norm", 31, 1000}}},
                              note);
  health->Begin();
  EXPECT_THAT(states(), ElementsAre("Health.norm.on"));
  health->Change({increment, -6, {}});
  EXPECT_THAT(states(), ElementsAre("Health.almost.on", "Health.norm.off"));  // half of the maximum
  health->Change({increment, -60, {}});
  EXPECT_THAT(states(), ElementsAre("Health.low.on", "Health.almost.off"));
  health->Change({increment, -5, {}});
  EXPECT_THAT(states(), IsEmpty());

  const auto hour = ICharacteristic::Create(
      {.Uid = "Time", .Value = 19, .IsLoop = true, .CommonRange = {0, 24}, .Intervals = {{"night", 21, 5}}},
      note);
  hour->Change({increment, 3, {}});
  hour->Change({increment, 5, {}});
  EXPECT_EQ(hour->Value(), 3);
  hour->Change({increment, -4, {}});
  EXPECT_EQ(hour->Value(), 23);
  EXPECT_THAT(states(), ElementsAre("Time.night.on"));
  hour->Change({increment, 7, {}});
  EXPECT_THAT(states(), ElementsAre("Time.night.off"));
}

TEST(Characteristic, OfWarmthIsFeltThroughClothes) {
  std::vector<std::string> told;
  const auto warmth = ICharacteristic::Create({.Uid = "Temperature",
                                               .Value = 12,
                                               .CommonRange = {-15, 13},
                                               .Intervals = {{"cold", -15, -10}, {"hot", 10, 13}}},
                                              [&](const std::string& state) { told.push_back(state); });
  warmth->Begin();
  const auto felt = [&](const ChangesData& change) {
    warmth->Change(change);
    return warmth->Value();
  };
  EXPECT_EQ(felt({maxLimit, 0, -4}), 9) << "a hat helps at once";
  EXPECT_EQ(felt({increment, 5, {}}), 9);
  EXPECT_EQ(felt({increment, -2, -15}), 9) << "the night begins as warm as the day was";
  EXPECT_EQ(felt({maxLimit, 0, 4}), 11);
  EXPECT_EQ(felt({increment, -25, {}}), -14);
  EXPECT_EQ(felt({minLimit, 0, 6}), -9) << "so does a coat";
  EXPECT_EQ(felt({increment, -1, -15}), -9);
  EXPECT_EQ(felt({minLimit, 0, -6}), -9) << "and what it warmed is warm";
  EXPECT_THAT(told, ElementsAre("Temperature.hot.on", "Temperature.hot.off", "Temperature.hot.on",
                                "Temperature.cold.on", "Temperature.hot.off", "Temperature.cold.off"));
}

struct Vitals : LifeFixture {
  Vitals() {
    Start();
    Game().Load();
    Characteristics().Load();
  }
  ICharacteristicManager& Characteristics() { return Get<ICharacteristicManager>(); }
  int Value(const char* uid) { return Characteristics().GetCharacteristic(uid)->Value(); }
  PlayerStatus& Statuses() { return Get<PlayerStatus>(); }
  void OnDamage(std::string kind, int amount) { damage += kind + std::to_string(amount) + " "; }

  std::string damage;
};

TEST_F(Vitals, ShowInTheStatuses) {
  Get<core::EffectDamage>().Listen(this, &Vitals::OnDamage);
  Characteristics().Change("Health", {down, 7, INT_MIN, "Shark"});
  Characteristics().Change("Health", {increment, 3, {}, "auto_regeneration"});
  EXPECT_EQ(Statuses().Health.Value, 96);
  EXPECT_EQ(damage, "Shark-7 ");
  Characteristics().Change("Hunger", {maxLimit, 0, 20});
  EXPECT_EQ(Statuses().Hunger.Maximum, 120);
  EXPECT_EQ(Characteristics().GetInfo("Temperature"), "Temperature(0)[-15.13]:4");
  EXPECT_EQ(Characteristics().GetCharacteristic("Luck"), nullptr);
}

TEST_F(Vitals, RestWhileThePlayerCannotHelpIt) {
  const auto change = [&](const char* uid, const char* source) {
    const int before = Value(uid);
    Characteristics().Change(uid, {increment, -1, {}, source});
    return Value(uid) - before;
  };
  EXPECT_EQ(change("Hunger", "Hunger"), 0);
  EXPECT_EQ(change("Temperature", "Time"), 0);
  EXPECT_EQ(change("Temperature", "Swimming"), -1);
  core::Lessons::TutorialDone = true;
  EXPECT_EQ(change("Hunger", "Hunger"), -1);
  EXPECT_EQ(change("Temperature", "Time"), -1);

  EXPECT_EQ(change("Health", "Shark"), -1);
  Get<core::ScreenStateChange>().Fire(core::ScreenState::Map);
  EXPECT_EQ(change("Health", "Shark"), 0);
  EXPECT_EQ(change("Hunger", "Hunger"), -1);
  Get<core::ScreenStateChange>().Fire(core::ScreenState::None);
  Get<core::PauseSettings>().Fire(true);
  EXPECT_EQ(change("Health", "Shark"), 0);
}

TEST_F(Vitals, AreKeptAndBeginAnewAfterADeath) {
  Player().Level = 3;
  const auto change = [&](const char* uid, int by) { Characteristics().Change(uid, {increment, by, {}}); };
  change("Temperature", 3);
  Characteristics().Change("Temperature", {maxLimit, 0, -8});  // by a hat, which is put on again later
  EXPECT_EQ(Value("Temperature"), 5);
  change("Energy", -30);
  change("Hunger", -20);
  Characteristics().Change("Thirst", {maxLimit, 0, 20});
  change("Thirst", 15);
  Game().Save(false, "test");

  const auto restart = [&] {
    Start();
    Game().Load();
    Characteristics().Load();
  };
  restart();
  EXPECT_EQ(Value("Temperature"), 7);
  EXPECT_EQ(Value("Hunger"), 80);
  Characteristics().Change("Thirst", {maxLimit, 0, 20});  // the limit rises after the stored value was read
  EXPECT_EQ(Value("Thirst"), 115);
  const int maximum = Get<progression::ExpData>().HpOnLevel(3);
  EXPECT_GT(maximum, 100);
  EXPECT_EQ(Statuses().Health.Maximum, maximum);

  Player().IsDie = true;
  Player().RespawnType = save::RespawnType::Free;
  Game().Save(false, "test");
  restart();
  EXPECT_EQ(Value("Temperature"), 4);
  EXPECT_EQ(Value("Energy"), 70);
  EXPECT_EQ(Value("Hunger"), 50);
  EXPECT_EQ(Value("Health"), maximum / 2);
  EXPECT_FALSE(Player().ToCharacteristic);
}

TEST_F(Vitals, ComeBackIntoTheirRange) {
  const auto key = core::SettingsPrefs::GetKey("CharacteristicSaveLoad");
  Get<core::IDataService>().SetString(
      key,
      R"({"Datas": [{"Uid": "Thirst", "Value": 5000}, {"Uid": "Hunger", "Value": -3}, {"Uid": "Luck"}]})");
  Get<core::IDataService>().Save(false);
  Start();
  Game().Load();
  Characteristics().Load();
  EXPECT_EQ(Value("Thirst"), 100);
  EXPECT_EQ(Value("Hunger"), 0);
}

}  // namespace characteristics_test
