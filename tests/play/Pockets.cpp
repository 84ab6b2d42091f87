/*
 * Keeps the pockets as texts in the settings store and shows them as a row of slots. A change is
 * written, committed and then signalled; the row hears the signal and lets its slots read their
 * pockets again. A slot dropped on another asks for a swap and is redrawn by that same signal. The
 * place of a slot among its siblings is the number of its pocket.
 */
#include "tests/play/Pockets.hpp"

#include "engine/app/Script.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"

namespace first_scene {

using namespace engine;

COMPONENT(PocketRow)
COMPONENT(PocketSlot)

namespace {

std::string KeyOf(int pocket) { return "pocket." + std::to_string(pocket); }

const script::Report kPockets("pockets", [] {
  std::string text;
  const Pockets& pockets = Scenes::Services().Get<Pockets>();
  for (int pocket = 0; pocket < Pockets::kCount; ++pocket) text += '[' + pockets.At(pocket) + ']';
  return text;
});

}  // namespace

// The first pocket holds a hook as long as nothing was stored for it.
std::string Pockets::At(int pocket) const { return _store.GetText(KeyOf(pocket), pocket == 0 ? "hook" : ""); }

// Neither commits nor signals; callers do both once, after their last write.
void Pockets::Put(int pocket, const std::string& thing) { _store.SetText(KeyOf(pocket), thing); }

void Pockets::Swap(int one, int other) {
  const std::string thing = At(one);
  Put(one, At(other));
  Put(other, thing);
  _store.Commit();
  _changed.Fire();
}

bool Pockets::Add(const std::string& thing) {
  for (int pocket = 0; pocket < kCount; ++pocket) {
    if (!At(pocket).empty()) continue;
    Put(pocket, thing);
    _store.Commit();
    _changed.Fire();
    return true;
  }
  return false;
}

void PocketRow::Inject(Container& container, Pockets& pockets, PocketsChanged& changed) {
  _container = &container;
  _pockets = &pockets;
  // Leaving first keeps the row from listening twice if it is injected again.
  changed.Leave(this, &PocketRow::Show);
  changed.Listen(this, &PocketRow::Show);
}

void PocketRow::OnCreated() {
  for (int pocket = 0; pocket < Pockets::kCount; ++pocket) Make(*_container, *Pocket.Get(), &Owner());
  Show();
}

void PocketRow::Show() {
  for (PocketSlot* slot : Owner().FindAllBelow<PocketSlot>())
    slot->Show(_pockets->At(slot->Owner().SiblingIndex()));
}

void PocketSlot::Show(const std::string& thing) {
  Icon->SetSprite(FindSprite(thing));
  Icon->Owner().SetActive(!thing.empty());
}

void PocketSlot::OnDragBegin(PointerEvent&) {
  // In front of the other pockets while it is on its way.
  Icon->Owner().SetParent(Owner().Parent()->Parent(), Object::Keep::World);
}

void PocketSlot::OnDrag(PointerEvent& event) {
  Icon->Owner().SetPosition({event.position, Icon->Owner().Position().z});
}

void PocketSlot::OnDragEnd(PointerEvent& event) {
  // The icon returns to its own slot whatever happens; a swap exchanges the names in the store,
  // not the icons.
  Icon->Owner().SetParent(&Owner());
  Icon->Owner().SetLocalPosition({0, 0, 0});
  PocketSlot* const target = event.under ? event.under->FindAbove<PocketSlot>() : nullptr;
  if (!target || target == this) return;
  Owner().Find<AudioSource>()->PlayOnce(Moved);
  _pockets->Swap(Owner().SiblingIndex(), target->Owner().SiblingIndex());
}

}  // namespace first_scene
