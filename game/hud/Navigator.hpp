// Ashore an arrow points to the nearest thing that can be used. The compass button shows and hides the arrow.
#pragma once

#include "game/hud/HudButton.hpp"
#include "game/hud/UiPointer.hpp"
#include "game/player/Movement.hpp"
#include "game/ui/Localization.hpp"
#include "game/world/InteractionManager.hpp"

namespace game::hud {

class Navigator : public engine::Component {
 public:
  void Inject(player::Movement& player, const UiPointer& uiPointer, world::InteractionManager& interaction,
              const ui::WindowsController& windows, ui::LocalizationManager& localization);

  void ShowNearInteractionObject() { Owner().SetActive(true); }
  void Hide() { Owner().SetActive(false); }
  /// The nearest thing that can be used within 150 metres, or none.
  const world::InteractionObjectComponent* GetNearest() const;

 private:
  void OnCreated() override {
    Owner().MoveToFirst();  // behind the marks near the arrow
    Hide();
  }
  void OnFrame() override;

  engine::Ref<engine::Object> _arrow;
  engine::Ref<engine::Label> _name;  // of the thing that the arrow points to
  FIELDS(Navigator, _arrow, _name)

  engine::Ref<player::Movement> _player;
  const UiPointer* _uiPointer = nullptr;
  world::InteractionManager* _interaction = nullptr;
  const ui::WindowsController* _windows = nullptr;
  ui::LocalizationManager* _localization = nullptr;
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
