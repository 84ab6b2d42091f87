// Marks the objects that are used step by step, does what the step of an object says when it is tapped, and
// counts what the story waits for.
#pragma once

#include <map>

#include "game/core/AlertSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/story/Dialogs.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/world/InteractionObjectComponent.hpp"
#include "game/world/InteractionObjects.hpp"
#include "game/world/Opening.hpp"

namespace game::hud {
class SceneMarkerSystem;
}
namespace game::windows {
class BackpackManager;
}

namespace game::world {

class InteractionManager {
 public:
  using Items = std::vector<core::Ingredient>;

  InteractionManager();

  /// Marks the objects of this uid, also later ones: with an icon if `isOrdinary`, else with a dot.
  void CreateMarker(const std::string& uid, bool isOrdinary);
  /// Everything that can be used; some of it may have gone.
  const std::vector<engine::Ref<InteractionObjectComponent>>& Objects() const { return _components; }
  /// Ends the use of the object, which stays in the scene.
  void EndObjectInteraction(InteractionObjectComponent& object);

  // For the windows that trade with the object tapped last.
  const std::string& Uid() const { return _row->Uid; }
  const EventsByRules& GetCurrentEvent() const { return *_step; }
  std::string GetPictureCurrentObject() const { return _step ? _step->Picture : ""; }
  const Items& Wanted() const { return _wanted; }    // what the object takes
  const Items& Offered() const { return _offered; }  // what the object gives
  void ObjectGiveItem() { Count("Give."); }
  void ObjectTakeItem() { Count("Take."); }

  /// Whether the player carries any of these items.
  bool CheckItems(const std::vector<std::string>& uids) const;

 private:
  using Object = engine::Ref<InteractionObjectComponent>;

  void OnSignalFromComponent(InteractionObjectComponent& object, InteractionAction action);
  void OnBorn(InteractionObjectComponent& object, const InteractionObject& row);
  void Mark(InteractionObjectComponent& object, const InteractionObject& row);
  void Unmark(const InteractionObjectComponent& object);
  void OnMarkerClick(InteractionObjectComponent& object);
  bool Choose(InteractionObjectComponent& object);
  void Trade();
  void Open(const std::string& panel);
  void Count(const std::string& what);
  void NextStep();

  const InteractionObjectsModel& _model = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  hud::SceneMarkerSystem& _sceneMarkerSystem = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  core::NoticeShow& _noticeShow = engine::Bound();
  story::StartDialogInstantly& _startDialog = engine::Bound();
  core::ScreenStateChange& _screenStateChange = engine::Bound();
  engine::Ref<Opening> _opening = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();

  std::vector<Object> _components;
  std::map<std::string, bool> _markers;  // by uid, as the story wants them: true is an icon, false a dot
  Object _current;
  const InteractionObject* _row = nullptr;  // of the object used last
  const EventsByRules* _step = nullptr;     // the step at which that object was used
  Items _wanted, _offered;
};

}  // namespace game::world
