// A hint over the play screen that something is done, with its reward. Nothing shows it at present, since the
// notices tell the same.
#pragma once

#include "game/hud/HudPanelManager.hpp"
#include "game/ui/Buttons.hpp"

namespace game::quests {

class QuestDoneHintView : public ui::AbstractPanel {
 public:
  void Attach(engine::Object* parent) override { Owner().SetParent(parent); }
  void Listen(const ui::Action& onPress) {
    ListenTo(_button, onPress);
    Owner().MoveToLast();
  }

 private:
  engine::Ref<ui::UISimpleButton> _button;
  FIELDS(QuestDoneHintView, _button)
};

class QuestDoneHintManager : public ui::AbstractPanelManager<QuestDoneHintView, hud::IHud> {
 public:
  std::string Uid() const override { return "QuestDoneHint"; }
  void Listen() override {
    _view->Listen([this] { Detach(); });
  }
  bool IsShowNow() const { return _view->Owner().IsActiveItself(); }
};

}  // namespace game::quests
