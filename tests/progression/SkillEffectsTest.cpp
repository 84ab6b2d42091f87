// The effects of skills change what they should, in the scene of the game.
#include <gtest/gtest.h>

#include "commands/TargetDummy.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Tween.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/Repair.hpp"
#include "game/map/PathInformer.hpp"
#include "game/player/DamageManager.hpp"
#include "game/player/Hook.hpp"
#include "game/player/MovementController.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/progression/ExpData.hpp"
#include "game/stations/Stations.hpp"
#include "game/ui/Joys.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/DropContainers.hpp"
#include "game/world/IslandTables.hpp"
#include "game/world/SpawningResOnIslandManager.hpp"
#include "tests/startup/GameFixture.hpp"

namespace skill_effects_test {

using namespace game;
using namespace game::progression;
using core::ExpType;
using items::ThingGroup;
using enum SkillEffectType;

struct SkillEffects : GameFixture {
  SkillEffects() {
    const char* const dummy = "resources/Fight/Dummy.json";
    Write(dummy, engine::files::Read(engine::files::Authored("../tests/play/data") / dummy).value());
    Enter("Game");
    Play(0.5);
    Player().Level = Get<const ExpData>().LevelMax() - 1;
    items::ItemEntry::PlayerLevel = Player().Level + 1;
  }
  static save::PlayerJson& Player() { return *Get<player::PlayerManager>().GetPlayerJson(); }
  static items::StackContainer& Pockets() { return *Get<items::PlayerBackpacksManager>().GetLargeBackpack(); }

  static double Gain(ExpType type) {
    Player().CurrentExpirience = 0;
    Get<core::AddExpirience>().Fire(type);
    return Player().CurrentExpirience;
  }
  static double Seconds(const char* recipe) {
    return Get<const stations::Stations>().GetRecipe(recipe)->Duration();
  }
  static double Best(const char* weapon) {
    return Get<const player::WeaponModels>().Get(weapon)->MaxDamage();
  }
  static double Blow(const char* kind) {
    TargetDummy& enemy = TargetDummy::SetUp(engine::Scenes::Services(), {1.5f, 0, 3}, 1000, kind);
    Get<player::DamageManager>().DoDamage(*enemy.GetObject(), 100);
    return 1000 - enemy.Health;
  }
  static double Sail() {
    const core::MapPoint home{core::MapPointType::PlayerAnchor, 1}, island{core::MapPointType::Island, 9};
    return Get<map::PathInformer>().GetInfo(map::PathOwner::Player, home, island).PathSecond;
  }
  static double Walk() {
    auto& ahead = Get<ui::JoysPlayerSettings>().Joys().Straight;
    ahead.Set(1);
    Play(0.6);
    const double speed = glm::length(core::kPlayerVelosity.Read(Get<core::ObserverManager>())->Value());
    ahead.Set(-1);
    Play(0.7);  // walks back, or the next walk ends in the sea
    ahead.Set(0);
    return speed;
  }
  static double Throw() {
    auto& hook = Get<player::Hook>();
    static_cast<player::IActivity&>(hook).Act(&Get<items::Items>().Get("Hook"));
    Play(1.5);
    const glm::vec3 way =
        Get<player::HookDrawer>().Owner().Position() - engine::Camera::Main()->Owner().Position();
    hook.Disable();
    Play(0.5);
    return glm::length(glm::vec2(way.x, way.z));
  }
  /// Seconds from one loss to the next.
  static double Last(const std::string& need) {
    auto& text = Get<core::CharacteristicChanged>();
    for (const std::string& each : {std::string("Time.day.off"), std::string("Temperature.5.off"),
                                    need + ".norm.off", need + ".norm.on"})
      text.Fire(each);
    const auto& left = *Get<player::ICharacteristicManager>().GetCharacteristic(need);
    double losses[3];
    for (double& loss : losses) {
      for (const int before = left.Value(); left.Value() == before;) {
        engine::clock::Advance(0.1);
        engine::AdvanceTweens();
      }
      loss = engine::clock::Game();
    }
    return losses[2] - losses[1];  // the first wait began before the skill changed
  }
  static double TrashToMendAnAxe() {
    items::Cell& axe = *Pockets().Storage->Cells()[0];
    axe.Put(Get<items::Items>().Get("BigAxe"), 1, 1);
    return items::RepairPanelManager::GetPrice(axe).front().Amount;
  }
  /// Gathers each time on another island, where nobody has taken anything.
  double Gather(const char* type, const char* item) {
    const world::IslandModel where{.Index = {1, ++islands}};
    Pockets().Storage->Clear(true);
    auto& island = Get<world::SpawningResOnIslandManager>();
    engine::Object& thing = engine::Instantiate(engine::Scenes::Services(),
                                                *engine::FindTemplate(std::string("ResOnIsland/") + type));
    thing.SetPosition({200, 0, 200});
    thing.SetLayer(engine::LayerNumber("ResOnIslandExisting"));
    island.Create(where, {});
    island.CreateTrees(where, {}, thing.Position());
    for (int blow = 0; blow < 9 && Pockets().Count(item) == 0; ++blow) Get<world::PickaxeHit>().Fire(thing);
    island.Destroy();
    thing.Destroy();
    Play(0.1);
    return Pockets().Count(item);
  }
  static double CatchRareThings() {
    int rare = 0;
    for (int time = 0; time < 200; ++time) {
      const auto caught = Get<const world::DropContainers>().GetRandomPizeFromContainer("FishingTrophies");
      rare += caught->Item != "Fish" && caught->Item != "Tuna";
    }
    return rare;
  }
  /// The sum of `count` over all cells in a hundred boxes of this kind.
  static double Loot(const char* kind, const std::function<int(const items::Cell&)>& count) {
    int all = 0;
    for (int box = 0; box < 100; ++box) {
      engine::Object& object = engine::Object::Make("Box");
      const auto loot = Get<world::DropContainerManager>().CreateContainer(kind, object, std::nullopt);
      for (const items::CellRef& cell : loot->ItemsToDrop->Cells())
        if (cell->Thing()) all += count(*cell);
      object.Destroy();
    }
    return all;
  }
  static double Loot(const char* kind, ThingGroup group) {
    return Loot(kind,
                [=](const items::Cell& cell) { return cell.Thing()->Group == group ? cell.Quantity() : 0; });
  }

