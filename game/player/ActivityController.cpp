#include "game/player/ActivityController.hpp"

#include <algorithm>

namespace game::player {

ActivityController::ActivityController() {
  const engine::All<IActivity> activities = engine::Bound();
  for (IActivity* const activity : activities) {
    if (activity->Type() == items::ThingUse::NonThing)
      _activityNonThings.push_back(&dynamic_cast<IActivityNonThing&>(*activity));
    else
      _activities.push_back(activity);
  }
  std::stable_sort(_activityNonThings.begin(), _activityNonThings.end(),
                   [](const auto* one, const auto* other) { return one->Priority() > other->Priority(); });
  _replaceSignals.Init.Listen(this, &ActivityController::OnReplace);
  _replaceSignals.Reset.Listen(this, &ActivityController::OnReplaceEnd);
  engine::Bound<core::Swimming>().Listen(this, &ActivityController::OnSwimming);
}

void ActivityController::Init(int amountButtons, items::IStorage& storage) {
  _storage = &storage;
  _activeActivities.assign(amountButtons, nullptr);
  _icons.assign(amountButtons, "");
  Activate(true);
}

void ActivityController::Activate(bool active) {
  _isDisable = !active;
  if (active) return RefreshActivities();
  for (IActivity*& activity : _activeActivities) {
    if (activity) activity->Disable();
    activity = Get(items::ThingUse::None);
  }
}

/// The activity for this use. Items without an activity of their own strike like weapons.
IActivity* ActivityController::Get(items::ThingUse use) const {
  for (const items::ThingUse type : {use, items::ThingUse::Weapon})
    for (IActivity* const activity : _activities)
      if (activity->Type() == type) return activity;
  return nullptr;
}

IActivityNonThing* ActivityController::ActivateNonThing() const {
  if (IsFishing() || _checkAggressiveEnemyNear.IsAggressiveEnemyNear()) return nullptr;
  const auto found = std::find_if(_activityNonThings.begin(), _activityNonThings.end(),
                                  [](IActivityNonThing* activity) { return activity->Check(); });
  return found == _activityNonThings.end() || IsAimedAtEnemy() ? nullptr : *found;
}

/// Whether the item in hand would hit an enemy now. The player then means the enemy, not a crate behind it.
bool ActivityController::IsAimedAtEnemy() const {
  const items::Item* const item = ItemOf(_currentActiveButton);
  return item && _damage && _damage->IsInReach(item->GetUid());
}

void ActivityController::RefreshActivities() {
  if (_isDisable) return;
  for (size_t index = 0; index < _activeActivities.size(); ++index) {
    const items::Item* const item = ItemOf(index);
    _activeActivities[index] = item ? Get(item->Use) : nullptr;
    _icons[index] = item ? item->Icon : "";
  }
  IActivityNonThing* const inView = ActivateNonThing();
  if (!inView && _lastCheck && _armsDrawer.IsCanSwitch() && !_hookDrawer.IsFlying() && !IsFishing() &&
      !_isReplaceNow) {
    // The hands finish their action, even when its target has drifted out of view.
    if (ArmsDrawer::IsAnimate || _armsDrawer.IsPicking()) return;
    _armsDrawer.Disable();
    if (_activeActivities[0]) _activeActivities[0]->Disable();
  }
  _lastCheck = inView;
  if (_hasHammer && !ArmsDrawer::IsAnimate) {
    _hasHammer = false;
    _armsDrawer.Disable();
    DrawArms(_currentActiveButton);
  }
  if (!inView) return DrawArms(_currentActiveButton);
  _activeActivities[0] = inView;
  _icons[0] = inView->Icon();
  inView->Step();
}

void ActivityController::DrawArms(int index) {
  const items::Item* const item = ItemOf(index);
  if (_isSwim || !_activeActivities[index] || !item) {
    _armsDrawer.Disable();
    _armsDrawer.DisableCurrentObject();
    return;
  }
  if (item->GetUid() != _lastItem) _armsDrawer.Disable();
  _armsDrawer.Draw(item->GetUid());
  _lastItem = item->GetUid();
}

/// Pulls the fishing line in, if the button is the rod's. With the line out the hands can do nothing else.
bool ActivityController::Pull(int index) {
  if (index == _currentActiveButton) Get(items::ThingUse::FishingRod)->Act(nullptr);
  return false;
}

bool ActivityController::PressButton(int index, bool isKey) {
  if (_isDisable || _hookDrawer.IsFlying() || !_armsDrawer.IsCanSwitch() || !_activeActivities[index])
    return false;
  if (IsFishing()) return Pull(index);
  _armsDrawer.HurryBack();
  IActivityNonThing* const inView = ActivateNonThing();
  const bool isOpposite = index == 0 && inView;
  const bool isForHand = isKey && isOpposite && !inView->IsWork() && !construction::ReplaceSignals::IsReplace;
  if (isForHand && !ItemOf(index)) return false;
  if (isOpposite && !isForHand) return inView->Act(nullptr), false;
  if (_isReplaceNow) return false;
  const bool isAnother = index != _currentActiveButton;
  const bool isFight = _checkAggressiveEnemyNear.IsAggressiveEnemyNear() || IsAimedAtEnemy();
  if (construction::ReplaceSignals::IsReplace) {
    _replaceSignals.Reset.Fire();  // reaching for something else ends building
    if (!isAnother && !isFight) return false;
  }
  if (isAnother) {
    _armsDrawer.Disable();
    if (IActivity* const before = _activeActivities[_currentActiveButton]) before->Disable();
    _currentActiveButton = index;
    DrawArms(index);
    return true;
  }

  RefreshActivities();
  IActivity* const activity = isForHand ? Get(ItemOf(index)->Use) : _activeActivities[index];
  if (activity && activity->Type() != items::ThingUse::NonThing) {
    const items::Item& item = *ItemOf(index);
    // With an enemy in reach an axe is a weapon, even in front of a tree.
    for (IActivityNonThing* const other : _activityNonThings)
      if (!isFight && !isForHand && other->IsMyTool(item)) return other->Act(nullptr), true;
    activity->Act(&item);
    return true;
  }
  if (std::exchange(_nonThingCanUse, false) && activity) activity->Act(nullptr);
  return false;
}

void ActivityController::Step() {
  RefreshActivities();
  if (!ArmsDrawer::IsAnimate) _nonThingCanUse = true;
}

bool ActivityController::IsBlinkingIcon() const {
  return _nonThingCanUse && _activeActivities[0] && _activeActivities[0]->Type() == items::ThingUse::NonThing;
}

bool ActivityController::RepeatsWhileHeld() const {
  return IsBlinkingIcon() && dynamic_cast<IActivityNonThing&>(*_activeActivities[0]).RepeatsWhileHeld();
}

std::vector<bool> ActivityController::GetUses() const {
  std::vector<bool> uses;
  for (size_t index = 0; index < _activeActivities.size(); ++index) {
    IActivity* const activity = _activeActivities[index];
    const bool isWet = _isSwim && activity && activity->Type() != items::ThingUse::NonThing;
    uses.push_back(isWet || (activity && activity->IsUse()) || GetAmountAmmo(index) == 0);
  }
  return uses;
}

int ActivityController::GetAmountAmmo(int index) const {
  return dynamic_cast<IActivityWithAmmo*>(_activeActivities[index]) ? GetRounds(index) : -1;
}

int ActivityController::GetRounds(int index) const {
  const items::Item* const item = ItemOf(index);
  auto* const shooting = item ? dynamic_cast<IActivityWithAmmo*>(Get(item->Use)) : nullptr;
  return shooting ? shooting->GetAmountAmmo(*item) : -1;
}

float ActivityController::GetDurability(int index) const {
  if (index == 0) {
    if (auto* const tool = dynamic_cast<IActivityWithDurability*>(_activeActivities[0]))
      return tool->GetDurability();
    if (IsBlinkingIcon()) return 0;
  }
  return _storage->Cells()[index]->DurabilityPercent();
}

}  // namespace game::player
