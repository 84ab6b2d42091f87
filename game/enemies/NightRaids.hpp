// Some nights the drowned attack the dove. Who comes depends on the player's level.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/RoutineHost.hpp"
#include "game/core/SharedValues.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/VehiclesSpawingManager.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/startup/MusicPlayer.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/Sun.hpp"

namespace game::enemies {

struct NightRaid {
  int FromLevel = 1, ToLevel = 100;  // of the player
  std::string Vehicle;               // "" when all enemies swim the whole way
  std::vector<EnemyIndex> Enemies;
  FIELDS(NightRaid, FromLevel, ToLevel, Vehicle, Enemies)
};

struct NightRaidsSettings {
  float Chance = 0.3f;  // that a raid comes, each night
  std::vector<NightRaid> Raids;
  FIELDS(NightRaidsSettings, Chance, Raids)
};

class NightRaids {
 public:
  NightRaids();
  void Begin(const NightRaid& raid);  // at once, and without a notice

 private:
  void OnDay(world::DayState state);
  engine::Routine Approach(const NightRaid& raid);
  void OnPlayerMoved(core::PositionType place);
  void OnEnemyDestroy(IEnemyManager& enemy, bool isDespawned);
  void End();
  void ClearAway();
  bool IsOver() const;

  const NightRaidsSettings& _settings = engine::Bound();
  EnemyFabric& _enemies = engine::Bound();
  const world::DropContainerManager& _containers = engine::Bound();
  VehiclesSpawingManager& _vehicles = engine::Bound();
  progression::ExpirienceManager& _experience = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::RoutineHost& _routineHost = engine::Bound();
  const core::GameTimer& _gameTimer = engine::Bound();
  engine::Ref<startup::MusicPlayer> _musicPlayer = engine::Bound<startup::MusicPlayer*>();
  std::shared_ptr<core::IObserverLite<world::DayState>> _day = world::kDay.Read();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  world::DayState _state = world::DayState::None;
  engine::RunningRoutine _approach;
  std::vector<engine::Ref<engine::Object>> _raiders, _fallen;  // bodies of this raid and of earlier ones
};

}  // namespace game::enemies
