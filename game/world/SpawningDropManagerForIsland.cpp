#include "game/world/SpawningDropManagerForIsland.hpp"

#include "engine/base/Random.hpp"
#include "game/bundles/Resources.hpp"
#include "game/core/Caster.hpp"
#include "game/core/Lessons.hpp"
#include "game/save/SaveSignals.hpp"

namespace game::world {

SpawningDropManagerForIsland::SpawningDropManagerForIsland() {
  engine::Bound<core::CloseDropContainer>().Listen(this, &SpawningDropManagerForIsland::SaveContainers);
  engine::Bound<save::BeforeGameSave>().Listen(this, &SpawningDropManagerForIsland::OnBeforeGameSave);
  engine::Bound<core::StatisticsHappened>().Listen(this, &SpawningDropManagerForIsland::OnCreateDiaryDrop);
}

void SpawningDropManagerForIsland::Create(const EnvironmentModel& places, const core::Index& island) {
  _island = island;
  _places = places;
  _records = _containersSaver.Load(island.GetUid());
  std::erase_if(_records, [this](const DropContainersForIsland& record) {  // boxes without a row in the table
    return _dropContainers.Get(record.Container).Uid != record.Container;
  });
  if (_records.empty())
    for (const std::string& uid : _islandDropData.GetDropContainers(island))
      _records.push_back({.Container = uid});
  _standing = _containersSaver.Load(StandingKey());
  CreateDropContainers(places.Owner().FindAllBelow<IslandDropComponent>());
  AddDropContainersFromIsland(places.GetMyDropContainers());
  OnCreateDrop.Fire();
}

void SpawningDropManagerForIsland::Destroy() {
  for (const Component& box : std::exchange(_objects, {})) {
    if (!box) continue;
    _sceneMarkers.Delete(box->Owner());
    const auto spawned = _forIslands.find(box->Owner().Id());
    if (spawned != _forIslands.end() && &spawned->second.Records == &_records)
      _dropContainerManager.FullDestroy(*box);
    else
      _dropContainerManager.LightDestroy(box->Owner());
  }
  _forIslands.clear();
  _waiting.clear();
}

/// Chooses a random place of each group. Returns their indices, in the order of the groups.
std::vector<int> SpawningDropManagerForIsland::GetPlaceForDrop(
    const std::vector<IslandDropComponent*>& places) const {
  std::vector<std::pair<int, std::vector<int>>> groups;
  for (size_t place = 0; place < places.size(); ++place) {
    const int group = places[place]->SpawingGroup;
    auto known = std::ranges::find(groups, group, &std::pair<int, std::vector<int>>::first);
    if (known == groups.end()) known = groups.insert(known, {group, {}});
    known->second.push_back(static_cast<int>(place));
  }
  std::vector<int> chosen;
  for (const auto& [group, alternatives] : groups) chosen.push_back(engine::Chance().Any(alternatives));
  return chosen;
}

void SpawningDropManagerForIsland::CreateDropContainers(const std::vector<IslandDropComponent*>& places) {
  const std::vector<int> chosen = GetPlaceForDrop(places);
  FillUseful();
  for (size_t record = 0; record < std::min(_records.size(), chosen.size()); ++record) {
    int& place = _records[record].Place;  // another version of the island may have had more places
    if (place < 0 || place >= static_cast<int>(places.size())) place = chosen[record];
    InstantiateContainer(record, *places[place]);
  }
  if (chosen.empty()) return;
  Save();
  CountForTutorial();
}

/// Fills the box "useful" with what the next workshop takes, also after the player has emptied it.
void SpawningDropManagerForIsland::FillUseful() {
  const auto useful = std::ranges::find(_records, "useful", &DropContainersForIsland::Container);
  if (useful == _records.end() || (useful->Items && !useful->Items->empty())) return;
  useful->Items = _usefulDropManager.GetIfNeededUsefulItems();
  useful->Items->insert(useful->Items->end(), useful->Own.begin(), useful->Own.end());
}

/// Counts missing boxes as looted, since a lesson waits for three boxes.
void SpawningDropManagerForIsland::CountForTutorial() {
  constexpr size_t kBoxes = 3;
  if (core::Lessons::TutorialDone) return;
  for (size_t missing = _records.size(); missing < kBoxes; ++missing)
    _statisticsInc.Fire("island.dropcontainers.get");
}

DropContainerComponent* SpawningDropManagerForIsland::GetContainer(DropContainersForIsland& record) const {
  const std::vector<std::string>& looks = _dropContainers.Get(record.Container).Prefabs;
  if (looks.empty()) {
    engine::LogError("prefabs not found for drop type= " + record.Container);
    return nullptr;
  }
  const int count = static_cast<int>(looks.size());
  if (record.PrefabIndex < 0) record.PrefabIndex = engine::Chance().Int(0, count);
  const std::string& look = looks[record.PrefabIndex < count ? record.PrefabIndex : 0];
  engine::Object* const prefab = bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Drop, look);
  auto* const box = prefab ? prefab->Find<DropContainerComponent>() : nullptr;
  if (!box) engine::LogError("there is no box " + look + " for " + record.Container);
  return box;
}

