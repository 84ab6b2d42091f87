#include <gmock/gmock.h>

#include "game/core/Lessons.hpp"
#include "game/items/Items.hpp"
#include "game/player/EffectsManager.hpp"
#include "game/player/ItemsForConsume.hpp"
#include "game/player/PlayerStatusManager.hpp"
#include "game/player/WeaponModels.hpp"
#include "tests/save/LifeFixture.hpp"

namespace effects_test {

using namespace game;
using namespace game::player;
using testing::ElementsAre;

const EffectsData& Data() { return engine::Asset<EffectsData>("EffectsData"); }

TEST(EffectsData, TellWhatThingsDo) {
  EXPECT_EQ(Data().GetOnStart("Hunger.norm.on"), Data().GetData("Hunger.norm"));
  EXPECT_EQ(Data().GetOnStart("Hunger.norm"), nullptr);
  EXPECT_EQ(Data().GetArmor("LeatherJacket"), 11);
  EXPECT_EQ(Data().GetArmor("Coconut"), 0);
  EXPECT_EQ(Data().GetArmor("Moon"), 0);
  const auto view = Data().GetWindowView("ClothCap");  // points of protection, then the limits
  ASSERT_EQ(view.size(), 3u);
  EXPECT_EQ(view[0].Value, "2");
  EXPECT_EQ(view[2].Value, "4");
  const auto raw = Data().GetWindowView("Fish");
  ASSERT_EQ(raw.size(), 2u);
  EXPECT_EQ(raw[0].Value + raw[1].Value, "6-4");

  auto& data = engine::Asset<EffectsData>("EffectsData");
  for (int again = 0; again < 2; ++again) data.ChangeEffectOnCoef("LeatherJacket", 1.5f);
  EXPECT_EQ(Data().GetArmor("LeatherJacket"), 16);  // 16.5 goes to the even number
  engine::ForgetAssets();
}

TEST(Tables, LeaveOutWhatNothingIsThereFor) {
  auto effects = *engine::FromText<EffectsData>(
      R"({"_effects": [{"Uid": "Moonlight", "Actions": [{"Characteristic": "Luck"}, {"Characteristic": "Thirst"}]}]})");
  effects.AfterLoad();
  EXPECT_EQ(effects.GetWindowView("Moonlight").size(), 1u);
  auto weapons = *engine::FromText<WeaponModels>(R"({"List": [{"Uid": "Moonlight"}, {"Uid": "Club"}]})");
  weapons.AfterLoad();
  EXPECT_FALSE(weapons.Get("Moonlight"));
  EXPECT_TRUE(weapons.Get("Club"));
}

struct Effects : LifeFixture {
  Effects() {
    core::Lessons::TutorialDone = true;
    Begin();
  }
  void Begin() {
    Start();
    Game().Load();
    Get<EffectsManager>();
    Get<ICharacteristicManager>().Load();
  }
  void Wait(double seconds) {
    for (int step = 0; step < seconds * 5; ++step) {
      engine::clock::Advance(0.2);
      engine::AdvanceTweens();
    }
  }
  void Tell(const std::string& text) { Get<core::CharacteristicChanged>().Fire(text); }
  void Change(const char* uid, int by) {
    Get<ICharacteristicManager>().Change(uid, {EffectType::increment, by, {}});
  }
  int Value(const char* uid) { return Get<ICharacteristicManager>().GetCharacteristic(uid)->Value(); }
};

TEST_F(Effects, MakeHungryEverSlower) {
  Wait(15.5);
  EXPECT_EQ(Value("Hunger"), 100);
  Wait(1);  // 12 seconds are 16 for somebody who is well
  EXPECT_EQ(Value("Hunger"), 99);
  Wait(18);
  EXPECT_EQ(Value("Hunger"), 99);
  Wait(1.5);
  EXPECT_EQ(Value("Hunger"), 98);
  Get<core::ScreenStateChange>().Fire(core::ScreenState::Map);
  Wait(60);
  EXPECT_EQ(Value("Hunger"), 98);
}

TEST_F(Effects, EndWithTheirIntervalAndTakeBackWhatTheyShould) {
  Tell("Coconut.on");
  EXPECT_EQ(Value("Thirst"), 100);
  Change("Hunger", -95);  // hurts every 8 seconds
  Wait(8.5);
  EXPECT_EQ(Value("Health"), 99);
  Tell("Coconut.on");
  EXPECT_EQ(Value("Hunger"), 13);
  Wait(20);
  EXPECT_EQ(Value("Health"), 99);

  const int armor = Value("Armor");
  Tell("LeatherJacket.on");
  Tell("FurHat.on");
  EXPECT_EQ(Value("Armor"), armor + 19);
  Tell("FurHat.off");
  EXPECT_EQ(Value("Armor"), armor + 11);
  Get<EffectsManager>().ClearAll();
  EXPECT_EQ(Value("Armor"), armor);
  EXPECT_EQ(Get<ICharacteristicManager>().GetCharacteristic("Temperature")->Min(), -15);
}

TEST_F(Effects, OfRealTimeGoOnWhileTheGameIsClosed) {
  Change("Energy", -50);
  Wait(2.5);
  Game().Save(false, "test");
  const auto after = [&](int seconds) {
    engine::clock::Advance(seconds);
    Begin();
    Get<EffectsManager>().Load();
    return Value("Energy");
  };
  EXPECT_EQ(after(10 * 120), 60);
  EXPECT_EQ(after(400 * 24 * 60 * 60), 100);
}

TEST_F(Effects, OfFoodDecideWhatToEat) {
  scene->Bind<OnConsumeFor>();
  scene->Bind<ItemsForConsume>();
  auto& choice = Get<ItemsForConsume>();
  const auto backpack = Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  const auto best = [&](const char* characteristic, bool up = true) -> std::string {
    const items::CellRef cell = choice.NeedForRefill(characteristic, up);
    return cell ? cell->Thing()->GetUid() : "";
  };
  backpack->ClearAll();
  Change("Hunger", -20);
  Change("Thirst", -30);
  EXPECT_EQ(best("Hunger"), "");
  for (const char* uid : {"SharkMeat", "Canned", "MeatFried"}) backpack->Put(core::ThingType{uid}, 1);
  EXPECT_EQ(best("Hunger"), "Canned");  // wastes 15, the fried meat 25, and raw meat hurts
  backpack->Put(core::ThingType{"Potato"}, 1);
  backpack->Put(core::ThingType{"Melon"}, 1);
  EXPECT_EQ(best("Hunger"), "Potato");
  EXPECT_EQ(best("Thirst"), "Melon");
  EXPECT_EQ(best("Energy"), "");
  EXPECT_EQ(best("Temperature", false), "");
  backpack->Put(core::ThingType{"CoolingSalve"}, 1);
  EXPECT_EQ(best("Temperature", false), "CoolingSalve");

  Get<OnConsumeFor>().Fire("Hunger");
  EXPECT_EQ(backpack->Count("Potato"), 0);
  Player().IsDie = true;
  Get<OnConsumeFor>().Fire("Thirst");
  EXPECT_EQ(backpack->Count("Melon"), 1);  // a dead player eats nothing
  EXPECT_EQ(choice.GetSuitableItem("Hunger")->GetUid(), "Sandwich");
  EXPECT_EQ(choice.GetSuitableItemForBuyers("Hunger")->GetUid(), "Canned");
}

struct Hits : Effects {
  Hits() {
    scene->Bind<core::ZiriDezevUvevo>();
    scene->Bind<startup::GameSettings>();
    scene->Bind<PlayerStatusManager>();
    scene->Bind<ArmorDamage>();
    Get<PlayerStatusManager>();
    Get<ArmorDamage>();
    Get<core::Die>().Listen(this, &Hits::OnDie);
    Get<core::AlertsShow>().Listen(this, &Hits::OnAlert);
  }
  void OnDie(std::string kind) { deaths.push_back(kind); }
  void OnAlert(std::string alert) { alerts.push_back(alert); }
  int Lost(bool active, const char* kind, int damage) {
    const int before = Value("Health");
    Get<core::Damage>().Fire(active, kind, damage);
    return before - Value("Health");
  }
  std::vector<std::string> deaths, alerts;
};

TEST_F(Hits, AreSoftenedByClothesThatWear) {
  const auto worn = Get<items::ContainersFactory>().Equipment();
  EXPECT_EQ(Lost(true, "Shark", 10), 10);
  worn->Cells()[0]->Put(Get<items::Items>().Get("LeatherJacket"), 1, 2);
  EXPECT_EQ(Lost(true, "Shark", 20), 10);  // 11 points of 111 are 10 percent, which count as points
  EXPECT_EQ(Lost(true, "Hunger", 1), 1);
  EXPECT_EQ(Lost(false, "Bot", 12), 12);
  EXPECT_EQ(worn->Cells()[0]->Durability(), 1);
  EXPECT_EQ(Lost(true, "Shark", 3), 1);
  EXPECT_THAT(alerts, ElementsAre("Broken.LeatherJacket"));
}

TEST_F(Hits, KillOnce) {
  Lost(true, "Crab", 99);
  EXPECT_TRUE(deaths.empty());
  EXPECT_EQ(Lost(true, "Zombie", 30), 1);
  EXPECT_EQ(Lost(true, "Zombie", 30), 0);
  EXPECT_THAT(deaths, ElementsAre("Zombie"));
  EXPECT_EQ(run->Get<core::StatisticsManager>().GetLocalEntry("player.damage.zombie").Total, -1);
}

TEST_F(Hits, HealAtHome) {
  scene->Bind<HealthRegeneratorManager>();
  Lost(false, "Crab", 50);
  const double time = Get<progression::ExpData>().GetTimeHp(0);
  for (int tick = 0; tick < time * 3.5; ++tick) {
    Get<HealthRegeneratorManager>().Tick();
    engine::clock::Advance(0.25);
    engine::clock::Advance(0.25);
    engine::clock::Advance(0.25);
    engine::clock::Advance(0.25);
  }
  EXPECT_EQ(Value("Health"), 53);
}

}  // namespace effects_test
