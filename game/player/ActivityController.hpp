// Turns the action buttons into what the hands do. Button i uses the item in cell i of the belt. The first
// one also does whatever can be done with what the player looks at, as long as there is such a thing.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/Steps.hpp"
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

  /// The belt has a cell for each button.
  void Init(int amountButtons, items::IStorage& storage);
  void Activate(bool active);

  bool IsPaused() const override { return _isDisable; }
  void Step() override;

  /// The first press takes the item of that cell in hand, the next ones use it. True when the button's item
  /// is in hand now. With `isKey` the item is also used before things that would only be taken or opened.
  bool PressButton(int index, bool isKey = false);

  const std::vector<std::string>& GetActiveIcons() const { return _icons; }
  std::vector<bool> GetUses() const;
  bool IsReady() const { return !_isDisable && !GetUses()[_currentActiveButton]; }
  int GetAmountAmmo(int index) const;  // of what the button does now; -1 for what needs none
  int GetRounds(int index) const;      // of the item in its cell, whatever is in view
  float GetDurability(int index) const;
  bool IsBlinkingIcon() const;  // the first button means what is in view
  bool IsStrokeInView() const;  // the first button strikes what is in view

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

  std::vector<IActivity*> _activities;                 // of items
  std::vector<IActivityNonThing*> _activityNonThings;  // of what is in view, in the order of asking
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
  std::string _lastItem;  // drawn last
  bool _isDisable = true;
  bool _nonThingCanUse = false;  // what is in view can be used once more
  bool _lastCheck = false;       // something was in view
  bool _isReplaceNow = false, _isSwim = false;
  bool _hasHammer = false;  // the hands still hold it after building
};

}  // namespace game::player
