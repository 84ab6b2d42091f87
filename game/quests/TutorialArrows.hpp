// Arrows over things that a tutorial wants the player to reach, and a walker for trying out creatures.
#pragma once

#include "engine/scene/Object.hpp"
#include "game/player/Movement.hpp"

namespace engine {
class Animator;
class NavAgent;
}  // namespace engine

namespace game::quests {

class TutorialObject : public engine::Component {
 public:
  void ShowArrow(bool show);

  std::string Uid;  // by which the tutorial finds the object

 private:
  void OnCreated() override { ShowArrow(false); }

  engine::Ref<engine::Object> _arrow;
  FIELDS(TutorialObject, Uid, _arrow)
};

/// For things that a lesson has the player gather, such as logs. While the lesson runs, the arrow shows
/// within 25 metres.
class TutorialLog : public engine::Component {
 public:
  static constexpr float VISIBLE_DISTANCE = 25;

  bool IsWanted() const;

 private:
  void OnCreated() override;
  void OnFrame() override;

  engine::Ref<engine::Object> _arrow;
  std::string _item = "Log";
  engine::Ref<player::Movement> _player;
  FIELDS(TutorialLog, _arrow, _item)
};

/// Shows the arrow during the quest "IslandDrop", while the player isn't near it.
class TutorialArrowDisappear : public engine::Component {
 private:
  void OnEnabled() override;
  void OnFrame() override;

  engine::Ref<engine::Object> _arrow;
  engine::Ref<player::Movement> _player;
  FIELDS(TutorialArrowDisappear, _arrow)
};

/// Walks after the player, for trying out creatures. No template has it at present.
class TestMoveBot : public engine::Component {
 private:
  void OnStarted() override;
  void OnFrame() override;

  engine::Ref<engine::NavAgent> _agent;
  engine::Ref<player::Movement> _movement;
  engine::Ref<engine::Animator> _animator;
  glm::vec3 _lastPos{0};
};

}  // namespace game::quests
