// Level, health, thirst and hunger at the top of the play screen. The big windows borrow the same bar.
#pragma once

#include "game/hud/HudPanelManager.hpp"
#include "game/items/HintStatus.hpp"
#include "game/player/PlayerStatus.hpp"
#include "game/shop/RedMarkerShop.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/Progress.hpp"

namespace game::hud {

/// One of the vitals, a ring that empties around its icon. The play screen shows its number only when it is
/// low or its hint is open.
class UIStatus : public engine::Component {
 public:
  const std::string& Uid() const { return _uid; }
  void SetValue(int value, int max, bool isPlayerScreen);
  void Show();
  void Hide();

 private:
  void OnEnabled() override;
  void OnAnimationDone() { Owner().SetActive(_isVisible); }
  void ShowAnimation();

  std::string _uid;  // of the player's status
  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::Label> _currentAmount, _maxAmount;
  engine::Ref<engine::Object> _poloska;  // the stroke between the two numbers
  engine::Ref<ui::ContinuousFillImage> _image;
  engine::Ref<engine::Image> _icon;
  bool _isVisible = false;
  engine::Ref<items::HintStatusComponent> _myHint;
  int _oldValue = 0;
  FIELDS(UIStatus, _uid, _animator, _currentAmount, _maxAmount, _poloska, _image, _icon, _isVisible)
  OPERATIONS(UIStatus, OnAnimationDone)
};

/// Shows gained experience, one amount after the other.
class UIExpiriencePanel : public engine::Component {
 public:
  void Show(const std::string& amount);
  void Listen();
  void Unlisten();

 private:
  engine::Routine ShowAll();

  std::vector<engine::Ref<engine::Label>> _objects;  // each label hides itself once it has been seen
  std::vector<std::string> _list;
  bool _isBusy = false;  // amounts are being shown, or wait for `Listen`
  FIELDS(UIExpiriencePanel, _objects)
};

class UIHudStatusBar : public ui::AbstractPanel {
 public:
  void SetLevel(int level) { _level->SetText(std::to_string(level)); }
  void SetProgress(float value) { _expirience->Fill = value; }
  void ShowExpirience(const std::string& amount) { _expiriencePanel->Show(amount); }
  void SetProcesses(int current, int max);
  void SetDublons(int count) { _dublons->SetText(std::to_string(count)); }

  void ListenButtonProcesses(ui::Action onBank, ui::Action onBankMoney);
  void ShowShopButtons(bool show) { _rightButtonsBlock->SetActive(show); }
  /// Shows the player's dublons while the shop is open, else the button that opens the shop.
  void ShowMoney(bool isInShop);
  void SetShopMark(int mark) { _redMarkedShop->Show(mark); }
  void ShowStatus(const std::string& uid);
  void HideStatus(const std::string& uid);
  /// The object that holds health, thirst and hunger. Its size doesn't change while one of them is animated.
  const engine::Object& Statuses() const { return _statuses->Owner(); }

  /// Only every fifth call does something.
  void Refresh(const player::PlayerStatus& status, bool isPlayerScreen);
  void Listen() { ListenTo(_expiriencePanel); }

 private:
  void OnCreated() override;
  void OnFrame() override;
  UIStatus* Find(const std::string& uid) const;

  engine::Ref<engine::Image> _expirience;
  engine::Ref<engine::Label> _level, _processesText, _dublons;
  engine::Ref<UIExpiriencePanel> _expiriencePanel;
  std::vector<engine::Ref<UIStatus>> _uiStatus;
  engine::Ref<engine::Layout> _statuses;
  engine::Ref<engine::Object> _rightButtonsBlock, _shopStatusButton, _moneyStatusButton;
  std::vector<engine::Ref<ui::UISimpleButton>> _banks;  // open the shop at its dublons, and the whole shop
  engine::Ref<items::HintStatusComponent> _processesHint;
  engine::Ref<shop::RedMarkerShop> _redMarkedShop;
  FIELDS(UIHudStatusBar, _expirience, _level, _processesText, _dublons, _expiriencePanel, _uiStatus,
         _statuses, _rightButtonsBlock, _shopStatusButton, _moneyStatusButton, _banks, _processesHint,
         _redMarkedShop)

  bool _onListen = false, _isOldStatusPlayerScreen = true;
  int _refreshPause = 0;
  float _endCellSize = 0, _endSpacing = 0;  // the size and spacing that the vitals change to; 0: they stay
};

/// The player's level, with the experience that the next level takes.
class AdvancedLevelSetter : public engine::Component {
 public:
  void Inject(ui::LocalizationManager& localization) { _localization = &localization; }
  void Set(int playerLevel, int exp, int maxExp);

 private:
  engine::Ref<engine::Label> _currentLevel, _nextLevel, _extText;
  engine::Ref<engine::Image> _expRect;
  ui::LocalizationManager* _localization = nullptr;
  FIELDS(AdvancedLevelSetter, _currentLevel, _nextLevel, _extText, _expRect)
};

}  // namespace game::hud
