// A row of buttons on the play screen for the quests that run. New buttons are marked until a press. No scene
// shows this row at present.
#pragma once

#include "game/ui/QuestButton.hpp"
#include "game/ui/Window.hpp"

namespace game::hud {

class UIHudQuestPanel : public ui::AbstractPanel {
 public:
  /// `onClick` gets the quest of the pressed button.
  void Listen(std::function<void(std::string)> onClick, ui::Action onActive);

  /// Shows the quest on the first free button, if there is one.
  void Add(const std::string& uid, const std::string& icon);
  void Show(const std::string& uid, const std::string& icon);
  void Remove(const std::string& uid);
  void Highlight(const std::string& uid);
  void Shade(const std::string& uid);

 private:
  void OnEnabled() override { ui::Do(_onActive); }
  ui::UIQuestButton* Find(const std::string& uid) const;

  std::vector<engine::Ref<ui::UIQuestButton>> _buttons;
  ui::Action _onActive;
  FIELDS(UIHudQuestPanel, _buttons)
};

}  // namespace game::hud
