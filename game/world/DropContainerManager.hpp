// Everything that can be looted, and the box that the player has open.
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

/// An object that can be looted.
struct LootableObject {
  engine::Ref<engine::Object> Root;
  ContainerRef Box;
  ui::Action OnOpen;
};
using LootableObjects = std::map<int, LootableObject>;  // by the object's id
struct DropContainersChange : engine::Signal<const LootableObjects&> {};
struct RemoveDropContainer : engine::Signal<> {};  // a box was used up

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

  /// Makes a box with new loot. `withMarker`: a hand above the box opens it. `onOpen` runs whenever the box
  /// is opened. `isButtonDouble`: the loot can't be doubled. Null, and a line in the log, for an object
  /// without a `DropContainerComponent`.
  ContainerRef CreateContainer(engine::Object& object);
  ContainerRef CreateContainer(DropContainerComponent& component, bool withMarker,
                               ui::Action onOpen = nullptr, bool isButtonDouble = false);
  /// Makes a box with the contents in `stored`, or with new loot. An object that has a box keeps that one.
  ContainerRef CreateContainer(DropContainerComponent& component, const std::optional<Stored>& stored);
  /// The same by the row's uid, but null when the object has a box already.
  ContainerRef CreateContainer(const std::string& uid, engine::Object& object,
                               const std::optional<Stored>& stored = std::nullopt);
  /// Makes a bundle of `items`. When a bundle called "PlayerCorpse_3" has been emptied, `onGet` gets the 3.
  ContainerRef CreatePlayerDrop(DropContainerComponent& component,
                                const std::vector<items::ItemForAdd>& items, std::function<void(int)> onGet);

  ContainerRef Get(const engine::Object& object) const;
  const LootableObjects& All() const { return _containers; }
  /// Walks the player to the box first. Some boxes take a while to open.
  void Open(DropContainerComponent& component);
  /// Opens a sea chest whose wait is over.
  void OpenDublonChestAfterEndTime(engine::Object& object);
  /// Adds one of each item, with the durability at the same index.
  void AddItemsToContainer(const engine::Object& object, const std::vector<std::string>& items,
                           const std::vector<int>& durabilities);

  // Remove the box. The object goes, too, if its tag is "DropContainer" or "Enemy".
  /// For a box that was used up.
  void Destroy(const Container& container);
  void Destroy(engine::Object& object);
  void DestroyCurrent();
  /// Removes the box, but not its object.
  void LightDestroy(const engine::Object& object);
  /// Removes the box and its object, whatever that is.
  void FullDestroy(DropContainerComponent& component);
  /// False while a shark attacks, while the player builds or moves something, and when a lesson comes first.
  bool MayOpen(const DropContainerComponent& component) const;
  /// Tells the player why `MayOpen` is false, but says nothing while they build.
  void Refuse() const;
  /// Whether the box floats out of reach of a player on the dove, whom a click must not send into the sea.
  bool IsOverboard(const engine::Object& box) const;
  /// Removes the first box of that uid with its mark, but not its object.
  void DestroyMarker(const std::string& uid);
  /// Makes the box an ordinary one, whose loot can't be doubled.
  void Break(Container& container);
  /// Empties all boxes of that uid.
  void Clear(const std::string& uid);
  /// False for a crate with a page of the diary that isn't due, or was taken.
  bool IsDiaryDropActive(const std::string& uid) const;
  /// Whether the player has taken a page of the diary that lay about by itself, such as a letter in a dead
  /// man's hand.
  bool IsTaken(const std::string& uid) const;
  /// Tells whoever stores the open box what it holds now.
  void SaveCurrentContainer();

  ContainerRef Current;

 private:
  DropContainerModel::Entries RollLoot(const DropContainerModel& row) const;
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
  engine::Container& _scene = engine::Bound();  // for `Movement` and `Opening`, which may be gone

  LootableObjects _containers;
  engine::Ref<engine::Object> _currentObject, _forOpen;
  bool _isPause = false, _isReplace = false, _isSharkAttackedNow = false;
  int _currentBoxInTutorial = 1;
  std::function<void(int)> _onGet;
};

}  // namespace game::world
