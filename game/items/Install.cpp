#include "game/items/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/AddItemAfterSetNewInterface.hpp"
#include "game/items/BackpackExtender.hpp"
#include "game/items/BackpackInfo.hpp"
#include "game/items/Consumator.hpp"
#include "game/items/CraftCounter.hpp"
#include "game/items/CraftingQueue.hpp"
#include "game/items/DragInventoryManagerExtendable.hpp"
#include "game/items/DragItem.hpp"
#include "game/items/DropContainerManagerOpened.hpp"
#include "game/items/HideAndReturnInventory.hpp"
#include "game/items/HintStatus.hpp"
#include "game/items/InventoryObserver.hpp"
#include "game/items/InventoryPopups.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/items/ItemsAnalyticManager.hpp"
#include "game/items/NotEnoughSpacePopup.hpp"
#include "game/items/PutInPlayerManager.hpp"
#include "game/items/Repair.hpp"
#include "game/items/ResourceCategoryManager.hpp"
#include "game/ui/Install.hpp"

namespace game::items {
namespace {

using Storages = std::vector<std::shared_ptr<IStorage> (ContainersFactory::*)()>;
constexpr auto kBelt = &ContainersFactory::Belt, kBackpack = &ContainersFactory::Backpack,
               kEquipment = &ContainersFactory::Equipment;

/// Binds a container over these storages of the player, one after the other.
template <class T>
engine::Container::Binding BindOver(engine::Container& run, const Storages& storages) {
  return run.BindMethod<T>([=](engine::Container& container, const engine::Asker&) {
    auto& factory = container.Get<ContainersFactory>();
    std::vector<std::shared_ptr<IStorage>> members;
    for (const auto storage : storages) members.push_back((factory.*storage)());
    return std::make_unique<T>(container.Get<Items>(), factory.Join(members));
  });
}

engine::Container::Binding BindStorage(engine::Container& run, Storages::value_type storage) {
  return run.BindMethod<IStorage>([=](engine::Container& container, const engine::Asker&) {
    return (container.Get<ContainersFactory>().*storage)().get();
  });
}

void InstallInventoryWindow(engine::Container& scene) {
  scene.Bind<CheckTakeFromDropContainer>();
  scene.Bind<InventoryTabChange>();
  scene.Bind<InventoryTabSwitcherManager>();
  ui::BindView<UIInventoryPanelWithPlayerBackpacks>(scene, "InventoryExtendable");
  ui::BindView<UIInventoryInfoPanelNEW>(scene, "Character");
  ui::BindWindow<InventoryTabOpenWindow, InventoryTabOpenManager>(scene, "InventoryTabOpenWindow");
  ui::BindWindow<UIBackpackInfoPanel, BackpackInfoManager>(scene, "InfoPanelBackpack");
  ui::BindWindow<VideoOrDublonsBaseWindowView, VideoOrDublonsExtendedManager>(scene,
                                                                              "VideoOrDublonsExtendedPopup");
  ui::BindWindow<UINotEnoughSpacePopup, NotEnoughSpacePopupManager>(scene, "NotEnoughSpacePopup");
  ui::BindView<NoHaveItemView>(scene, "InfoPanelNotHaveItems");
  scene.Bind<DragInventoryManagerExtendable, ui::IInventory>();
  scene.Bind<InventoryInfoManagerNEW, ui::IBackpack>();
  ui::BindView<UIDropContainerPanel>(scene, "DropContainer");
  scene.Bind<DropContainerManagerOpened, ui::IBackpack>();
}

}  // namespace

void InstallItems(engine::Container& run) {
  run.BindInstance(engine::Asset<Items>("Items"));
  run.BindInstance(engine::Asset<ItemGenerator>("ItemGenerator"));
  run.BindInstance(engine::Asset<Pickables>("Pickables"));
  run.BindInstance(engine::Asset<ExtendableBackpackSettings>("ExtendableBackpackSettings"));
  run.Bind<ContainersFactory>();
  run.Bind<BackpackExtender>();
  run.Bind<HideAndReturnInventoryManager>();

  BindOver<StackContainer>(run, {kBackpack, kBelt});
  BindOver<StackContainer>(run, {kBelt, kBackpack}).For<CraftingQueue>();
  BindOver<StackContainer>(run, {kBackpack}).Id("Backpack");
  BindOver<StackContainer>(run, {kBelt}).Id("Belt");
  BindOver<StackContainer>(run, {kEquipment}).Id("Equipment");
  BindOver<CellContainer>(run, {kBackpack, kBelt, kEquipment});
  BindOver<CellContainer>(run, {kBelt}).Id("Belt");
  BindStorage(run, kBackpack).Id("backpack");
  BindStorage(run, kBelt).Id("belt");
  BindStorage(run, kEquipment).Id("equipment");
}

void InstallItemsOfScene(engine::Container& scene) {
  ui::BindView<UIDragItem>(scene, "Drag_Cell");
  ui::BindView<HintStatusView>(scene, "HintView");
  ui::BindView<HintWithButtonView>(scene, "HintButtonView");
  scene.BindInstance(engine::Asset<DescriptionBase>("DescriptionBase"));
  scene.Bind<HintStatusManager>();
  scene.Bind<DescriptionClick>();
  scene.Bind<DescriptionHide>();
  scene.Bind<RemoveItemsSuccess>();
  scene.Bind<ContainersProxy>();
  scene.Bind<AddInventory>();
  scene.Bind<PlayerBackpacksManager>();
  InstallInventoryWindow(scene);
  scene.Bind<AddInventoryOffer>();
  scene.Bind<InstantEffects>();
  scene.Bind<InventoryObserver>().AtStart();
  scene.Bind<ConsumeAnimatorSignal>();
  scene.Bind<Consumator>();
  scene.Bind<SelectionManager>();
  scene.Bind<PutInPlayerManager>().AtStart();
  scene.Bind<AddItemAfterSetNewInterface>();
  scene.BindInstance(engine::Asset<ResourcesCategory>("ResourcesCategory"));
  scene.Bind<ResourceCategoryManager>();
  scene.Bind<ItemsAnalyticManager>().AtStart();
  ui::BindView<RepairPanelView>(scene, "RepairPanel");
  scene.Bind<RepairManager>();
  scene.Bind<RepairPanelManager, ui::IBackpack>();
  scene.Bind<CraftingQueue>();
  scene.Bind<CraftCounterManager>().AtStart();
}

}  // namespace game::items
