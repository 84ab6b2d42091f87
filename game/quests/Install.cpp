#include "game/quests/Install.hpp"

#include "engine/container/Container.hpp"
#include "game/quests/EnabledButtonsInTutorialManager.hpp"
#include "game/quests/InteractableSelecter.hpp"
#include "game/quests/NewHudQuestManager.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestStationsHelper.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/StopTrainingManager.hpp"

namespace game::quests {

void InstallQuestsOfScene(engine::Container& scene) {
  scene.Bind<InteractableSelecter>();
  scene.Bind<QuestStepStart>();
  scene.Bind<QuestDone>();
  scene.Bind<QuestsDatabase>();
  scene.Bind<QuestManager>();
  scene.Bind<QuestStationsHelper>();
  scene.Bind<StopTrainingManager>();
  scene.Bind<EnabledButtonsInTutorialManager>();
  scene.Bind<NewHudQuestManager>();
}

}  // namespace game::quests
