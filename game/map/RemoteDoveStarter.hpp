// A visit to the dove of strangers: from the moment the boat lies alongside until it casts off.
#pragma once

#include "game/core/EnemySignals.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/enemies/EnemySpawingManager.hpp"
#include "game/hud/ScreenEffects.hpp"
#include "game/map/ExitFromRemoteDove.hpp"
#include "game/map/MapPointToString.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/map/RemoteDoveDrop.hpp"
#include "game/player/MovementController.hpp"
#include "game/startup/MusicPlayer.hpp"

namespace game::map {

struct RemoteDoveFree : engine::Signal<bool> {};  // whether nobody lives on the strangers' dove any more

class RemoteDoveStarter {
 public:
  RemoteDoveStarter();

  /// Builds the dove of the stranger of this level and sets the player down beside it, while the screen is
  /// dark. If the dove can't be built, the player stays on the map.
  void CreateDove(int botLevel, int anchor, ui::Action onArrived);
  /// Takes the player back to the map, where they are still at this anchor.
  void ReturnFromDove();

 private:
  void Arrive(const ui::Action& onArrived);
  bool Build();
  construction::BuilderJson GetNewDove() const;  // as its owner built it
  void MeetBot();
  void CreateBot();
  void PlacePlayer();
  void FreeDove();  // the stranger is beaten, so the player can loot the dove
  void FillLoot();
  void SetDoveLooted() { _bots.SetDoveLooted(_bot.Level); }
  void Leave();
  void SaveDove();
  static std::string KeyOf(const MultiBot& bot) {
    return "save.dove.key.by.level.bot." + std::to_string(bot.Level);
  }

  void OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isDespawned);
  void OnEnemyEscape(const enemies::EnemyModel& model);
  void OnEndDeferredBotTimer(int id);
  void OnBuildingDestroy(construction::ConstructionInstance&);
  void OnNewWave();

  MultiBotsManager& _bots = engine::Bound();
  const MapPointToString& _pointToString = engine::Bound();
  RemoteDoveBuilder& _builder = engine::Bound();
  RemoteDoveDropManager& _drop = engine::Bound();
  ExitFromRemoteDoveManager& _exit = engine::Bound();
  enemies::EnemyFabric& _enemies = engine::Bound();
  enemies::EnemySpawingManager& _sharks = engine::Bound();
  PlayerPositionManager& _position = engine::Bound();
  player::MovementController& _movement = engine::Bound();
  core::GameTimer& _gameTimer = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::ChangePositionForDropFromPlayer& _changePosition = engine::Bound();
  RemoteDoveFree& _remoteDoveFree = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  engine::Ref<hud::Shading> _shading = engine::Bound();
  engine::Ref<startup::MusicPlayer> _musicPlayer = engine::Bound();

  MultiBot _bot;
  glm::vec3 _freePlaceForPlayer{0};
  int _timeDeferredBotId = 0;  // timer until a deferred stranger comes; 0 without one
  bool _isPlayerHere = false;
};

}  // namespace game::map
