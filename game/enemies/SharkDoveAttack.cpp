#include "game/enemies/SharkDoveAttack.hpp"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"

namespace game::enemies {
namespace {

constexpr int kApproaches = 200, kGnaws = 300;  // priorities; a hunted player has 150
constexpr float kDepth = -1;
constexpr float kOut = 21, kRun = 9.6f, kBite = 0.6f;  // metres from the middle of the piece
constexpr float kNeck = 0.75f;                         // from the middle of the shark to what it gnaws

BrutalSharkAttackDove* AttackOf(const IEnemyManager& enemy) {
  return enemy.GetObject() ? enemy.GetObject()->Find<BrutalSharkAttackDove>() : nullptr;
}

}  // namespace

COMPONENT(BrutalSharkAttackDove)
COMPONENT(BrutalSharkJumpAttackExecutor)
COMPONENT(BrutalSharkGnawDoveExecutor)

std::optional<glm::vec3> BrutalSharkDoveAttackPath::FreeSide(const glm::vec3& place,
                                                             int freeFoundations) const {
  using enum construction::NewConstructionTypes;
  const float grid = _settings.Grid;
  for (const glm::vec3& side : {glm::vec3(0, 0, -1), {0, 0, 1}, {1, 0, 0}, {-1, 0, 0}}) {
    bool isFree = true;
    for (int cell = 1; cell < freeFoundations && isFree; ++cell)
      isFree = !_builder.IsDataCollide({grid * 0.5f, 0.5f, grid * 0.5f},
                                       place + side * (grid * static_cast<float>(cell)),
                                       {Floor, FloorHalf, InWater});
    if (isFree) return side;
  }
  return std::nullopt;
}

auto BrutalSharkDoveAttackPath::GetRightTarget(const glm::vec3& shark, int freeFoundations) const
    -> std::optional<Target> {
  MapShark map(_priorityForShark.GetAll(), _builder);
  map.Keep([&](const construction::NewBuildFullValue& building) {
    return building.Object && FreeSide(MapShark::PlaceOf(building), freeFoundations);
  });
  const auto targets = map.FindTarget(shark);
  if (targets.empty()) return std::nullopt;
  const glm::vec3 place = MapShark::PlaceOf(targets.front()), side = *FreeSide(place, freeFoundations);
  const auto outermost = std::ranges::max_element(
      targets, {}, [&](const auto& building) { return glm::dot(side, building.Value->Position); });
  return Target{place, side, *outermost};
}

DoveDamageRecipient* BrutalSharkAttackDove::DamageRecipient() const {
  auto* const recipient = _point->Find<DoveDamageRecipient>();
  return recipient->Priority == kGnaws ? recipient : nullptr;
}

void BrutalSharkAttackDove::GetIntoPosition() {
  if (_leg != Leg::None) return;
  const auto target = _attackPath->GetRightTarget(Owner().Position(), _shiftForNumberFoundations);
  IsEndAttack = !target;
  HasEaten = false;
  if (!target) return engine::LogWarning("[Shark] there is nothing on the dove that it can reach");
  auto& recipient = *_point->Find<DoveDamageRecipient>();
  recipient.Building = target->building;
  recipient.Priority = kApproaches;
  _side = target->side;
  _place = target->place;
  Lead(kOut);
  _leg = Leg::Out;
}

void BrutalSharkAttackDove::Lead(float metres) {
  const glm::vec3 place = _place + _side * metres;
  _point->SetPosition({place.x, kDepth, place.z});
}

bool BrutalSharkAttackDove::IsThere() const {
  const glm::vec3 way = _point->Position() - Owner().Position();
  return glm::length(glm::vec2(way.x, way.z)) < 0.2f;
}

void BrutalSharkAttackDove::OnFrame() {
  if (_leg == Leg::None) return;
  if (!_point->Find<DoveDamageRecipient>()->Building.Object) IsEndAttack = true;  // the piece is gone
  if (IsEndAttack || !IsThere()) return;
  if (_leg == Leg::Out) {
    Lead(kRun);
    _leg = Leg::Back;
    return;
  }
  _leg = Leg::None;
  AttackPosition = _point->Position();
  _point->SetPosition(_place + _side * kBite);
  GotIntoPosition = true;
}

void BrutalSharkAttackDove::GetIntoPositionEnd() {
  _leg = Leg::None;
  GotIntoPosition = false;
  _point->Find<DoveDamageRecipient>()->Priority = kGnaws;
}

void BrutalSharkAttackDove::EndAttack() {
  _leg = Leg::None;
  IsEndAttack = GotIntoPosition = false;
  _point->Find<DoveDamageRecipient>()->Priority = 0;
}

void BrutalSharkGetIntoPositionForDoveAttackExecutor::Execute(IEnemyManager& enemy, bool isEnable) {
  BrutalSharkAttackDove* const attack = AttackOf(enemy);
  if (attack) isEnable ? attack->GetIntoPosition() : attack->DisableGetIntoPosition();
}

void BrutalSharkJumpAttackExecutor::Execute(IEnemyManager& enemy, bool isEnable) {
  constexpr double kLeap = 1.1, kBreach = 0.4;  // seconds until the shark lands, and until it surfaces
  constexpr float kHead = -0.45f;               // so high that the shark's teeth reach over the edge
  _leap.Stop();
  _breach.Stop();
  if (!isEnable) return;
  BrutalSharkAttackDove& attack = *AttackOf(enemy);
  attack.GetIntoPositionEnd();
  const glm::vec3 from = attack.AttackPosition;
  glm::vec3 bite = attack.DamageRecipient()->Owner().Position();
  bite.y = from.y;
  Owner().SetPosition(from);
  Owner().LookAt(bite);
  Owner().Find<engine::Animator>()->SetBool("DoveBite", true);
  if (_splash) _breach = engine::Later(*this, kBreach, [this] { _splash->Play(); });
  const glm::vec3 landing = bite + glm::normalize(from - bite) * kNeck;
  _leap = engine::Tween(*this).Move({landing.x, kHead, landing.z}, kLeap);
  _leap.Ease(engine::Easing::OutSine);
}

void BrutalSharkJumpAttackExecutor::Pause(bool isPause, double deltaTimeAfterPause) {
  AbstractMonoEnemyBrainExecutor::Pause(isPause, deltaTimeAfterPause);
  for (engine::RunningTween* const part : {&_leap, &_breach}) isPause ? part->Pause() : part->Resume();
}

void BrutalSharkGnawDoveExecutor::AfterPauseAddTime(double seconds) {
  if (_begin) *_begin += seconds;
}

void BrutalSharkGnawDoveExecutor::Execute(IEnemyManager& enemy, bool isEnable) {
  if (isEnable) return Gnaw(enemy.GetTruncateUid());
  _begin.reset();
  Owner().Find<engine::Animator>()->SetBool("DoveBite", false);
  Owner().Find<BrutalSharkAttackDove>()->EndAttack();
}

void BrutalSharkGnawDoveExecutor::Gnaw(const std::string& who) {
  auto& attack = *Owner().Find<BrutalSharkAttackDove>();
  DoveDamageRecipient* const piece = attack.DamageRecipient();
  if (_isPause || attack.IsEndAttack || !piece) return;
  if (!piece->Building.Object) {  // the player has removed or replaced the piece
    attack.IsEndAttack = true;
    return;
  }
  const double now = engine::clock::Game();
  if (!_begin) _begin = now;
  if (now >= _nextSound) {
    _nextSound = now + 0.8;
    if (_jaws) _jaws->PlaySound("dove-hit");
  }
  if (now - *_begin < _extraSettings->SharkAttackDoveTime + 1) return;
  if (_jaws) _jaws->PlaySound("dove-break");
  piece->DoDamage(1, who, Owner().Position());
  attack.HasEaten = !piece->Building.Object || piece->Building.Object->IsEnding();
  attack.IsEndAttack = true;
}

}  // namespace game::enemies
