// A button of the play screen that unfolds into a button for each reward. Each button shows how long its
// reward still takes, or a mark when the reward is ready.
#pragma once

#include "game/hud/HudPanelManager.hpp"
#include "game/items/HintStatus.hpp"
#include "game/ui/UnfoldButton.hpp"

namespace game::progression {

enum class TypeRewardsButton { Dummy, Newbie, Time, Chest };
NAMES(TypeRewardsButton, Dummy, Newbie, Time, Chest)

class RewardButton : public ui::UISimpleButton {
 public:
  TypeRewardsButton Type() const { return MyType; }
  void SetTime(const std::string& text);
  void SetEndTimeMarker();
  bool IsEndTime() const { return _redMarkBlock->IsActiveItself(); }

 private:
  TypeRewardsButton MyType = TypeRewardsButton::Dummy;
  engine::Ref<engine::Object> _timeBlock, _redMarkBlock;
  engine::Ref<engine::Label> _timeValue;
  FIELDS(RewardButton, MyType, _timeBlock, _redMarkBlock, _timeValue)
};

class UnfoldButtonForRewardsPanel : public ui::AbstractPanel {
 public:
  void Init();
  void EnableButton(TypeRewardsButton type, bool isEnable);
  /// Makes this the button that is seen while the others are folded. Does nothing while an enabled chest has
  /// that place.
  void SetMain(TypeRewardsButton type);
  TypeRewardsButton GetCurrentMain() const;
  RewardButton& Button(TypeRewardsButton type) const { return *_buttons[Place(type)]; }
  /// Unfolds the buttons if this one is hidden.
  void Reveal(TypeRewardsButton type);

 private:
  void OnFrame() override;
  int Place(TypeRewardsButton type) const;
  RewardButton* Main() const;  // null when no button is enabled

  std::vector<engine::Ref<RewardButton>> _buttons;  // in the order of the row
  engine::Ref<ui::UIUnfoldButton> _unfold;
  std::string _key;  // does the same as a press on the main button
  FIELDS(UnfoldButtonForRewardsPanel, _buttons, _unfold, _key)
};

class UnfoldButtonForRewardsManager
    : public ui::AbstractPanelManager<UnfoldButtonForRewardsPanel, hud::IHud> {
 public:
  UnfoldButtonForRewardsManager() { _view->Init(); }

  std::string Uid() const override { return "RewardButton"; }
  void Attach(engine::Object* parent) override;

  void ListenButton(TypeRewardsButton type, const ui::Action& onClick);
  void EnableButton(TypeRewardsButton type, bool isEnable) { _view->EnableButton(type, isEnable); }
  void SetMain(TypeRewardsButton type);
  TypeRewardsButton GetCurrentMain() const { return _view->GetCurrentMain(); }
  void SetTime(TypeRewardsButton type, int seconds);  // until the reward is ready
  void SetEndTime(TypeRewardsButton type);            // the reward is ready

 private:
  items::HintStatusManager& _hints = engine::Bound();
};

}  // namespace game::progression
