#include "game/save/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/services/Phone.hpp"
#include "game/core/DataService.hpp"
#include "game/save/FileDatabase.hpp"
#include "game/save/GameData.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/save/LifeLoader.hpp"
#include "game/save/LoginProxy.hpp"
#include "game/save/SaveDataManager.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/save/SaveHistory.hpp"
#include "game/save/SaveSignals.hpp"
#include "game/save/SaveToServerProxy.hpp"
#include "game/save/SelectLoginService.hpp"
#include "game/save/ServerDataService.hpp"
#include "game/save/StartIngridients.hpp"
#include "game/save/UpdateManager.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::save {
namespace {

std::unique_ptr<ILoginManager> LoginOfPlatform(engine::Container& run, const engine::Asker&) {
  if (run.Get<engine::Phone>().GetFacts().Platform == "iOS")
    return std::make_unique<GameCenterLoginManager>();
  return std::make_unique<PlayGameServicesLoginManager>();
}

}  // namespace

void InstallStoredData(engine::Container& run) {
  run.BindMethod<engine::SettingsStore>([](engine::Container&, const engine::Asker&) {
    return std::make_unique<engine::SettingsStore>(engine::files::Saved() / "settings.db",
                                                   SaveDataManager::IsWhole);
  });
  run.BindOnly<ServerDataService, core::IDataService>();
}

void InstallSave(engine::Container& run) {
  run.BindOnly<DictionaryGameData, IGameData>();
  run.Bind<BeforeCommit>();
  run.Bind<SaveDataManager>();
  run.Bind<SaveHistory>();
  run.Bind<ApplicationInternetReachability, IInternetReachability>();
  run.Bind<SaveToServerProxy, ISaveToServer, IGetFromServer>();
  run.BindOnly<DeviceLoginManager, ILoginManager>().Id("device");
  run.BindOnly<FacebookLoginManager, ILoginManager>().Id("fb");
  run.BindMethod<ILoginManager>(LoginOfPlatform).Id("platform");
  run.Bind<LoginProxy>();
  run.Bind<FileDatabase>();
  run.Bind<GameDataSaver>().AtStart();
  run.Bind<GameDataChange>();
  run.Bind<UpdateManager>();
  run.BindInstance(engine::Asset<StartIngridients>("StartIngridients"));
}

void InstallSaveOfScene(engine::Container& scene) {
  scene.Bind<BeforeGameSave>();
  scene.Bind<SavedStatuses>();
  scene.Bind<LifeItems>();
  scene.Bind<SavedDove>();
  scene.Bind<SavedPlayerPosition>();
  scene.Bind<LifeLoader>();
  scene.Bind<SaveGameManager>();
  ui::BindWindow<SelectLoginServicePopup, SelectLoginServiceManager>(scene, "SelectLoginServicePopup");
}

}  // namespace game::save
