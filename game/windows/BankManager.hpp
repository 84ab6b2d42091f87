// The shop's window.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/shop/LootboxManager.hpp"
#include "game/windows/RootViews.hpp"

namespace game::windows {

/// Opened with the rubric to begin at, such as "Money" or "Mail".
class BankManager : public ui::AbstractWindowManager<UIBankView>,
                    public ui::IRootWindow,
                    public ui::IPausesTime,
                    public ui::IOpen<std::string> {
 public:
  bool IsOpen() const { return _isOpen; }

  void Open(std::string rubric) override;
  void Show() override;
  void Listen() override;
  void Unlisten() override;
  void Hide(ui::Action onComplete) override;

 private:
  ui::IBank& Shelves() const { return ui::PanelOf(_panels, "RegularIAPs"); }
  void OnClose();

  engine::All<ui::IBank> _panels = engine::Bound();
  hud::IStatusBar* _healthManager = engine::Bound();
  construction::ResetReplace* _resetReplace = engine::Bound();
  core::ScreenStateChange& _screenStateChange = engine::Bound();
  core::OpenWindow& _openWindow = engine::Bound();
  shop::LootboxManager* _lootboxes = engine::Bound();
  bool _isOpen = false;
};

}  // namespace game::windows
