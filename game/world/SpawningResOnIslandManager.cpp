#include "game/world/SpawningResOnIslandManager.hpp"

#include <algorithm>

#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Layers.hpp"
#include "game/bundles/Resources.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/world/ResAnimator.hpp"

namespace game::world {
namespace {

constexpr const char* kSaveKey = "saved.resonisland.with.timelive";
constexpr const char* kTapped = "ResOnIsland";            // layer of what can be gathered
constexpr const char* kExisting = "ResOnIslandExisting";  // layer of the template's plants at first

/// The element at index `number`. A list that is too short is filled up with `usual`.
int& At(std::vector<int>& list, size_t number, int usual) {
  if (list.size() <= number) list.resize(number + 1, usual);
  return list[number];
}

/// Whether a skill of the player adds one more of the item.
bool HasBonus(const Res& kind, const items::Item& item) {
  using progression::SkillEffectsManager, progression::SkillEffectType;
  if (item.Group == items::ThingGroup::Herb)
    return SkillEffectsManager::IsSkillEffectInRandomRange(SkillEffectType::PickHerb);
  return kind.Type == "Tree" && item.GetUid() == "Log" &&
         SkillEffectsManager::IsSkillEffectInRandomRange(SkillEffectType::Logger);
}

}  // namespace

SpawningResOnIslandManager::SpawningResOnIslandManager() {
  engine::Bound<core::Pause>().Listen(this, &SpawningResOnIslandManager::OnPause);
  engine::Bound<PickaxeHit>().Listen(this, &SpawningResOnIslandManager::PressOnObject);
}

void SpawningResOnIslandManager::Create(const IslandModel& island, const EnvironmentModel& places) {
  _island = island.Index.GetUid();
  LoadRes();
  if (_destroyTimes.IsNeedRespawn(_island)) Respawn();
  const int room = places.GetMaxResOnIslandPlaces();
  const std::vector<const Res*> kinds = _data.GetResForIsland(island.Index);
  for (size_t number = 0; number < kinds.size() && static_cast<int>(number) < room; ++number)
    CreateResOnPlace(places.GetPlaceForResOnIsland(ChoosePlace(number, room)), *kinds[number], number);
  SaveRes();
}

/// Chooses a random place for a new thing. Later visits get the same place.
int SpawningResOnIslandManager::ChoosePlace(size_t number, int places) {
  const int known = At(_saved.Places, number, -1);
  if (known >= 0 && known < places) return known;
  const auto isTaken = [&](int place) { return std::ranges::count(_saved.Places, place) > 0; };
  int place = engine::Chance().Int(0, places);
  for (int next = 0; next < places && isTaken(place); ++next) place = next;
  return _saved.Places[number] = place;
}

void SpawningResOnIslandManager::CreateResOnPlace(engine::Object& place, const Res& kind, size_t number) {
  engine::Object* const look =
      bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::ResOnIsland, kind.Type);
  if (!look) return;
  engine::Object& thing = engine::Instantiate(_scene, *look, &place);
  thing.SetLocalAngles({0, static_cast<float>(engine::Chance().Int(0, 360)), 0});
  const engine::physics::Ray down{thing.Position() + glm::vec3(0, 2, 0), {0, -1, 0}};
  if (const auto ground = engine::physics::Raycast(down, 50, {"Island"})) thing.SetPosition(ground->point);
  Adopt(thing, kind, false, number);
}

std::vector<engine::Ref<engine::Object>> SpawningResOnIslandManager::FindTrees(
    const glm::vec3& center) const {
  constexpr float kAround = 100;
  std::vector<engine::Ref<engine::Object>> trees;
  for (engine::Collider* const collider :
       engine::physics::OverlapSphere(center, kAround, {kExisting}, engine::physics::Triggers::Hit)) {
    engine::Object& thing = collider->Owner();
    const bool isKnown = std::ranges::any_of(trees, [&](const auto& tree) { return tree.Get() == &thing; });
    // Leaves out a tree that was found by another of its colliders, and one in a pot on a dove nearby.
    if (isKnown || thing.FindAbove<stations::UIStationComponent>()) continue;
    const auto* const marker = thing.Find<ResOnIslandComponentMarker>();
    if (!marker) engine::LogError("[SpawningResOnIslandManager] " + thing.Name() + " has no marker");
    if (marker && _data.Get(marker->Type)) trees.emplace_back(thing);
  }
  return trees;
}

void SpawningResOnIslandManager::CreateTrees(const IslandModel& island, const EnvironmentModel&,
                                             const glm::vec3& center) {
  constexpr float kOverlap = 1.8f;
  const bool isSame = std::exchange(_treesOf, _island) == _island &&
                      std::ranges::any_of(_trees, [](const auto& tree) { return static_cast<bool>(tree); });
  if (!isSame) _trees = FindTrees(center);
  for (size_t index = 0; index < _trees.size(); ++index) {
    if (!_trees[index]) continue;
    engine::Object& thing = *_trees[index];
    const Res& kind = *_data.Get(thing.Find<ResOnIslandComponentMarker>()->Type);
    const auto inWay = engine::physics::OverlapSphere(thing.Position(), kOverlap, {kTapped});
    const bool isInWay = std::ranges::any_of(inWay, [&](const engine::Collider* other) {
      const Growing* const placed = Find(other->Owner());
      return placed && !placed->IsExisting;
    });
    if (isInWay || IsExcess(island, kind.Type))
      thing.Destroy();
    else
      Adopt(thing, kind, true, index + 1);
  }
}

