// Makes a badly hurt stranger run to the edge of his dove, jump into the sea and swim away.
#pragma once

#include "game/core/EnemySignals.hpp"
#include "game/enemies/EnemyInterfaces.hpp"
#include "game/map/DoveEdge.hpp"

namespace game::enemies {

class CowardBot : public engine::Component, public ICoward {
 public:
  void Inject(core::EnemyEscape& enemyEscape, const map::IDoveEdge* dove);

  void Enable(IMortalAnimation& animation, IMover& mover, const EnemyModel& model) override;
  bool Fear() override;
  void Die() override;

 private:
  enum class State { Calm, Afraid, Swimming, Gone };

  void OnFrame() override;
  void Jump();
  void Swim();

  core::EnemyEscape* _enemyEscape = nullptr;
  const map::IDoveEdge* _doveEdge = nullptr;  // of the stranger's dove, or null
  engine::Ref<IMortalAnimation> _animation;
  engine::Ref<IMover> _mover;
  EnemyModel _model;
  map::PositionWithDirection _freePlace;
  State _state = State::Gone;  // `Gone` before `Enable`, and once the stranger is dead or away
  FIELDS(CowardBot)
};

}  // namespace game::enemies
