// Status effects (buffs and debuffs): what food, clothes, the weather and the player's own state do to the
// player, as named bundles of changes to the characteristics. An effect begins when
// `core::CharacteristicChanged` tells its name and ".on".
#pragma once

#include "game/player/Characteristics.hpp"

namespace game::items {
struct Item;
}

namespace game::player {

/// One change that an effect makes. Tables write it as
/// "Hunger:increment:false:0:-1:12:false:false:Effect.Hunger:meal".
struct EffectActionData {
  std::string Characteristic;
  EffectType Type = EffectType::increment;
  bool HaveGoal = false;
  int Goal = 0, Value = 0;
  int RepeatTime = 0;              // seconds between two changes; 0: a single change at once
  bool IsInvertOnEnd = false;      // the end of the effect takes one change back
  bool IsRealTime = false;         // the effect goes on while the game is closed
  std::string Localization, Icon;  // of its line in descriptions
  FIELDS(EffectActionData, Characteristic, Type, HaveGoal, Goal, Value, RepeatTime, IsInvertOnEnd, IsRealTime,
         Localization, Icon)

  ChangesData Change(std::string source) const;
};

struct EffectData {
  struct ViewData {
    std::string Image;
    float Fill = 0;
    FIELDS(ViewData, Image, Fill)
  };
  struct EffectViewData {
    ViewData Background;  // over the whole screen; Fill is its opacity
    ViewData Icon;        // Fill is the level of its bar
    bool IsNull() const { return Background.Image.empty() && Icon.Image.empty(); }
    FIELDS(EffectViewData, Background, Icon)
  };

  std::string Uid;
  EffectViewData View;
  std::vector<EffectActionData> Actions;
  std::vector<std::string> Endings;  // signals that end the effect; by default its name and ".off"
  std::string HintKey;
  FIELDS(EffectData, Uid, View, Actions, Endings, HintKey)

  std::string GetHead() const { return Uid.substr(0, Uid.find('.')); }
  std::string GetSecond() const;  // "norm" of "Hunger.norm"
};

/// A line that tells what an item does.
struct WindowView {
  std::string Localization, Icon, Value;
};

class EffectsData {
 public:
  // The effect that `text` begins ("Hunger.low.on"), or none.
  const EffectData* GetOnStart(const std::string& text) const;
  const EffectData* GetData(const std::string& uid) const;

  std::vector<const EffectData*> GetRealTimeEffects() const;
  std::vector<const EffectData*> GetAffectingOnCharacteristic(const std::string& characteristic) const;
  /// Points of protection of a piece of clothing; 0 without any, which the log tells.
  int GetArmor(const std::string& uid) const;
  std::vector<WindowView> GetWindowView(const std::string& uid) const;

  /// Multiplies what a piece of clothing does, for a skill. The table's values count, so repeated calls don't
  /// add up.
  void ChangeEffectOnCoef(const std::string& uid, float coef);

  /// Adds what food and drinks give from the table of items. The table of effects has what else they do.
  void AfterLoad();

 private:
  void AddFood(const items::Item& item);
  template <class Test>
  std::vector<const EffectData*> FindWithAction(Test test) const;

  std::vector<EffectData> _effects, _copyEffects;
  FIELDS(EffectsData, _effects)
};

}  // namespace game::player