void SpawningDropManagerForIsland::InstantiateContainer(size_t record, const IslandDropComponent& place) {
  DropContainersForIsland& stored = _records[record];
  DropContainerComponent* const prefab = GetContainer(stored);
  if (!prefab) return;
  engine::Object& at = place.Owner();
  engine::Object& object = engine::Copy(prefab->Owner(), at.Parent());
  constexpr float kHigh = 100;
  const glm::vec3 position = at.Position();
  object.SetPosition(core::PointOnLayer::Get(position.x, position.z, kHigh, "Island").value_or(position));
  object.SetRotation(at.Rotation());

  auto& component = *object.Find<DropContainerComponent>();
  component.Uid = stored.Container;
  const ContainerRef box = _containersSaver.Fill(object, stored);
  box->StoodEmpty = stored.Container == "useful" && box->ItemsToDrop->IsEmpty();
  box->IslandUnique = "Island." + std::to_string(_island.Island) + "." + std::to_string(stored.Place);
  _forIslands.insert({object.Id(), {_records, record, place.SpawingGroup}});
  _objects.emplace_back(component);
  Mark(component);
}

hud::MarkerSettings SpawningDropManagerForIsland::MarkOf(DropContainerComponent& box) {
  const auto open = [this, box = engine::Ref(box)] {
    _armsDrawer->ShowPickUpAction([=, this] {
      if (box) _onPickup.Fire(*box);
    });
  };
  return {.Root = box.Owner(), .LayerPoint = box.Owner().Position(), .OnClick = open};
}

void SpawningDropManagerForIsland::Mark(DropContainerComponent& box) {
  constexpr float kAbove = 0.7f;
  _sceneMarkers.Add(MarkOf(box), true, kAbove);
}

auto SpawningDropManagerForIsland::GetAll(const std::string& uid) const -> std::vector<Component> {
  std::vector<Component> found;
  for (const Component& box : _objects)
    if (box && box->Uid == uid) found.push_back(box);
  return found;
}

void SpawningDropManagerForIsland::ChangeMarkers(const std::vector<Component>& boxes) {
  constexpr float kReach = 4;  // metres
  for (const Component& box : boxes) {
    if (!box) continue;
    hud::MarkerSettings dot = MarkOf(*box);
    dot.Distance = kReach;
    _sceneMarkers.AddDot(dot, false, 0, true);
  }
}

void SpawningDropManagerForIsland::ChangeMarkerToOrdinary(DropContainerComponent& box) {
  _sceneMarkers.Delete(box.Owner());
  Mark(box);
}

void SpawningDropManagerForIsland::AddDropContainersFromIsland(const std::vector<Component>& boxes) {
  for (const Component& box : boxes) {
    if (!box || _forIslands.contains(box->Owner().Id())) continue;
    if (_dropContainerManager.IsTaken(box->Uid) || (IsOfPastLesson(*box) && !KeepsOwn(*box))) {
      box->Owner().Destroy();
    } else if (!_dropContainerManager.IsDiaryDropActive(box->Uid)) {
      box->Owner().SetLayer(0);  // taps pass the box
      _waiting.push_back(box);
    } else {
      static const int kLayer = engine::LayerNumber("DropContainer");
      box->Owner().SetLayer(kLayer);
      _objects.push_back(box);
      FillStanding(*box);
      Mark(*box);
    }
  }
}

