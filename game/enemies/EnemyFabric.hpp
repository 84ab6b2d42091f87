// Makes, finds and removes the enemies of the scene, also dead enemies whose bodies still lie there.
//   _enemies.Create({.Uid = "Spider"}, place);
#pragma once

#include <glm/vec3.hpp>
#include <map>
#include <optional>

#include "engine/container/Container.hpp"
#include "game/core/EnemySignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/enemies/IEnemyManager.hpp"

namespace game::core {
class GameTimer;
}
namespace game::hud {
class SceneMarkerSystem;
}
namespace game::map {
struct MultiBot;
}
namespace game::player {
class HealthBarManager;
}
namespace game::world {
class DropContainerComponent;
class DropContainerManager;
}  // namespace game::world

namespace game::enemies {

class BotEquipmentManager;

class EnemyFabric : public engine::IInitializable, public engine::IDisposable {
 public:
  EnemyFabric();
  void Initialize() override;
  void Dispose() override { _isOver = true; }  // at the scene's end, removed loot doesn't remove its enemy

  /// `scale` is the size of the body, `ownBotDropContainer` the uid of loot in place of the usual loot. An
  /// unknown `index` makes a spider, or with `bot` a stranger of the highest level. Null, and a line in the
  /// log, when the enemy can't be made.
  IEnemyManager* Create(EnemyIndex index, const glm::vec3& point, const glm::vec3& angles = glm::vec3(0),
                        const map::MultiBot* bot = nullptr, float scale = 1,
                        const std::string& ownBotDropContainer = "");
  /// Makes a stranger, with his clothes and his weapon.
  IEnemyManager* CreateBot(const map::MultiBot& bot, const glm::vec3& point, float scale = 1,
                           const std::string& ownBotDropContainer = "");

  /// Takes over an enemy that the caller has made. From now on it can be found and fought.
  IEnemyManager& Add(engine::Object& body, engine::Owned<IEnemyManager> enemy);

  /// Removes the enemy with this body. Without `player` it fires `EnemyDestroy`, which tells that the enemy
  /// has only despawned. Enemies killed by the player have fired `EnemyDestroy` when they died.
  void Destroy(engine::Object& body, bool player);
  /// Removes the first enemy whose `GetTruncateUid` contains `uid`, without firing `EnemyDestroy`.
  void Destroy(const std::string& uid);
  void DestroyAllEnemies();
  // The functions that return a bool tell whether any stranger was removed.
  bool DestroyAllBots();
  bool DestroyBot(int level);
  void DestroyBot(int level, const std::string& name);

  IEnemyManager* GetManager(const engine::Object& body) const { return GetManager(body.Id()); }
  IEnemyManager* GetManager(int body) const;
  std::vector<IEnemyManager*> GetManagers() const;
  bool HasManager(const std::string& uid) const;
  /// The first enemy, dead or alive, whose `GetTruncateUid` contains `uid` in upper or lower case; or null.
  IEnemyManager* GetEnemy(const std::string& uid) const;

  /// Moves the living shark of this kind to a circle around `newCenter`.
  void SetSharkNewPlace(const std::string& uid, const glm::vec3& newCenter, float radius);

  /// The type of manager that this kind of enemy has; none, and a line in the log, for an unknown kind.
  std::optional<TypeManager> GetTypeManager(const std::string& uid) const;
  /// Makes a manager of this type, for a body that the caller has made.
  engine::Owned<IEnemyManager> MakeManager(TypeManager type);
  engine::Owned<IEnemyManager> MakeManager(const std::string& uid);  // null for an unknown kind of enemy

 private:
  const EnemyModel* Prepare(EnemyIndex& index, const map::MultiBot* bot);
  void AddLoot(engine::Object& body, const EnemyModel& model, const map::MultiBot* bot,
               const std::string& own);
  void Mark(engine::Object& body);
  void CountKill(IEnemyManager& enemy, bool isDespawned);
  void OnLootGone(world::DropContainerComponent& loot);
  template <class Matches>
  bool DestroyIf(Matches matches);

  const Managers& _managers = engine::Bound();
  EnemyModels& _enemy = engine::Bound();
  engine::Container& _di = engine::Bound();
  BotEquipmentManager& _botEquipment = engine::Bound();
  player::HealthBarManager& _barManager = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  world::DropContainerManager& _containerManager = engine::Bound();
  core::EnemyDestroy& _enemyDestroy = engine::Bound();
  core::GameTimer& _gameTimer = engine::Bound();
  hud::SceneMarkerSystem& _sceneMarkerSystem = engine::Bound();
  bool _isOver = false;
  engine::Ref<engine::Object> _parent;                   // an object named "Enemies"
  std::map<int, engine::Owned<IEnemyManager>> _enemies;  // by the id of the body
};

}  // namespace game::enemies
