#include "game/enemies/EnemyFabric.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Layers.hpp"
#include "game/bundles/Resources.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/LevelManager.hpp"
#include "game/enemies/Boarder.hpp"
#include "game/enemies/BotEquipmentManager.hpp"
#include "game/enemies/IDamageView.hpp"
#include "game/enemies/SharkSwimming.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/map/MultiBot.hpp"
#include "game/player/HealthBarManager.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::enemies {
namespace {

using bundles::ResourceFolders;
using bundles::ResourceManager;

}  // namespace

EnemyFabric::EnemyFabric() {
  engine::Bound<core::UnloadLevel>().Listen(this, &EnemyFabric::DestroyAllEnemies);
  engine::Bound<core::EnemyDestroy>().Listen(this, &EnemyFabric::CountKill);
}

void EnemyFabric::Initialize() { _parent = engine::Object::Make("Enemies"); }

const EnemyModel* EnemyFabric::Prepare(EnemyIndex& index, const map::MultiBot* bot) {
  EnemyModel* model = _enemy.Get(index);
  if (!model) {
    index = bot ? EnemyIndex{index.Uid, _enemy.GetMaxBotLevel()} : EnemyIndex{"Spider", 1};
    model = _enemy.Get(index);
  }
  if (!model) return nullptr;
  model->Name = bot ? bot->Name : "Enemy." + index.Uid;
  if (bot) {
    model->ActionType = bot->Type;
    model->Level = bot->Level;
  }
  return model;
}

std::optional<TypeManager> EnemyFabric::GetTypeManager(const std::string& uid) const {
  const EnemyManagerData* const kind = _managers.Get(uid);
  return kind ? std::optional(kind->Manager) : std::nullopt;
}

engine::Owned<IEnemyManager> EnemyFabric::MakeManager(const std::string& uid) {
  const auto kind = GetTypeManager(uid);
  return kind ? MakeManager(*kind) : nullptr;
}

IEnemyManager* EnemyFabric::Create(EnemyIndex index, const glm::vec3& point, const glm::vec3& angles,
                                   const map::MultiBot* bot, float scale,
                                   const std::string& ownBotDropContainer) {
  if (index.Uid.empty()) {
    engine::LogError("[EnemyFabric] try to create enemy with corrupt Index = '" + index.Index() + "'");
    return nullptr;
  }
  const EnemyModel* const model = Prepare(index, bot);
  if (!model) return nullptr;
  engine::Object* const look = ResourceManager::GetPrefab(ResourceFolders::Enemy, index.Uid);
  auto manager = look && !look->Children().empty() ? MakeManager(index.Uid) : nullptr;
  if (!manager) {
    engine::LogError("[EnemyFabric] Create| can't create enemy with index = `" + index.Index() + "`!");
    return nullptr;
  }

  engine::Object& root = engine::CopyAsleep(*look, _parent);
  engine::Object& body = *root.Children().front();
  root.SetPosition(point);
  root.SetAngles(angles);
  root.SetLocalScale(glm::vec3(model->Scale));
  body.SetLocalScale(glm::vec3(scale));
  for (engine::Object* const part : {&root, &body}) {
    part->SetTag("Enemy");
    part->SetLayer(engine::LayerNumber("Enemy"));
  }
  engine::Inject(_di, root);
  root.SetActive(true);
  root.Wake();

  try {
    AddLoot(body, *model, bot, ownBotDropContainer);
    manager->Initialiaze(body, *model);
  } catch (const std::exception& error) {
    engine::LogException("[EnemyFabric] " + index.Index() + " is left out", error);
    _containerManager.LightDestroy(body);
    root.Destroy();
    return nullptr;
  }
  IEnemyManager& enemy = Add(body, std::move(manager));
  if (!model->ContainerId.empty()) Mark(body);
  enemy.StartEnemy();
  if (_gameTimer.IsPause() && index.Uid != "Shark") enemy.Pause();
  return &enemy;
}

IEnemyManager& EnemyFabric::Add(engine::Object& body, engine::Owned<IEnemyManager> enemy) {
  return *(_enemies[body.Id()] = std::move(enemy));
}

IEnemyManager* EnemyFabric::CreateBot(const map::MultiBot& bot, const glm::vec3& point, float scale,
                                      const std::string& ownBotDropContainer) {
  IEnemyManager* const enemy =
      Create({"Bot", bot.Level}, point, glm::vec3(0), &bot, scale, ownBotDropContainer);
  if (enemy) _botEquipment.Equip(*enemy->GetObject(), bot.Cloth.Cloth, bot.Weapon.Weapon);
  return enemy;
}

void EnemyFabric::AddLoot(engine::Object& body, const EnemyModel& model, const map::MultiBot* bot,
                          const std::string& own) {
  const std::string& uid = own.empty() ? model.ContainerId : own;
  if (uid.empty()) return;
  auto& loot = body.Add<world::DropContainerComponent>();
  loot.SetEnabled(false);  // until the enemy is dead
  loot.Uid = uid;
  const auto box = _containerManager.CreateContainer(body);
  loot.OnDestroyAction.Listen(this, &EnemyFabric::OnLootGone);
  if (!bot || !own.empty() || !box) return;
  box->Name = bot->Name;
  const auto& items = engine::Asset<items::Items>("Items");
  _containerManager.AddItemsToContainer(body, bot->Cloth.Cloth, bot->Cloth.GetRandomDurability(items));
  if (bot->Weapon.Weapon.empty()) return;
  _containerManager.AddItemsToContainer(body, {bot->Weapon.Weapon}, {bot->Weapon.GetRandomDurability(items)});
}

