// Blows and shots at somebody who stands still, in the scene of the game.
#include <gmock/gmock.h>

#include "commands/TargetDummy.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Pointer.hpp"
#include "engine/physics/RigidBody.hpp"
#include "engine/scene/Layers.hpp"
#include "game/hud/HudControls.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/LongrangeWeapon.hpp"
#include "game/player/UIGameWorldRaycast.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace fight_test {

using namespace game;
using testing::AllOf;
using testing::ElementsAre;
using testing::Ge;
using testing::IsEmpty;
using testing::Le;

struct Fight : GameFixture {
  Fight() {
    const char* const dummy = "resources/Fight/Dummy.json";
    Write(dummy, engine::files::Read(engine::files::Authored("../tests/play/data") / dummy).value());
    Enter("Game");
    Get<core::AlertsShow>().Listen(this, &Fight::OnAlert);
    Get<core::StatisticsAdd>().Listen(this, &Fight::OnStatistics);
    Play(0.1);
    Get<player::Movement>().SetPosition({1.5f, 0.81f, 0.6f});
    Get<core::PlayerLookAt>().Fire({1.5f, 1.2f, 10}, 0.01f);
    Play(0.1);
  }
  ~Fight() override { engine::AnySignal::Forget(static_cast<Fight*>(this), sizeof(Fight)); }

  void OnAlert(const std::string& uid) { alerts.push_back(uid); }
  void OnStatistics(const std::string& key, double value) { counted[key] += value; }

  TargetDummy& Enemy(float ahead, float health = 1000, const std::string& kind = "Spider") {
    return TargetDummy::SetUp(engine::Scenes::Services(), {1.5f, 0.03f, 0.6f + ahead}, health, kind);
  }
  items::Cell& Hold(const std::string& uid, int durability = 0) {
    items::Cell& cell = *Get<items::ContainersFactory>().Belt()->Cells()[0];
    cell.Set(&Get<items::Items>().Get(uid), 1, durability);
    Play(0.6);
    return cell;
  }
  template <class Weapon>
  void Press() {
    const items::Item* const held = Get<items::ContainersFactory>().Belt()->Cells()[0]->Thing();
    static_cast<player::IActivity&>(Get<Weapon>()).Act(held);
  }
  int Left(const char* ammo) {
    return Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Count(core::ThingType{ammo});
  }
  void Give(const char* ammo, int count) {
    Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Put(core::ThingType{ammo}, count);
  }

  std::vector<std::string> alerts;
  std::map<std::string, double> counted;
};

TEST_F(Fight, WithABladeTakesItsTime) {
  TargetDummy& corpse = Enemy(1.3f, 1);
  corpse.DoDamage(1);
  TargetDummy& enemy = Enemy(1.6f);
  const items::Cell& club = Hold("Club", 2);
  Press<player::Weapon>();
  Play(0.4);
  EXPECT_EQ(enemy.Health, 1000);
  Play(0.2);
  const float lost = 1000 - enemy.Health;
  EXPECT_THAT(lost, AllOf(Ge(8), Le(12)));
  EXPECT_EQ(corpse.Health, 0) << "nobody hides behind the dead";
  EXPECT_EQ(club.Durability(), 1);
  EXPECT_NEAR(counted["show.damage.Spider.1"], lost, 1e-3);
  Press<player::Weapon>();  // the last blow isn't over
  Play(0.7);
  EXPECT_EQ(enemy.Health, 1000 - lost);

  Press<player::Weapon>();
  Play(0.7);
  EXPECT_LT(enemy.Health, 1000 - lost);
  EXPECT_EQ(club.Thing(), nullptr);
  EXPECT_THAT(alerts, testing::Contains("Broken.Club"));
}

TEST_F(Fight, EndsAtTheReachOfTheWeapon) {
  TargetDummy& enemy = Enemy(3);
  const items::Cell& club = Hold("Club", 9);
  Press<player::Weapon>();
  Play(1.5);
  EXPECT_EQ(enemy.Health, 1000);
  EXPECT_EQ(club.Durability(), 9);
  Hold("WoodenSpear", 9);
  Press<player::Weapon>();
  Play(1.5);
  EXPECT_LT(enemy.Health, 1000);
}

TEST_F(Fight, GoesThroughNothingButTheLowestFloor) {
  Enemy(4);
  engine::Object& cover = engine::Object::Make("Cover");
  cover.Add<engine::BoxCollider>().SetSize({4, 4, 0.5f});
  cover.SetPosition({1.5f, 1, 2.6f});
  for (const char* const layer : {"Foundation", "Station", "Wall", "Ignore Raycast"}) {
    cover.SetLayer(engine::LayerNumber(layer));
    EXPECT_EQ(Get<player::DamageManager>().IsInReach("Rifle"), layer == std::string("Ignore Raycast"))
        << layer;
  }
  TargetDummy::SetUp(engine::Scenes::Services(), {1.5f, -2, 1.2f}, 100, "Shark");
  Get<core::PlayerLookAt>().Fire({1.5f, -1, 1.2f}, 0.01f);
  Play(0.1);
  ASSERT_TRUE(engine::physics::Raycast(engine::Camera::Main()->CenterRay(), 2, {"Foundation"}));
  EXPECT_TRUE(Get<player::DamageManager>().IsInReach("WoodenSpear"));
}

