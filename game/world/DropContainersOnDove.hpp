// Boxes that stand on the dove. They keep what is in them, and go once they are empty.
#pragma once

#include "game/construction/NewBuildData.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/world/DropContainers.hpp"

namespace game::construction {
class INewBuild;
class WoodChop;
}  // namespace game::construction
namespace game::hud {
class SceneMarkerSystem;
class StationProgressManager;
}  // namespace game::hud
namespace game::player {
class ArmsDrawer;
}
namespace game::progression {
class TimeDropManager;
}

namespace game::world {

class DropContainerComponent;
class DropContainerManager;
class DublonChestWindowStarter;

struct DropOnDoveValue {
  std::string Unique;  // of the construction
  std::string Uid;     // its row in the table "loot"
  std::vector<items::ItemForAdd> Items;
  TypeDropContainers Type = TypeDropContainers::Standart;  // `Standart` also for a cracked box
  bool IsDoubled = true;
  int InstanceId = 0;  // of its object in this run
  FIELDS(DropOnDoveValue, Unique, Uid, Items, Type, IsDoubled, InstanceId)
};

/// A box was emptied and has left the dove.
struct DropOnDoveEmptied : engine::Signal<const DropOnDoveValue&> {};

class DropContainersOnDoveSaver {
 public:
  DropContainersOnDoveSaver();

  const std::vector<DropOnDoveValue>& Drops() const { return _drops; }
  // Null for an unknown box.
  DropOnDoveValue* Get(const std::string& unique);
  DropOnDoveValue* Get(int instanceId);
  void Add(DropOnDoveValue drop);
  void Remove(const std::string& unique);
  void Store();  // goes to the disk with the next save
  void Save();

 private:
  core::IDataService& _dataService = engine::Bound();
  std::vector<DropOnDoveValue> _drops;
};

class DropContainersOnDoveManager {
 public:
  DropContainersOnDoveManager();

  /// Fills a box that was just built, or gives an older box back what it held.
  void Create(DropContainerComponent& component, engine::Object& instance,
              const construction::NewBuildValue& value);

 private:
  void CreateNew(DropContainerComponent& component, engine::Object& instance, const std::string& unique);
  void Restore(DropOnDoveValue& drop, engine::Object& instance);
  void Mark(DropContainerComponent& component, const construction::NewBuildValue& value);
  void OnClose(engine::Object* object, Container& container);
  /// Stores the boxes together with the pockets, to which things may have gone from the open box.
  void OnBeforeGameSave();
  void Remove(engine::Object& object, const Container& container, const DropOnDoveValue& drop);

  DropContainersOnDoveSaver& _saver = engine::Bound();
  DropContainerManager& _containers = engine::Bound();
  const DropContainers& _dropContainers = engine::Bound();
  DublonChestWindowStarter& _dublonChest = engine::Bound();
  DropOnDoveEmptied& _emptied = engine::Bound();
  progression::TimeDropManager& _timeDrops = engine::Bound();
  core::OnPickupDropContainer& _onPickup = engine::Bound();
  construction::INewBuild& _build = engine::Bound();
  engine::Ref<construction::WoodChop> _woodChop = engine::Bound<construction::WoodChop*>();
  hud::SceneMarkerSystem& _sceneMarkers = engine::Bound();
  hud::StationProgressManager& _progress = engine::Bound();
  engine::Ref<player::ArmsDrawer> _arms = engine::Bound<player::ArmsDrawer*>();
  const float _distance;  // metres from which marks show
};

}  // namespace game::world
