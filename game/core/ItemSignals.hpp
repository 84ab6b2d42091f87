// Signals of the game scene: items come, go and are used.
#pragma once

#include <glm/vec3.hpp>
#include <memory>
#include <string>

#include "engine/container/Signal.hpp"

namespace engine {
class Object;
}
namespace game::items {
class IStorage;
struct AddItemData;
struct Item;
struct ItemsForAdd;
}  // namespace game::items
namespace game::core {
struct ThingType;
}
namespace game::player {
class PickableComponent;
}
namespace game::world {
class DropContainerComponent;
struct Container;
}  // namespace game::world

namespace game::core {

/// Asks for items to be put into the inventory; it is done when `Fire` returns.
struct AddItemGroup : engine::Signal<items::AddItemData> {};
struct AddItemGroupSuccessfully : engine::Signal<items::AddItemData> {};  // what really went in
struct AddItemMessage : engine::Signal<ThingType, int> {};                // item, count
struct RemoveItem : engine::Signal<std::string, int, std::string> {};     // item, amount, placement
struct ItemsRefresh : engine::Signal<> {};                                // an inventory may have changed
struct Consume : engine::Signal<const items::Item&> {};
struct CollectItems : engine::Signal<std::string, const items::Item&, int> {};  // collector, item, count

struct PlayerBackpackActivate : engine::Signal<bool, std::string> {};  // worn or not, which backpack
struct PutInPlayer : engine::Signal<> {};                              // wear the selected item
struct InventoryNext : engine::Signal<> {};  // the next size of the inventory was paid for
struct BackpackClose : engine::Signal<> {};

struct CreateDropFromPlayer : engine::Signal<items::ItemsForAdd> {};  // what a dead player leaves behind
struct ChangePositionForDropFromPlayer : engine::Signal<> {};
struct OnPickupDropContainer : engine::Signal<world::DropContainerComponent&> {};  // the player opens the box
struct CloseDropContainer : engine::Signal<engine::Object*, world::Container&> {};

struct GetPickable : engine::Signal<int> {};  // a thing was taken: its object's id
struct DoPickup : engine::Signal<player::PickableComponent&> {};
struct AddSpecialItem : engine::Signal<std::string> {};
struct SpawnSpecialPickable : engine::Signal<std::string, glm::vec3> {};
struct RenewSpawnFloatingItems : engine::Signal<> {};

// Nothing in the game fires these at present.
struct ItemCrafted : engine::Signal<> {};
struct ResourceCollected : engine::Signal<int> {};
/// The index of a cell and its storage, then those of the cell to move the item to.
struct PutInBelt
    : engine::Signal<int, std::shared_ptr<items::IStorage>, int, std::shared_ptr<items::IStorage>> {};
struct OpenDropContainer : engine::Signal<int> {};
struct DestroyDropContainer : engine::Signal<> {};          // the container that is open
struct OnPickUp : engine::Signal<ThingType, glm::vec3> {};  // an item, and where it lay
struct OnUse : engine::Signal<> {};
struct RemoveSpecialItem : engine::Signal<std::string> {};
struct TestSpawnPickable : engine::Signal<std::string> {};

}  // namespace game::core
