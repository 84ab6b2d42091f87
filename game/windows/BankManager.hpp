// The frame of the shop.
#pragma once

#include "game/construction/ReplaceSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/shop/LootboxManager.hpp"
#include "game/windows/RootViews.hpp"

namespace game::windows {

/// Opened with the shelf to begin at: "Money", "Best", "Resources", "Offers" or "Mail".
class BankManager : public ui::AbstractWindowManager, public ui::IRootWindow, public ui::IOpen<std::string> {
 public:
  BankManager(UIBankView& view, engine::All<IBank> panels, hud::IStatusBar* healthManager,
              construction::ResetReplace* resetReplace, core::ScreenStateChange& screenStateChange,
              core::OpenWindow& openWindow, core::OnBack& onBack, shop::LootboxManager* lootboxes)
      : AbstractWindowManager(view),
        _bank(view),
        _panels(std::move(panels)),
        _healthManager(healthManager),
        _resetReplace(resetReplace),
        _screenStateChange(screenStateChange),
        _openWindow(openWindow),
        _onBack(onBack),
        _lootboxes(lootboxes) {}

  bool IsOpen() const { return _isOpen; }

  void Open(std::string rubric) override;
  void Show() override;
  void Listen() override;
  void Unlisten() override;
  void Hide(ui::Action onComplete) override;

 private:
  IBank& Shelves() const { return PanelOf(_panels, "RegularIAPs"); }
  void OnClose();

  engine::Ref<UIBankView> _bank;
  engine::All<IBank> _panels;
  hud::IStatusBar* _healthManager;  // none where nobody plays, as on the map
  construction::ResetReplace* _resetReplace;
  core::ScreenStateChange& _screenStateChange;
  core::OpenWindow& _openWindow;
  core::OnBack& _onBack;
  shop::LootboxManager* _lootboxes;
  bool _isOpen = false;
};

}  // namespace game::windows
