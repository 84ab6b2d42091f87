// A crate that drifted along. A press shows what is in it.
#pragma once

#include "tests/play/Crosshair.hpp"
#include "tests/play/Pockets.hpp"

namespace first_scene {

class Crate : public engine::Component, public IUsable {
 public:
  void Inject(engine::SettingsStore& store, Pockets& pockets);
  std::string Caption() const override { return "Open the crate"; }

 private:
  void OnCreated() override;
  void OnClick(engine::PointerEvent& event) override;
  void Take();

  std::string Thing = "coconuts";
  engine::Ref<first_scene::Popup> Popup;
  engine::SettingsStore* _store = nullptr;
  Pockets* _pockets = nullptr;

  FIELDS(Crate, Thing, Popup)
};

}  // namespace first_scene
