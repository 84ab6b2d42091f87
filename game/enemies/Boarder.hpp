// Brings an enemy to the player's dove by sea. Some climb aboard, others hang on to the edge. An enemy that
// can't get at the player breaks the dove, blow by blow, and leaves when nothing gives way any more. Kinds
// that break nothing just leave.
#pragma once

#include <set>

#include "game/enemies/BoardingMap.hpp"
#include "game/enemies/DoveNavMeshUpdater.hpp"
#include "game/enemies/EnemyInterfaces.hpp"
#include "game/player/Movement.hpp"
#include "game/player/ScreenShaking.hpp"

namespace game::enemies {

class EnemyFabric;

class Boarder : public engine::Component, public IPause {
 public:
  void Inject(construction::NewBuildProxyHelper& dove, DoveNavMeshUpdater& updater, EnemyFabric& enemies,
              player::Movement* player, player::CameraShaker* cameraShaker);

  /// The enemy begins on its vehicle if that is there, else in the sea.
  void Initialize(IAttacker& attacker, float speed);
  void SetPause(bool pause) override;
  /// Leaps from the vehicle into the sea, at the point `water`.
  void LeapInto(const glm::vec3& water);
  void Dive();
  /// Called when the enemy is dead. A body that isn't on deck floats in the sea.
  void Drift();
  bool IsAtDove() const { return _stage == Stage::Hanging || _stage == Stage::Aboard; }
  bool Breaks() const { return _breaks; }
  /// Where the enemy walks on deck: to its prey, or back to where it came aboard once it has given up.
  glm::vec3 GoalFor(const glm::vec3& prey) const { return _isKeptOut ? _entry : prey; }
  const std::set<std::string>& DestroyedBuildings() const { return _destroyedBuildings; }

 private:
  enum class Stage { Riding, Swimming, Climbing, Hanging, Aboard, Leaving };

  void OnFrame() override;
  void SetStage(Stage stage);
  void LookForBoardingPlace();
  bool HasRoom() const;
  glm::vec3 Evade() const;
  void Swim(float seconds);
  void Arrive();
  glm::vec3 Landing() const;
  void Climb();
  void ClimbDown();
  void BreakThrough();
  bool HasWay() const;
  void GiveUp();
  void Leave();
  void Sink();
  std::optional<construction::NewBuildFullValue> FindObstacle() const;

  bool _climbs = true;
  bool _breaks = true;        // pieces of the dove
  float _secondsForBlow = 4;  // without progress, after which the enemy hits the dove or leaves
  FIELDS(Boarder, _climbs, _breaks, _secondsForBlow)

  construction::NewBuildProxyHelper* _dove = nullptr;
  DoveNavMeshUpdater* _navMeshUpdater = nullptr;
  EnemyFabric* _enemies = nullptr;
  engine::Ref<player::Movement> _player;
  engine::Ref<player::CameraShaker> _cameraShaker;
  engine::Ref<IAttacker> _attacker;
  Stage _stage = Stage::Riding;
  float _speed = 1;
  std::optional<BoardingPlace> _boardingPlace;  // the side of the dove that the enemy swims to or hangs on
  double _nextLook = 0, _nextBlow = 0;          // in game time
  bool _isKeptOut = false;                      // the enemy can't reach the player and looks for a weak piece
  int _climbsInVain = 0;                        // since the enemy last attacked somebody or broke a piece
  glm::vec3 _entry{0};                          // where the enemy climbed aboard
  glm::vec3 _rested{0};                         // the enemy's position when it last moved on or attacked
  std::set<std::string> _destroyedBuildings;    // their uids
  bool _isPause = false;
};

}  // namespace game::enemies
