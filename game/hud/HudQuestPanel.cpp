#include "game/hud/HudQuestPanel.hpp"

#include "engine/scene/Describe.hpp"

namespace game::hud {

COMPONENT(UIHudQuestPanel)

void UIHudQuestPanel::Listen(std::function<void(std::string)> onClick, ui::Action onActive) {
  _onActive = std::move(onActive);
  for (const auto& button : _buttons) ListenTo(button, [=] { onClick(button->Uid); });
}

ui::UIQuestButton* UIHudQuestPanel::Find(const std::string& uid) const {
  const auto found = std::ranges::find_if(_buttons, [&](const auto& button) { return button->Uid == uid; });
  return found == _buttons.end() ? nullptr : found->Get();
}

void UIHudQuestPanel::Add(const std::string& uid, const std::string& icon) {
  const auto free =
      std::ranges::find_if(_buttons, [](const auto& button) { return !button->Owner().IsActiveItself(); });
  if (free == _buttons.end()) return;
  (*free)->Show(uid, icon);
  (*free)->Highlight();
}

void UIHudQuestPanel::Show(const std::string& uid, const std::string& icon) {
  if (auto* const button = Find(uid)) button->Show(uid, icon);
}

void UIHudQuestPanel::Remove(const std::string& uid) {
  if (auto* const button = Find(uid)) button->Hide();
}

void UIHudQuestPanel::Highlight(const std::string& uid) {
  if (auto* const button = Find(uid)) button->Highlight();
}

void UIHudQuestPanel::Shade(const std::string& uid) {
  if (auto* const button = Find(uid)) button->Shade();
}

}  // namespace game::hud
