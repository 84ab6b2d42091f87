// All living enemies of the scene: makes them, finds them and takes them away.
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
  void Dispose() override { _isOver = true; }  // enemies that end with the game aren't killed

  /// `scale` is that of the body, `ownBotDropContainer` the loot if it isn't the usual one. None when there
  /// is no such enemy, which the log tells.
  IEnemyManager* Create(EnemyIndex index, const glm::vec3& point, const glm::vec3& angles = glm::vec3(0),
                        const map::MultiBot* bot = nullptr, float scale = 1,
                        const std::string& ownBotDropContainer = "");
  /// The stranger himself, in his clothes and with his weapon.
  IEnemyManager* CreateBot(const map::MultiBot& bot, const glm::vec3& point, float scale = 1,
                           const std::string& ownBotDropContainer = "");

  /// Takes over an enemy that somebody else has made. From now on it can be found and fought.
  IEnemyManager& Add(engine::Object& body, engine::Owned<IEnemyManager> enemy);

  /// Ends the enemy with this body. `player`: the player did it, else the game takes it away.
  void Destroy(engine::Object& body, bool player);
  /// Ends the first enemy whose kind has `uid` in its name, as if the player had ended it.
  void Destroy(const std::string& uid);
  void DestroyAllEnemies();
  // Answers whether there were any.
  bool DestroyAllBots();
  bool DestroyBot(int level);
  void DestroyBot(int level, const std::string& name);

  IEnemyManager* GetManager(const engine::Object& body) const { return GetManager(body.Id()); }
  IEnemyManager* GetManager(int body) const;
  std::vector<IEnemyManager*> GetManagers() const;
  bool HasManager(const std::string& uid) const;
  /// The first enemy whose kind has `uid` in its name, in upper or lower case; or none.
  IEnemyManager* GetEnemy(const std::string& uid) const;

  /// From now on this shark circles there.
  void SetSharkNewPlace(const std::string& uid, const glm::vec3& newCenter, float radius);

  /// Whose mind drives this kind of enemy; none, and a line in the log, for an unknown one.
  std::optional<TypeManager> GetTypeManager(const std::string& uid) const;
  /// A mind of that kind, for a body that the caller has made.
  engine::Owned<IEnemyManager> MakeManager(TypeManager type);
  engine::Owned<IEnemyManager> MakeManager(const std::string& uid);  // for an enemy of this kind, or none

 private:
  const EnemyModel* Prepare(EnemyIndex& index, const map::MultiBot* bot);
  void AddLoot(engine::Object& body, const EnemyModel& model, const map::MultiBot* bot,
               const std::string& own);
  void Mark(engine::Object& body);
  void CountKill(IEnemyManager& enemy, bool isTakenAway);
  void OnLootGone(world::DropContainerComponent& loot);
  template <class Matches>
  bool DestroyBots(Matches matches);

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
  engine::Ref<engine::Object> _parent;                   // "Enemies"
  std::map<int, engine::Owned<IEnemyManager>> _enemies;  // by the id of the body
};

}  // namespace game::enemies