/// Adds the mark over the loot, an icon on a stick that is long enough to rise above the dead body.
void EnemyFabric::Mark(engine::Object& body) {
  constexpr float kLeast = 0.7f;   // metres
  constexpr float kLying = 0.75f;  // height of the dead body, as a part of the living one's
  const auto* const view = body.Find<IDamageView>();
  const engine::Object* const anchor = view ? view->ViewDamage() : nullptr;
  const float height = anchor ? kLying * (anchor->Position().y - body.Position().y) : 0;
  _sceneMarkerSystem.Add({.Root = body,
                          .LayerPoint = body.Position(),
                          .OnClick = [] {},
                          .Icon = body.Find<Boarder>() ? "icon_loot_01" : "",
                          .IsOn = false},
                         true, std::max(kLeast, height));
}

/// Counts the kill as soon as the enemy is dead, whatever becomes of the body.
void EnemyFabric::CountKill(IEnemyManager&, bool isDespawned) {
  if (!isDespawned) _statisticsInc.Fire("player.enemyKills");
}

void EnemyFabric::OnLootGone(world::DropContainerComponent& loot) {
  if (!_isOver) Destroy(loot.Owner(), true);
}

void EnemyFabric::Destroy(engine::Object& body, bool player) {
  const auto found = _enemies.find(body.Id());
  if (found == _enemies.end() || !body.Parent()) return;
  const engine::Owned<IEnemyManager> enemy = std::move(found->second);  // no longer found by listeners
  _enemies.erase(found);
  const engine::Ref<engine::Object> root = body.Parent();
  const std::string uid = enemy->GetModel().Index.Uid;
  if (!player) _enemyDestroy.Fire(*enemy, true);
  _barManager.Remove(body);
  _containerManager.LightDestroy(body);
  if (root) root->Destroy();
  enemy->Destroy();
  ResourceManager::DisposeUid(ResourceFolders::Enemy, uid);
}

void EnemyFabric::Destroy(const std::string& uid) {
  for (const auto& [id, enemy] : _enemies)
    if (enemy->GetObject() && engine::Contains(enemy->GetTruncateUid(), uid))
      return Destroy(*enemy->GetObject(), true);
  engine::LogError("[EnemyFabric] no enemy " + uid + " to take away");
}

void EnemyFabric::DestroyAllEnemies() {
  DestroyIf([](const IEnemyManager&) { return true; });
  for (const auto& [id, enemy] : std::exchange(_enemies, {})) enemy->Destroy();  // enemies without a body
  ResourceManager::DisposeAllFolder(ResourceFolders::Enemy);
}

template <class Matches>
bool EnemyFabric::DestroyIf(Matches matches) {
  std::vector<engine::Ref<engine::Object>> bodies;
  for (const auto& [id, enemy] : _enemies)
    if (enemy->GetObject() && matches(*enemy)) bodies.push_back(enemy->GetObject());
  for (const auto& body : bodies)
    if (body) Destroy(*body, false);
  return !bodies.empty();
}

bool EnemyFabric::DestroyAllBots() {
  return DestroyIf([](const IEnemyManager& enemy) { return enemy.GetModel().Index.Uid == "Bot"; });
}

bool EnemyFabric::DestroyBot(int level) {
  return DestroyIf([=](const IEnemyManager& enemy) {
    return enemy.GetModel().Index.Uid == "Bot" && enemy.GetModel().Index.Level == level;
  });
}

void EnemyFabric::DestroyBot(int level, const std::string& name) {
  DestroyIf([&, isFound = false](const IEnemyManager& enemy) mutable {
    const EnemyModel& model = enemy.GetModel();
    return !isFound && (isFound = model.Index == EnemyIndex{"Bot", level} && model.Name == name);
  });
}

void EnemyFabric::SetSharkNewPlace(const std::string& uid, const glm::vec3& newCenter, float radius) {
  const auto shark = std::ranges::find_if(_enemies, [&](const auto& each) {
    return each.second->GetModel().Index.Uid == uid && each.second->GetObject() && each.second->IsAlive();
  });
  if (shark == _enemies.end()) return engine::LogWarning("[EnemyFabric] no " + uid + " to send elsewhere");
  engine::Object& body = *shark->second->GetObject();
  auto* const ring = body.Find<world::Waypoints>();
  auto* const way = body.Find<BrutalSharkWayCreator>();
  if (!ring || !way) return engine::LogError("[EnemyFabric] " + uid + " circles nothing");
  ring->SetCenter({newCenter.x, ring->Center().y, newCenter.z}, radius);
  way->Execute(*shark->second, true);
  body.SetPosition(ring->GetPoint(0));
}

IEnemyManager* EnemyFabric::GetManager(int body) const {
  const auto found = _enemies.find(body);
  return found == _enemies.end() ? nullptr : found->second.get();
}

std::vector<IEnemyManager*> EnemyFabric::GetManagers() const {
  std::vector<IEnemyManager*> all;
  for (const auto& [id, enemy] : _enemies) all.push_back(enemy.get());
  return all;
}

bool EnemyFabric::HasManager(const std::string& uid) const {
  return std::ranges::any_of(
      _enemies, [&](const auto& each) { return engine::Contains(each.second->GetTruncateUid(), uid); });
}

IEnemyManager* EnemyFabric::GetEnemy(const std::string& uid) const {
  for (const auto& [id, enemy] : _enemies)
    if (engine::Contains(engine::Lower(enemy->GetTruncateUid()), engine::Lower(uid))) return enemy.get();
  return nullptr;
}

}  // namespace game::enemies
