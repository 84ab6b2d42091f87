#include "game/progression/SkillsData.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"

namespace game::progression {

int SkillEffect::At(int level) const {
  if (level <= 0 || Percent.empty()) return 0;
  return Percent[std::min<size_t>(level, Percent.size()) - 1];
}

const SkillValue* SkillsData::Get(const std::string& uid) const {
  const auto skill = std::ranges::find(_skills, uid, &SkillValue::Uid);
  return skill == _skills.end() ? nullptr : &*skill;
}

std::vector<SkillBranch> SkillsData::GetBranches() const {
  std::vector<SkillBranch> branches;
  for (const SkillValue& skill : _skills)
    if (std::ranges::find(branches, skill.Branch) == branches.end()) branches.push_back(skill.Branch);
  return branches;
}

std::vector<const SkillValue*> SkillsData::GetSkillsForBranch(SkillBranch branch) const {
  std::vector<const SkillValue*> skills;
  for (const SkillValue& skill : _skills)
    if (skill.Branch == branch) skills.push_back(&skill);
  return skills;
}

std::vector<const SkillValue*> SkillsData::FindSkillsWithEffect(SkillEffectType effect) const {
  std::vector<const SkillValue*> skills;
  for (const SkillValue& skill : _skills)
    if (std::ranges::count(skill.Effects, effect) > 0) skills.push_back(&skill);
  return skills;
}

const SkillEffect* SkillsData::GetEffect(SkillEffectType effect) const {
  const auto found = std::ranges::find(_effects, effect, &SkillEffect::Uid);
  return found == _effects.end() ? nullptr : &*found;
}

std::vector<int> SkillsData::GetSkillEffectValues(const std::string& uid, int level) const {
  std::vector<int> values;
  if (const SkillValue* const skill = Get(uid))
    for (const SkillEffectType type : skill->Effects)
      if (const SkillEffect* const effect = GetEffect(type)) values.push_back(effect->At(level));
  return values;
}

void SkillsData::AfterLoad() {
  for (const SkillValue& skill : _skills) {
    const std::string row = "skills.tsv: " + skill.Uid;
    for (const PreviousSkill& previous : skill.PreviousSkills)
      if (const SkillValue* const first = Get(previous.Skill);
          !first || static_cast<int>(first->Levels.size()) < previous.Level)
        engine::LogError(row + " waits for " + previous.Skill + ", which never gets that far");
    for (const SkillEffectType effect : skill.Effects)
      if (!GetEffect(effect))
        engine::LogError(row + ": skill-effects.tsv has no row " + std::string(engine::NameOf(effect)));
  }
  for (const auto& [effect, name] : EnumeratorsOf(SkillEffectType())) {
    if (!FindSkillsWithEffect(effect).empty()) continue;
    engine::LogError("Нет скила с эффектом " + std::string(name));
    engine::LogError("Это очень плохо. Проверьте таблицу Skills");
  }
}

}  // namespace game::progression
