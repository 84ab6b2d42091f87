#include "game/world/IslandManager.hpp"

#include "engine/scene/World.hpp"
#include "game/bundles/ProxyDownloadManager.hpp"
#include "game/core/QuestNames.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/world/ExitFromScene.hpp"
#include "game/world/NavPlace.hpp"

namespace game::world {
namespace {

/// "1_3", as statistics name an island.
std::string KeyOf(const core::Index& island) {
  return std::to_string(island.Archipelago) + "_" + std::to_string(island.Island);
}

/// Sets whether the water around the island offers the way home, which has to wait until the player has been
/// set ashore.
void EnableExit(const engine::Object& island, bool enable) {
  if (auto* const exit = island.FindBelow<ExitFromScene>()) exit->SetEnable(enable);
}

}  // namespace

void IslandManager::CreateIsland(IslandModel model, engine::Object& parent) {
  _model = std::move(model);
  const std::string name(engine::NameOf(_model.IslandType));
  _island = engine::Object::Make(name, &parent);
  _island->SetPosition(_model.Position);
  _model.Id = "Island" + std::to_string(_island->Id());
  _view = _island->Add<IslandView>();
  engine::Inject(_di, *_island);
  _view->Initial(name);
}

void IslandManager::DestroyIsland() {
  MarkerOff();
  _objects.DestroyTrash(_model.Id);
  _objects.Destroy();
  _resources.Destroy();
  _loot.Destroy();
  _strangers.DestroyAll();
  if (!_island) return;
  _view->IslandOff();
  _island->Destroy();
}

void IslandManager::MarkerOn() {
  const bool isTutorial = _model.Index.IsTutorial();
  if (_marker || !_island || (!isTutorial && !IsOpen())) return;
  constexpr float kAbove = 33;
  const IslandRow& row = _islands.Get(_model.Index);
  _marker = std::make_shared<hud::Marker>(
      hud::Marker{.Uid = isTutorial ? "TutorialIsland" : _model.Id,
                  .SupportUid = isTutorial ? "TutorialIsland" : "Island_" + KeyOf(_model.Index),
                  .Icon = row.Icon,
                  .Position = _island->Position() + glm::vec3(0, kAbove, 0),
                  .IsHiddenByWalls = true,
                  .Scale = row.Scale == IconScale::Large ? 0.75f : 0.5f,
                  .NewRomb = row.Marker,
                  .OnClick = [this] { OnIslandClick(); }});
  if (isTutorial)
    _marker->Pulses = [&quests = _quests] {
      return quests.IsActualQuest("Quest8"_quest) || quests.IsActualQuest("IslandRun"_quest);
    };
  _listenMarker.Fire(_marker);
}

void IslandManager::MarkerOff() {
  if (_marker) _unlistenMarker.Fire(std::exchange(_marker, nullptr));
}

void IslandManager::OnIslandClick() {
  if (construction::ReplaceSignals::IsReplace) _replace.Reset.Fire();
  if (!IsOpen()) return;
  const char* const hindrance = _movement.IsOnIsland()             ? "OtherIsland"
                                : _movement.IsSwimOrJumpFromSwim() ? "NotInWater"
                                : _isUseActivity->Value()          ? "HookOut"
                                : _quests.IsTooEarlyToSail()       ? "LessonFirst"
                                                                   : nullptr;
  if (hindrance) return _alertsShow.Fire(hindrance);
  _downloads.Prepare([self = engine::Ref(*this)] {  // before the journey is paid
    if (self) self->OfferJourney();
  });
}

void IslandManager::OfferJourney() {
  _swimWindows.OpenWindow(map::PathOwner::Player, {core::MapPointType::Island, _model.Index.Island},
                          [&enemies = _enemies, &openMap = _openMap](bool) {  // this island is gone by then
                            enemies.DestroyAllEnemies();
                            openMap.Fire(bundles::StartLoadingCondition::GoOnIsland);
                          });
}

void IslandManager::MovingToIsland(std::function<void()> onIsland) {
  startup::MusicPlayer::GetClip(startup::MusicType::Island);  // loads the music while the screen grows dark
  _shading->ShowShading(
      [self = engine::Ref(*this), onIsland] {
        if (self) self->MoveToIsland(onIsland);
      },
      true);
}

void IslandManager::MoveToIsland(const std::function<void()>& onIsland) {
  const bool hasOnlyLookedAtMap = _view->Island();  // the island is as the player left it
  if (_view->IslandOn()) {
    MarkerOff();  // the mark would hang above the player
    EnableExit(*_island, false);
    BuildNavMesh();
    PlacePlayer(*_view->Island());
    _analytics.Event("travel.click", {{"location", std::string(engine::NameOf(_model.IslandType))}});
    _craftBuilding.Fire(nullptr, nullptr, nullptr, true);
    _journeyManager.VisitIsland(_model.Index);
    if (!hasOnlyLookedAtMap) ResSpawing();
    TellArrival(!hasOnlyLookedAtMap);
    EnableExit(*_island, true);
    _musicPlayer->Play(startup::MusicType::Island, true);
  }
  if (onIsland) onIsland();
}

/// Builds or loads the navigation mesh of the island's enemies.
void IslandManager::BuildNavMesh() {
  const NavPlace* place = _island->FindBelow<MeshBase>();
  if (!place) place = _island->FindBelow<NavPlace>();
  if (!place) return;
  const auto build = [&](bool isLoaded) {
    if (isLoaded) return;
    const engine::Box area = place->Area();
    _buildNavMesh.EnableNavMesh(area.center, area.half * 2.f, place->CellSize);
  };
  if (place->LoadName.empty())
    build(false);
  else
    _buildNavMesh.LoadNav(place->LoadName, build);
}

void IslandManager::PlacePlayer(const IslandPoints& points) {
  constexpr float kSeconds = 0.5f, kMiddleOfBody = 1;
  const glm::vec3 middle = _island->Position();
  const glm::vec3 see = points.View ? points.View->Position() : glm::vec3(middle.x, 10, middle.z);
  _movement.SetPositionAndLookAt(points.PlayerSpawn->Position() + glm::vec3(0, kMiddleOfBody, 0), see,
                                 kSeconds);
}

void IslandManager::ResSpawing() {
  _resources.Destroy();
  _objects.Destroy();
  _loot.Destroy();
  auto* const places = _island->FindBelow<EnvironmentModel>();
  if (!places) return engine::LogError("the template of " + _island->Name() + " has no EnvironmentModel");
  _objects.CreateTrash(_model, *places);
  _resources.Create(_model, *places);
  _objects.Create(*places, _model);
  _loot.Create(*places, _model.Index);
  _resources.CreateTrees(_model, *places, _island->Position());
  _objects.CreateAnimals(_island->Position());
}

void IslandManager::TellArrival(bool isJourney) {
  const std::string key = KeyOf(_model.Index);
  if (isJourney) _travels.OnIslandStart();
  _playerOnIsland.Fire(true, _model.Index);
  if (key == "1_3") _alertsHide.Fire(core::AlertTypes::SecondPermanent);
  if (_travels.GetVisitedIslands() > 0) _statisticsAdd.Fire("traveler.set.show", 1);
  _changePosition.Fire();
  _statisticsAdd.Fire("island.arrived." + key, 1);
  if (isJourney) _statisticsAdd.Fire("achi.travel." + key, 1);
}

}  // namespace game::world
