#include "game/world/Container.hpp"

#include "engine/scene/Asset.hpp"

namespace game::world {
namespace {

using Entries = DropContainerModel::Entries;

constexpr int kCells = 20, kRow = 5;

const items::Items& All() { return engine::Asset<items::Items>("Items"); }

std::vector<items::ItemForAdd> Draw(const Entries& entries) {
  std::vector<items::ItemForAdd> items;
  for (const items::ItemEntry& entry : entries)
    if (entry.Name != "Nothing") items.push_back({entry.Name, entry.Count()});
  return items;
}

Container::StorageRef MakeStorage(const std::string& uid, std::string name,
                                  const std::vector<items::ItemForAdd>& items) {
  const int count = static_cast<int>(items.size());
  auto storage = std::make_shared<items::Storage>(items::Storage::Settings{
      .Uid = uid, .Size = std::max(kCells, (count + kRow - 1) / kRow * kRow), .Resizable = true});
  storage->Name = std::move(name);
  for (int place = 0; place < count; ++place)
    if (items[place].Quantity > 0 && All().Contains(items[place].Uid))
      storage->Cells()[place]->Put(All().Get(items[place].Uid), items[place].Quantity,
                                   items[place].Durability);
  Container::BlockEmpty(*storage);
  return storage;
}

}  // namespace

Container::Container(std::string uid, const DropContainerModel& row, const Entries& entries,
                     const Entries& below)
    : Uid(std::move(uid)),
      Name(row.Name),
      Icon(row.Icon),
      TypeDropContainer(row.TypeDropContainer),
      IsOpenAnimation(row.IsAnimation),
      ProbalityMainPrize(row.ProbalityMainPrize),
      AddDrop(DoubleBottom{
          .ItemsDoubleBottom = MakeStorage(Uid + ".1", "Container." + Uid + ".DoubleBottom", Draw(below)),
          .ItemToOpen = row.AddDrop.ItemToOpen,
          .ItemToOpenCount = row.AddDrop.ItemToOpenCount}) {
  SetNewItems(entries);
}

Container::Container(std::string uid, const std::vector<items::ItemForAdd>& items)
    : Uid(std::move(uid)),
      TypeDropContainer(TypeDropContainers::Enemy),
      IsDoubled(false),
      ItemsToDrop(MakeStorage(Uid + ".0", "", items)) {}

void Container::SetNewItems(const Entries& entries) {
  std::vector<items::ItemForAdd> items = Draw(entries);
  items.insert(items.end(), Own.begin(), Own.end());
  ItemsToDrop = MakeStorage(Uid + ".0", "DropContainer." + Uid, items);
}

std::vector<items::ItemForAdd> Container::GetOwn() const { return Among(Own, GetItemsFromStorage().Items); }

void Container::AddItem(const std::string& item, int durability) {
  auto free = ItemsToDrop->Cells().end();
  if (ItemsToDrop->Length() < kCells) {
    ItemsToDrop->Resize(ItemsToDrop->Length() + 1);
    free = std::prev(ItemsToDrop->Cells().end());
  } else {
    free =
        std::ranges::find_if(ItemsToDrop->Cells(), [](const items::CellRef& cell) { return !cell->Thing(); });
  }
  if (free == ItemsToDrop->Cells().end()) return;
  (*free)->SetBlocked(false);
  (*free)->Put(All().Get(item), 1, durability);
}

void Container::Fill(items::IStorage& storage, const std::vector<items::ItemForAdd>& items) {
  if (storage.Length() < static_cast<int>(items.size())) storage.Resize(static_cast<int>(items.size()));
  for (const items::CellRef& cell : storage.Cells()) cell->Reset();
  for (size_t place = 0; place < items.size(); ++place) {
    if (items[place].Quantity <= 0 || !All().Contains(items[place].Uid)) continue;
    storage.Cells()[place]->SetBlocked(false);
    storage.Cells()[place]->Put(All().Get(items[place].Uid), items[place].Quantity, items[place].Durability);
  }
}

void Container::BlockEmpty(const items::IStorage& storage) {
  for (const items::CellRef& cell : storage.Cells()) cell->SetBlocked(!cell->Thing());
}

std::vector<items::ItemForAdd> Among(std::map<std::string, int> counted,
                                     const std::vector<items::ItemForAdd>& things) {
  std::vector<items::ItemForAdd> found;
  for (items::ItemForAdd item : things) {
    item.Quantity = std::min(item.Quantity, counted[item.Uid]);
    if (item.Quantity <= 0) continue;
    counted[item.Uid] -= item.Quantity;
    found.push_back(item);
  }
  return found;
}

std::vector<items::ItemForAdd> Among(const std::vector<items::ItemForAdd>& counted,
                                     const std::vector<items::ItemForAdd>& things) {
  std::map<std::string, int> counts;
  for (const items::ItemForAdd& item : counted) counts[item.Uid] += item.Quantity;
  return Among(std::move(counts), things);
}

}  // namespace game::world
