// The AI of the drowned. On land they hunt like other beasts, but slow down near their prey. Boarders come by
// sea and fight at the player's dove.
#pragma once

#include "game/enemies/Boarder.hpp"
#include "game/enemies/EnemyManager.hpp"

namespace game::enemies {

class ZombieBrain : public SpiderBrain {
 public:
  using SpiderBrain::SpiderBrain;

  void SetLocateTarget(const glm::vec3& point) override;
  float SpeedFactor() const override { return Locate() ? _speedFactor : 0.25f; }

 private:
  float _speedFactor = 0.3f;
};

class BoarderBrain : public ZombieBrain {
 public:
  BoarderBrain(engine::Object& body, const EnemyModel& model);

  void SetPause(bool pause) override;
  void SetLocate(bool locate) override { ZombieBrain::SetLocate(locate && _boarder->IsAtDove()); }
  void SetLocateTarget(const glm::vec3& point) override {
    ZombieBrain::SetLocateTarget(_boarder->GoalFor(point));
  }
  bool IsAggressiveNow() const override { return IsAlive(); }  // a boarder always attacks

 private:
  void EndAi() override;

  engine::Ref<Boarder> _boarder;
};

/// Reports to the analytics how fights with the drowned go.
class DrownedManager : public EnemyManager {
 public:
  DrownedManager();
  void DoDamage(float damage) override;

 protected:
  virtual void TellEnd();

 private:
  void OnDamage(std::string who, int, glm::vec3 from);

  bool _hasStruck = false, _isHurt = false;
};

class ZombieManager : public DrownedManager {
  engine::Owned<Brain> MakeBrain() override { return engine::Owned<Brain>(new ZombieBrain(*_obj, _model)); }
};

class BoarderManager : public DrownedManager {
  engine::Owned<Brain> MakeBrain() override { return engine::Owned<Brain>(new BoarderBrain(*_obj, _model)); }
  /// Also reports which buildings the boarder destroyed.
  void TellEnd() override;
};

}  // namespace game::enemies
