#include "game/progression/UnfoldButtonForRewardsManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/TimeUtil.hpp"

namespace game::progression {

COMPONENT(RewardButton)
COMPONENT(UnfoldButtonForRewardsPanel)

void RewardButton::SetTime(const std::string& text) {
  _timeBlock->SetActive(true);
  _redMarkBlock->SetActive(false);
  _timeValue->SetText(text);
}

void RewardButton::SetEndTimeMarker() {
  _timeBlock->SetActive(false);
  _redMarkBlock->SetActive(true);
}

void UnfoldButtonForRewardsPanel::Init() {
  std::vector<ui::UISimpleButton*> buttons;
  for (const auto& button : _buttons) buttons.push_back(&*button);
  _unfold->Initialization(buttons);
  for (const auto& button : _buttons)
    button->Listen([type = button->Type()] {
      engine::LogError("Забыли подписать кнопку " + std::string(engine::NameOf(type)));
    });
}

int UnfoldButtonForRewardsPanel::Place(TypeRewardsButton type) const {
  const auto button =
      std::ranges::find(_buttons, type, [](const engine::Ref<RewardButton>& each) { return each->Type(); });
  if (button == _buttons.end())
    throw std::out_of_range("there is no button for " + std::string(engine::NameOf(type)));
  return static_cast<int>(button - _buttons.begin());
}

RewardButton* UnfoldButtonForRewardsPanel::Main() const {
  for (size_t place = 0; place < _buttons.size(); ++place)
    if (_unfold->IsMain(static_cast<int>(place))) return _buttons[place];
  return nullptr;
}

TypeRewardsButton UnfoldButtonForRewardsPanel::GetCurrentMain() const {
  const RewardButton* const main = Main();
  return main ? main->Type() : TypeRewardsButton::Dummy;
}

void UnfoldButtonForRewardsPanel::OnFrame() {
  if (RewardButton* const main = Main(); main && engine::Input::WentDown(_key)) main->Click();
}

void UnfoldButtonForRewardsPanel::EnableButton(TypeRewardsButton type, bool isEnable) {
  _unfold->EnableButton(Place(type), isEnable);
}

void UnfoldButtonForRewardsPanel::SetMain(TypeRewardsButton type) {
  const int place = Place(type);
  const bool isChest = _buttons.front()->Type() == TypeRewardsButton::Chest && _unfold->IsEnabledButton(0);
  if (place == 0 || isChest) return;
  _unfold->SetMain(place);
  std::rotate(_buttons.begin(), _buttons.begin() + place, _buttons.begin() + place + 1);
}

void UnfoldButtonForRewardsPanel::Reveal(TypeRewardsButton type) {
  if (!_unfold->IsMain(Place(type))) _unfold->OnOpen();
}

/// The sandbox has no rewards.
void UnfoldButtonForRewardsManager::Attach(engine::Object* parent) {
  if (!core::SaveSwitches::SandboxEnabled) AbstractPanelManager::Attach(parent);
}

/// A press also closes a hint that points at one of the buttons.
void UnfoldButtonForRewardsManager::ListenButton(TypeRewardsButton type, const ui::Action& onClick) {
  _view->Button(type).Listen([=, this] {
    _hints.Close();
    ui::Do(onClick);
  });
}

/// When a chest takes the first place, a hint tells what it is.
void UnfoldButtonForRewardsManager::SetMain(TypeRewardsButton type) {
  _view->SetMain(type);
  if (type != TypeRewardsButton::Chest) return;
  engine::Canvas::LayOutNow(_view->Owner());  // the button has only just got its place
  const engine::Object& button = _view->Button(type).Owner();
  const glm::vec3 below(0, button.Find<engine::Rect>()->From().y, 0);
  _hints.ShowStatus(button.ToWorld(below), "Dublon2", items::HintDirection::Under, false);
}

void UnfoldButtonForRewardsManager::SetTime(TypeRewardsButton type, int seconds) {
  _view->Button(type).SetTime(core::TimeUtil::GetHMS(seconds));
}

void UnfoldButtonForRewardsManager::SetEndTime(TypeRewardsButton type) {
  RewardButton& button = _view->Button(type);
  if (button.IsEndTime()) return;
  button.SetEndTimeMarker();
  _view->Reveal(type);
}

}  // namespace game::progression
