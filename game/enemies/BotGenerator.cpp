#include "game/enemies/BotGenerator.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Describe.hpp"

namespace game::enemies {
namespace {

struct Nicks {
  std::vector<std::string> List;
  FIELDS(Nicks, List)
};

}  // namespace

COMPONENT(BotSpawnPointOnIslandComponent)

const SimpleBot& BotsData::Get(const std::string& uid) const {
  const auto bot = std::ranges::find(_res, uid, &SimpleBot::Uid);
  if (bot != _res.end()) return *bot;
  if (_res.empty()) throw engine::AbsentError("no row in the table of strangers");
  engine::LogError("[BotsData] there is no stranger " + uid);
  return _res.front();
}

std::string NickGenerator::GetRandomName() const {
  const std::string name = engine::Chance().Any(engine::Asset<Nicks>("Nicks").List);
  return name.empty() ? "Player" : name;
}

IEnemyManager* BotGenerator::Create(const std::string& uid, const glm::vec3& position) {
  const SimpleBot& row = _botsData.Get(uid);
  map::MultiBot bot;
  bot.Level = row.Level;
  bot.Name = row.Name.empty() ? _nickGenerator.GetRandomName() : _localization.Get(row.Name);
  bot.Cloth = row.Cloth;
  bot.Weapon = row.Weapon;
  bot.Type = EnemyActionType::Active;
  return _enemyFabric.CreateBot(bot, position, row.Scale, row.Drop);
}

}  // namespace game::enemies
