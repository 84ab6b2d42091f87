// The services of the game scene over stored settings of their own. `Start` is a new start of the program, up
// to where the save is loaded.
#pragma once

#include "engine/app/AppEvents.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "engine/services/Services.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/CraftCounter.hpp"
#include "game/items/InventoryObserver.hpp"
#include "game/items/ItemsAnalyticManager.hpp"
#include "game/items/PutInPlayerManager.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/Install.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/save/SaveGameManager.hpp"
#include "game/save/UpdateManager.hpp"
#include "game/shop/DublonsManager.hpp"
#include "game/shop/ItemsPurchaseManager.hpp"
#include "game/startup/Install.hpp"
#include "tests/save/SaveFixture.hpp"

/// Stored settings that count the saves which ask for an upload.
struct CountingDataService : game::core::MockDataService {
  void Save(bool upload) override {
    uploads += upload;
    MockDataService::Save(upload);
  }
  void Clear() override {
    for (const std::string& key : settings.Keys()) settings.Delete(key);
  }

  engine::SettingsStore& settings = engine::Bound();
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
    run.emplace();
    engine::BindServices(*run);
    run->Bind<CountingDataService, game::core::IDataService>();
    run->BindInstance(*settings);
    run->Bind<engine::AppPaused>();
    run->Bind<engine::AppQuitting>();
    run->Bind<engine::Http>();
    game::startup::InstallRun(*run);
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
    windows.Add<game::ui::UIHudController>();
    engine::Object::Make("Controls", &windows).Add<engine::Rect>();
    scene.emplace(&*run);
    game::startup::InstallGame(*scene);
    // The services that look after the player's things. The others of the scene are made when a test asks for
    // them.
    scene->Get<game::items::InventoryObserver>();
    scene->Get<game::items::PutInPlayerManager>();
    scene->Get<game::items::ItemsAnalyticManager>();
    scene->Get<game::items::CraftCounterManager>();
    scene->Get<game::shop::DublonsManager>();
    scene->Get<game::shop::ItemsPurchaseManager>();
  }

  void End() {
    scene.reset();
    run.reset();
    engine::World::Clear(true);
  }

  CountingDataService& Stored() { return run->Get<CountingDataService>(); }
  template <class T>
  T& Get() {
    return scene->Get<T>();
  }
  game::save::SaveGameManager& Game() { return Get<game::save::SaveGameManager>(); }
  game::save::PlayerJson& Player() { return *Game().GetPlayer(); }

  std::optional<engine::Container> run, scene;
  game::player::Movement* body = nullptr;
};
