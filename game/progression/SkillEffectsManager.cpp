#include "game/progression/SkillEffectsManager.hpp"

#include "engine/base/Random.hpp"
#include "game/items/ItemGenerator.hpp"

namespace game::progression {

float SkillEffectsManager::GetSkillEffectCoefFromDictionary(SkillEffectType effect) {
  const auto coef = _coefs->find(effect);
  return coef == _coefs->end() ? 1 : coef->second;
}

float SkillEffectsManager::GetSkillEffectCoef(const std::vector<SkillEffectType>& effects) {
  float coef = 1;
  for (const SkillEffectType effect : effects) coef += GetSkillEffectCoefFromDictionary(effect) - 1;
  return coef;
}

bool SkillEffectsManager::IsSkillEffectInRandomRange(SkillEffectType effect) {
  const float coef = GetSkillEffectCoefFromDictionary(effect);
  return coef >= 2 || (coef > 1 && coef >= engine::Chance().Float(1, 2));
}

float SkillEffectsManager::GetAddedChanceForUnique(const std::vector<const items::ItemEntry*>& entries,
                                                   float chance) {
  float sum = 0;
  for (const items::ItemEntry* entry : entries) sum += entry->Chance;
  return chance <= sum * 0.1f ? chance * GetSkillEffectCoefFromDictionary(SkillEffectType::UniChance)
                              : chance;
}

}  // namespace game::progression
