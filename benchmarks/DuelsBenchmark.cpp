// How many seconds of game time each kind of enemy lasts after its first wound, and how much health the fight
// costs the player. He has the best weapon of the level at which one meets the enemy, strikes without a pause
// and can't be killed. He stands still, always walks backwards, or watches: he steps back from each blow,
// aside from what is spat at him, and comes again.
#include <benchmark/benchmark.h>

#include "engine/physics/Collider.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Layers.hpp"
#include "game/core/SharedValues.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/MultiBot.hpp"
#include "game/player/ActivityController.hpp"
#include "game/player/Characteristics.hpp"
#include "game/player/Movement.hpp"
#include "game/player/WeaponModels.hpp"
#include "game/ui/Joys.hpp"
#include "tests/startup/PlayedGame.hpp"

namespace {

using namespace game;

constexpr const char* kClothes[]{"PalmHat", "ClothCap", "LeatherHat", "FurHat", "ArmyHelmet"};

struct Duel {
  const char* kind;
  int level;
  const char* weapon;
  double shortest, longest;  // seconds that the enemy is meant to last
  bool isAtHome = false;     // the enemy comes over the sea to the player's dove
};
constexpr Duel kDuels[]{
    {"Crab", 1, "WoodenSpear", 4, 10},
    {"Spider", 1, "WoodenSpear", 4, 10},
    {"Boar", 1, "Club", 4, 10},
    {"Wolf1", 1, "MetalAxe", 8, 13},
    {"Drowned", 1, "Bow", 8, 13},
    {"Castaway", 1, "Club", 8, 13, true},
    {"Spider", 2, "MetalAxe", 8, 13},
    {"PlaneIslandSpider", 1, "Machete", 8, 13},
    {"Diver", 1, "Machete", 8, 13},
    {"Swimmer", 1, "Machete", 8, 13, true},
    {"SwimmerAboard", 1, "Machete", 8, 13, true},
    {"Boar", 2, "Machete", 8, 13},
    {"Crocodile1", 1, "Machete", 8, 13},
    {"SpittingSpider", 1, "Machete", 10, 16},
    {"Spider", 3, "Machete", 10, 16},
    {"Drowned", 2, "Machete", 10, 16},
    {"Wolf1", 2, "Machete", 10, 16},
    {"Soldier", 1, "Machete", 10, 16},
    {"Diver", 2, "Pistol", 10, 16},
    {"Bear", 1, "Pistol", 10, 16},
    {"SpittingSpider", 2, "SteelSpear", 11, 25},
    {"Crocodile1", 2, "SteelSpear", 11, 25},
    {"Soldier", 2, "Pistol", 11, 25},
    {"Soldier", 3, "Shotgun", 11, 25},
    {"Commando", 1, "Pistol", 11, 25},
    {"ZombieCommando", 1, "Pistol", 11, 25, true},
    {"ZombieCommandoAboard", 1, "Pistol", 11, 25, true},
    {"Commando", 2, "Rifle", 11, 25},
    {"Bear", 2, "Rifle", 11, 25},
    {"PlaneIslandSpiderBoss", 1, "Machete", 50, 50},
    {"PlaneIslandSpiderBoss", 2, "Rifle", 50, 50},
    {"Bot", 4, "WoodenSpear", 4, 10},
    {"Bot", 13, "Machete", 4, 13},
    {"Bot", 21, "Pistol", 4, 16},
    {"Bot", 30, "Shotgun", 6, 16},
    {"Bot", 45, "Rifle", 8, 25},
};

enum class Conduct { Stands, WalksBack, Watches };
constexpr const char* kConducts[]{"stands", "walks back", "watches"};

class Arena : PlayedGame {
 public:
  explicit Arena(const Duel& duel) : _middle(0, 0, -150) {
    Enter("Game");
    Get<core::StatisticsAdd>().Listen(this, &Arena::OnStatistic);
    Get<core::Damage>().Listen(this, &Arena::OnDamage);
    if (!duel.isAtHome) {
      MakeGround();
      Get<player::Movement>().SetPosition(_middle + glm::vec3(0, 0.82f, 0));
    }
    core::kPlayerPosition.Own(Get<core::ObserverManager>())
        ->SetValue(duel.isAtHome ? core::PositionType::Anchor : core::PositionType::Island);
    core::kPlayerMapPoint.Own(Get<core::ObserverManager>())
        ->SetValue({duel.isAtHome ? core::MapPointType::PlayerAnchor : core::MapPointType::Island, 5});
    Arm(duel.weapon);
    Play(1);
  }

  /// How many seconds the enemy lasts after its first wound, up to two minutes.
  double Fight(const Duel& duel, Conduct conduct) {
    const enemies::IEnemyManager& enemy = *Set(duel);
    double seconds = 0;
    for (int frame = 0; frame < 120 / kFrame && enemy.IsAlive(); ++frame) {
      Get<player::ICharacteristicManager>().Change("Health", {player::EffectType::increment, 100});
      Get<core::PlayerLookAt>().Fire(
          enemy.GetObject()->Position() + glm::vec3(0, duel.isAtHome ? 1.2f : 0.5f, 0), 0);
      Step(*enemy.GetObject(), duel, conduct);
      Get<player::ActivityController>().PressButton(0);
      engine::RunFrame(kFrame);
      if (_isHurt) seconds += kFrame;
    }
    return enemy.IsAlive() ? 120 : seconds;
  }

