// The button that leads from the inventory to the skills, with the number of skills whose next step can be
// learned.
#pragma once

#include "game/ui/Buttons.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::quests {
class EventQuestStarter;
}

namespace game::player {
class PlayerManager;
}

namespace game::progression {

class SkillsUpSaver;

class SkillsButton : public ui::UISimpleButton {
 public:
  void SetSkillsAvailable(int skills);

 private:
  engine::Ref<engine::Object> _orange;  // shown while the number isn't 0
  engine::Ref<engine::Label> _skillsAvailable;
  FIELDS(SkillsButton, _orange, _skillsAvailable)
};

class SkillsManager {
 public:
  /// Shows the button, but not before the lesson about skills.
  void Show(SkillsButton& button);

 private:
  const SkillsUpSaver& _learned = engine::Bound();
  const quests::EventQuestStarter& _eventQuests = engine::Bound();
  player::PlayerManager& _players = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
};

}  // namespace game::progression
