// Stages the first quests in the world: brings what they need, and turns the player's eyes to it.
#pragma once

#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/core/Statistics.hpp"
#include "game/player/Movement.hpp"
#include "game/quests/QuestSignals.hpp"
#include "game/world/Sun.hpp"

namespace game::hud {
class SceneMarkerSystem;
}
namespace game::world {
class IslandsGenerator;
}

namespace game::quests {

class TutorialScene {
 public:
  TutorialScene();

  /// Shows arrows over what the first strangers left behind.
  static void SelectObjForLootDoveQuest();
  /// Removes an arrow, once the player has found what it points at.
  static void DeleteArrow(const std::string& uid);
  void OnPreEndTutorial();

 private:
  bool IsAtHome() const { return _place->Value() == core::PositionType::Anchor; }
  void OnQuestStart(const std::string& quest, int step);
  void OnQuestDone(const std::string& quest);
  void OnStatistics(const std::string& key, int total);
  /// Puts things beside the dove for a quest, for one quest at a time. The player's eyes turn to the first in
  /// sight.
  void Bring(const std::string& pickable, const std::vector<glm::vec3>& places, float turn);
  bool IsInSight(const glm::vec3& place) const;
  void ShowBoxAshore();
  void LookAtWanted();
  void LookAtFirstIsland();
  void LookAt(const glm::vec3& place, float seconds);
  void LookAtStation(const std::string& station, float height);

  core::PlayerLookAt& _playerLookAt = engine::Bound();
  core::LockInput& _lockInput = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  world::IslandsGenerator& _islands = engine::Bound();
  world::WorldTimeManager& _worldTime = engine::Bound();
  std::shared_ptr<core::IObserverLite<world::DayState>> _day = world::kDay.Read();
  engine::Ref<player::Movement> _player = engine::Bound();
  hud::SceneMarkerSystem& _markers = engine::Bound();
  engine::Container& _scene = engine::Bound();
  engine::Ref<engine::Object> _prop;
};

}  // namespace game::quests
