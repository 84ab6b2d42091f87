// What the player does on the map: chooses a place, sails there and enters it.
#pragma once

#include "game/map/MapPointToString.hpp"
#include "game/map/MapSwimWindows.hpp"
#include "game/map/PathController.hpp"
#include "game/map/PinPanel.hpp"
#include "game/map/PlaceStarter.hpp"
#include "game/player/DropFromPlayerManager.hpp"
#include "game/story/IDiaryExecutor.hpp"
#include "game/world/DestroyTimeStorage.hpp"

namespace game::quests {
class QuestsDatabase;
class QuestsNewManager;
namespace InteractableInterface {
class InteractableManager;
}
}  // namespace game::quests

namespace game::map {

class MapPanelManager {
 public:
  MapPanelManager();

  /// Opens the map. The camera starts at the player, and moves to where the present quest leads.
  void Show(PinPanel& pins);
  void Hide();
  void Refresh();
  void Unlisten();
  /// Moves the camera to the place where the player is, or to which they sail.
  void MoveToPlace() {
    LookAt(_map.GetPosition(_position.PlayerPosition().Kelvar.Point, PlacementType::Center));
  }
  void MoveToPlayer() { LookAt(_map.Player().Boat().Position()); }
  /// An action that leaves the map for the place where the player is. Null while they sail, and where a
  /// strangers' dove has gone.
  ui::Action GetEnter();

 private:
  void OnPosition(const core::PlayerPosition&) { Refresh(); }
  void OnUpdatePath(PathOwner owner, const glm::vec3& point, core::Ticks left);
  void OnPathCreated(PathOwner owner, core::MapPoint finish);
  void OnPathDone(PathOwner owner, core::MapPoint finish);
  void OnNewWave();

  void ShowPlaces();
  void ShowAnchors(const core::PlayerPosition& position);
  std::string GetNews(const core::Index& island) const;
  /// A text if the things of a dead player lie at `place`, else "".
  std::string GetLeftThingsText(const core::MapPoint& place) const;
  void ShowStrangers();
  void ShowPlayer(const core::PlayerPosition& position);
  void ShowAt(UIPin& pin, const core::MapPoint& place) const;
  void ShowJourney(PathOwner owner, const core::MapPoint& finish);
  void ShowEnterButton(const core::MapPoint& place);
  /// Shows where the quest leads, and with another sign where the story leads, if that is a different place.
  void ShowGoals(const core::PlayerPosition& position);
  void ShowGoal(UIPin& label, const std::optional<core::MapPoint>& goal,
                const core::PlayerPosition& position);
  /// Where the player has asked the journal to lead, or else where the present quest leads, if anywhere.
  std::optional<core::MapPoint> GetQuestPoint(const core::PlayerPosition& position) const;
  std::optional<core::MapPoint> GetStoryPoint(const core::PlayerPosition& position) const;

  void OnHomePin();
  void OnMapPointClick(const core::MapPoint& goal);
  void OnEnter(const core::MapPoint& place);
  void TellEntered(const core::MapPoint& place);
  void CallRadar(bool on);
  void LookAt(const glm::vec3& place) { _map.View().MoveCameraToPosition(place); }

  MapIslandGenerator& _map = engine::Bound();
  MapSwimWindows& _mapSwimWindows = engine::Bound();
  world::DestroyTimeStorage& _destroyTimes = engine::Bound();
  MultiBotGenerator& _multiBotGenerator = engine::Bound();
  const player::DropFromPlayerManager* _leftThings = engine::Bound();
  PathController& _pathController = engine::Bound();
  PathInformer& _pathInformer = engine::Bound();
  PlayerPositionManager& _position = engine::Bound();
  MapPointToString& _pointToString = engine::Bound();
  const IslandsSystem& _islandsSystem = engine::Bound();
  const world::Islands& _islands = engine::Bound();
  progression::ExpirienceManager& _experience = engine::Bound();
  const EnergyData& _energyData = engine::Bound();
  StartPlace& _startPlace = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  story::DiaryExecutorSignal& _executors = engine::Bound();
  quests::InteractableInterface::InteractableManager& _tutorials = engine::Bound();
  const quests::QuestsDatabase& _quests = engine::Bound();
  const quests::QuestsNewManager& _journal = engine::Bound();
  engine::Ref<PinPanel> _pins;  // while the map is open
};

}  // namespace game::map
