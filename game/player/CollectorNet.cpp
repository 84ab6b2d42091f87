#include "game/player/CollectorNet.hpp"

#include "engine/scene/Describe.hpp"
#include "game/stations/CollectorManager.hpp"

namespace game::player {

COMPONENT(CollectorController)

void CollectorController::Inject(PickablesManager& pickables, const items::Items& db,
                                 core::CollectItems& collect, const stations::CollectorManager& nets) {
  _pickables = &pickables;
  _db = &db;
  _collect = &collect;
  _nets = &nets;
}

void CollectorController::OnContactBegin(const engine::Contact& contact) { OnTriggerEnter(*contact.other); }

void CollectorController::OnTriggerEnter(engine::Collider& other) {
  auto* const pickable = other.Owner().Find<PickableComponent>();
  if (pickable && other.Owner().Tag() == "Item" && OnCollect(*pickable)) pickable->Destroy();
}

/// A net that is still being placed has no services yet and catches nothing. Diary pages and special things
/// drift on.
bool CollectorController::OnCollect(const PickableComponent& pickable) {
  if (!_pickables || pickable.IsSpecial()) return false;
  const items::IPickable* const kind = _pickables->Get(pickable.Uid());
  if (!kind) return false;
  std::map<std::string, int> things;
  for (const items::ItemEntry* const entry : kind->GetEntries()) {
    if (entry->IsSpecial || entry->Name == "DiaryRecord") return false;
    if (entry->Name != "Nothing") things[entry->Name] += entry->Count();
  }
  if (!_nets->HasRoomFor(Uid, things)) return false;
  for (const auto& [thing, count] : things) _collect->Fire(Uid, _db->Get(thing), count);
  return true;
}

}  // namespace game::player
