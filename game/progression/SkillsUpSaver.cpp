#include "game/progression/SkillsUpSaver.hpp"

#include <algorithm>

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/items/Items.hpp"
#include "game/player/EffectsData.hpp"

namespace game::progression {
namespace {

/// True for effects that shorten something, whose factor is below 1.
bool IsReducing(SkillEffectType effect) {
  return effect == SkillEffectType::FastSwim ||
         (effect >= SkillEffectType::CookFood && effect <= SkillEffectType::ForBuilding);
}

}  // namespace

SkillsUpSaver::SkillsUpSaver() {
  if (auto learned = _dataService.GetList<SaveValue>(SAVE_KEY)) _learned = std::move(*learned);
  for (SaveValue& each : _learned) {
    const SkillValue* const skill = _skills.Get(each.Uid);
    const int most = skill ? static_cast<int>(skill->Levels.size()) : each.Level;
    each.Level = std::max(std::min(each.Level, most), 0);
  }
  // Workshops may read the factors before `Initialize` has run.
  for (const auto& [effect, name] : EnumeratorsOf(SkillEffectType())) Calculate(effect);
}

void SkillsUpSaver::Initialize() {
  for (const auto& [effect, name] : EnumeratorsOf(SkillEffectType())) Recalculate(effect);
}

const SkillsUpSaver::SaveValue* SkillsUpSaver::Find(const std::string& uid) const {
  const auto found = std::ranges::find(_learned, uid, &SaveValue::Uid);
  return found == _learned.end() ? nullptr : &*found;
}

int SkillsUpSaver::GetLevelUp(const std::string& uid) const {
  const SaveValue* const learned = Find(uid);
  return learned ? learned->Level : 0;
}

void SkillsUpSaver::AddLevel(const SkillValue& skill) {
  const auto learned = std::ranges::find(_learned, skill.Uid, &SaveValue::Uid);
  ++(learned == _learned.end() ? _learned.emplace_back(SaveValue{skill.Uid}) : *learned).Level;
  _dataService.SetList(SAVE_KEY, _learned);
  _dataService.Save(false);
  Report(skill);
  for (const SkillEffectType effect : skill.Effects) Recalculate(effect);
}

float SkillsUpSaver::Calculate(SkillEffectType effect) const {
  const SkillEffect* const row = _skills.GetEffect(effect);
  int percent = 0;
  for (const SkillValue* const skill : _skills.FindSkillsWithEffect(effect))
    if (row) percent += row->At(GetLevelUp(skill->Uid));
  const float coef = static_cast<float>(100 + (IsReducing(effect) ? -percent : percent)) / 100;
  SkillEffectsManager::SetDictionary(effect, coef);
  return coef;
}

void SkillsUpSaver::Recalculate(SkillEffectType effect) {
  const float coef = Calculate(effect);
  if (effect == SkillEffectType::IncArmor) ImproveClothes(coef);
  _effectChange.Fire(effect);
}

void SkillsUpSaver::ImproveClothes(float coef) {
  using enum items::ThingClass;
  for (const items::Item& item : _items.All())
    if (item.Kind == Hat || item.Kind == Cape || item.Kind == Pants || item.Kind == Boots)
      _effects.ChangeEffectOnCoef(item.GetUid(), coef);
}

/// Reports the new step. Branches and lines are counted from 1; a branch has one skill in its first line and
/// three in each further one.
void SkillsUpSaver::Report(const SkillValue& skill) const {
  const auto branches = _skills.GetBranches();
  const auto inBranch = _skills.GetSkillsForBranch(skill.Branch);
  const auto branch = std::ranges::find(branches, skill.Branch) - branches.begin();
  const auto place = std::ranges::find(inBranch, &skill) - inBranch.begin();
  const auto line = place == 0 ? 1 : (place - 1) / 3 + 2;
  _analytics.SkillUp(static_cast<int>(branch) + 1, static_cast<int>(line), skill.Uid, GetLevelUp(skill.Uid));
  int all = 0;
  for (const SkillValue& each : _skills.Get()) all += GetLevelUp(each.Uid);
  _analytics.AllSkillUp(all);
}

const SkillLevelValue* SkillsUpSaver::Next(const SkillValue& skill) const {
  const size_t learned = GetLevelUp(skill.Uid);
  return learned < skill.Levels.size() ? &skill.Levels[learned] : nullptr;
}

bool SkillsUpSaver::IsPlayerLevelForSkill(const SkillValue& skill, int playerLevel) const {
  const SkillLevelValue* const next = Next(skill);
  return !next || playerLevel >= next->PlayerLevel;
}

bool SkillsUpSaver::IsSkillActive(const SkillValue& skill, int playerLevel) const {
  return IsPlayerLevelForSkill(skill, playerLevel) && IsPreviousSkillsDone(skill);
}

std::vector<PreviousSkill> SkillsUpSaver::GetPreviousSkills(const SkillValue& skill) const {
  std::vector<PreviousSkill> missing = skill.PreviousSkills;
  std::erase_if(missing, [this](const PreviousSkill& previous) {
    return GetLevelUp(previous.Skill) >= std::max(previous.Level, 1);
  });
  return missing;
}

int SkillsUpSaver::GetQuantityAvailable(int storedLevel) const {
  return static_cast<int>(std::ranges::count_if(_skills.Get(), [=, this](const SkillValue& skill) {
    return !IsSkillLevelMax(skill) && IsSkillActive(skill, storedLevel + 1);
  }));
}

}  // namespace game::progression
