#include "game/player/PoolManager.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/bundles/Resources.hpp"

namespace game::player {
namespace {

constexpr const char *kCount = "save.count.floating", *kHintCount = "save.count.floating.hint";

}  // namespace

COMPONENT(PoolManager)

void PoolManager::Inject(engine::Container& container, core::IDataService& dataService,
                         core::RenewSpawnFloatingItems& renew) {
  _container = &container;
  _dataService = &dataService;
  renew.Leave(this, &PoolManager::Renew);
  renew.Listen(this, &PoolManager::Renew);
}

void PoolManager::OnCreated() {
  _countSpawn = _dataService->GetInt(kCount);
  _hintShowCount = _dataService->GetInt(kHintCount);
}

void PoolManager::OnStarted() {
  if (engine::Object* const zone = engine::World::FindByTag("SpawingZone")) Owner().SetParent(zone);
}

engine::Object* PoolManager::Get(const std::string& uid, bool forMining) {
  std::erase_if(_objects, [](const auto& object) {
    if (object && object->IsActiveItself()) return false;
    if (object) object->Destroy();
    return true;
  });
  if (!HasRoom()) return nullptr;
  if (forMining) CountSpawn(_countSpawn + 1);
  const auto templates =
      bundles::ResourceManager::GetSameUidPrefabs(bundles::ResourceFolders::Pickables, uid);
  if (templates.empty()) return nullptr;
  engine::Object& made = engine::Instantiate(*_container, *engine::Chance().Any(templates), &Owner());
  _objects.push_back(made);
  return &made;
}

bool PoolManager::HasRoom() {
  if (_countSpawn < MaxSpawnObjects) {
    _isShow = false;
    return true;
  }
  if (_hintShowCount > 2 || std::exchange(_isShow, true)) return false;
  _dataService->SetInt(kHintCount, ++_hintShowCount);
  return false;
}

void PoolManager::CountSpawn(int count) {
  _countSpawn = count;
  _dataService->SetInt(kCount, count);
  _dataService->Save(false);
}

void PoolManager::Renew() {
  for (const auto& object : std::exchange(_objects, {}))
    if (object) object->Destroy();
  CountSpawn(0);
}

}  // namespace game::player
