#include "game/world/ResourcesManager.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "game/items/ItemsForAdd.hpp"

namespace game::world {

COMPONENT(ResourcesId)

const Resource& ResourcesDataBase::Find(const std::string& uid) const {
  if (std::ranges::count(_resources, uid, &Resource::Uid) != 1)
    throw std::logic_error("ResourcesDataBase needs one row called " + uid);
  return *std::ranges::find(_resources, uid, &Resource::Uid);
}

void ResourcesManager::Register(ResourcesId& node) {
  if (std::ranges::find(_resourcesIds, &node, &engine::Ref<ResourcesId>::Get) == _resourcesIds.end())
    _resourcesIds.emplace_back(&node);
}

ResourcesManager::ResourceInstance& ResourcesManager::StateOf(const ResourcesId& node) {
  const auto known = std::ranges::find(_instances, node.Uid(), &ResourceInstance::Instance);
  if (known != _instances.end()) return *known;
  return _instances.emplace_back(
      ResourceInstance{node.Uid(), node.Resource(), -1, std::max(_db.Find(node.Resource()).Health, 1)});
}

ResourcesId* ResourcesManager::Find(const std::string& uid) const {
  const auto found = std::ranges::find_if(
      _resourcesIds, [&](const engine::Ref<ResourcesId>& node) { return node && node->Uid() == uid; });
  return found == _resourcesIds.end() ? nullptr : found->Get();
}

void ResourcesManager::Take(const ResourcesId& node, items::ThingUse use) {
  const Resource& kind = _db.Find(node.Resource());
  ResourceInstance& state = StateOf(node);
  if (state.Time >= 0 || use != kind.Types || --state.Health > 0) return;
  if (ResourcesId* const worked = Find(node.Uid())) worked->Empty();
  state.Time = engine::clock::Game() + kind.Refresh;
  _addItem.Fire(
      {.Items = {{kind.Item, engine::Chance().Int(kind.Min, kind.Max + 1)}}, .Placement = "resource"});
}

void ResourcesManager::Step() {
  constexpr int kEvery = 10;  // steps
  if (++_step % kEvery != 0) return;
  for (ResourceInstance& state : _instances) {
    if (state.Time < 0 || state.Time > engine::clock::Game()) continue;
    state.Time = -1;
    state.Health = _db.Find(state.Resource).Health;
    if (ResourcesId* const node = Find(state.Instance)) node->Full();
  }
}

void ResourcesId::Inject(ResourcesManager& manager) {
  _uid = engine::Chance().Guid();
  manager.Register(*this);
}

void ResourcesId::Show(bool isFull) {
  _full->SetActive(isFull);
  _empty->SetActive(!isFull);
}

}  // namespace game::world