bool SpawningResOnIslandManager::IsExcess(const IslandModel& island, const std::string& type) const {
  const auto adopted = std::ranges::count_if(
      _growing, [&](const Growing& each) { return each.IsExisting && each.Kind->Type == type; });
  return adopted >= _islandDrop.GetMaxResByType(island.Index, type);
}

void SpawningResOnIslandManager::Adopt(engine::Object& thing, const Res& kind, bool isExisting,
                                       size_t number) {
  const Growing& growing = _growing.emplace_back(Growing{thing, &kind, isExisting, number});
  thing.SetLayer(engine::LayerNumber(kTapped));
  // A felled tree that grows back while the player is ashore appears only at the next visit.
  const auto* const collider = thing.Find<engine::Collider>();
  const bool isFelled = collider && !collider->IsEnabled();
  if (isFelled || IsUsedUp(growing)) {
    if (auto* const changer = thing.Find<ResChangerView>()) changer->Act();
    return;
  }
  hud::MarkerSettings marker{.Root = thing, .OnClick = [this, tapped = engine::Ref(thing)] {
                               if (tapped) PressOnAnyMarker(*tapped);
                             }};
  marker.SetIcon(kind.Tools);
  _markers.Add(marker, true, 0.7f);
}

void SpawningResOnIslandManager::Destroy() {
  for (const Growing& growing : _growing) {
    if (!growing.Thing) continue;
    _markers.Delete(*growing.Thing);
    if (growing.IsExisting)
      growing.Thing->SetLayer(engine::LayerNumber(kExisting));
    else
      growing.Thing->Destroy();
  }
  _growing.clear();
}

auto SpawningResOnIslandManager::Find(const engine::Object& object) -> Growing* {
  const auto found =
      std::ranges::find_if(_growing, [&](const Growing& each) { return each.Thing == &object; });
  return found == _growing.end() ? nullptr : &*found;
}

int& SpawningResOnIslandManager::Used(const Growing& growing) {
  return At((growing.IsExisting ? _savedExisting : _saved).Used, growing.Number, 0);
}

void SpawningResOnIslandManager::PressOnAnyMarker(engine::Object& object) {
  constexpr float kReach = 1.2f, kTurn = 0.35f;
  const Growing* const growing = Find(object);
  const auto* const collider = object.Find<engine::Collider>();
  if (_isPause || !growing || !collider || IsUsedUp(*growing)) return;
  const items::ThingUse tool = growing->Kind->Tool();
  if (tool != items::ThingUse::None && !_tools.Find(tool))
    return _alertsShow.Fire("No" + std::string(engine::NameOf(tool)));
  const engine::Box room = collider->Bounds();
  _autoMove.Fire(room.center, std::max(room.half.x, room.half.z) + kReach, kTurn,
                 [this, thing = engine::Ref(object)] {
                   engine::Later(kTurn, [this, thing] {
                     if (thing) _gather.Fire(*thing);
                   });
                 });
}

void SpawningResOnIslandManager::PressOnObject(engine::Object& object) {
  Growing* const growing = Find(object);
  if (!growing || IsUsedUp(*growing)) return;
  if (auto* const animator = object.Find<ResAnimator>()) animator->Shake();
  if (++growing->Clicks >= growing->Kind->HitsForTake) AddRes(*growing);
}

/// Gives what the blows have earned. If the player has no room for the item, the next blow tries again.
void SpawningResOnIslandManager::AddRes(const Growing& growing) {
  auto drop = growing.Kind->GetRandomRes();
  if (HasBonus(*growing.Kind, _items.Get(drop.Item))) ++drop.Quantity;
  _addItem.Fire({.Items = {{drop.Item, drop.Quantity}},
                 .OnSpaceEnough =
                     [=, this, thing = growing.Thing](bool) {
                       _statisticsAdd.Fire("achi.craft." + drop.Item, drop.Quantity);
                       if (thing) OnSpaceEnough(*thing);
                     },
                 .Placement = "PickupResOnIsland"});
}

void SpawningResOnIslandManager::OnSpaceEnough(engine::Object& thing) {
  Growing* const growing = Find(thing);
  if (!growing) return;
  growing->Clicks = 0;
  ++Used(*growing);
  if (IsUsedUp(*growing)) {
    _destroyTimes.SetDestroyTime(_island);
    _markers.Delete(thing);
    if (auto* const changer = thing.Find<ResChangerView>()) changer->Act();
    if (auto* const animator = thing.Find<ResAnimator>()) animator->Show();
  }
  SaveRes();
}

void SpawningResOnIslandManager::LoadRes() {
  _saved = _dataService.GetObject(kSaveKey + _island, SavedResources());
  _savedExisting = _dataService.GetObject(kSaveKey + _island + ".2", SavedResources());
}

void SpawningResOnIslandManager::SaveRes() {
  _dataService.SetObject(kSaveKey + _island, _saved);
  _dataService.SetObject(kSaveKey + _island + ".2", _savedExisting);
  _dataService.Save(false);
}

void SpawningResOnIslandManager::Respawn() {
  _containers.Respawn(_island);
  if (const int number = DestroyTimeStorage::GetId(_island); number >= 0)
    _watchSaver.Remove("Island." + std::to_string(number) + ".");
  _destroyTimes.ResetDestroyTime(_island);
  _saved.Used.clear();
  _savedExisting.Used.clear();
  _analytics.Reset();
}

}  // namespace game::world
