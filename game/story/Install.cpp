#include "game/story/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/core/StorySignals.hpp"
#include "game/story/BunkerStarter.hpp"
#include "game/story/Chapters.hpp"
#include "game/story/CheckerForExitIsland.hpp"
#include "game/story/Computer.hpp"
#include "game/story/Dialogs.hpp"
#include "game/story/DiaryEventsAfterLoad.hpp"
#include "game/story/DiaryExecutor.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/story/DiaryPanel.hpp"
#include "game/story/DropContainersVisibleSwitcher.hpp"
#include "game/story/FindMarkers.hpp"
#include "game/story/Journal.hpp"
#include "game/story/Notes.hpp"
#include "game/story/RequiredItems.hpp"
#include "game/story/StoryEnd.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::story {

/// Binds `DiaryExecutor` and the executors that it switches.
static void InstallExe(engine::Container& scene) {
  scene.BindInstance(engine::Asset<StorySwitches>("StorySwitches"));
  scene.Bind<DiaryExecutor>().AtStart();
  scene.Bind<DiaryExecutorSignal>();
  scene.Bind<DiaryEventsAfterLoad>().AtStart();
  scene.Bind<GetterForFindMarkers>();
  InstallKnockingRock(scene);
  InstallShortRunway(scene);
  InstallSevenDoors(scene);
  InstallTallLamp(scene);
  InstallBarnLake(scene);
  InstallBigShed(scene);
  InstallBrokenBridge(scene);
  InstallLastWord(scene);
}

void InstallStoryOfScene(engine::Container& scene) {
  scene.Bind<core::GoHomeDove>();
  scene.Bind<core::BunkerStart>();
  scene.BindInstance(engine::Asset<DiaryData>("DiaryData"));
  scene.Bind<DiaryChange>();
  scene.Bind<DiaryLastTaken>();
  scene.Bind<DiarySaver>();
  scene.Bind<DiaryManager>().AtStart();
  scene.Bind<DropContainersVisibleSwitcher>().AtStart();
  scene.Bind<CheckerForExitIsland>().AtStart();
  ui::BindView<UltraModernDiaryPanelView>(scene, "UltraModernDiaryPanel");
  scene.Bind<UltraModernDiaryPanelManager>();
  ui::BindWindow<UltraModernJournalView, UltraModernJournalManager>(scene, "UltraModernJournal");
  scene.Bind<StartDialog>();
  scene.Bind<StartDialogInstantly>();
  scene.Bind<EndDialog>();
  scene.Bind<DialogSignals>();
  scene.BindInstance(engine::Asset<Dialogs>("Dialogs"));
  scene.Bind<StartDialogManager, core::IStepable>().AtStart();
  ui::BindWindow<DialogWindowView, DialogWindowManager>(scene, "DialogWindow");
  scene.BindInstance(engine::Asset<Stories>("Stories"));
  scene.Bind<StoryStart>();
  scene.Bind<StoryManager, core::IStepable>().AtStart();
  ui::BindWindow<StorieWindowView, StorieWindowManager>(scene, "Story");
  ui::BindWindow<StoryEndWindowView, StoryEndWindowManager>(scene, "StoryEndWindow");
  scene.Bind<StoryEndWindowStarter>().AtStart();
  ui::BindWindow<ComputerWindowView, ComputerWindowManager>(scene, "ComputerView");
  scene.Bind<ComputerStarter>().AtStart();
  scene.Bind<NoteWindowStarter, core::IStepable>().AtStart();
  ui::BindWindow<NoteWindowView, NoteWindowManager>(scene, "NoteWindow");
  scene.BindInstance(engine::Asset<BunkersData>("BunkersData"));
  scene.Bind<BunkerDropContainers>();
  scene.Bind<BunkerPickables>();
  scene.Bind<BunkerBotManager>();
  scene.Bind<BunkerStarter>().AtStart();
  scene.Bind<RequiredItemFinder>();
  InstallExe(scene);
}

}  // namespace game::story
