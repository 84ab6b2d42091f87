#include "game/enemies/DamageRecipients.hpp"

#include "engine/scene/Describe.hpp"
#include "game/construction/NewBuildProxyHelper.hpp"
#include "game/core/SaveSwitches.hpp"

namespace game::enemies {

COMPONENT(PlayerDamageRecipient)
COMPONENT(DoveDamageRecipient)
COMPONENT(NoDamageRecipient)
COMPONENT(NoAttackRecipient)

void PlayerDamageRecipient::Inject(DamageRecipientsWasBorn* wasBorn, core::Damage& damage,
                                   core::DamageWithPosition& damageWithPosition) {
  AbstractDamageRecipient::Inject(wasBorn);
  _damage = &damage;
  _damageWithPosition = &damageWithPosition;
}

void PlayerDamageRecipient::DoDamage(int damage, const std::string& enemyName, const glm::vec3& from) {
  if (!_damage || core::SaveSwitches::SandboxEnabled) return;
  _damage->Fire(true, enemyName, damage);
  _damageWithPosition->Fire(enemyName, damage, from);
}

void DoveDamageRecipient::Inject(DamageRecipientsWasBorn* wasBorn,
                                 construction::NewBuildProxyHelper& builder) {
  AbstractDamageRecipient::Inject(wasBorn);
  _builder = &builder;
}

void DoveDamageRecipient::DoDamage(int damage, const std::string&, const glm::vec3&) {
  if (damage >= 1 && _builder) _builder->Destroy(Building.Object);
}

}  // namespace game::enemies
