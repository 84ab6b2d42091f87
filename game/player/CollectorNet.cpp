#include "game/player/CollectorNet.hpp"

#include "engine/scene/Describe.hpp"

namespace game::player {

COMPONENT(CollectorController)

void CollectorController::Inject(PickablesManager& pickables, const items::Items& db,
                                 core::CollectItems& collect) {
  _pickables = &pickables;
  _db = &db;
  _collect = &collect;
}

void CollectorController::OnContactBegin(const engine::Contact& contact) { OnTriggerEnter(*contact.other); }

void CollectorController::OnTriggerEnter(engine::Collider& other) {
  auto* const pickable = other.Owner().Find<PickableComponent>();
  if (pickable && other.Owner().Tag() == "Item" && OnCollect(*pickable)) pickable->Destroy();
}

/// One that is only being placed knows nobody yet, and catches nothing.
bool CollectorController::OnCollect(const PickableComponent& pickable) {
  if (!_pickables || pickable.IsSpecial()) return false;
  const items::IPickable* const kind = _pickables->Get(pickable.Uid());
  if (!kind) return false;
  for (const items::ItemEntry* const entry : kind->GetEntries())
    if (!entry->IsSpecial && entry->Name != "Nothing")
      _collect->Fire(Uid, _db->Get(entry->Name), entry->Count());
  return true;
}

}  // namespace game::player
