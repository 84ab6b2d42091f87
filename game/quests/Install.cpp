#include "game/quests/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/core/Stepable.hpp"
#include "game/quests/AbTestQuestsDublonExecutor.hpp"
#include "game/quests/Achievements.hpp"
#include "game/quests/DailyQuests.hpp"
#include "game/quests/EnabledButtonsInTutorialManager.hpp"
#include "game/quests/EventQuestStarter.hpp"
#include "game/quests/FlyingFinger.hpp"
#include "game/quests/InteractableStarter.hpp"
#include "game/quests/InteractableTutorial.hpp"
#include "game/quests/LessonWatchers.hpp"
#include "game/quests/NewHudQuestManager.hpp"
#include "game/quests/QuestAlertsQueue.hpp"
#include "game/quests/QuestDoneHint.hpp"
#include "game/quests/QuestLine.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/quests/QuestStarter.hpp"
#include "game/quests/QuestStationsHelper.hpp"
#include "game/quests/QuestTextMessage.hpp"
#include "game/quests/QuestsNewManager.hpp"
#include "game/quests/QuestsProhibited.hpp"
#include "game/quests/ShowQuest.hpp"
#include "game/quests/StopTrainingManager.hpp"
#include "game/quests/TutorialScene.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::quests {
namespace {

/// The statistics that quests and achievements count. Lives longer than the scene, as they do.
class EarningKeys : public core::IEarningKeys {
 public:
  bool IsEarning(const std::string& key) const override {
    return AchievementsManager::IsEarning(key) ||
           engine::Asset<QuestsDatabase>("QuestsDatabase").IsEarning(key);
  }
};

void InstallSignals(engine::Container& scene) {
  scene.Bind<QuestAwake>();
  scene.Bind<QuestStart>();
  scene.Bind<QuestFinish>();
  scene.Bind<QuestDone>();
  scene.Bind<QuestChange>();
  scene.Bind<QuestStepStart>();
  scene.Bind<QuestRemove>();
  scene.Bind<DailyCheck>();
  scene.Bind<QuestSignals>();
  scene.Bind<InteractableStart>();
  scene.Bind<InteractableDone>();
  scene.Bind<InteractableSignals>();
  scene.Bind<AchievementsUpdate>();
}

void InstallJournal(engine::Container& scene) {
  ui::BindView<UltraModernQuestPanelView>(scene, "UltraModernQuestPanel");
  scene.Bind<QuestsProhibited>();
  scene.Bind<ShowQuest>();
  scene.Bind<AbTestQuestsDublonExecutor>();
  scene.Bind<QuestsNewManager>();
  scene.Bind<UltraModernPrizeForSequenceManager, core::IStepable>();
  scene.BindInstance(engine::Asset<AchievementsData>("AchievementsData"));
  scene.Bind<AchievementsManager>();
  scene.Bind<QuestAlertsQueue>();
  ui::BindView<QuestDoneHintView>(scene, "QuestDoneHintView", ui::WindowType::Control);
  scene.Bind<QuestDoneHintManager, hud::IHud>();
  scene.Bind<DailyQuestsStarter>().AtStart();
  scene.Bind<QuestPanelDailyProhibitedManager>();
}

/// Binds all that points the player to controls, such as the hand.
void InstallPointers(engine::Container& scene) {
  using namespace InteractableInterface;
  engine::BindCopy<InteractableSelecter>(scene, {"Windows/Pointer"});
  scene.Bind<quests::InteractableManager>().AtStart();
  scene.Bind<UpdateInterfaceTree>();
  scene.Bind<RegisterInteractable>();
  scene.Bind<UnregisterInteractable>();
  scene.Bind<SelectComponentNow>();
  scene.Bind<DeselectComponentNow>();
  scene.Bind<InteractableInterface::InteractableManager, core::ILateStepable>().AtStart();
  scene.BindInstance(engine::Asset<InteractableStarterData>("InteractableStarterData"));
  scene.Bind<InteractableStarter>().AtStart();
  ui::BindView<InteractableSelecterInventory>(scene, "InventorySelecter");
  scene.Bind<RegisterTutorialStep>();
  scene.Bind<UnregisterTutorialStep>();
  scene.Bind<InteractableTutorialStepManager>();
  scene.Bind<InteractableTutorialAnalyticManager>();
  scene.Bind<InteractableTutorialManager>().AtStart();
  scene.Bind<FlyingFingerSignal>();
  ui::BindView<FlyingFingerView>(scene, "FlyingFinger").AtStart();
}

}  // namespace

void InstallQuests(engine::Container& run) { run.Bind<EarningKeys, core::IEarningKeys>(); }

void InstallQuestsOfScene(engine::Container& scene) {
  InstallSignals(scene);
  scene.BindInstance(engine::Asset<QuestsDatabase>("QuestsDatabase"));
  InstallPointers(scene);
  InstallJournal(scene);
  scene.Bind<NewHudQuestManager, hud::HudButton>();
  scene.Bind<HudQuestManager>().AtStart();
  scene.Bind<QuestCounter>();
  scene.Bind<QuestStarter>();
  scene.Bind<QuestManager>();
  scene.Bind<EventQuestStarter>().AtStart();
  scene.Bind<QuestTextMessage, core::IStepable>().AtStart();
  scene.Bind<QuestStationsHelper>();
  scene.Bind<StopTrainingManager>();
  scene.Bind<EnabledButtonsInTutorialManager>().AtStart();
  scene.Bind<RadarAndLevelAnalyticManager>().AtStart();
  scene.Bind<StartSkillLearningQuestManager>().AtStart();
  scene.Bind<HookWatcher>().AtStart();
  scene.Bind<DiaryAndAirplaneTimeOfferStarter>().AtStart();
  scene.Bind<FlashRadarIcon>().AtStart();
  scene.Bind<DebugErrorToAnalytic>().AtStart();
  scene.Bind<TutorialScene>().AtStart();
  scene.Bind<TutorialManager>();
  scene.Bind<RegionQuestLineManager>();
}

}  // namespace game::quests
