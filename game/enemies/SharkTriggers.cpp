#include "game/enemies/SharkTriggers.hpp"

#include <glm/geometric.hpp>

#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/enemies/SharkDoveAttack.hpp"
#include "game/enemies/SharkSwimming.hpp"
#include "game/hud/SharkDetectorManager.hpp"
#include "game/quests/EventQuestStarter.hpp"

namespace game::enemies {
namespace {

bool IsInWater(const PlayerDamageRecipient& player) { return player.Owner().Position().y <= 0; }

float Flat(const glm::vec3& one, const glm::vec3& other) {
  return glm::distance(glm::vec2(one.x, one.z), glm::vec2(other.x, other.z));
}

}  // namespace

COMPONENT(WayPointReachedTrigger)
COMPONENT(BrutalSharkAttackPlayerStartTrigger)
COMPONENT(BrutalSharkAttackPlayerStopTrigger)
COMPONENT(BrutalSharkAttackTrigger)
COMPONENT(BrutalSharkCheckObjectsNearTrigger)
COMPONENT(BrutalSharkGotIntoPositionTrigger)
COMPONENT(BrutalSharkStartGnawDoveTrigger)
COMPONENT(BrutalSharkStopAttackDoveTrigger)

void WayPointReachedTrigger::Look() {
  const glm::vec3& point = Owner().Find<BrutalSharkWayCreator>()->Point().Position();
  if (Flat(point, Owner().Position()) < 0.5f) Tell(Type());
}

void BrutalSharkAttackPlayerStartTrigger::Inject(DamageRecipientsLocatorManager& recipients,
                                                 hud::SharkDetectorManager& sharkDetector) {
  _recipients = &recipients;
  _sharkDetector = &sharkDetector;
}

void BrutalSharkAttackPlayerStartTrigger::Look() {
  constexpr float kLength = 2.25f;
  const PlayerDamageRecipient* const player = _recipients->GetPlayer();
  if (!player || !IsInWater(*player)) return;
  const float distance = glm::distance(player->Owner().Position(), Owner().Position()) - kLength;
  if (distance >= _enemyManager->GetModel().PlayerDetectionRadius && !_sharkDetector->IsDetect()) return;
  _sharkDetector->SetSharkAttack();
  Tell(Type());
}

void BrutalSharkAttackPlayerStopTrigger::Look() {
  const PlayerDamageRecipient* const player = _recipients->GetPlayer();
  if (player && !IsInWater(*player)) Tell(Type());
}

void BrutalSharkAttackTrigger::Look() {
  constexpr float kReach = 2.5f;
  const AbstractDamageRecipient* const target = _recipients->GetMorePriority();
  if (!target) return;
  const bool isNear = glm::distance(target->Owner().Position(), Owner().Position()) <= kReach;
  Tell(isNear ? TypeEnemyBrainTrigger::StartAnimationAttack : TypeEnemyBrainTrigger::StopAnimationAttack);
}

void BrutalSharkCheckObjectsNearTrigger::Look() {
  const glm::vec3 ahead = Owner().Position() + Owner().Forward();
  if (!engine::physics::OverlapSphere(ahead, 2.5f, {"Foundation", "Item"}).empty()) Tell(Type());
}

void BrutalSharkGotIntoPositionTrigger::Look() {
  if (Owner().Find<BrutalSharkAttackDove>()->GotIntoPosition) Tell(Type());
}

void BrutalSharkStartGnawDoveTrigger::Look() {
  const auto& attack = *Owner().Find<BrutalSharkAttackDove>();
  const DoveDamageRecipient* const piece = attack.DamageRecipient();
  if (piece && !attack.IsEndAttack && Flat(piece->Owner().Position(), Owner().Position()) < 1.5f)
    Tell(Type());
}

void BrutalSharkStopAttackDoveTrigger::Inject(bundles::OpenMap& openMap) {
  openMap.Leave(this, &BrutalSharkStopAttackDoveTrigger::OnOpenMap);
  openMap.Listen(this, &BrutalSharkStopAttackDoveTrigger::OnOpenMap);
}

void BrutalSharkStopAttackDoveTrigger::OnOpenMap(bundles::StartLoadingCondition) {
  Owner().Find<BrutalSharkAttackDove>()->IsEndAttack = true;
}

void BrutalSharkStopAttackDoveTrigger::Look() {
  if (Owner().Find<BrutalSharkAttackDove>()->IsEndAttack) Tell(Type());
}

BrutalSharkStartAttackDoveTrigger::BrutalSharkStartAttackDoveTrigger() {
  engine::Bound<core::EndGameTimer>().Listen(this, &BrutalSharkStartAttackDoveTrigger::OnEndGameTimer);
}

void BrutalSharkStartAttackDoveTrigger::Listen(IEnemyManager& enemy, OnTrigger onTrigger) {
  if (core::SaveSwitches::SandboxEnabled) return;
  _enemyManager = &enemy;
  _body = enemy.GetObject();
  _onTrigger = std::move(onTrigger);
  Start(GetRandomDelay());
}

int BrutalSharkStartAttackDoveTrigger::GetRandomDelay() const {
  return engine::Chance().Int(_extraSettings.MinDelayNextSharkAttack,
                              _extraSettings.MaxDelayNextSharkAttack + 1);
}

bool BrutalSharkStartAttackDoveTrigger::IsBlocked() const {
  const core::PositionType place = _playerPosition->Value();
  return !quests::EventQuestStarter::TutorialDone || core::IsOnIsland(place) || _isPause ||
         construction::ReplaceSignals::IsReplace || _movementController.IsSwimOrJumpFromSwim();
}

void BrutalSharkStartAttackDoveTrigger::OnEndGameTimer(int id) {
  constexpr int kSoon = 5, kRest = 15;
  if (id != _idStartAttack || !_onTrigger) return;
  if (IsBlocked()) return Start(kSoon);
  Start(GetRandomDelay() + _extraSettings.SharkAttackDoveTime + kRest);
  if (_body && _body->IsActive()) _onTrigger(*_enemyManager, Type());
}

}  // namespace game::enemies