  /// The health that the fight has cost a player without any armour.
  int Lost() const { return _lost; }

 private:
  static constexpr double kFrame = 0.02;

  void MakeGround() const {
    engine::Object& ground = engine::Object::Make("Ground");
    ground.SetLayer(engine::LayerNumber("Island"));
    ground.SetPosition(_middle - glm::vec3(0, 0.5f, 0));
    ground.Add<engine::BoxCollider>().SetSize({60, 1, 60});
    Get<enemies::IBuildNavMesh>().EnableNavMesh(_middle, {50, 8, 50});
  }
  static void Arm(const std::string& weapon) {
    const auto belt = Get<items::ContainersFactory>().Belt();
    belt->Cells()[0]->Set(&Get<items::Items>().Get(weapon), 1, 0);
    belt->Fire();
    for (const char* const ammo : {"Arrow", "Ammo", "RifleRound"})
      Get<items::PlayerBackpacksManager>().GetLargeBackpack()->Put(core::ThingType{ammo}, 99);
  }
  enemies::IEnemyManager* Set(const Duel& duel) const {
    auto& enemies = Get<enemies::EnemyFabric>();
    const glm::vec3 place = duel.isAtHome ? glm::vec3(0, -1.6f, -7) : _middle + glm::vec3(0, 0.05f, 2.5f);
    if (duel.kind != std::string("Bot")) return enemies.Create({duel.kind, duel.level}, place, {0, 180, 0});
    map::MultiBot bot;
    bot.Level = duel.level;
    bot.Type = enemies::EnemyActionType::Active;
    bot.Cloth.Cloth = {kClothes[duel.level / 10]};
    bot.Weapon.Weapon = "Club";
    return enemies.CreateBot(bot, place);
  }
  /// Moves the player for one frame, as `conduct` says. A player who gets too far from the middle is put back
  /// there, and the enemy is moved by the same distance, as if the ground had no end.
  void Step(engine::Object& enemy, const Duel& duel, Conduct conduct) {
    constexpr float kReaction = 0.25f, kFarthest = 15;  // seconds, metres
    auto& joys = Get<ui::JoysPlayerSettings>().Joys();
    auto& ahead = joys.Straight;
    auto& movement = Get<player::Movement>();
    const float reach = Get<player::WeaponModels>().Get(duel.weapon)->Range,
                away = glm::distance(enemy.Position(), movement.Position());
    const bool strikes = enemy.Find<engine::Animator>()->State().Name == "Attack";
    _seen = strikes ? _seen + float(kFrame) : 0;
    ahead.Set(conduct == Conduct::WalksBack                              ? -1.f
              : conduct == Conduct::Stands                               ? 0.f
              : _seen > kReaction                                        ? -1.f
              : !strikes && away > std::min(reach, kFarthest / 2) + 0.2f ? 1.f
                                                                         : 0.f);
    if (conduct == Conduct::Watches && duel.kind == std::string("SpittingSpider")) {  // it spits far
      constexpr float kFlight = 0.5f;                                                 // seconds
      _dodges = _seen > kReaction ? kFlight : _dodges - float(kFrame);
      joys.Sideways.Set(_dodges > 0 ? 1.f : 0.f);
      if (_dodges > 0) ahead.Set(0.f);
    }
    glm::vec3 way = _middle - movement.Position();
    way.y = 0;
    if (conduct == Conduct::Stands || glm::length(way) < kFarthest) return;
    movement.SetPosition(movement.Position() + way);
    enemy.SetPosition(enemy.Position() + way);
  }
  void OnDamage(bool, std::string, int damage) { _lost += damage; }
  void OnStatistic(std::string key, double) { _isHurt = _isHurt || key.starts_with("player.damage."); }

  const glm::vec3 _middle;
  bool _isHurt = false;
  int _lost = 0;
  float _dodges = 0;  // seconds for which the player still steps aside
  float _seen = 0;    // seconds since the enemy began its blow
};

void LastsSeconds(benchmark::State& state) {
  const Duel& duel = kDuels[state.range(0)];
  const auto conduct = static_cast<Conduct>(state.range(1));
  if (duel.isAtHome && conduct != Conduct::Stands) return state.SkipWithError("there is no room for it");
  state.SetLabel(std::string(duel.kind) + "." + std::to_string(duel.level) + " against " + duel.weapon +
                 ", who " + kConducts[state.range(1)]);
  double seconds = 0;
  for (auto _ : state) {
    Arena arena(duel);
    seconds = arena.Fight(duel, conduct);
    state.counters["health lost"] = arena.Lost();
  }
  state.counters["seconds"] = seconds;
  if (conduct == Conduct::Stands)
    state.counters["wrong"] = seconds < duel.shortest * 0.8 || seconds > duel.longest * 1.2;
}
BENCHMARK(LastsSeconds)
    ->ArgsProduct({benchmark::CreateDenseRange(0, std::size(kDuels) - 1, 1), {0, 1, 2}})
    ->Unit(benchmark::kSecond)
    ->Iterations(1);

}  // namespace
