// The buttons of the play screen that belong to no single feature.
#pragma once

#include "game/construction/ReplaceSignals.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/hud/HudButton.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::construction {
class ChangeModeBuilder;
}
namespace game::player {
class MovementController;
}

namespace game::hud {

class PauseButton : public HudButton {
 public:
  PauseButton();
  void Press() override;

 private:
  ui::WindowsController& _windows = engine::Bound();
};

class PhotoButton : public HudButton {
 public:
  PhotoButton() : HudButton("Photo") {}
  void Refresh() override { _view->Owner().SetActive(!_situation.IsAshore() && !_situation.IsBuilding()); }
  void Press() override;

 private:
  ui::WindowsController& _windows = engine::Bound();
  core::DisableFishing& _disableFishing = engine::Bound();
};

class BackpackButton : public HudButton {
 public:
  BackpackButton();
  bool OpensWindow() const override { return true; }
  void Refresh() override;
  void Press() override;

 private:
  ui::WindowsController& _windows = engine::Bound();
  core::DisableFishing& _disableFishing = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
};

class CraftingButton : public HudButton {
 public:
  CraftingButton();
  bool OpensWindow() const override { return true; }
  void Refresh() override;
  void Press() override;
  /// Lets a mark flash on the button, and its window open with this recipe. "" ends both.
  void Suggest(const std::string& recipe);

 private:
  ui::WindowsController& _windows = engine::Bound();
  core::DisableFishing& _disableFishing = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
  std::string _recipe;
};

class JumpButton : public HudButton {
 public:
  JumpButton() : HudButton("Jump") {}
  void Refresh() override;
  void Press() override;

 private:
  player::MovementController& _movement = engine::Bound();
};

/// Begins the mode in which the player moves what stands on the dove.
class MoveButton : public HudButton {
 public:
  MoveButton() : HudButton("Replace") {}
  void Refresh() override;
  void Press() override;

 private:
  core::DisableFishing& _disableFishing = engine::Bound();
  construction::ReplaceSignals& _replace = engine::Bound();
  std::shared_ptr<core::IObserverLite<construction::ReplaceCondition>> _condition =
      construction::kReplaceCondition.Read();
};

/// Switches whether the view turns by itself to where a building fits.
class MagnetButton : public HudButton {
 public:
  MagnetButton() : HudButton("ChangeMode") {}
  void Refresh() override;
  void Press() override;

 private:
  construction::ChangeModeBuilder& _mode = engine::Bound();
  core::AlertsHide& _alertsHide = engine::Bound();
};

}  // namespace game::hud
