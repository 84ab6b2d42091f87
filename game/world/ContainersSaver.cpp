#include "game/world/ContainersSaver.hpp"

namespace game::world {
namespace {

struct ForSave {
  ContainersSaver::Boxes Drops;
  FIELDS(ForSave, Drops)
};

}  // namespace

ContainerRef ContainersSaver::Fill(engine::Object& object, Box& record) {
  const bool isKnown = record.ItemsDoubleBottom.has_value();
  std::optional<DropContainerManager::Stored> contents;
  if (record.Items)
    contents = {*record.Items, record.ItemsDoubleBottom.value_or(std::vector<items::ItemForAdd>()),
                record.IsDoubleBottomOpen, record.VideoShown};
  const ContainerRef box = _dropContainerManager.CreateContainer(record.Container, object, contents);
  if (isKnown) box->TypeDropContainer = record.Type;  // it may have been cracked
  box->IsDoubled = record.IsDoubled;
  Keep(record, *box);
  return box;
}

void ContainersSaver::Keep(Box& record, const Container& contents) {
  record.Items = contents.GetItemsFromStorage().Items;
  record.ItemsDoubleBottom = contents.GetItemsFromStorageDoubleBottom().Items;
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

}  // namespace game::world
