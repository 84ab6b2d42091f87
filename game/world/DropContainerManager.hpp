// Everything that can be looted, and the one that the player has open.
//   auto box = _loot.CreateContainer(*crate.Find<DropContainerComponent>(), true);
#pragma once

#include <map>

#include "game/core/AlertSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/SharedValues.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/world/Container.hpp"
#include "game/world/DropContainerComponent.hpp"

namespace game::analytics {
class AnalyticsManager;
}
namespace game::hud {
class SceneMarkerSystem;
}
namespace game::story {
class DiaryManager;
}
namespace game::windows {
class ArmyBoxOpenManager;
class BackpackManager;
class MainBoxOpenManager;
}  // namespace game::windows

namespace game::world {

class CloseDropPopupManager;
class DublonChestWindowStarter;
using ContainerRef = std::shared_ptr<Container>;

/// By the id of the object that it is.
struct LootedObject {
  engine::Ref<engine::Object> Root;
  ContainerRef Box;
  ui::Action OnOpen;
};
using LootedObjects = std::map<int, LootedObject>;
struct DropContainersChange : engine::Signal<const LootedObjects&> {};
struct RemoveDropContainer : engine::Signal<> {};  // somebody has used one up

class DropContainerManager {
 public:
  struct Transitions {
    ui::WindowsController& Windows = engine::Bound();
    ui::OpenSignal<windows::BackpackManager, std::string> Backpack =
        Windows.Window<windows::BackpackManager, std::string>();
    ui::OpenSignal<windows::ArmyBoxOpenManager> ArmyBox = Windows.Window<windows::ArmyBoxOpenManager>();
    ui::OpenSignal<windows::MainBoxOpenManager, ContainerRef> MainBox =
        Windows.Window<windows::MainBoxOpenManager, ContainerRef>();
    ui::OpenSignal<CloseDropPopupManager> CloseDrop = Windows.Window<CloseDropPopupManager>();
  };
  /// What a box had in it when the player left.
  struct Stored {
    std::vector<items::ItemForAdd> Items, ItemsDoubleBottom;
    bool IsDoubleBottomOpen = false;
    int VideoShown = 0;
  };

  DropContainerManager();

  /// With new things in it. The mark is a hand that opens it from afar. `onOpen` runs whenever it is opened.
  /// None without a `DropContainerComponent`, which the log tells.
  ContainerRef CreateContainer(engine::Object& object);
  ContainerRef CreateContainer(DropContainerComponent& component, bool withMarker,
                               ui::Action onOpen = nullptr, bool isButtonDouble = false);
  /// With what it had; an object that has a box keeps that one. Without `stored` it is filled anew.
  ContainerRef CreateContainer(DropContainerComponent& component, const std::optional<Stored>& stored);
  /// None when the object has a box already.
  ContainerRef CreateContainer(const std::string& uid, engine::Object& object,
                               const std::optional<Stored>& stored = std::nullopt);
  /// A bundle. That of a dead player is called "PlayerCorpse_3"; its number is told when it is gone.
  ContainerRef CreatePlayerDrop(DropContainerComponent& component,
                                const std::vector<items::ItemForAdd>& items, std::function<void(int)> onGet);

  ContainerRef Get(const engine::Object& object) const;
  const LootedObjects& All() const { return _containers; }
  /// Walks there first, and takes its time if the box does.
  void Open(DropContainerComponent& component);
  /// A sea chest that is full.
  void OpenDublonChestAfterEndTime(engine::Object& object);
  /// One by one, with a durability for each.
  void AddItemsToContainer(const engine::Object& object, const std::vector<std::string>& items,
                           const std::vector<int>& durabilities);

  // With the object, if it is a box or a body and nothing else.
  /// Used up.
  void Destroy(const Container& container);
  void Destroy(engine::Object& object);
  void DestroyCurrent();
  /// The object stays, with nothing to loot.
  void LightDestroy(const engine::Object& object);
  /// The object goes in any case.
  void FullDestroy(DropContainerComponent& component);
  /// Nobody looks into boxes while a shark eats the floor.
  bool MayOpen(const DropContainerComponent& component) const;
  /// Says why a press opens nothing now.
  void Refuse() const;
  /// It floats where nobody on the dove can reach it. The player is there, and jumps into no sea for a click.
  bool IsOverboard(const engine::Object& box) const;
  /// The first of that uid is no box any more; its object stays.
  void DestroyMarker(const std::string& uid);
  /// An ordinary one from now on.
  void Break(Container& container);
  /// Empties all of that uid.
  void Clear(const std::string& uid);
  /// A crate with a page of the diary stands only while its page waits.
  bool IsDiaryDropActive(const std::string& uid) const;
  /// It was nothing but its page, such as a letter in somebody's hand, and the player has that.
  bool IsTaken(const std::string& uid) const;
  /// Tells its owner what it holds now.
  void SaveCurrentContainer();

  ContainerRef Current;

 private:
  DropContainerModel::Entries Draw(const DropContainerModel& row) const;
  ContainerRef Make(const std::string& uid, const DropContainerModel& row);
  ContainerRef Register(engine::Object& object, ContainerRef box, ui::Action onOpen = nullptr);
  void Remove(int object);
  void Mark(DropContainerComponent& component);

  void OnPause(bool isPause) { _isPause = isPause; }
  void OnShark(bool isAttacked) { _isSharkAttackedNow = isAttacked; }
  void OnReplace() { _isReplace = true; }
  void OnReplaceEnd() { _isReplace = false; }
  void OnUnload();
  void OpenNow();
  void ShowOpened();
  void TellTutorial();
  void AddDiaryRecord();
  void ReadDiary();

  Transitions _transitions;
  const DropContainers& _dropContainers = engine::Bound();
  const items::Items& _items = engine::Bound();
  core::CloseDropContainer& _closeDropContainer = engine::Bound();
  RemoveDropContainer& _removeDropContainer = engine::Bound();
  DropContainersChange& _change = engine::Bound();
  core::ScreenStateChange& _screenStateChange = engine::Bound();
  core::AutoMove& _autoMove = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();
  std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  hud::SceneMarkerSystem& _sceneMarkers = engine::Bound();
  story::DiaryManager& _diary = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  DublonChestWindowStarter& _dublonChest = engine::Bound();
  engine::Container& _scene = engine::Bound();  // who walks and what covers the screen may be gone

  LootedObjects _containers;
  engine::Ref<engine::Object> _currentObject, _forOpen;
  bool _isPause = false, _isReplace = false, _isSharkAttackedNow = false;
  int _currentBoxInTutorial = 1;
  std::function<void(int)> _onGet;
};

}  // namespace game::world