TEST_F(Fight, EndsAtAWall) {
  TargetDummy& enemy = Enemy(4, 100'000);
  Hold("Rifle", 9);
  Give("RifleRound", 2);
  engine::Object& wall = engine::Object::Make("Rock");
  wall.SetLayer(engine::LayerNumber("Island"));
  wall.Add<engine::BoxCollider>().SetSize({4, 4, 0.5f});
  wall.SetPosition({1.5f, 1, 2.6f});
  for (const bool isHidden : {true, false}) {
    EXPECT_EQ(Get<player::DamageManager>().IsInReach("Rifle"), !isHidden);
    const float before = enemy.Health;
    Press<player::Pistol>();
    EXPECT_EQ(enemy.Health == before, isHidden);
    if (isHidden) wall.Destroy();
    Play(2.5);
  }
}

TEST_F(Fight, AClickStrikesAlsoWhoeverAimsAtTheGround) {
  engine::Object& ground = engine::Object::Make("Ground");
  ground.SetLayer(engine::LayerNumber("Island"));
  ground.Add<engine::BoxCollider>().SetSize({9, 9, 0.5f});
  ground.SetPosition({1.5f, 1, 9});
  Hold("Club", 9);
  const auto& hands = *Get<player::ArmsDrawer>().Owner().Find<engine::Animator>();
  const std::string before = hands.ClipName();
  engine::Pointer::Press(engine::World::Find<player::UIGameWorldRaycast>()->Owner());
  Play(1 / 60.);
  EXPECT_NE(hands.ClipName(), before) << "the next picture shows it";
}

TEST_F(Fight, GoesOnWhileAFingerHoldsTheAction) {
  Enemy(1.6f, 100'000);
  const items::Cell& club = Hold("Club", 9);
  engine::Input::SetByTouch(true);
  Play(0.2);
  const auto& button = *Get<hud::UIHudControlsPanel>().Owner().At("Action1")->Find<engine::Rect>();
  engine::Input::PressFinger(0, button.Middle(), true);
  Play(3);
  const int left = club.Durability();
  EXPECT_LT(left, 8) << "one blow is no fight";
  engine::Input::PressFinger(0, button.Middle(), false);
  Play(3);
  EXPECT_GE(club.Durability(), left - 1) << "the last blow was under way";
  engine::Input::SetByTouch(false);
}

TEST_F(Fight, WithABowNeedsArrows) {
  TargetDummy& enemy = Enemy(12);
  const items::Cell& bow = Hold("Bow", 9);
  Give("Arrow", 1);
  Press<player::Bow>();
  Play(0.8);
  EXPECT_EQ(Left("Arrow"), 1) << "a game that ends now would lose the arrow on the string";
  EXPECT_EQ(enemy.Health, 1000);
  Play(0.5);  // a quarter of a second in the air
  EXPECT_EQ(Left("Arrow"), 0);
  EXPECT_THAT(1000 - enemy.Health, AllOf(Ge(14), Le(20)));
  EXPECT_EQ(bow.Durability(), 8);
  Play(1);
  Press<player::Bow>();
  EXPECT_THAT(alerts, testing::Contains("NotEnoughBowAmmo"));
}

TEST_F(Fight, WithAGunIsOverAtThePress) {
  const struct {
    const char *gun, *ammo, *missing;
    float least, most;
  } guns[] = {{"Pistol", "Ammo", "NotEnoughPistolAmmo", 26, 34},
              {"Rifle", "RifleRound", "NotEnoughRifleAmmo", 80, 100}};
  Hold("Bow");  // the bow has no part in what guns do
  TargetDummy& enemy = Enemy(20, 100'000);
  for (const auto& [gun, ammo, missing, least, most] : guns) {
    SCOPED_TRACE(gun);
    Hold(gun, 9);
    Press<player::Pistol>();
    EXPECT_THAT(alerts, testing::Contains(missing));
    Give(ammo, 2);
    const float before = enemy.Health;
    Press<player::Pistol>();
    EXPECT_THAT(before - enemy.Health, AllOf(Ge(least), Le(most)));
    Press<player::Pistol>();
    EXPECT_EQ(Left(ammo), 1);
    Play(2.5);
  }
}

TEST_F(Fight, SkilledHandsHitTheHeadHarderAndSaveRounds) {
  using progression::SkillEffectsManager, progression::SkillEffectType;
  TargetDummy& enemy = Enemy(3, 100'000);
  Hold("Rifle", 9);
  Give("RifleRound", 1);
  SkillEffectsManager::SetDictionary(SkillEffectType::Headshot, 2);
  SkillEffectsManager::SetDictionary(SkillEffectType::NoAmmo, 2);
  for (const bool isHead : {false, true}) {
    Get<core::PlayerLookAt>().Fire(enemy.GetObject()->Position() + glm::vec3(0, isHead ? 1.5f : 1, 0), 0.01f);
    Play(0.1);
    const float before = enemy.Health;
    Press<player::Pistol>();
    EXPECT_THAT(before - enemy.Health, AllOf(Ge(isHead ? 160 : 80), Le(isHead ? 200 : 100)));
    EXPECT_EQ(Left("RifleRound"), 1);
    Play(2.5);
  }
}

TEST_F(Fight, ShowsOneBar) {
  auto& bars = Get<player::HealthBarManager>();
  TargetDummy &far = Enemy(5), &near = Enemy(3);
  const auto shown = [&] {
    Play(0.05);
    return bars.NowShow();
  };
  EXPECT_EQ(shown(), near.GetObject());
  EXPECT_TRUE(Get<player::DamageManager>().DoDamage(*far.GetObject(), 250));
  EXPECT_EQ(bars.GetPanel(*far.GetObject())->Hp(), 750);
  Get<core::PlayerLookAt>().Fire({1.5f, 1.2f, -10}, 0.01f);
  EXPECT_EQ(shown(), far.GetObject());  // the bar of an enemy that was hit stays for a while
  Play(4);
  EXPECT_EQ(shown(), nullptr);
  EXPECT_FALSE(Get<player::DamageManager>().DoDamage(*far.GetObject(), 0));
}

}  // namespace fight_test
