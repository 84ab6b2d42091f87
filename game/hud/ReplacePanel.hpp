// The buttons of building mode and move mode.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuildReplacer.hpp"
#include "game/construction/Renewal.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/hud/AnimatorButton.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/items/Items.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/quests/Interactable.hpp"
#include "game/ui/AlertPopups.hpp"

namespace game::hud {

class ReplacePanel : public ui::AbstractPanel {
 public:
  struct Actions {
    ui::Action Cancel, Rotate, Replace, Remove, Upgrade, GetForReplace;
  };
  void Listen(const Actions& actions);

  void ShowSelecting();
  void ShowCarrying(bool canRemove);
  /// `isThere`: something that can be taken is in the middle of the screen.
  void ShowAim(bool isThere);
  /// `onEnd` runs when the buttons are gone, unless there were none.
  void Close(ui::Action onEnd = {});
  /// Takes what is aimed at, or puts down what is carried.
  void Act();

 private:
  void OnLateFrame() override;

  bool _hasAnswered = false;  // the Escape that is still down has closed another window
  engine::Ref<UIAnimatorButton> _cancel, _rotate, _remove;
  engine::Ref<ui::UISimpleButton> _replace, _getForReplace, _upgrade;
  FIELDS(ReplacePanel, _cancel, _rotate, _remove, _replace, _getForReplace, _upgrade)
};

/// Says which piece in the middle of the screen the new piece can replace, why the new piece can't stand
/// there, or why a building can't be moved.
class WhyNotHint : public engine::Component {
 public:
  void Inject(construction::INewBuildPreview& preview, construction::INewBuildReplacer& replacer,
              construction::Renewal& renewal, ui::LocalizationManager& localization) {
    _preview = &preview;
    _replacer = &replacer;
    _renewal = &renewal;
    _localization = &localization;
  }

 private:
  void OnFrame() override;
  void ShowOlder(const std::string& older);
  void ShowWhyNot(const std::string& whyNot);

  construction::INewBuildPreview* _preview = nullptr;
  construction::INewBuildReplacer* _replacer = nullptr;
  construction::Renewal* _renewal = nullptr;
  ui::LocalizationManager* _localization = nullptr;
  std::string _whyNot, _older;
  engine::Ref<quests::InteractableComponent> _lesson;  // on the build button; off while nothing can be built
  engine::Ref<engine::Object> _upgrade;
  FIELDS(WhyNotHint, _lesson, _upgrade)
};

class ReplacePanelManager : public ui::AbstractPanelManager<ReplacePanel, IHud> {
 public:
  ReplacePanelManager();

  std::string Uid() const override { return "Replace"; }
  void Listen() override;

 private:
  void OnInit();
  void OnHighLight(bool selected, engine::Object* building);
  void OnChoose() { _view->ShowCarrying(!_isIndestructible); }
  void OnReset();
  void OnCraft();

  void GetForReplace();
  void Replace();
  void Remove();
  void Close();
  bool CanBeRemoved(engine::Object& building);

  core::HideBeltBar& _hideBeltBar = engine::Bound();
  core::PressButton& _pressButton = engine::Bound();
  construction::ReplaceSignals& _signals = engine::Bound();
  const ui::OpenSignal<ui::YesNoPopupManager, ui::YesNoData> _ask;
  engine::Ref<player::ArmsDrawer> _arms = engine::Bound();
  const items::Items& _items = engine::Bound();
  construction::INewBuild& _build = engine::Bound();
  construction::INewBuildPreview& _preview = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  engine::Ref<engine::Object> _selected;  // the building that can be taken now
  bool _isCraftNow = false, _isIndestructible = false;
};

}  // namespace game::hud
