// Lets scripts fill the player's storages and a new box, and open the inventory.
#include "commands/GetService.hpp"
#include "engine/app/Script.hpp"
#include "game/items/DropContainerManagerOpened.hpp"
#include "game/items/Repair.hpp"
#include "game/windows/BackpackManager.hpp"

namespace inventory_scripts {

using namespace game;
using engine::script::Command;

std::shared_ptr<items::IStorage> Storage(const std::string& uid) {
  if (const auto loot = GetService<world::DropContainerManager>().Current; loot && uid == "Loot")
    return loot->ItemsToDrop;
  if (auto storage = GetService<items::ContainersFactory>().GetSavedContainer(uid)) return storage;
  throw engine::script::Failure("a storage", uid);
}

void Open(std::string panel) {
  GetService<ui::WindowsController>().Window<windows::BackpackManager, std::string>().Fire(panel);
}

const Command kPut("put STORAGE CELL ITEM [NUMBER] [LEFT]",
                   [](std::string storage, int cell, std::string item, std::optional<int> number,
                      std::optional<int> left) {
                     items::Cell& target = *Storage(storage)->Cells().at(cell);
                     target.Reset();
                     if (number != 0)
                       target.Put(GetService<items::Items>().Get(item), number.value_or(1), left.value_or(0));
                   });

const Command kInventory("inventory PANEL", Open);

/// Makes a new box the open one. It has ten free cells, and `put Loot 0 Plank 3` fills the first. The others
/// are locked.
const Command kBox("box UID [KIND] [CELLS]",
                   [](std::string uid, std::optional<std::string> kind, std::optional<int> cells) {
                     auto box = std::make_shared<world::Container>();
                     box->Uid = uid;
                     if (kind)
                       box->TypeDropContainer = engine::FromName<world::TypeDropContainers>(*kind).value();
                     box->ItemsToDrop = std::make_shared<items::Storage>(items::Storage::Settings{
                         .Uid = "Loot." + uid, .Size = cells.value_or(20), .UnblockedCells = 10});
                     GetService<world::DropContainerManager>().Current = box;
                   });

/// Gives the open box a double bottom, which opens for three films or so many of the item.
const Command kBottom("bottom ITEM NUMBER", [](std::string item, int number) {
  const world::ContainerRef& box = GetService<world::DropContainerManager>().Current;
  if (!box) throw engine::script::Failure("an open box", item);
  box->AddDrop = {.ItemsDoubleBottom = std::make_shared<items::Storage>(
                      items::Storage::Settings{.Uid = "Bottom", .Size = 20, .UnblockedCells = 5}),
                  .ItemToOpen = item,
                  .ItemToOpenCount = number};
});

const Command kSplit("split", [] { GetService<items::SelectionManager>().OnSplit(); });
const Command kMend("mend STORAGE CELL", [](std::string storage, int cell) {
  GetService<items::RepairManager>().Open(Storage(storage)->Cells().at(cell));
});
const Command kGive("give ITEM [NUMBER]", [](std::string item, std::optional<int> number) {
  GetService<core::AddItemGroup>().Fire({.Items = {{item, number.value_or(1)}}, .Placement = "Water"});
});

/// One line each for belt, backpack, worn things and the open box, such as "Belt: Hook 1 Axe 1".
const engine::script::Report kStorages("storages", [] {
  std::string text;
  for (const char* uid : {"Belt", "Backpack", "Equipment", "Loot"}) {
    if (uid == std::string("Loot") && !GetService<world::DropContainerManager>().Current) break;
    text += std::string(uid) + ":";
    for (const items::CellRef& cell : Storage(uid)->Cells())
      if (cell->Thing()) text += " " + cell->Thing()->GetUid() + " " + std::to_string(cell->Quantity());
    text += "\n";
  }
  return text;
});

}  // namespace inventory_scripts