bool SpawningDropManagerForIsland::IsOfPastLesson(const DropContainerComponent& box) {
  return box.Uid == "TutorialDrop" && !*core::Lessons::NeedTutorialDrop;
}

int SpawningDropManagerForIsland::PlaceOf(const DropContainerComponent& box) const {
  const auto& all = _places->GetMyDropContainers();
  return static_cast<int>(std::ranges::find(all, &box, &Component::Get) - all.begin());
}

bool SpawningDropManagerForIsland::KeepsOwn(const DropContainerComponent& box) const {
  const auto record = std::ranges::find(_standing, PlaceOf(box), &DropContainersForIsland::Place);
  return record != _standing.end() && !record->Own.empty();
}

void SpawningDropManagerForIsland::FillStanding(DropContainerComponent& box) {
  const int place = PlaceOf(box);
  auto record = std::ranges::find(_standing, place, &DropContainersForIsland::Place);
  if (record == _standing.end()) record = _standing.insert(record, {.Place = place});
  *record = {.Container = box.Uid, .Place = place, .Own = std::move(record->Own)};
  if (IsOfPastLesson(box)) record->Items = record->Own;  // no new loot
  _containersSaver.Fill(box.Owner(), *record);
  _forIslands.insert({box.Owner().Id(), {_standing, static_cast<size_t>(record - _standing.begin())}});
}

void SpawningDropManagerForIsland::FindAndAddDropContainersFromLastIsland() {
  if (_places)
    AddDropContainersFromIsland(_places->GetMyDropContainers());
  else
    engine::LogError("Не из чего создавать дроп, нет острова последнего");
}

auto SpawningDropManagerForIsland::CountBoxes() const -> Count {
  Count count;
  for (const Component& box : _objects) {
    if (box && !box->Owner().IsActive()) continue;  // the story has hidden the box
    const ContainerRef contents = box ? _dropContainerManager.Get(box->Owner()) : nullptr;
    if (!contents || contents->StoodEmpty || IsRecord(contents->TypeDropContainer)) continue;
    ++count.All;
    count.Emptied += contents->GetItemsFromStorage().Items.empty();
  }
  return count;
}

void SpawningDropManagerForIsland::OnCreateDiaryDrop(std::string, int) {
  const auto isDue = [this](const Component& box) {
    return box && _dropContainerManager.IsDiaryDropActive(box->Uid);
  };
  if (std::ranges::any_of(_waiting, isDue)) AddDropContainersFromIsland(std::exchange(_waiting, {}));
}

void SpawningDropManagerForIsland::SaveContainers(engine::Object* object, Container& box) {
  const auto spawned = object ? _forIslands.find(object->Id()) : _forIslands.end();
  if (spawned == _forIslands.end()) return;
  Keep(spawned->second, box);
  Save();
  if (&spawned->second.Records != &_records) return;
  _analytics.OpenDropContainer(_island.GetUid(), spawned->second.Group);
  _destroyTimeStorage.SetDestroyTime(_island.GetUid());
}

/// Stores the boxes together with the inventory, since the player may just have taken something from a box.
void SpawningDropManagerForIsland::OnBeforeGameSave() {
  if (_forIslands.empty()) return;
  for (const auto& [object, lootable] : _dropContainerManager.All())
    if (const auto spawned = _forIslands.find(object); spawned != _forIslands.end())
      Keep(spawned->second, *lootable.Box);
  Store();
}

void SpawningDropManagerForIsland::Store() {
  _containersSaver.Store(_island.GetUid(), _records);
  if (!_standing.empty()) _containersSaver.Store(StandingKey(), _standing);
}

void SpawningDropManagerForIsland::Save() {
  Store();
  _dataService.Save(false);
}

}  // namespace game::world
