// The player chooses another name.
#pragma once

#include "game/leaderboards/SendSignal.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::windows {

class ChangeNamePopup : public ui::SlidingWindowPrefab {
 public:
  void SetNick(const std::string& name);
  void Listen(const std::function<void(const std::string&)>& onAccept, const ui::Action& onClose);
  void Unlisten() override;

  /// A name begins with a letter or _ and has only letters, digits, spaces, _, - and +.
  static bool IsName(const std::string& text);

 private:
  void CheckName(const std::string& text);

  engine::Ref<engine::InputField> _inputField;
  engine::Ref<ui::UISimpleButton> _accept, _cancel, _close;
  FIELDS(ChangeNamePopup, _inputField, _accept, _cancel, _close)

  std::string _mainPrevNick, _prevNick;  // the name at the start, and the last valid text
};

class ChangeNamePopupManager : public ui::AbstractWindowManager<ChangeNamePopup>, public ui::IPopUp {
 public:
  void Show() override;
  void Listen() override;

 private:
  player::PlayerManager& _players = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  leaderboards::SendSignal& _sendSignal = engine::Bound();
};

}  // namespace game::windows
