// What the player does by pressing the action buttons. An item's `Use` chooses its activity. Other activities
// act on something else, such as a box in view.
#pragma once

#include "game/items/Items.hpp"

namespace game::player {

struct IActivity {
  virtual ~IActivity() = default;
  virtual items::ThingUse Type() const = 0;  // `NonThing` for activities without an item
  virtual void Act(const items::Item* item) = 0;
  virtual bool IsUse() = 0;  // the activity is busy
  virtual void Disable() = 0;
};

/// An activity that can take over the first button, such as opening a box in view.
struct IActivityNonThing : IActivity {
  items::ThingUse Type() const override { return items::ThingUse::NonThing; }
  bool IsUse() override { return false; }
  void Disable() override {}

  virtual std::string Icon() const = 0;
  virtual int Priority() const = 0;  // the highest is asked first
  virtual bool Check() = 0;          // whether the activity wants the button; the first that does can get it
  virtual void Step() {}             // called every frame while the activity has the button
  virtual bool RepeatsWhileHeld() const { return false; }  // strikes again and again
  virtual bool IsWork() const { return false; }            // gathers, breaks or builds, and opens nothing
  /// Whether a press of this item's button does this activity instead of the item's own.
  virtual bool IsMyTool(const items::Item&) const { return false; }
};

struct IActivityWithDurability {
  virtual ~IActivityWithDurability() = default;
  virtual float GetDurability() = 0;  // 0 to 1
};

struct IActivityWithAmmo {
  virtual ~IActivityWithAmmo() = default;
  virtual int GetAmountAmmo(const items::Item& weapon) = 0;
};

}  // namespace game::player
