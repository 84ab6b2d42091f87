#pragma once

#include "game/core/DataService.hpp"
#include "game/core/Statistics.hpp"
#include "game/enemies/BotGenerator.hpp"
#include "game/enemies/BuildAStarNavMesh.hpp"
#include "game/story/BunkerBaseView.hpp"
#include "game/story/BunkersData.hpp"

namespace game::story {

/// The guard of a bunker: always the same one, until he is killed.
class BunkerBotManager {
 public:
  BunkerBotManager();

  /// Makes the guard. Returns false when the bunker has none, or when he was killed before. `onKilled` runs
  /// when he dies.
  bool CreateBot(const std::string& uid, const BunkerBaseView& view, std::function<void()> onKilled);
  /// To call when the player is outside again, so that the island's creatures find their ways.
  void GoOutside() { _buildNavMesh.LeaveRoom(); }
  void Destroy();

 private:
  void OnEnemyDestroy(enemies::IEnemyManager& enemy, bool isDespawned);
  void Save();

  const BunkersData& _bunkersData = engine::Bound();
  const enemies::NickGenerator& _nickGenerator = engine::Bound();
  enemies::EnemyFabric& _enemyFabric = engine::Bound();
  enemies::IBuildNavMesh& _buildNavMesh = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();

  std::string _bunkerUid;
  std::optional<map::MultiBot> _bot;
  std::string _live;  // the uid of the living guard, or ""
  std::function<void()> _onKilled;
};

}  // namespace game::story
