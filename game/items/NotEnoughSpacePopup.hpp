// Tells that nothing more fits in, and leads to the recipe of a backpack.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/InventoryPopups.hpp"
#include "game/ui/Panels.hpp"
#include "game/windows/CraftOpenValue.hpp"

namespace game::items {

/// Opened with an action that runs when the popup closes, whatever the answer.
class NotEnoughSpacePopupManager : public ui::AbstractWindowManager<UINotEnoughSpacePopup>,
                                   public ui::IPopUp,
                                   public ui::IOpen<ui::Action> {
 public:
  NotEnoughSpacePopupManager()
      : _crafting(engine::Bound<ui::WindowsController>()
                      .Window<windows::CraftingStudiedManager, windows::CraftOpenValue>()) {}

  void Open(ui::Action onNotExtend) override { _onNotExtend = std::move(onNotExtend); }
  void Listen() override {
    _view->Listen(
        [this] {
          OnClose();
          _crafting.Fire({"Decorative", "StartBackpack"});
        },
        [this] { OnClose(); });
  }
  /// Hides the popup at once, as the next window may follow.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  void OnClose() {
    const ui::Action onNotExtend = _onNotExtend;
    Close();
    ui::Do(onNotExtend);
  }

  const ui::OpenSignal<windows::CraftingStudiedManager, windows::CraftOpenValue> _crafting;
  ui::Action _onNotExtend;
};

}  // namespace game::items
