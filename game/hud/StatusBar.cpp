#include "game/hud/StatusBar.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::hud {
namespace {

struct CellShape {
  float Size, Spacing;
};
constexpr CellShape kOnPlayScreen{80, 15}, kInWindows{72, 18};

float Towards(float value, float goal, float step) {
  return std::abs(goal - value) <= step ? goal : value + std::copysign(step, goal - value);
}

}  // namespace

COMPONENT(UIStatus)
COMPONENT(UIExpiriencePanel)
COMPONENT(UIHudStatusBar)
COMPONENT(AdvancedLevelSetter)

void UIStatus::OnEnabled() { _myHint = Owner().FindBelow<items::HintStatusComponent>(); }

void UIStatus::SetValue(int value, int max, bool isPlayerScreen) {
  const float part = max > 0 ? static_cast<float>(value) / max : 0;
  _image->Set(part);
  if (value - std::exchange(_oldValue, value) >= 5) _image->SetCallback([this] { ShowAnimation(); });

  const bool isWhole = !isPlayerScreen || (_myHint && _myHint->IShowNow);
  _poloska->SetActive(isWhole);
  _maxAmount->Owner().SetActive(isWhole);
  _maxAmount->SetText(std::to_string(max));
  const bool isLow = !isWhole && part < 0.5f;
  _currentAmount->Owner().SetActive(isWhole || isLow);
  _currentAmount->SetText(std::to_string(value));
  _icon->SetEnabled(!isWhole);
  _icon->Color.a = isLow ? 0.25f : 1;  // behind the number
}

void UIStatus::ShowAnimation() {
  if (_animator && _animator->Owner().IsActive()) _animator->SetTrigger("OnConsume");
}

void UIStatus::Show() {
  if (std::exchange(_isVisible, true)) return;
  Owner().SetActive(true);
}

void UIStatus::Hide() {
  if (std::exchange(_isVisible, false)) _animator->SetTrigger("Hide");
}

void UIExpiriencePanel::Show(const std::string& amount) {
  if (!Owner().IsActive()) return;
  _list.push_back(amount);
  if (!_isBusy) Listen();
}

void UIExpiriencePanel::Listen() {
  StopRoutines();
  _isBusy = !_list.empty() && Owner().IsActive();
  if (_isBusy) Run(ShowAll());
}

void UIExpiriencePanel::Unlisten() {
  StopRoutines();
  _isBusy = true;
  for (const auto& text : _objects) text->Owner().SetActive(false);
}

engine::Routine UIExpiriencePanel::ShowAll() {
  while (!_list.empty()) {
    const auto free = std::find_if(_objects.begin(), _objects.end(),
                                   [](const auto& text) { return !text->Owner().IsActiveItself(); });
    if (free != _objects.end()) {
      (*free)->SetText(_list.front());
      (*free)->Owner().SetActive(true);
      _list.erase(_list.begin());
    }
    co_await engine::Seconds{0.35};
  }
  _isBusy = false;
}

void UIHudStatusBar::OnCreated() {
  const bool isSandbox = core::SaveSwitches::SandboxEnabled;
  _statuses->Owner().SetActive(!isSandbox);
  if (isSandbox) return;
  ShowStatus(player::PlayerStatus::THIRST);
  ShowStatus(player::PlayerStatus::HUNGER);
}

UIStatus* UIHudStatusBar::Find(const std::string& uid) const {
  for (const auto& status : _uiStatus)
    if (status->Uid() == uid) return &*status;
  return nullptr;
}

void UIHudStatusBar::SetProcesses(int current, int max) {
  if (!_processesText) return;
  _processesText->SetText(
      engine::Format(max < current ? "<color=#FFBD01>{0}</color>/{1}" : "{0}/{1}", current, max));
  if (_processesHint) _processesHint->SetUid("Proc2");
}

void UIHudStatusBar::ListenButtonProcesses(ui::Action onBank, ui::Action onBankMoney) {
  if (std::exchange(_onListen, true)) return;
  _banks.at(0)->Listen(std::move(onBankMoney));
  _banks.at(1)->Listen(std::move(onBank));
}

void UIHudStatusBar::ShowMoney(bool isInShop) {
  _moneyStatusButton->SetActive(isInShop);
  _shopStatusButton->SetActive(!isInShop);
}

void UIHudStatusBar::ShowStatus(const std::string& uid) {
  if (UIStatus* const status = Find(uid)) status->Show();
}

void UIHudStatusBar::HideStatus(const std::string& uid) {
  if (UIStatus* const status = Find(uid)) status->Hide();
}

void UIHudStatusBar::Refresh(const player::PlayerStatus& status, bool isPlayerScreen) {
  if (++_refreshPause < 5) return;
  _refreshPause = 0;
  for (const player::Status* each : {&status.Health, &status.Thirst, &status.Hunger})
    if (UIStatus* const shown = Find(each->Uid()))
      shown->SetValue(each->Value, each->Maximum, isPlayerScreen);
  if (std::exchange(_isOldStatusPlayerScreen, isPlayerScreen) == isPlayerScreen) return;
  const CellShape& shape = isPlayerScreen ? kOnPlayScreen : kInWindows;
  _endCellSize = shape.Size;
  _endSpacing = shape.Spacing;
}

void UIHudStatusBar::OnFrame() {
  if (_endCellSize == 0) return;
  const float time = static_cast<float>(engine::clock::Delta());
  _statuses->Spacing = {Towards(_statuses->Spacing.x, _endSpacing, std::max(time, 0.1f)), 0};
  if (std::abs(_statuses->Cell.x - _endCellSize) > 2) {
    _statuses->Cell = glm::vec2(Towards(_statuses->Cell.x, _endCellSize, 50 * time));
  } else {
    _statuses->Cell = glm::vec2(_endCellSize);
    _statuses->Spacing.x = _endSpacing;
    _endCellSize = 0;
  }
}

void AdvancedLevelSetter::Set(int playerLevel, int exp, int maxExp) {
  _currentLevel->SetText(std::to_string(playerLevel));
  _nextLevel->SetText(std::to_string(playerLevel + 1));
  _expRect->Fill = maxExp > 0 ? static_cast<float>(exp) / maxExp : 0;
  _extText->SetText(engine::Format("{0}: {1} / {2}", _localization->Get("Exp.Name"), exp, maxExp));
}

}  // namespace game::hud
