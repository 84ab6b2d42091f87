// What can be learned: the skills in their branches, and how much of each effect a step gives.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::progression {

enum class SkillBranch { Vevizodu, Builder, Attack };
NAMES(SkillBranch, Vevizodu, Builder, Attack)

struct PreviousSkill {
  std::string Skill;
  int Level = 0;  // at least
  FIELDS(PreviousSkill, Skill, Level)
};

/// What one step of a skill takes.
struct SkillLevelValue {
  int PlayerLevel = 0;   // as players see it
  int Cost = 0;          // in the premium currency
  int CostForVideo = 0;  // films that pay for the step instead; 0: none do
  FIELDS(SkillLevelValue, PlayerLevel, Cost, CostForVideo)
};

/// The uid of a skill is also the domain of its texts.
struct SkillValue {
  std::string Uid;
  SkillBranch Branch = SkillBranch::Vevizodu;
  std::string Icon;
  std::vector<PreviousSkill> PreviousSkills;
  std::vector<SkillEffectType> Effects;
  std::vector<SkillLevelValue> Levels;
  FIELDS(SkillValue, Uid, Branch, Icon, PreviousSkills, Effects, Levels)
};

/// What an effect gives, the same for every skill that has it.
struct SkillEffect {
  SkillEffectType Uid = SkillEffectType::ResExp;
  std::vector<int> Percent;  // after each step; the last value stands for all further steps
  std::string Unit;          // behind the number
  std::string Icon, Localization;
  FIELDS(SkillEffect, Uid, Percent, Unit, Icon, Localization)

  /// What `level` learned steps give.
  int At(int level) const;
};

class SkillsData {
 public:
  const std::vector<SkillValue>& Get() const { return _skills; }
  const SkillValue* Get(const std::string& uid) const;  // null for an unknown skill
  /// All branches, in the order of their first skills.
  std::vector<SkillBranch> GetBranches() const;
  std::vector<const SkillValue*> GetSkillsForBranch(SkillBranch branch) const;
  std::vector<const SkillValue*> FindSkillsWithEffect(SkillEffectType effect) const;
  const SkillEffect* GetEffect(SkillEffectType effect) const;
  /// What `level` learned steps of a skill give, for each of its effects.
  std::vector<int> GetSkillEffectValues(const std::string& uid, int level) const;

  /// Logs skills that can never be learned, and effects that no skill has.
  void AfterLoad();

 private:
  std::vector<SkillValue> _skills;
  std::vector<SkillEffect> _effects;
  FIELDS(SkillsData, _skills, _effects)
};

}  // namespace game::progression
