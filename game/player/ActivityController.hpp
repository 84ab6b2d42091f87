// Turns presses of the action buttons into what the hands do. Button i uses the item in cell i of the belt.
// The first button acts on the thing in view instead, while something can be done with it.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Stepable.hpp"
#include "game/enemies/CheckAggressiveEnemyNear.hpp"
#include "game/items/Storage.hpp"
#include "game/player/Activity.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/DamageManager.hpp"
#include "game/player/FishingDrawer.hpp"
#include "game/player/HookDrawer.hpp"

namespace game::player {

class ActivityController : public core::IStepable {
 public:
  ActivityController();

  /// `storage` is the belt, with a cell for each button.
  void Init(int amountButtons, items::IStorage& storage);
  void Activate(bool active);

  bool IsPaused() const override { return _isDisable; }
  void Step() override;

  /// The first press takes the item of the button's cell in hand, the next presses use the item. True when
  /// the button is to be shown as the active one. With `isKey` the first button uses its item even if the
  /// thing in view could be taken or opened.
  bool PressButton(int index, bool isKey = false);

  const std::vector<std::string>& GetActiveIcons() const { return _icons; }
  std::vector<bool> GetUses() const;
  bool IsReady() const { return !_isDisable && !GetUses()[_currentActiveButton]; }
  int GetAmountAmmo(int index) const;  // for what the button does now; -1 if that needs none
  int GetRounds(int index) const;      // ammunition for the item in the button's cell, whatever is in view
  float GetDurability(int index) const;
  bool IsBlinkingIcon() const;    // the first button acts on the thing in view
  bool RepeatsWhileHeld() const;  // the first button strikes the thing in view, again and again

 private:
  void OnReplace() { _isReplaceNow = true; }
  void OnReplaceEnd() {
    _isReplaceNow = false;
    _hasHammer = true;
  }
  void OnSwimming(bool isSwimming) { _isSwim = isSwimming; }

  IActivity* Get(items::ThingUse use) const;
  IActivityNonThing* ActivateNonThing() const;
  bool IsAimedAtEnemy() const;
  void RefreshActivities();
  void DrawArms(int index);
  const items::Item* ItemOf(int index) const { return _storage->Cells()[index]->Thing(); }
  bool IsFishing() const { return _fishingDrawer && _fishingDrawer->IsFishing(); }
  bool Pull(int index);

  std::vector<IActivity*> _activities;                 // for items
  std::vector<IActivityNonThing*> _activityNonThings;  // for things in view, the highest priority first
  ArmsDrawer& _armsDrawer = engine::Bound();
  HookDrawer& _hookDrawer = engine::Bound();
  FishingDrawer* _fishingDrawer = engine::Bound();
  const DamageManager* _damage = engine::Bound();
  enemies::CheckAggressiveEnemyNear& _checkAggressiveEnemyNear = engine::Bound();
  construction::ReplaceSignals& _replaceSignals = engine::Bound();

  items::IStorage* _storage = nullptr;
  std::vector<IActivity*> _activeActivities;  // of each button in this frame
  std::vector<std::string> _icons;
  int _currentActiveButton = 0;
  std::string _lastItem;  // taken in hand last
  bool _isDisable = true;
  bool _nonThingCanUse = false;  // the hands are free for the thing in view
  bool _lastCheck = false;       // in the last frame a thing to act on was in view
  bool _isReplaceNow = false, _isSwim = false;
  bool _hasHammer = false;  // the hands still hold the hammer after building
};

}  // namespace game::player
