#include "game/windows/ChangeNamePopup.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"

namespace game::windows {

COMPONENT(ChangeNamePopup)

void ChangeNamePopup::SetNick(const std::string& name) {
  _mainPrevNick = _prevNick = name;
  _inputField->SetText(name);
}

bool ChangeNamePopup::IsName(const std::string& text) {
  const std::u32string letters = engine::CodePoints(text);
  const auto isLetter = [](char32_t letter) { return engine::IsLetter(letter) || letter == '_'; };
  return !letters.empty() && isLetter(letters.front()) && std::ranges::all_of(letters, [&](char32_t letter) {
    return isLetter(letter) || engine::IsDigit(letter) || engine::IsSpace(letter) || letter == '-' ||
           letter == '+';
  });
}

void ChangeNamePopup::CheckName(const std::string& text) {
  if (!text.empty() && !IsName(text)) return _inputField->SetText(_prevNick);
  _prevNick = text;
}

void ChangeNamePopup::Listen(const std::function<void(const std::string&)>& onAccept,
                             const ui::Action& onClose) {
  ListenTo(_accept, [=, this] {
    const std::string& name = _inputField->GetText();
    onAccept(name.empty() ? _mainPrevNick : name);
  });
  ListenTo(_cancel, onClose);
  ListenTo(_close, onClose);  // not by a press beside the window, which would lose what was typed
  _inputField->Changed.Add([this](const std::string& text) { CheckName(text); });
  _inputField->Ended.Add([this](const std::string& text) {
    if (text.empty()) SetNick(_mainPrevNick);
  });
  _inputField->Activate();
}

void ChangeNamePopup::Unlisten() {
  SlidingWindowPrefab::Unlisten();
  _inputField->Changed.RemoveAll();
  _inputField->Ended.RemoveAll();
  _inputField->Deactivate();
}

void ChangeNamePopupManager::Show() {
  if (const save::PlayerJson* const player = _players.GetPlayerJson())
    _view->SetNick(player::NameOf(*player, _localization));
  AbstractWindowManager::Show();
}

void ChangeNamePopupManager::Listen() {
  const auto accept = [this](const std::string& name) {
    if (save::PlayerJson* const player = _players.GetPlayerJson()) player->Name = name;
    _players.Save();
    _sendSignal.Fire(leaderboards::TypeSenders::Name, name);
    Close();
  };
  _view->Listen(accept, OnBack());
}

}  // namespace game::windows
