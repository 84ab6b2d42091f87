// Ashore an arrow points to the nearest thing that can be used, as long as the player wants it.
#pragma once

#include "game/hud/HudButton.hpp"
#include "game/hud/UiPointer.hpp"
#include "game/player/Movement.hpp"
#include "game/world/InteractionManager.hpp"

namespace game::hud {

class Navigator : public engine::Component {
 public:
  void Inject(player::Movement& player, const UiPointer& uiPointer, world::InteractionManager& interaction,
              const ui::WindowsController& windows);

  void ShowNearInteractionObject() { Owner().SetActive(true); }
  void Hide() { Owner().SetActive(false); }
  /// None within 150 metres.
  const engine::Object* GetNearest() const;

 private:
  void OnCreated() override {
    Owner().MoveToFirst();  // beneath the marks around it
    Hide();
  }
  void OnFrame() override;

  engine::Ref<engine::Object> _arrow;
  FIELDS(Navigator, _arrow)

  engine::Ref<player::Movement> _player;
  const UiPointer* _uiPointer = nullptr;
  world::InteractionManager* _interaction = nullptr;
  const ui::WindowsController* _windows = nullptr;
};

class CompassButton : public HudButton {
 public:
  CompassButton() : HudButton("Compass") {}
  void Refresh() override;
  void Press() override;

 private:
  engine::Ref<Navigator> _navigator = engine::Bound();
};

}  // namespace game::hud
