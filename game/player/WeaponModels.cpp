#include "game/player/WeaponModels.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/Items.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::player {
namespace {

using Effect = progression::SkillEffectType;

float Skill(Effect effect) {
  return progression::SkillEffectsManager::GetSkillEffectCoefFromDictionary(effect);
}

}  // namespace

float WeaponModel::GetCoef() const {
  switch (engine::Asset<items::Items>("Items").Get(Uid, false).Group) {
    case items::ThingGroup::Hook:
      return Skill(Effect::HookFight);
    case items::ThingGroup::Spear:
      return Skill(Effect::SpearFight);
    case items::ThingGroup::Axe:
      return Skill(Effect::AxeFight);
    default:
      return 1;
  }
}

float WeaponModel::GetCoefForMeleeOrRange() const {
  return Skill(Type == EType::Melee ? Effect::MeleeShot : Effect::SniperShot);
}

float WeaponModel::GetMaxCoef() { return Skill(Effect::MaxDmg); }

float WeaponModel::GetFloatDPS() const {
  return TimeForAttack > 0 ? (MaxDamage() + MinDamage()) * 0.5f / TimeForAttack : 0;
}

int WeaponModel::GetDPS() const { return static_cast<int>(engine::Round(GetFloatDPS())); }

void WeaponModels::AfterLoad() {
  const auto& items = engine::Asset<items::Items>("Items");
  std::erase_if(List, [&](const WeaponModel& weapon) { return !items.Contains(weapon.Uid); });
}

const WeaponModel* WeaponModels::Get(const std::string& uid) const {
  const auto found =
      std::find_if(List.begin(), List.end(), [&](const WeaponModel& each) { return each.Uid == uid; });
  return found == List.end() ? nullptr : &*found;
}

}  // namespace game::player
