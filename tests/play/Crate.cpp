#include "tests/play/Crate.hpp"

#include "engine/graphics/Camera.hpp"
#include "engine/scene/Describe.hpp"

namespace first_scene {

using namespace engine;

COMPONENT(Crate)

void Crate::Inject(SettingsStore& store, Pockets& pockets) {
  _store = &store;
  _pockets = &pockets;
}

void Crate::OnCreated() {
  Popup->Chosen.Add([this] { Take(); });
}

void Crate::OnClick(PointerEvent&) {
  const Camera* const eyes = Camera::Main();
  if (!eyes || glm::distance(eyes->Owner().Position(), Owner().Position()) > kReach + 0.5f) return;
  if (_store->Has("crate.taken"))
    Popup->Open("Nothing is left but the smell of the sea.", "Close");
  else
    Popup->Open("Coconuts! And a note: <color=#ffb938>steer for the palms.</color>", "Take them");
}

void Crate::Take() {
  if (_store->Has("crate.taken") || !_pockets->Add(Thing)) return;
  _store->SetNumber("crate.taken", 1);
  _store->Commit();
}

}  // namespace first_scene
