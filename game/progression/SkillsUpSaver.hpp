// How far each skill has been learned, what the next step takes, and what all steps together do.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "game/core/DataService.hpp"
#include "game/progression/SkillsData.hpp"

namespace game::analytics {
class AnalyticsPoldra;
}
namespace game::items {
class Items;
}
namespace game::player {
class EffectsData;
}

namespace game::progression {

/// Levels of the player are as players see them, unless told otherwise.
class SkillsUpSaver : public engine::IInitializable {
 public:
  static constexpr const char* SAVE_KEY = "skills.now";
  static constexpr const char* FIRST_SKILL = "IronStomach";  // learned in the lesson about skills

  SkillsUpSaver();

  /// Applies all effects anew, so that none is left from a save that was played before.
  void Initialize() override;

  int GetLevelUp(const std::string& uid) const;  // steps learned
  /// Learns one more step; the caller has checked that it can be learned.
  void AddLevel(const SkillValue& skill);

  bool IsSkillLevelMax(const SkillValue& skill) const { return !Next(skill); }
  bool IsPlayerLevelForSkill(const SkillValue& skill, int playerLevel) const;
  bool IsPreviousSkillsDone(const SkillValue& skill) const { return GetPreviousSkills(skill).empty(); }
  bool IsSkillActive(const SkillValue& skill, int playerLevel) const;
  /// Whether the skill looks active: a step is learned, or the player's level is high enough.
  bool IsSkillActiveForView(const SkillValue& skill, int playerLevel) const {
    return GetLevelUp(skill.Uid) > 0 || IsPlayerLevelForSkill(skill, playerLevel);
  }
  /// The skills that have to be learned first and are still missing.
  std::vector<PreviousSkill> GetPreviousSkills(const SkillValue& skill) const;
  /// What the next step takes; null after the last one.
  const SkillLevelValue* Next(const SkillValue& skill) const;
  /// How many skills could be learned further, whatever they cost. `storedLevel` is counted from 0.
  int GetQuantityAvailable(int storedLevel) const;

 private:
  struct SaveValue {
    std::string Uid;
    int Level = 0;
    FIELDS(SaveValue, Uid, Level)
  };

  const SaveValue* Find(const std::string& uid) const;
  float Calculate(SkillEffectType effect) const;
  void Recalculate(SkillEffectType effect);  // and fires `SkillEffectChange`
  void ImproveClothes(float coef);
  void Report(const SkillValue& skill) const;

  core::IDataService& _dataService = engine::Bound();
  const SkillsData& _skills = engine::Bound();
  const items::Items& _items = engine::Bound();
  player::EffectsData& _effects = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  SkillEffectChange& _effectChange = engine::Bound();
  std::vector<SaveValue> _learned;  // in the order of their first steps
};

}  // namespace game::progression
