// What stands on strangers' doves, in the scene of the game.
#include <gmock/gmock.h>

#include "commands/TargetDummy.hpp"
#include "game/construction/BuilderHelper.hpp"
#include "game/construction/LiveBuildings.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/Fx.hpp"
#include "game/player/HealthBarManager.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "game/world/DropContainerManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace live_buildings_test {

using namespace game;
using namespace game::construction;
using testing::ElementsAre;
using testing::IsEmpty;

struct LiveBuildings : GameFixture {
  /// The player stands on the first of two floors and looks at a fire on the second.
  LiveBuildings() {
    const char* const dummy = "resources/Fight/Dummy.json";
    Write(dummy, engine::files::Read(engine::files::Authored("../tests/play/data") / dummy).value());
    Enter("Game");
    Get<core::Damage>().Listen(this, &LiveBuildings::OnDamage);
    Get<core::AlertsShow>().Listen(this, &LiveBuildings::OnAlert);
    Get<core::StatisticsAdd>().Listen(this, &LiveBuildings::OnStatistics);
    BuilderJson layout;
    const auto add = [&](const char* element, int y, Air air) {
      layout.Sections.push_back({.Uid = std::to_string(layout.Sections.size()),
                                 .Element = element,
                                 .X = 15,
                                 .Y = y,
                                 .Position = {0, 0, (y - 15) * 0.75f},
                                 .Orientation = air});
    };
    add("WoodenFoundation", 15, Air::Ground);
    add("WoodenFoundation", 17, Air::Ground);
    add("Campfire", 17, Air::Center);
    engine::Object& place = engine::Object::Make("Stranger's dove");
    place.SetPosition(kPlace);
    Dove().Create(layout, place);
    Get<player::Movement>().SetPosition(kPlace + glm::vec3(0, 0.9f, 0));
    Get<core::PlayerLookAt>().Fire(Fire().Position() + glm::vec3(0, 0.2f, 0), 0);
    Play(0.1);
  }
  ~LiveBuildings() override {
    engine::AnySignal::Forget(static_cast<LiveBuildings*>(this), sizeof(LiveBuildings));
  }

  void OnDamage(bool, const std::string& who, int) { hits += who == "Campfire"; }
  void OnAlert(const std::string& uid) { alerts.push_back(uid); }
  void OnStatistics(const std::string& key, double) { counted.push_back(key); }

  static Builder& Dove() { return Get<Builder>(); }
  static engine::Object& Fire() { return Dove().GetConstructions()[2]->Owner(); }
  static LiveBgComponent& Enliven(bool isEnemyOwner) {
    Get<LiveBgManager>().CreateBuilding(*Fire().Find<ConstructionInstance>(), isEnemyOwner);
    return *Fire().Find<LiveBgComponent>();
  }
  static void Strike() {
    Get<player::ActivityController>().PressButton(0);
    Play(1.6);
  }

  static constexpr glm::vec3 kPlace{0, 0, 300};
  int hits = 0;
  std::vector<std::string> alerts, counted;
};

TEST_F(LiveBuildings, BreakByTheStrongestToolAndLeaveTheDove) {
  LiveBgComponent& fire = Enliven(true);
  Play(0.1);
  Strike();
  EXPECT_THAT(alerts, testing::Contains("NoAxe"));
  items::StackContainer& pockets = *Get<items::PlayerBackpacksManager>().GetLargeBackpack();
  for (const char* const tool : {"BigAxe", "Axe"}) pockets.Put(core::ThingType{tool}, 1);
  progression::SkillEffectsManager::SetDictionary(progression::SkillEffectType::BuildShot, 1.2f);
  Strike();
  EXPECT_EQ(fire.CurrentHp, fire.Value().Hp - 36);  // the large axe's 30, and a fifth more by skill
  const auto* const bar = Get<player::HealthBarManager>().GetPanel(Fire());
  ASSERT_TRUE(bar);
  EXPECT_EQ(bar->Hp(), fire.CurrentHp);
  EXPECT_TRUE(bar->Owner().IsActive());
  Get<OnLiveBgDamage>().Fire(fire, fire.CurrentHp - 1);
  EXPECT_EQ(Dove().GetConstructions().size(), 3u);
  Strike();
  EXPECT_EQ(Dove().GetConstructions().size(), 2u);
  EXPECT_THAT(counted, testing::Contains("destroy.obj.Campfire.0"));
}

/// Neither the building with the loot breaks, nor the floor below it.
TEST_F(LiveBuildings, StandAsLongAsTheyHoldLoot) {
  Get<LiveBgManager>().CreateBuildings(Dove().GetConstructions());
  Get<items::ContainersFactory>().Belt()->Cells()[0]->Put(Get<items::Items>().Get("Axe"), 1);
  const auto& floor = *Dove().GetConstructions()[1]->Owner().Find<LiveBgComponent>();
  const auto strike = [&](const glm::vec3& place) {
    Get<core::PlayerLookAt>().Fire(place, 0);
    Play(0.2);
    alerts.clear();
    Strike();
    return alerts;
  };
  const glm::vec3 beforeFire = kPlace + glm::vec3(0.3f, 0, 0.85f);
  auto& loot = Fire().Add<world::DropContainerComponent>();
  loot.Uid = "DoveKitchen";
  loot.SetEnabled(false);  // loot is off while the dove's owner lives
  EXPECT_THAT(strike(Fire().Position() + glm::vec3(0, 0.2f, 0)), ElementsAre("OwnerFirst"));
  EXPECT_THAT(strike(beforeFire), ElementsAre("OwnerFirst"));
  loot.SetEnabled(true);
  const world::ContainerRef box = Get<world::DropContainerManager>().CreateContainer(loot, false);
  EXPECT_THAT(strike(beforeFire), ElementsAre("EmptyFirst"));
  EXPECT_EQ(floor.CurrentHp, floor.Value().Hp);
  box->ItemsToDrop->Clear(true);
  EXPECT_THAT(strike(beforeFire), IsEmpty());
  EXPECT_LT(floor.CurrentHp, floor.Value().Hp);
}