  int islands = 0;
};

TEST_F(SkillEffects, AreFeltWhereTheyShould) {
  constexpr double kMore = 0;
  const struct {
    SkillEffectType effect;
    float coef;
    double times;  // the result as a multiple of that without the skill
    std::function<double()> measure;
  } cases[] = {
      {ResExp, 1.5, 1.5, [] { return Gain(ExpType::ResFromOcean); }},
      {BuildExp, 1.5, 1.5, [] { return Gain(ExpType::Station); }},
      {EnemyExp, 1.5, 1.5, [] { return Gain(ExpType::Enemy); }},
      {BotExp, 1.6, 1.6, [] { return Gain(ExpType::Bot); }},
      {BotBuildExp, 1.5, 1.5, [] { return Gain(ExpType::BotBuild); }},
      {Earner, 0.5, 0.5, [] { return Seconds("FishFried1"); }},
      {CookFood, 0.5, 0.5, [] { return Seconds("FishFried1"); }},
      {GunMake, 0.5, 0.5, [] { return Seconds("GunParts1"); }},
      {ForBuilding, 0.5, 0.5, [] { return Seconds("Plank1"); }},
      {Engineer, 0.5, 0.5, [] { return Seconds("Lockpick1"); }},
      {Medic, 0.5, 0.5, [] { return Seconds("Salve1"); }},
      {Smithy, 0.5, 0.5, [] { return Seconds("Nails1"); }},
      {Grow, 0.5, 0.5, [] { return Seconds("Chamomile1"); }},
      {Grow, 0.5, 0.5, [] { return Seconds("Potato1"); }},
      {IncUpgrade, 1.5, 1.5, [] { return stations::UpgradeRecipe{.Coef = 20}.TimeCoef(); }},
      {HookFight, 1.5, 1.5, [] { return Best("MetalHook"); }},
      {SpearFight, 1.5, 1.5, [] { return Best("SharkSpear"); }},
      {AxeFight, 1.5, 1.5, [] { return Best("MetalAxe"); }},
      {MeleeShot, 1.5, 1.5, [] { return Best("Club"); }},
      {SniperShot, 1.5, 1.5, [] { return Best("Rifle"); }},
      {MaxDmg, 1.5, 1.5, [] { return Best("Rifle"); }},
      {EnemyShot, 1.5, 1.5, [] { return Blow("Spider"); }},
      {BotShot, 1.5, 1.5, [] { return Blow("Bot"); }},
      {SharkShot, 1.5, 1.5, [] { return Blow("IslandShark"); }},
      {FastSwim, 0.5, 0.5, Sail},
      {FastMove, 1.3, 1.3, Walk},
      {ThrowHook, 1.3, 1.25, Throw},
      {SurSlow, 1.6, 1.5, [] { return Last("Hunger"); }},
      {Stomach, 1.6, 1.5, [] { return Last("Hunger"); }},
      {Throat, 1.6, 1.5, [] { return Last("Thirst"); }},
      {CheapRepair, 1.07, 0.5, TrashToMendAnAxe},
      {Logger, 2, kMore, [this] { return Gather("Tree", "Log"); }},
      {PickHerb, 2, kMore, [this] { return Gather("Fern1", "Fern"); }},
      {PickSkin, 2, kMore, [] { return Loot("SpiderDrop", ThingGroup::Skin); }},
      {ChanceFood, 2, kMore, [] { return Loot("CampBox", ThingGroup::Food); }},
      {ChanceMeat, 2, kMore, [] { return Loot("SharkDrop", ThingGroup::Meat); }},
      {MoreThings, 2, kMore, [] { return Loot("ToolBox", [](auto&) { return 1; }); }},
      {UniChance, 2, kMore, CatchRareThings},
  };
  for (const auto& [effect, coef, times, measure] : cases) {
    SCOPED_TRACE(engine::NameOf(effect));
    const auto with = [&, type = effect](float factor) {
      SkillEffectsManager::SetDictionary(type, factor);
      engine::Chance().Seed(1);
      return measure();
    };
    const double before = with(1), after = with(coef);
    with(1);
    if (times == kMore)
      EXPECT_GT(after, before);
    else
      EXPECT_NEAR(after / before, times, 0.03);
  }
}

}  // namespace skill_effects_test
