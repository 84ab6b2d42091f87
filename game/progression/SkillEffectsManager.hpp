// What the learned skills change: each effect has a factor around 1 that the game multiplies with.
#pragma once

#include <map>
#include <vector>

#include "engine/base/EnumNames.hpp"
#include "engine/base/Lasting.hpp"
#include "engine/container/Signal.hpp"

namespace game::items {
struct ItemEntry;
}

namespace game::progression {

enum class SkillEffectType {
  ResExp,
  SurSlow,
  UniChance,
  Stomach,
  FastSwim,
  MoreThings,
  Logger,
  Throat,
  FastMove,
  ThrowHook,
  PickHerb,
  PickSkin,
  ChanceFood,
  ChanceMeat,
  CookFood,
  Engineer,
  Earner,
  Medic,
  GunMake,
  Smithy,
  Grow,
  ForBuilding,
  IncArmor,
  IncUpgrade,
  HookFight,
  CheapRepair,
  BuildExp,
  EnemyExp,
  BotExp,
  BotBuildExp,
  EnemyShot,
  Headshot,
  NoAmmo,
  SpearFight,
  BotShot,
  MaxDmg,
  SniperShot,
  MeleeShot,
  AxeFight,
  SharkShot,
  BuildShot
};
NAMES(SkillEffectType, ResExp, SurSlow, UniChance, Stomach, FastSwim, MoreThings, Logger, Throat, FastMove,
      ThrowHook, PickHerb, PickSkin, ChanceFood, ChanceMeat, CookFood, Engineer, Earner, Medic, GunMake,
      Smithy, Grow, ForBuilding, IncArmor, IncUpgrade, HookFight, CheapRepair, BuildExp, EnemyExp, BotExp,
      BotBuildExp, EnemyShot, Headshot, NoAmmo, SpearFight, BotShot, MaxDmg, SniperShot, MeleeShot, AxeFight,
      SharkShot, BuildShot)

/// Fired when the factor of an effect has changed.
struct SkillEffectChange : engine::Signal<SkillEffectType> {};

class SkillEffectsManager {
 public:
  /// 1 when no learned skill has this effect.
  static float GetSkillEffectCoefFromDictionary(SkillEffectType effect);
  /// The factor of several effects together.
  static float GetSkillEffectCoef(const std::vector<SkillEffectType>& effects);
  /// Draws whether the effect acts this time: never at a factor of 1, always from 2 on.
  static bool IsSkillEffectInRandomRange(SkillEffectType effect);
  /// Returns `chance`, which belongs to one of `entries`. Skills raise it if that entry is rare.
  static float GetAddedChanceForUnique(const std::vector<const items::ItemEntry*>& entries, float chance);

  static void SetDictionary(SkillEffectType effect, float coef) { (*_coefs)[effect] = coef; }

 private:
  static inline engine::Lasting<std::map<SkillEffectType, float>> _coefs;
};

}  // namespace game::progression