TEST_F(LiveBuildings, LeaveNoBrokenToolInTheHand) {
  Enliven(true);
  Play(0.1);
  Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Put(core::ThingType{"Axe"}, 1, 1);
  Strike();
  EXPECT_THAT(alerts, testing::Contains("Broken.Axe"));
  EXPECT_EQ(Get<player::ArmsDrawer>().Current(), nullptr);
}

TEST_F(LiveBuildings, TakeTheToolsForTheirMaterial) {
  const auto& data = engine::Asset<LiveBgData>("LiveBgData");
  const auto damage = [&](const char* building, const char* weapon) {
    const WeaponForBuildings* const found = data.GetParametersForBuilding(building)->Find(weapon);
    return found ? found->Damage : 0;
  };
  EXPECT_GT(damage("ThatchWall", "Machete"), damage("ThatchWall", "Axe"));
  EXPECT_EQ(damage("WoodenWall", "Machete"), 0);
  EXPECT_GT(damage("MetalWall", "MetalPickaxe"), damage("MetalWall", "BigAxe"));
  EXPECT_EQ(damage("MetalWall", "Hook"), 0);
}

TEST_F(LiveBuildings, HaveChipsOfEveryMaterial) {
  const auto& effects = engine::Asset<player::FxDatabase>("FxDatabase");
  for (const auto& [material, name] : EnumeratorsOf(BuildingMaterial()))
    EXPECT_TRUE(effects.GetRandomParticle("Chips" + std::string(name))) << name;
}

TEST_F(LiveBuildings, BurnWhoeverStaysThere) {
  Enliven(true);
  Play(1);
  EXPECT_EQ(hits, 1);
  Play(2.5);
  EXPECT_EQ(hits, 1);
  Play(1);
  EXPECT_EQ(hits, 2);
}

TEST_F(LiveBuildings, TellWhoComesNearAndLeaves) {
  LiveBgComponent& fire = Enliven(true);
  struct Ear {
    std::string heard;
    void OnEnter(LiveBgComponent&) { heard += "enters "; }
    void OnExit(LiveBgComponent&) { heard += "leaves "; }
  } ear;
  fire.OnEnter.Listen(&ear, &Ear::OnEnter);
  fire.OnExit.Listen(&ear, &Ear::OnExit);
  Play(0.2);
  Get<player::Movement>().SetPosition(kPlace + glm::vec3(0, 0.9f, -20));
  Play(0.2);
  EXPECT_EQ(ear.heard, "enters leaves ");
  engine::AnySignal::Forget(&ear, sizeof ear);
}

TEST_F(LiveBuildings, OfTheirOwnBurnOnlyEnemies) {
  TargetDummy& enemy =
      TargetDummy::SetUp(engine::Scenes::Services(), Fire().Position() + glm::vec3(1, 0, 0), 1000);
  Enliven(false);
  Play(1);
  EXPECT_EQ(hits, 0);
  EXPECT_LT(enemy.Health, 1000);
}

TEST_F(LiveBuildings, LeaveRoomForOthers) {
  const auto& helper = Get<BuilderHelper>();
  const auto find = [&](SectionType type) {
    const auto place = helper.TryBuild(type);
    return place ? *place - kPlace : glm::vec3(-1);
  };
  EXPECT_EQ(find(SectionType::Ground), glm::vec3(0, 0, 3));  // behind the fire
  EXPECT_EQ(find(SectionType::Center), glm::vec3(-1));       // the fire stands on the only other floor
  EXPECT_FALSE(helper.TryBuild2(SectionType::Center));
  const auto beside = helper.TryBuild2(SectionType::Ground);
  ASSERT_TRUE(beside);
  EXPECT_EQ(std::abs(beside->x), 1.5f);
  EXPECT_EQ(beside->z, kPlace.z + 1.5f);
  EXPECT_FALSE(helper.FindPlaceForOnWall());

  Dove().RemoveObject(Fire().Find<ConstructionInstance>()->Uid());
  EXPECT_EQ(find(SectionType::Center), glm::vec3(0, 0, 1.5f));
  const auto edge = helper.TryBuild(SectionType::Wall);
  ASSERT_TRUE(edge);
  const Construction& wall = *Get<Constructions>().Find("WoodenWall");
  ASSERT_TRUE(Dove().Create(wall, *edge - kPlace, 0));
  Play(0.1);
  EXPECT_EQ(helper.FindPlaceForOnWall(), edge);
}

}  // namespace live_buildings_test
