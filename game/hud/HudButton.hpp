// A button of the play screen, with its key. A new one takes
// - a class derived from HudButton that tells what a press does: `_windows.Window<BellManager>().Fire()`.
//   `engine::Bound<ui::WindowKeys>().SetKey<BellView>(Key())` in its constructor lets its key close that
//   window,
// - a template in data/resources/HudButtons with its position for touch and for the mouse, its picture and
//   its `_key`, which README.md lists. Scripts find buttons by name, so its name differs from that of the
//   window,
// - and `scene.Bind<BellButton, hud::HudButton>()` where its feature is installed.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/core/Loading.hpp"
#include "game/hud/AnimatorButton.hpp"
#include "game/hud/PlayerSituation.hpp"
#include "game/ui/KeyLabel.hpp"

namespace game::quests {
class EnabledButtonsInTutorialManager;
}

namespace game::hud {

class HudButtonView : public UIAnimatorButton {
 public:
  void Inject(const core::Loading* loading) { _loading = loading; }

  void Click() override;
  void Block(bool on);
  void SetFlashing(bool on);
  /// Shows the picture with this index and hides the button's other pictures.
  void SetLook(size_t index);
  /// The name by which lessons allow the button while they block others. "" is always allowed.
  const std::string& Lesson() const { return _lesson; }
  const std::string& Key() const { return _key; }

 private:
  void OnStarted() override;
  void OnFrame() override;

  const core::Loading* _loading = nullptr;
  std::string _key, _lesson;
  engine::Ref<ui::KeyLabel> _label;
  std::vector<engine::Ref<engine::Object>> _looks;
  bool _isFlashing = false;
  FIELDS_AFTER(UISelectorButton, HudButtonView, _key, _lesson, _label, _looks)
};

class HudButton {
 public:
  virtual ~HudButton() = default;

  void Attach(engine::Object& parent);
  void Listen();
  void Unlisten();
  /// Called in every frame of play. Sets whether the button is there, its picture and whether it is blocked.
  virtual void Refresh() {}
  virtual void Press() = 0;
  /// Whether the button's key also works in the windows of other buttons for which this is true.
  virtual bool OpensWindow() const { return false; }
  const std::string& Key() const { return _view->Key(); }
  void Click() { _view->Click(); }
  /// Lets a mark flash on the button until the next press. The mark is hidden while the button is blocked.
  void SetFlashing(bool on) { _view->SetFlashing(on); }

 protected:
  explicit HudButton(const std::string& name);  // the template's name
  /// Called when the blocked button is pressed. Says why nothing happens.
  virtual void Refuse();
  /// Shows the notice if `isPrevented`, and returns that.
  bool RefuseIf(bool isPrevented, const char* notice);
  bool RefuseIfHookOut() { return RefuseIf(_situation.AreHandsBusy(), "HookOut"); }
  bool RefuseIfAttacked() { return RefuseIf(_situation.IsAttacked(), "SharkFirst"); }

  PlayerSituation& _situation = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  engine::Ref<HudButtonView> _view;

 private:
  quests::EnabledButtonsInTutorialManager& _lessons = engine::Bound();
};

}  // namespace game::hud
