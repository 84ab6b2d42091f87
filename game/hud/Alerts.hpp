// Short notices over the play screen. The first line also carries the task at hand; the second has an icon
// and can be tapped. Any feature shows a row of the table by its uid: `alertsShow.Fire("InventoryFull")`.
#pragma once

#include "game/core/AlertSignals.hpp"
#include "game/core/DataService.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/LevelManager.hpp"
#include "game/hud/AlertActions.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/hud/PlayerSituation.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"

namespace game::hud {

enum class AlertVisibleType { Everywhere, OnlyDove };
NAMES(AlertVisibleType, Everywhere, OnlyDove)

struct AlertValue {
  std::string Uid;
  core::AlertTypes Type = core::AlertTypes::First;
  int Priority = 0;  // decides whether a notice takes the line from another
  float Time = 0;    // seconds until the notice leaves by itself; 0: it stays
  std::string Txt, Icon;
  AlertActionClickType Action = AlertActionClickType::None;
  std::string AlertActionParameter;
  AlertVisibleType Visible = AlertVisibleType::Everywhere;
  engine::ClipRef Sound;
  FIELDS(AlertValue, Uid, Type, Priority, Time, Txt, Icon, Action, AlertActionParameter, Visible, Sound)
};

/// Fired with the sound of a notice that comes through `AlertsManager::Show`, not by its uid.
struct PlayAlertSound : engine::Signal<engine::ClipRef> {};

class AlertData {
 public:
  /// Null, and a line in the log, for an unknown uid.
  const AlertValue* Get(const std::string& uid) const;

 private:
  std::vector<AlertValue> _res;
  FIELDS(AlertData, _res)
};

class AlertsWindow : public ui::AbstractPanel {
 public:
  void Listen(const ui::Action& onSecondClick);
  /// `action` runs each time the panel is shown.
  void ListenOnEnable(ui::Action action) { _onEnablePanel = std::move(action); }

  void ShowFirst(const std::string& text);
  void HideFirst();
  void ShowSecond(const std::string& text, const std::string& icon, bool isEnemy);
  void HideSecond(bool isEnemy);

 private:
  void OnEnabled() override;

  engine::Ref<engine::Animator> _first, _second, _enemyAnimator;
  engine::Ref<engine::Label> _firstTxt, _secondTxt, _enemyTxt;
  engine::Ref<engine::Image> _secondIcon, _enemyIcon;
  engine::Ref<engine::Object> _normalView, _enemyView;
  engine::Ref<ui::UIButtonForMainScreenPanel> _normalSecondButton, _enemySecondButton;
  ui::Action _onEnablePanel;
  FIELDS(AlertsWindow, _first, _second, _enemyAnimator, _firstTxt, _secondTxt, _enemyTxt, _secondIcon,
         _enemyIcon, _normalView, _enemyView, _normalSecondButton, _enemySecondButton)
};

class AlertsManager : public ui::AbstractPanelManager<AlertsWindow, IHud> {
 public:
  static constexpr const char* SAVE_KEY = "permanent.second.alert";

  AlertsManager();

  std::string Uid() const override { return "Alerts"; }
  void Attach(engine::Object* parent) override;
  void Listen() override;

  /// Shows the notice whatever its priority. From then on `onHide` runs whenever a notice of the second line
  /// ends.
  void Show(const AlertValue& value, ui::Action onHide);
  bool IsActive() const { return _view->Owner().IsActive(); }

 private:
  struct ShowValue {
    int TimerId = -1;
    int Priority = -1;  // -1: the line is free
  };

  void OnSignalShow(const std::string& uid);
  void OnNotice(const std::string& text);
  bool IsUrgent(const AlertValue& value) const;
  bool IsSeenHere(const AlertValue& value) const;
  void OnSignalHide(core::AlertTypes type);
  void OnTutorialShow(const std::string& text);
  void OnTutorialHide();
  void OnEndGameTimer(int id);
  void OnEnablePanel();
  void OnLanguageChanged();
  void OnSecondAlertClick();
  void OnUnload();

  void Show(const AlertValue& value);
  void ShowAgain(const AlertValue& value);
  void Hide(core::AlertTypes type);
  void HideFirst();
  void ShowPermanent();
  void ShowFirstLine();
  void LoadPermanent();

  core::GameTimer& _timer = engine::Bound();
  PlayerSituation& _situation = engine::Bound();
  const AlertData& _data = engine::Bound();
  PlayAlertSound& _playSound = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  AlertActions& _actions = engine::Bound();
  core::IDataService& _dataService = engine::Bound();

  ShowValue _firstTimerId, _secondTimerId;
  std::optional<AlertValue> _first;                // on the first line
  std::optional<AlertValue> _lastValue;            // latest notice of the second line
  std::optional<AlertValue> _lastSecondPermanent;  // comes back after others, in its first 15 seconds
  std::optional<int> _permanentTimerId;
  bool _isPermanentRead = false;
  bool _isNowShowSecondEnemy = false, _isNowShowSecond = false;
  std::string _task;  // shown while the first line has no notice: a text or its key
  ui::Action _onHide;
};

}  // namespace game::hud
