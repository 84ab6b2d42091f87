// Makes the strangers whom the story needs, and finds nicknames for strangers.
#pragma once

#include "game/enemies/EnemyFabric.hpp"
#include "game/map/MultiBot.hpp"
#include "game/ui/Localization.hpp"

namespace game::enemies {

struct SimpleBot {
  std::string Uid;
  std::string Name;  // a text key; "" stands for a random nickname
  int Level = 1;
  float Scale = 1;
  map::BotClothSet Cloth;
  map::BotWeaponData Weapon;
  std::string Drop;  // uid of the stranger's loot
  FIELDS(SimpleBot, Uid, Name, Level, Scale, Cloth, Weapon, Drop)
};

class BotsData {
 public:
  /// The row of this stranger. For an unknown `uid` the first row, and a line in the log.
  const SimpleBot& Get(const std::string& uid) const;

 private:
  std::vector<SimpleBot> _res;
  FIELDS(BotsData, _res)
};

/// Gives strangers random nicknames.
class NickGenerator {
 public:
  std::string GetRandomName() const;
};

struct IBotGenerator {
  virtual ~IBotGenerator() = default;
  virtual IEnemyManager* Create(const std::string& uid, const glm::vec3& position) = 0;
  virtual void DestroyAll() = 0;
};

class BotGenerator : public IBotGenerator {
 public:
  IEnemyManager* Create(const std::string& uid, const glm::vec3& position) override;
  void DestroyAll() override { _enemyFabric.DestroyAllBots(); }

 private:
  EnemyFabric& _enemyFabric = engine::Bound();
  ui::ILocalization& _localization = engine::Bound();
  const NickGenerator& _nickGenerator = engine::Bound();
  const BotsData& _botsData = engine::Bound();
};

/// Marks a place on an island where the story can put a stranger.
class BotSpawnPointOnIslandComponent : public engine::Component {
 public:
  bool IsPlaceTaken = false;
  FIELDS(BotSpawnPointOnIslandComponent, IsPlaceTaken)
};

}  // namespace game::enemies
