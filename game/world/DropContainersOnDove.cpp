/*
 * Carries the contents of boxes on the dove from one run of the game to the next. The saver holds
 * a list of records, and the manager ties each record to a scene object: `Unique` finds it across
 * runs, the object's id within a run. Closing a box or saving the game copies the live container
 * back into its record, and a box closed empty is taken off the dove.
 */
#include "game/world/DropContainersOnDove.hpp"

#include <algorithm>

#include "game/construction/NewBuild.hpp"
#include "game/construction/WoodChop.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/Interactions.hpp"
#include "game/progression/TimeDropManager.hpp"
#include "game/save/SaveSignals.hpp"
#include "game/world/DropContainerManager.hpp"
#include "game/world/DublonChest.hpp"

namespace game::world {
namespace {

constexpr const char* SAVE_KEY = "dropcontainers.on.dove";

// Copies only what can change while the box stands. `Unique`, `Uid` and `InstanceId` stay, and the
// caller has to store the list.
void Keep(DropOnDoveValue& drop, const Container& container) {
  drop.Items = container.GetItemsFromStorage().Items;
  drop.Type = container.TypeDropContainer;
  drop.IsDoubled = container.IsDoubled;
}

}  // namespace

DropContainersOnDoveSaver::DropContainersOnDoveSaver() {
  if (auto saved = _dataService.GetList<DropOnDoveValue>(SAVE_KEY)) _drops = std::move(*saved);
  // An id from the last run could equal that of another object in this one, and the lookup by id
  // would then return the wrong box.
  for (DropOnDoveValue& drop : _drops) drop.InstanceId = 0;  // until its object is made again
}

// The pointer leads into the vector, so it must not be used after `Add` or `Remove`, which may
// move or erase records.
DropOnDoveValue* DropContainersOnDoveSaver::Get(const std::string& unique) {
  const auto found = std::ranges::find(_drops, unique, &DropOnDoveValue::Unique);
  return found == _drops.end() ? nullptr : &*found;
}

DropOnDoveValue* DropContainersOnDoveSaver::Get(int instanceId) {
  const auto found = std::ranges::find(_drops, instanceId, &DropOnDoveValue::InstanceId);
  return found == _drops.end() ? nullptr : &*found;
}

void DropContainersOnDoveSaver::Add(DropOnDoveValue drop) {
  _drops.push_back(std::move(drop));
  Save();
}

void DropContainersOnDoveSaver::Remove(const std::string& unique) {
  std::erase_if(_drops, [&](const DropOnDoveValue& each) { return each.Unique == unique; });
  Save();
}

void DropContainersOnDoveSaver::Store() { _dataService.SetList(SAVE_KEY, _drops); }

void DropContainersOnDoveSaver::Save() {
  Store();
  _dataService.Save(false);
}

DropContainersOnDoveManager::DropContainersOnDoveManager()
    : _distance(engine::Bound<const player::Station::Settings>().Distance) {
  engine::Bound<core::CloseDropContainer>().Listen(this, &DropContainersOnDoveManager::OnClose);
  engine::Bound<save::BeforeGameSave>().Listen(this, &DropContainersOnDoveManager::OnBeforeGameSave);
}

void DropContainersOnDoveManager::Create(DropContainerComponent& component, engine::Object& instance,
                                         const construction::NewBuildValue& value) {
  if (DropOnDoveValue* const drop = _saver.Get(value.Unique))
    Restore(*drop, instance);
  else
    CreateNew(component, instance, value.Unique);
  Mark(component, value);
}

void DropContainersOnDoveManager::CreateNew(DropContainerComponent& component, engine::Object& instance,
                                            const std::string& unique) {
  const ContainerRef box = _containers.CreateContainer(component.Uid, instance);
  // Without a container there is no record either, so a later `Create` for the same `Unique` takes
  // this path again.
  if (!box) return;
  // The record must exist before the window is opened below, because the window starter looks it
  // up by the object's id.
  _saver.Add({unique, box->Uid, box->GetItemsFromStorage().Items, box->TypeDropContainer, box->IsDoubled,
              instance.Id()});
  if (box->TypeDropContainer != TypeDropContainers::DublonChest) return;
  // Asked before the timer is created, so the window opens by itself only for a chest whose wait
  // begins now.
  const bool isKnown = _timeDrops.IsAlreadyCreated(unique);
  _timeDrops.Create(unique, component.Uid);
  if (!isKnown)
    _dublonChest.Open(instance, component.Uid,
                      [this](engine::Object& chest) { _containers.OpenDublonChestAfterEndTime(chest); });
}

void DropContainersOnDoveManager::Restore(DropOnDoveValue& drop, engine::Object& instance) {
  drop.InstanceId = instance.Id();
  const ContainerRef box =
      _containers.CreateContainer(drop.Uid, instance, DropContainerManager::Stored{.Items = drop.Items});
  if (!box) return;
  // The stored flag and type replace those the container was made with, so a cracked box stays
  // cracked.
  box->IsDoubled = drop.IsDoubled;
  box->TypeDropContainer = drop.Type;
}

void DropContainersOnDoveManager::Mark(DropContainerComponent& component,
                                       const construction::NewBuildValue& value) {
  const auto open = [this, box = engine::Ref(component)] {
    if (box) _onPickup.Fire(*box);
  };
  if (_sceneMarkers.AddStation({.Root = component.Owner(),
                                .OnClick = [this, open] { _arms->ShowPickUpAction(open); },
                                .Icon = _dropContainers.Get(value.Uid).Icon,
                                .Distance = _distance},
                               true, 0.25f))
    _progress.AddDrop(component.Owner(), value.Unique);
}

void DropContainersOnDoveManager::OnClose(engine::Object* object, Container& container) {
  // A box without a record here is not on the dove and is passed over.
  DropOnDoveValue* const drop = object ? _saver.Get(object->Id()) : nullptr;
  if (!drop) return;
  Keep(*drop, container);
  drop->Items.empty() ? Remove(*object, container, *drop) : _saver.Save();
}

void DropContainersOnDoveManager::OnBeforeGameSave() {
  if (_saver.Drops().empty()) return;
  for (const auto& [object, lootable] : _containers.All())
    if (DropOnDoveValue* const drop = _saver.Get(object)) Keep(*drop, *lootable.Box);
  // `Store` is enough, because the save that sent this signal follows.
  _saver.Store();
}

void DropContainersOnDoveManager::Remove(engine::Object& object, const Container& container,
                                         const DropOnDoveValue& drop) {
  // `drop` refers into the saver's list and ends with `_saver.Remove`, yet the timer and the
  // signal still need its values. The id is likewise read before the object is destroyed.
  const DropOnDoveValue gone = drop;
  const int building = object.Id();
  if (_woodChop) _woodChop->Show(object.Position());
  _containers.Destroy(container);
  _build.Destroy(building);  // players can't break such a box, but an empty one goes
  _saver.Remove(gone.Unique);
  _timeDrops.Remove(gone.Unique);
  _emptied.Fire(gone);
}

}  // namespace game::world
