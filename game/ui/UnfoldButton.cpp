#include "game/ui/UnfoldButton.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"

namespace game::ui {

COMPONENT(UIUnfoldButton)

void UIUnfoldButton::OnCreated() {
  _openButton->Listen([this] { OnOpen(); });
  _closeButton->Listen([this] { OnClose(); });
  _openButton->Owner().SetActive(false);
  _strip->Owner().SetActive(false);
}

void UIUnfoldButton::Initialization(const std::vector<UISimpleButton*>& buttons) {
  _buttons.clear();
  for (UISimpleButton* button : buttons) {
    button->Owner().SetParent(&_back->Owner());
    button->Owner().SetActive(false);
    button->Owner().SetSiblingIndex(static_cast<int>(_buttons.size()));
    _buttons.push_back({button});
  }
}

void UIUnfoldButton::EnableButton(int index, bool isEnable) {
  if (std::exchange(_buttons[index].IsEnabled, isEnable) != isEnable) OnClose();
}

int UIUnfoldButton::Enabled() const {
  return static_cast<int>(std::ranges::count(_buttons, true, &InnerButton::IsEnabled));
}

int UIUnfoldButton::Main() const {
  const auto main =
      std::find_if(_buttons.begin(), _buttons.end(), [](const InnerButton& each) { return each.IsEnabled; });
  return main == _buttons.end() ? -1 : static_cast<int>(main - _buttons.begin());
}

bool UIUnfoldButton::IsMain(int index) const { return Main() >= 0 && Main() == index; }

void UIUnfoldButton::SetMain(int index) {
  if (index == 0) return;
  _buttons[index].Button->Owner().MoveToFirst();
  std::rotate(_buttons.begin(), _buttons.begin() + index, _buttons.begin() + index + 1);
  OnClose();
}

void UIUnfoldButton::Listen(const std::function<void(int)>& onClick) {
  for (size_t index = 0; index < _buttons.size(); ++index)
    _buttons[index].Button->Listen(onClick, static_cast<int>(index));
}

void UIUnfoldButton::OnClose() {
  const int main = Main();
  _strip->Owner().SetActive(main >= 0);
  for (int index = 0; index < static_cast<int>(_buttons.size()); ++index)
    _buttons[index].Button->Owner().SetActive(index == main);
  Slide(BACK_START_SIZE, [this] {
    _openButton->Owner().SetActive(Enabled() > 1);
    _closeButton->Owner().SetActive(false);
  });
}

void UIUnfoldButton::OnOpen() {
  const int enabled = Enabled();
  if (enabled < 2) return;
  const float width = _buttons.front().Button->Owner().Find<engine::Rect>()->Width();
  const float spacing = _back->Spacing.x;
  Slide((width + spacing) * (enabled - 1) + BACK_START_SIZE, [this] {
    for (const InnerButton& each : _buttons) each.Button->Owner().SetActive(each.IsEnabled);
    _openButton->Owner().SetActive(false);
    _closeButton->Owner().SetActive(true);
    _timeForClose = engine::clock::Game() + TIME_TO_CLOSE;
  });
}

void UIUnfoldButton::Slide(float width, Action then) {
  engine::StopTweens(*_strip);  // a new slide replaces the one that runs
  engine::Tween(*_strip)
      .Value(_strip->Width(), width, ANIMATION_TIME, [strip = _strip](float now) { strip->SetWidth(now); })
      .Then(std::move(then));
}

void UIUnfoldButton::OnFrame() {
  if (_timeForClose == 0 || engine::clock::Game() < _timeForClose) return;
  _timeForClose = 0;
  OnClose();
}

}  // namespace game::ui
