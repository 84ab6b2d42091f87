// Brings a body to the dove by sea. Some climb aboard and go on by foot, others hang on to the edge. Who
// can't get at the player takes the dove apart, blow by blow, and leaves when nothing gives way any more.
#pragma once

#include <set>

#include "game/enemies/DoveGround.hpp"
#include "game/enemies/Roles.hpp"
#include "game/enemies/Waterside.hpp"
#include "game/player/Movement.hpp"
#include "game/player/ScreenShaking.hpp"

namespace game::enemies {

class EnemyFabric;

class Boarder : public engine::Component, public IPause {
 public:
  void Inject(construction::NewBuildProxyHelper& dove, DoveGround& ground, EnemyFabric& enemies,
              player::Movement* player, player::DoveTremor* tremor);

  /// Begins in the sea, or in its place on a vehicle.
  void Initialize(IAttacker& attacker, float speed);
  void SetPause(bool pause) override;
  /// Leaps into the sea from the vehicle that has brought it.
  void LeapInto(const glm::vec3& water);
  void Dive();
  /// Ends it for good, once it is dead. In the sea its body floats.
  void Drift();
  bool IsAtDove() const { return _stage == Stage::Hanging || _stage == Stage::Aboard; }
  bool Breaks() const { return _breaks; }
  /// Where it walks on deck: to its prey, or back to where it came aboard once it has given up.
  glm::vec3 GoalFor(const glm::vec3& prey) const { return _isKeptOut ? _entry : prey; }
  const std::set<std::string>& DestroyedBuildings() const { return _destroyedBuildings; }

 private:
  enum class Stage { Riding, Swimming, Climbing, Hanging, Aboard, Leaving };

  void OnFrame() override;
  void SetStage(Stage stage);
  void LookForBerth();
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
  float _secondsForBlow = 4;  // against the dove; an enemy that breaks nothing leaves then
  FIELDS(Boarder, _climbs, _breaks, _secondsForBlow)

  construction::NewBuildProxyHelper* _dove = nullptr;
  DoveGround* _ground = nullptr;
  EnemyFabric* _enemies = nullptr;
  engine::Ref<player::Movement> _player;
  engine::Ref<player::DoveTremor> _tremor;
  engine::Ref<IAttacker> _attacker;
  Stage _stage = Stage::Riding;
  float _speed = 1;
  std::optional<Berth> _berth;                // that it swims to
  double _nextLook = 0, _nextBlow = 0;        // in game time
  bool _isKeptOut = false;                    // it has given up here and looks for something that breaks
  int _climbsInVain = 0;                      // since it last struck somebody or broke a piece
  glm::vec3 _entry{0};                        // where it has climbed aboard
  glm::vec3 _rested{0};                       // where it has last stood still
  std::set<std::string> _destroyedBuildings;  // by uid
  bool _isPause = false;
};

}  // namespace game::enemies
