#include "game/story/BunkerDropContainers.hpp"

#include "game/save/SaveSignals.hpp"

namespace game::story {

/// The first record of a box of this kind.
static auto Find(const world::ContainersSaver::Boxes& boxes, const world::DropContainerComponent& box) {
  return std::ranges::find(boxes, box.Uid, &world::DropContainersForIsland::Container);
}

BunkerDropContainers::BunkerDropContainers() {
  engine::Bound<core::CloseDropContainer>().Listen(this, &BunkerDropContainers::SaveContainer);
  engine::Bound<save::BeforeGameSave>().Listen(this, &BunkerDropContainers::OnBeforeGameSave);
}

void BunkerDropContainers::Create(const std::string& uid, const std::vector<Component>& components) {
  _currentBunker = uid;
  const world::ContainersSaver::Boxes known = _containersSaver.Load(uid);
  world::ContainersSaver::Boxes stored = known;
  if (_destroyTimeStorage.IsNeedRespawn(uid)) {
    _containersSaver.Respawn(uid);
    _destroyTimeStorage.ResetDestroyTime(uid);
    stored = _containersSaver.Load(uid);
  }
  for (const Component& component : components) {
    engine::Object& box = component->Owner();
    if (!box.IsActive() && Find(known, *component) == known.end()) continue;
    box.SetActive(true);
    const auto record = Find(stored, *component);
    const bool isStored = record != stored.end();
    Add(*component, isStored ? *record : world::DropContainersForIsland{.Container = component->Uid});
    if (isStored) stored.erase(record);  // each of two equal boxes has its own record
  }
  Save();
}

void BunkerDropContainers::Reveal(world::DropContainerComponent& box) {
  if (_currentBunker.empty() || std::ranges::find(_objects, &box, &Component::Get) != _objects.end()) return;
  box.Owner().SetActive(true);
  Add(box, {.Container = box.Uid});
  Save();
}

void BunkerDropContainers::Add(world::DropContainerComponent& box, world::DropContainersForIsland record) {
  _containersSaver.Fill(box.Owner(), record);
  _records.push_back(std::move(record));
  _objects.emplace_back(box);
  Mark(box);
}

void BunkerDropContainers::Mark(world::DropContainerComponent& box) {
  constexpr float kAbove = 0.7f;
  const auto open = [this, box = Component(box)] {
    if (box) _onPickup.Fire(*box);
  };
  _sceneMarkerSystem.Add({.Root = box.Owner(), .LayerPoint = box.Owner().Position(), .OnClick = open}, true,
                         kAbove);
}

void BunkerDropContainers::SaveContainer(engine::Object* object, world::Container& box) {
  const auto closed =
      std::ranges::find_if(_objects, [&](const Component& each) { return each && &each->Owner() == object; });
  if (closed == _objects.end()) return;
  world::ContainersSaver::Keep(_records[closed - _objects.begin()], box);
  Save();
}

/// Stores the boxes together with the inventory, since the player may have moved things between them.
void BunkerDropContainers::OnBeforeGameSave() {
  if (_records.empty()) return;
  for (size_t place = 0; place < _objects.size(); ++place)
    if (const Component& each = _objects[place])
      if (const auto box = _dropContainerManager.Get(each->Owner()))
        world::ContainersSaver::Keep(_records[place], *box);
  _containersSaver.Store(_currentBunker, _records);
}

void BunkerDropContainers::Save() {
  _containersSaver.Save(_currentBunker, _records);
  _destroyTimeStorage.SetDestroyTime(_currentBunker);
}

void BunkerDropContainers::RemoveContainers() {
  for (const Component& box : std::exchange(_objects, {})) {
    if (!box) continue;
    _sceneMarkerSystem.Delete(box->Owner());
    _dropContainerManager.LightDestroy(box->Owner());
  }
  _records.clear();
  _currentBunker.clear();
}

}  // namespace game::story
