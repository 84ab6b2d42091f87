#include "game/progression/SkillsButton.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/QuestNames.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/progression/SkillsWindow.hpp"
#include "game/quests/EventQuestStarter.hpp"

namespace game::progression {

COMPONENT(SkillsButton)

void SkillsButton::SetSkillsAvailable(int skills) {
  _orange->SetActive(skills > 0);
  _skillsAvailable->SetText(std::to_string(skills));
}

void SkillsManager::Show(SkillsButton& button) {
  using core::Lessons;
  const save::PlayerJson* const player = _players.GetPlayerJson();
  const bool isDone = core::Lessons::TutorialDone;
  button.Owner().SetActive(isDone || _eventQuests.IsAlreadyStart("SkillLearning"_quest));
  button.SetSkillsAvailable(isDone && player ? _learned.GetQuantityAvailable(player->Level) : 0);
  button.Listen([this] { _windows.Window<SkillsWindowManager>().Fire(); });
}

}  // namespace game::progression
