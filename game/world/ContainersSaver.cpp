#include "game/world/ContainersSaver.hpp"

namespace game::world {
namespace {

struct ForSave {
  ContainersSaver::Boxes Drops;
  FIELDS(ForSave, Drops)
};

/// What the player has put in: all that is there `now`, less the loot that was there `before`.
std::vector<items::ItemForAdd> OwnIn(const ContainersSaver::Box& before,
                                     const std::vector<items::ItemForAdd>& now) {
  std::map<std::string, int> own;
  const auto count = [&own](const std::vector<items::ItemForAdd>& items, int sign) {
    for (const items::ItemForAdd& item : items) own[item.Uid] += sign * item.Quantity;
  };
  count(before.Own, 1);
  count(*before.Items, -1);
  if (before.ItemsDoubleBottom) count(*before.ItemsDoubleBottom, -1);
  count(now, 1);
  return Among(std::move(own), now);
}

}  // namespace

ContainerRef ContainersSaver::Fill(engine::Object& object, Box& record) {
  const bool isKnown = record.ItemsDoubleBottom.has_value();
  std::optional<DropContainerManager::Stored> contents;
  if (record.Items)
    contents = {*record.Items, record.ItemsDoubleBottom.value_or(std::vector<items::ItemForAdd>()),
                record.IsDoubleBottomOpen, record.VideoShown};
  const ContainerRef box = _dropContainerManager.CreateContainer(record.Container, object, contents);
  if (isKnown) box->TypeDropContainer = record.Type;  // a cracked box isn't locked any more
  box->IsDoubled = record.IsDoubled && record.Own.empty();
  box->Own = record.Own;
  if (!record.Items && !record.Own.empty()) {
    std::vector<items::ItemForAdd> items = box->GetItemsFromStorage().Items;
    items.insert(items.end(), record.Own.begin(), record.Own.end());
    box->FillStorage(items);
  }
  Keep(record, *box);
  return box;
}

void ContainersSaver::Keep(Box& record, const Container& contents) {
  const std::vector<items::ItemForAdd> items = contents.GetItemsFromStorage().Items,
                                       below = contents.GetItemsFromStorageDoubleBottom().Items;
  if (record.Items) {
    std::vector<items::ItemForAdd> all = items;
    all.insert(all.end(), below.begin(), below.end());
    record.Own = OwnIn(record, all);
  }
  record.Items = items;
  record.ItemsDoubleBottom = below;
  record.Type = contents.TypeDropContainer;
  record.IsDoubled = contents.IsDoubled;
  if (!contents.AddDrop) return;
  record.IsDoubleBottomOpen = contents.AddDrop->IsDoubleBottomOpen;
  record.VideoShown = contents.AddDrop->DoubleBottomVideoShown;
}

void ContainersSaver::Store(const std::string& place, const Boxes& boxes) {
  _dataService.SetObject(KeyOf(place), ForSave{boxes});
}

void ContainersSaver::Save(const std::string& place, const Boxes& boxes) {
  Store(place, boxes);
  _dataService.Save(false);
}

auto ContainersSaver::Load(const std::string& place) const -> Boxes {
  return _dataService.GetObject(KeyOf(place), ForSave()).Drops;
}

void ContainersSaver::Respawn(const std::string& place) {
  _refilled.Fire(place);
  Boxes boxes = Load(place);
  if (std::ranges::all_of(boxes, [](const Box& box) { return box.Own.empty(); }))
    return _dataService.Delete(KeyOf(place));
  for (Box& box : boxes) {
    const Box before = std::exchange(box, {.Container = box.Container});
    if (before.Own.empty()) continue;
    box.Place = before.Place;
    box.PrefabIndex = before.PrefabIndex;
    box.Own = before.Own;
  }
  Store(place, boxes);
}

}  // namespace game::world
