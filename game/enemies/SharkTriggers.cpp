#include "game/enemies/SharkTriggers.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Random.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/enemies/SharkDoveAttack.hpp"
#include "game/enemies/SharkSwimming.hpp"
#include "game/hud/SharkDetectorManager.hpp"
#include "game/world/Waypoints.hpp"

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

bool BrutalSharkAttackPlayerStartTrigger::IsNoticed(const glm::vec3& player) const {
  constexpr float kLength = 2.25f;
  const auto& ring = *Owner().Find<world::Waypoints>();
  if (_shore > 0) return Flat(player, ring.Center()) < ring.GetRadius() + _shore;
  return glm::distance(player, Owner().Position()) - kLength <
             _enemyManager->GetModel().PlayerDetectionRadius ||
         _sharkDetector->IsDetect();
}

void BrutalSharkAttackPlayerStartTrigger::Look() {
  const PlayerDamageRecipient* const player = _recipients->GetPlayer();
  if (!player || !IsInWater(*player) || !IsNoticed(player->Owner().Position())) return;
  _sharkDetector->SetSharkAttack();
  Tell(Type());
}

void BrutalSharkAttackPlayerStopTrigger::Look() {
  const PlayerDamageRecipient* const player = _recipients->GetPlayer();
  if (player && !IsInWater(*player)) Tell(Type());
}

void BrutalSharkAttackTrigger::Look() {
  constexpr float kReach = 2.5f;
  const AbstractDamageRecipient* const target = _recipients->GetMorePriority(Owner());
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
  const bool isAtSea = enemy.GetTruncateUid().starts_with("Shark");  // sharks of lakes never reach the dove
  if (core::SaveSwitches::SandboxEnabled || !isAtSea) return;
  std::erase_if(_sharks, [](const Hungry& shark) { return !shark.body; });
  _sharks.push_back({enemy.GetObject(), &enemy, std::move(onTrigger), Start(GetRandomDelay())});
}

int BrutalSharkStartAttackDoveTrigger::GetRandomDelay() const {
  return engine::Chance().Int(_extraSettings.MinDelayNextSharkAttack,
                              _extraSettings.MaxDelayNextSharkAttack + 1);
}

bool BrutalSharkStartAttackDoveTrigger::IsBlocked() const {
  const core::PositionType place = _playerPosition->Value();
  return !core::Lessons::TutorialDone || core::IsOnIsland(place) || _isPause ||
         construction::ReplaceSignals::IsReplace || _movementController.IsSwimOrJumpFromSwim();
}

void BrutalSharkStartAttackDoveTrigger::OnEndGameTimer(int id) {
  constexpr int kSoon = 5, kRest = 15;
  const auto shark = std::ranges::find(_sharks, id, &Hungry::idStartAttack);
  if (shark == _sharks.end() || !shark->body) return;
  const bool isBlocked = IsBlocked();
  const int later = GetRandomDelay() + _extraSettings.SharkAttackDoveTime + kRest;
  shark->idStartAttack = Start(isBlocked ? kSoon : later);
  if (!isBlocked && shark->body->IsActive()) OnTrigger(shark->onTrigger)(*shark->enemy, Type());
}

}  // namespace game::enemies
