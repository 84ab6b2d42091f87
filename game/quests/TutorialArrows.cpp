#include "game/quests/TutorialArrows.hpp"

#include "engine/navigation/NavMesh.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::quests {

COMPONENT(TutorialObject)
COMPONENT(TutorialLog)
COMPONENT(TutorialArrowDisappear)
COMPONENT(TestMoveBot)

using ui::SceneObjectHelpers;

void TutorialObject::ShowArrow(bool show) { SceneObjectHelpers::SetActive(_arrow, show); }

void TutorialLog::OnCreated() {
  SceneObjectHelpers::Deactivate(_arrow);
  _player = engine::World::Find<player::Movement>();
}

bool TutorialLog::IsWanted() const { return *QuestManager::LessonItem == _item; }

void TutorialLog::OnFrame() {
  if (!_player || !_arrow) return;
  if (!IsWanted()) return _arrow->SetActive(false);
  const float distance = glm::distance(Owner().Position(), _player->Position());
  if (distance > 1) _arrow->SetActive(distance < VISIBLE_DISTANCE);
}

void TutorialArrowDisappear::OnEnabled() { _player = engine::World::Find<player::Movement>(); }

void TutorialArrowDisappear::OnFrame() {
  if (!_arrow) return;
  if (!QuestManager::IslandDropQuest) return _arrow->SetActive(false);
  if (!_player) _player = engine::World::Find<player::Movement>();
  if (_player) _arrow->SetActive(glm::distance(_player->Position(), _arrow->Position()) >= 4.5f);
}

void TestMoveBot::OnStarted() {
  _agent = Owner().FindBelow<engine::NavAgent>();
  _movement = engine::World::Find<player::Movement>();
  _animator = Owner().Find<engine::Animator>();
}

void TestMoveBot::OnFrame() {
  if (!_agent || !_agent->IsOnMesh() || !_movement || !_animator) return;
  _agent->SetDestination(_movement->Position());
  const glm::vec3 place = Owner().Position();
  const bool isNear = glm::distance(place, _movement->Position()) < 1;
  _animator->SetTrigger(isNear ? "attack" : glm::distance(_lastPos, place) > 0.01f ? "walk" : "idle");
  _lastPos = place;
}

}  // namespace game::quests
