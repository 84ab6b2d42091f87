// The services of the game scene over stored settings of their own. `Start` is a new start of the program, up
// to where the save is loaded.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "engine/services/Services.hpp"
#include "game/analytics/Install.hpp"
#include "game/bundles/Install.hpp"
#include "game/construction/Install.hpp"
#include "game/core/Install.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/items/Install.hpp"
#include "game/leaderboards/Install.hpp"
#include "game/map/Install.hpp"
#include "game/player/Install.hpp"
#include "game/progression/Install.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/Install.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/save/UpdateManager.hpp"
#include "game/shop/Install.hpp"
#include "game/startup/ExtraSettings.hpp"
#include "game/stations/Install.hpp"
#include "game/store/Install.hpp"
#include "game/ui/Install.hpp"
#include "game/windows/Install.hpp"
#include "game/world/Install.hpp"
#include "tests/save/SaveFixture.hpp"

/// Stored settings that tell of each save.
struct ToldDataService : game::core::MockDataService {
  explicit ToldDataService(engine::SettingsStore& settings) : MockDataService(settings), settings(settings) {}
  void Save(bool upload) override {
    uploads += upload;
    MockDataService::Save(upload);
  }
  void Clear() override {
    for (const std::string& key : settings.Keys()) settings.Delete(key);
  }

  engine::SettingsStore& settings;
  int uploads = 0;
};

struct LifeFixture : SaveFixture {
  LifeFixture() {
    engine::files::SetSaved(folder.Get());
    engine::clock::Detach(engine::clock::kUnixEpoch + 1'700'000'000 * engine::clock::kTicksPerSecond);
  }
  ~LifeFixture() override {
    End();
    engine::Scenes::Close();
    engine::LastingValue::ResetAll();
    engine::clock::Reset();
    engine::files::SetSaved({});
  }

  void Start() {
    End();
    Restart();
    stored.emplace(*settings);
    run.emplace();
    engine::BindServices(*run);
    run->BindInstance<ToldDataService, game::core::IDataService>(*stored);
    run->BindInstance(engine::Asset<game::save::StartIngridients>("StartIngridients"));
    run->Bind<engine::AppPaused>();
    run->Bind<engine::AppQuitting>();
    run->BindInstance(*settings);
    run->Bind<engine::Http>();
    run->Bind<game::save::ApplicationInternetReachability, game::save::IInternetReachability>();
    game::store::InstallStore(*run);
    run->Bind<game::save::GameDataSaver>();
    run->Bind<game::save::GameDataChange>();
    run->Bind<game::save::UpdateManager>();
    game::ui::InstallUi(*run);
    game::core::InstallCore(*run);
    game::items::InstallItems(*run);
    run->BindInstance(engine::Asset<game::startup::ExtraSettings>("ExtraSettings"));
    game::player::InstallPlayer(*run);
    game::map::InstallMap(*run);
    game::analytics::InstallAnalytics(*run);
    run->Start();
    run->Get<game::core::StatisticsManager>().Start();
    EnterScene();
  }

  void EnterScene() {
    if (scene) scene->Get<game::core::UnloadLevel>().Fire();
    scene.reset();
    engine::World::Clear();
    body = &engine::Object::Make("Player").Add<game::player::Movement>();
    engine::Object& windows = engine::Object::Make("Windows");
    windows.Add<engine::Canvas>();
    windows.Add<game::ui::UIHudInterface>();
    scene.emplace(&*run);
    game::core::InstallGameSignals(*scene);
    game::ui::InstallUiOfScene(*scene);
    game::world::InstallWorldOfScene(*scene);
    game::construction::InstallConstructionOfScene(*scene);
    game::progression::InstallProgressionOfScene(*scene);
    game::items::InstallItemsOfScene(*scene);
    game::stations::InstallStationsOfScene(*scene);
    game::leaderboards::InstallLeaderboardsOfScene(*scene);
    game::shop::InstallShopOfScene(*scene);
    game::windows::InstallWindowsOfScene(*scene);
    game::bundles::InstallBundlesOfScene(*scene);
    game::map::InstallMapOfScene(*scene);
    game::save::InstallSaveOfScene(*scene);
    game::player::InstallPlayerOfScene(*scene);
    scene->Bind<game::core::AlertsShow>();
    scene->Bind<game::core::AlertsHide>();
    scene->Bind<game::world::WorldTimeManager>();
    scene->Bind<game::save::SaveGameManager>();
    scene->Start();
  }

  void End() {
    scene.reset();
    run.reset();
    engine::World::Clear(true);
  }

  template <class T>
  T& Get() {
    return scene->Get<T>();
  }
  game::save::SaveGameManager& Game() { return Get<game::save::SaveGameManager>(); }
  game::save::PlayerJson& Player() { return *Game().GetPlayer(); }

  std::optional<ToldDataService> stored;
  std::optional<engine::Container> run, scene;
  game::player::Movement* body = nullptr;
};
