#include "game/startup/StoredGame.hpp"

#include "engine/base/Lasting.hpp"
#include "engine/container/Container.hpp"
#include "game/analytics/AbTestManager.hpp"
#include "game/core/GameTimer.hpp"
#include "game/core/Lessons.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/SaveDataManager.hpp"
#include "game/save/UpdateManager.hpp"

namespace game::startup {
namespace {

engine::Lasting<bool> isPrepared{false};

}  // namespace

void PrepareStoredGame(engine::Container& scene) {
  isPrepared = true;
  core::Lessons::OnLoad->clear();  // the previous life may have left callbacks
  scene.Get<save::SaveDataManager>().RepairFromBackup();
  auto& dataService = scene.Get<core::IDataService>();
  dataService.Save(false);
  dataService.Load();
  scene.Get<save::GameDataSaver>().Load();
  scene.Get<analytics::AbTestManager>();  // reports a newly chosen group when the scene ends
  scene.Get<core::GameTimer>().Load();
  scene.Get<core::StatisticsManager>().Start();
  scene.Get<save::UpdateManager>().Initialize();
}

void PrepareStoredGameOnce(engine::Container& scene) {
  if (!isPrepared) PrepareStoredGame(scene);
}

}  // namespace game::startup
