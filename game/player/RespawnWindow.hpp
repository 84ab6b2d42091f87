// A window with the ways back to life side by side: what each costs, and what the player keeps. Nothing in
// the game uses it at present.
#pragma once

#include "game/save/PlayerJson.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::player {

/// Chooses a way back.
class RespawnButton : public ui::ButtonWithCost {
 public:
  save::RespawnType Respawn = save::RespawnType::Free;
  FIELDS_AFTER(ButtonWithCost, RespawnButton, Respawn)
};

class RespawnPanelView : public engine::Component {
 public:
  void Set(int food, int water, const std::string& hp, const std::string& inventory,
           const std::string& chest);

 private:
  engine::Ref<engine::Label> _food, _water, _hp;
  engine::Ref<engine::Label> _clearThingInInventory, _clearThingInChest;  // either may be missing
  FIELDS(RespawnPanelView, _food, _water, _hp, _clearThingInInventory, _clearThingInChest)
};

class RespawnWindowView : public ui::AbstractWindowPrefab {
 public:
  void Show(ui::Action listen) override;
  void Hide(ui::Action onComplete) override;

  /// `onChoice` gets the index of the button that was pressed.
  void Listen(const std::function<void(int)>& onChoice);
  void SetPanel(int index, int food, int water, const std::string& hp, const std::string& inventory,
                const std::string& chest) {
    _respawnPanels.at(index)->Set(food, water, hp, inventory, chest);
  }
  void SetButton(int index, int cost) { _respawnButtons.at(index)->SetType(cost); }
  /// Shakes the button of a way back that can't be had now.
  void BlockedButton(save::RespawnType type);
  void DisableButton(save::RespawnType type);
  void SwapPanelsPosition(int first, int second);

 private:
  std::vector<engine::Ref<RespawnButton>> _respawnButtons;
  std::vector<engine::Ref<RespawnPanelView>> _respawnPanels;
  FIELDS(RespawnWindowView, _respawnButtons, _respawnPanels)
};

}  // namespace game::player
