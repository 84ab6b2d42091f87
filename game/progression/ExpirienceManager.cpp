#include "game/progression/ExpirienceManager.hpp"

#include <algorithm>

#include "engine/base/Numbers.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/progression/SkillEffectsManager.hpp"

namespace game::progression {
namespace {

constexpr int kSandboxLevel = 10;  // opens the sandbox

float SkillFactor(core::ExpType type) {
  const auto of = [](SkillEffectType effect) {
    return SkillEffectsManager::GetSkillEffectCoefFromDictionary(effect);
  };
  switch (type) {
    case core::ExpType::Station:
    case core::ExpType::Building:
      return of(SkillEffectType::BuildExp);
    case core::ExpType::Bot:
      return of(SkillEffectType::BotExp);
    case core::ExpType::Enemy:
      return of(SkillEffectType::EnemyExp);
    case core::ExpType::ResFromOcean:
      return of(SkillEffectType::ResExp);
    case core::ExpType::BotBuild:
      return of(SkillEffectType::BotBuildExp);
    default:
      return 1;
  }
}

/// Adds the recipes that come with the level, and reports the new ones.
void LearnRecipes(player::PlayerManager& players, analytics::AnalyticsPoldra& progress) {
  const std::vector<std::string> known = players.GetPlayerJson()->RecipeUids;
  players.SetStartRecipes();
  for (const std::string& recipe : players.GetPlayerJson()->RecipeUids)
    if (!std::ranges::count(known, recipe)) progress.OnStudyRecipe(recipe);
}

}  // namespace

ExpirienceManager::ExpirienceManager() {
  engine::Bound<core::AddExpirience>().Listen(this, &ExpirienceManager::AddExperience);
  engine::Bound<core::AddQuantityExperience>().Listen(this, &ExpirienceManager::AddQuantityExperience);
}

void ExpirienceManager::Initialize() {
  Player().Level = std::min(Player().Level, _expData.LevelMax() - 1);
  ShowLevel();
  _levelUp.LevelUp(Player().Level, false, true);
  ShowProgress();
}

int ExpirienceManager::PlayerLevel() const { return std::min(Player().Level + 1, _expData.LevelMax()); }

int ExpirienceManager::CurrentExpirience() const {
  return static_cast<int>(engine::Round(Player().CurrentExpirience));
}

int ExpirienceManager::NeedExpForGetLevel(int level) const {
  const int now = PlayerLevel();
  return level < now ? 0 : _expData.ExpForLevel(now - 1, level - now) - CurrentExpirience();
}

void ExpirienceManager::AddExperience(core::ExpType type) {
  if (core::SaveSwitches::SandboxEnabled) return;
  if (type == core::ExpType::Station && !core::Lessons::TutorialDone) return;
  const int level = Player().Level;
  const int value = type == core::ExpType::LevelUp ? _expData.ExpForLevelUp(CurrentExpirience(), level)
                                                   : _expData.ExpForType(type, level);
  AddQuantityExperience(static_cast<int>(engine::Round(SkillFactor(type) * value)));
}

void ExpirienceManager::AddQuantityExperience(int quantity) {
  if (quantity >= 1) _view->ShowExpirience("+ " + std::to_string(quantity));
  if (core::SaveSwitches::SandboxEnabled) return;
  SetCurrentExpirience(CurrentExpirience() + quantity);
  ShowProgress();
}

/// Experience beyond a full level is lost.
void ExpirienceManager::SetCurrentExpirience(int value) {
  if (core::SaveSwitches::SandboxEnabled) return;
  Player().CurrentExpirience = static_cast<float>(value);
  if (PlayerLevel() < _expData.LevelMax() && ExpirienceForLevel() <= value) UpLevel();
}

void ExpirienceManager::UpLevel() {
  const int level = ++Player().Level;
  _levelUp.LevelUp(level, true, false);
  LearnRecipes(_players, _progress);
  if (level == 4 || level == 6) _progress.UpLevel(level + 1);
  SetCurrentExpirience(0);
  ShowLevel();
  _analytics.Event("player.level.up", {{"Level", std::to_string(PlayerLevel())}});
  if (Player().Level + 1 == kSandboxLevel) _statisticsAdd.Fire("show.sandbox.adv", 1);
  _social.LogAchievedLevelEvent(Player().Level);
}

void ExpirienceManager::SetPlayerLevel(int value) {
  const int before = PlayerLevel();
  Player().Level = value - 1;
  Player().CurrentExpirience = 0;
  _levelUp.LevelUp(value - 1, true, false);
  LearnRecipes(_players, _progress);
  ShowLevel();
  ShowProgress();
  for (int level = before + 1; level <= value; ++level) {
    _statisticsAdd.Fire("level.up" + std::to_string(level), 1);
    if (level == kSandboxLevel) _statisticsAdd.Fire("show.sandbox.adv", 1);
  }
  _players.SaveData();
}

void ExpirienceManager::AddPaidExperience(int quantity) {
  int level = PlayerLevel();
  while (level < _expData.LevelMax() && NeedExpForGetLevel(level + 1) <= quantity) ++level;
  if (level > PlayerLevel()) return SetPlayerLevel(level);
  AddQuantityExperience(quantity);
  _players.SaveData();
}

void ExpirienceManager::ShowLevel() {
  items::ItemEntry::PlayerLevel = PlayerLevel();
  _view->SetLevel(PlayerLevel());
}

/// Fills the bar at most to its end. An old save may have more experience than its level takes now, and the
/// next experience ends that level.
void ExpirienceManager::ShowProgress() {
  _view->SetProgress(std::min(1.f, static_cast<float>(CurrentExpirience()) / ExpirienceForLevel()));
  Changed.Fire();
}

}  // namespace game::progression
