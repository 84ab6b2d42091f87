#include "game/map/RemoteDoveDrop.hpp"

#include <algorithm>

#include "engine/scene/Layers.hpp"

namespace game::map {

RemoteDoveDropManager::RemoteDoveDropManager() {
  engine::Bound<core::CloseDropContainer>().Listen(this, &RemoteDoveDropManager::OnClose);
  engine::Bound<save::Writing>().Listen(this, &RemoteDoveDropManager::Store);
  engine::Bound<MultiBotGenerator>().NewWave.Listen(this, &RemoteDoveDropManager::OnNewWave);
}

void RemoteDoveDropManager::CreateDropForConstructionOnRemoteDove(const MultiBot& bot,
                                                                  const ui::Action& onOpen) {
  std::map<std::string, int> numbers;
  for (construction::ConstructionInstance* const instance : _builder.GetInstances()) {
    const int number = ++numbers[instance->Element()];
    const std::string loot =
        _remoteRaftsData.GetDropForConstruction(bot.DoveLevel, instance->Element(), number);
    if (!loot.empty() && !_containers.Get(instance->Owner())) Fill(*instance, loot, bot.Level, onOpen);
  }
  Store();
  _dataService.Save(false);
}

void RemoteDoveDropManager::Fill(construction::ConstructionInstance& instance, const std::string& loot,
                                 int botLevel, const ui::Action& onOpen) {
  const RemoteDoveDropSaveValue* const known = Find(loot, botLevel);
  if (known && known->Items.empty()) return;  // nobody searches an empty chest twice
  static const int kLayer = engine::LayerNumber("DropContainer");
  engine::Object& object = instance.Owner();
  object.SetLayer(kLayer);
  auto& component = object.Add<world::DropContainerComponent>();
  component.Uid = loot;
  const world::ContainerRef box = _containers.CreateContainer(component, true, onOpen);
  const auto twin = std::ranges::find_if(_boxes, [&](const Box& each) { return each.Contents->Uid == loot; });
  if (twin != _boxes.end())
    box->ItemsToDrop = twin->Contents->ItemsToDrop;  // both open the same things
  else if (known)
    box->FillStorage(known->Items);
  _boxes.push_back({object, box, botLevel});
}

auto RemoteDoveDropManager::Find(const std::string& loot, int botLevel) -> RemoteDoveDropSaveValue* {
  const auto found = std::ranges::find_if(_drops.Values, [&](const RemoteDoveDropSaveValue& each) {
    return each.Id == loot && each.BotLevel == botLevel;
  });
  return found == _drops.Values.end() ? nullptr : &*found;
}

void RemoteDoveDropManager::DestroyDropContainers() {
  Store();
  for (const Box& box : std::exchange(_boxes, {}))
    if (box.Object) _containers.LightDestroy(*box.Object);
}

void RemoteDoveDropManager::OnClose(engine::Object* object, world::Container&) {
  if (std::ranges::none_of(_boxes, [=](const Box& box) { return box.Object.Get() == object; })) return;
  Store();
  _dataService.Save(false);
}

/// Others live there now, and have brought their own things.
void RemoteDoveDropManager::OnNewWave() {
  _drops.Values.clear();
  Store();
}

void RemoteDoveDropManager::Store() {
  for (const Box& box : _boxes) {
    const auto items = box.Contents->GetItemsFromStorage().Items;
    if (RemoteDoveDropSaveValue* const known = Find(box.Contents->Uid, box.BotLevel))
      known->Items = items;
    else
      _drops.Values.push_back({box.BotLevel, box.Contents->Uid, items});
  }
  _dataService.SetObject("remoter.dove.drop.dictionary", _drops);
}

}  // namespace game::map
