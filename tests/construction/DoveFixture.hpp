// The dove of a scene over stored settings of its own, with the constructions that the game comes with.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/ConverterToNewBuild.hpp"
#include "game/construction/Install.hpp"
#include "game/construction/NewBuildPreview.hpp"
#include "game/construction/NewBuildProxyBuilder.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/LevelManager.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/progression/SkinsSelector.hpp"
#include "game/stations/StationManager.hpp"
#include "tests/save/SaveFixture.hpp"

struct NoStations : game::stations::IStationStarter {
  void InitializeStation(game::stations::UIStationComponent&) override {}
};

struct DoveFixture : SaveFixture {
  DoveFixture() { EnterScene(); }
  ~DoveFixture() override {
    Leave();
    engine::StopListeningToLog(listening);
    engine::LastingValue::ResetAll();
  }

  void EnterScene() {
    Leave();
    scene.emplace();
    scene->BindInstance<game::core::MockDataService, game::core::IDataService>(*data);
    scene->Bind<game::core::UnloadLevel>();
    scene->Bind<game::core::ObserverManager>();
    scene->Bind<game::core::StatisticsHappened>();
    scene->Bind<game::core::SharkAttacked>();
    scene->Bind<game::core::PlayerLookAt>();
    scene->Bind<game::core::LockInput>();
    scene->Bind<game::core::AlertsShow>();
    scene->Bind<game::core::AlertsHide>();
    scene->Bind<game::core::Damage>();
    scene->Bind<game::core::DamageWithPosition>();
    scene->Bind<game::core::StatisticsAdd>();
    scene->Bind<game::core::AddExpirience>();
    scene->Bind<game::progression::SkinsData>();
    scene->Bind<game::progression::SkinsSelectManager, game::progression::ISkinsSelector>();
    scene->BindOnly<NoStations, game::stations::IStationStarter>();
    game::construction::InstallConstructionOfScene(*scene);
    scene->Start();
    Get<game::construction::NewBuildData>().Init("empty");
  }
  void Leave() {
    scene.reset();
    engine::World::Clear(true);
  }

  template <class T>
  T& Get() {
    return scene->Get<T>();
  }
  game::construction::NewBuildProxyBuilder& Builder() {
    return Get<game::construction::NewBuildProxyBuilder>();
  }
  game::construction::NewBuildProxyHelper& Dove() { return Get<game::construction::NewBuildProxyHelper>(); }

  /// Builds a construction and returns the id of its object.
  int Build(const std::string& uid, const glm::vec3& position, float angle = 0) {
    Builder().Build({.Uid = uid, .Position = position, .Angle = {0, angle, 0}});
    return Get<game::construction::NewBuildData>().GetAll().back()->InstanceId;
  }
  std::string Names() {
    std::string names;
    for (const auto& each : Dove().GetAll()) names += each.Value->Uid + " ";
    return names;
  }

  std::optional<engine::Container> scene;
  std::vector<std::string> log;
  int listening = engine::ListenToLog(
      [this](const std::string& message, const std::string&, engine::LogLevel) { log.push_back(message); });
};
