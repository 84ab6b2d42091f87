#include "game/story/BunkerDropContainers.hpp"

#include "game/save/Committing.hpp"

namespace game::story {

BunkerDropContainers::BunkerDropContainers() {
  engine::Bound<core::CloseDropContainer>().Listen(this, &BunkerDropContainers::SaveContainer);
  engine::Bound<save::Writing>().Listen(this, &BunkerDropContainers::OnWriting);
}

void BunkerDropContainers::Create(const std::string& uid, const std::vector<Component>& components) {
  _currentBunker = uid;
  if (_destroyTimeStorage.IsNeedRespawn(uid)) {
    _containersSaver.Respawn(uid);
    _destroyTimeStorage.ResetDestroyTime(uid);
  }
  world::ContainersSaver::Boxes stored = _containersSaver.Load(uid);
  for (const Component& component : components) {
    auto record = std::ranges::find(stored, component->Uid, &world::DropContainersForIsland::Container);
    if (record == stored.end()) record = stored.insert(record, {.Container = component->Uid});
    _containersSaver.Fill(component->Owner(), *record);
    _records.push_back(*record);
    _objects.push_back(component);
    stored.erase(record);  // two of one kind have a record each
    Mark(*component);
  }
  Save();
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

/// In one go with the inventory that something may have gone to.
void BunkerDropContainers::OnWriting() {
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
}

}  // namespace game::story
