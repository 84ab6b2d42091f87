// Leaps at the player when he keeps his distance. The enemy crouches first and lands where the player stood
// then, so he gets away by moving on.
#pragma once

#include "game/enemies/DamageRecipientsLocatorManager.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/player/ScreenShaking.hpp"

namespace game::enemies {

class Pounce : public engine::Component {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients, EnemyFabric& enemies,
              player::CameraShaker* cameraShaker);

 private:
  enum class Stage { Waiting, Crouching, Flying };

  void OnFrame() override;
  /// Where the enemy would land, or none when it can't leap at the player from here.
  std::optional<glm::vec3> Target() const;
  void Crouch(const glm::vec3& target);
  void Fly();
  void Land();

  float _nearest = 5, _farthest = 11;        // metres to the prey
  float _rest = 6;                           // seconds between two leaps
  float _crouchTime = 0.9f, _flight = 0.7f;  // seconds
  float _height = 2, _reach = 2.2f;          // metres: height of the leap, reach of the landing
  FIELDS(Pounce, _nearest, _farthest, _rest, _crouchTime, _flight, _height, _reach)

  DamageRecipientsLocatorManager* _recipients = nullptr;
  EnemyFabric* _enemies = nullptr;  // null before `Inject`
  engine::Ref<player::CameraShaker> _cameraShaker;
  Stage _stage = Stage::Waiting;
  float _time = 3;  // seconds in this stage, without pauses; it begins at 3 to bring the first leap soon
  glm::vec3 _from{0}, _to{0};
};

}  // namespace game::enemies
