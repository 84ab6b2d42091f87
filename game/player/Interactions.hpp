// What the bare hands do with things: open a box or a station, or press a mark.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/Caster.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/hud/MarkerViews.hpp"
#include "game/player/Activity.hpp"
#include "game/player/ArmsDrawer.hpp"
#include "game/player/MovementController.hpp"
#include "game/player/ReachSettings.hpp"
#include "game/stations/StationManager.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/world/DropContainerManager.hpp"

namespace game::quests {
class InteractableManager;
class QuestManager;
}  // namespace game::quests
namespace game::player {

class PickupContainer : public IActivityNonThing {
 public:
  struct Settings : ReachSettings {};

  std::string Icon() const override { return "function_icon_06"; }
  int Priority() const override { return 30; }
  bool Check() override;
  void Act(const items::Item*) override;

 private:
  const Settings& _settings = engine::Bound();
  ArmsDrawer& _armsDrawer = engine::Bound();
  core::OnPickupDropContainer& _onPickupDropContainer = engine::Bound();
  const world::DropContainerManager& _boxes = engine::Bound();
  core::Caster _caster;
  engine::Ref<world::DropContainerComponent> _current;
};

class Station : public IActivityNonThing {
 public:
  struct Settings : ReachSettings {};

  Station();

  std::string Icon() const override { return "function_icon_06"; }
  int Priority() const override { return 10; }
  bool Check() override;
  void Act(const items::Item*) override;

 private:
  void OnSwimming(bool isSwimming) { _isSwim = isSwimming; }

  const Settings& _settings = engine::Bound();
  ArmsDrawer& _armsDrawer = engine::Bound();
  core::OpenStation& _open = engine::Bound();
  const stations::StationManager& _stations = engine::Bound();
  core::Caster _caster;
  engine::Ref<stations::UIStationComponent> _current;
  bool _isSwim = false;
  bool _isSecondCall = false, _previousActual = false;  // the ray is cast at every other call
};

/// A component of things with a mark: a press on the thing presses its mark.
class InteractionClickCatcher : public engine::Component {
 public:
  /// The nearest usable thing within half a metre of the player's eyes, or none. The ray of the view misses a
  /// thing whose area the eyes are in.
  static InteractionClickCatcher* AroundPlayer();

  void RegisterMarker(const engine::Component& marker);
  /// False for areas that one only has to enter: they have nothing to press.
  bool IsUsable() const { return static_cast<bool>(_marker); }
  void Ineract(bool always) {
    if (_marker) _marker->Click(always);
  }

 private:
  engine::Ref<hud::IClick> _marker;
  FIELDS(InteractionClickCatcher)
};

class Interaction : public IActivityNonThing {
 public:
  std::string Icon() const override { return "function_icon_06"; }
  int Priority() const override { return 598; }
  bool Check() override;
  void Act(const items::Item*) override;

 protected:
  core::Caster _caster;
  engine::Ref<InteractionClickCatcher> _catcher;

 private:
  engine::Ref<hud::DotListenMarker> _marker;
};

/// Uses a thing right beside the player, when nothing else in view can be used.
class InteractionUpClose : public Interaction {
 public:
  int Priority() const override { return 5; }
  bool Check() override;
};

/// Opens the door of the story's first bunker from up to ten metres away, and shows which button does it.
class InteractionForBunkerDoor : public Interaction {
 public:
  int Priority() const override { return 599; }
  bool Check() override;
  void Act(const items::Item*) override;
  /// Called with true once the story lets the player open the door.
  void EnableActivity(bool isEnable);

 private:
  bool IsDoorInView();
  void Point(bool isSelected);

  MovementController& _movement = engine::Bound();
  quests::InteractableManager& _pointers = engine::Bound();
  const quests::QuestManager& _quests = engine::Bound();
  bool _isActivityEnabled = false, _isSelectNow = false;
};

}  // namespace game::player
