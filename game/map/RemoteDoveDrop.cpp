#include "game/map/RemoteDoveDrop.hpp"

#include <algorithm>

#include "engine/scene/Layers.hpp"

namespace game::map {

RemoteDoveDropManager::RemoteDoveDropManager() {
  engine::Bound<core::CloseDropContainer>().Listen(this, &RemoteDoveDropManager::OnClose);
  engine::Bound<save::BeforeGameSave>().Listen(this, &RemoteDoveDropManager::Store);
  engine::Bound<MultiBotGenerator>().NewWave.Listen(this, &RemoteDoveDropManager::OnNewWave);
}

void RemoteDoveDropManager::CreateDropForConstructionOnRemoteDove(const MultiBot& bot,
                                                                  const ui::Action& onOpen) {
  // The loot of each construction at an earlier visit. The loot of broken constructions is gone.
  std::map<std::string, std::string> known;
  for (const RemoteDoveDropSaveValue& drop : _drops.Values)
    if (drop.BotLevel == bot.Level)
      for (const std::string& place : drop.Places) known[place] = drop.Id;
  std::map<std::string, int> numbers;
  for (construction::ConstructionInstance* const instance : _builder.GetInstances()) {
    const std::string& element = instance->Element();
    const std::string loot =
        known.empty() ? _remoteRaftsData.GetDropForConstruction(bot.DoveLevel, element, ++numbers[element])
                      : known[instance->Uid()];
    if (!loot.empty() && !_containers.Get(instance->Owner())) Fill(*instance, loot, bot, onOpen);
  }
  Save();
}

void RemoteDoveDropManager::Fill(construction::ConstructionInstance& instance, const std::string& loot,
                                 const MultiBot& bot, const ui::Action& onOpen) {
  const RemoteDoveDropSaveValue* const known = Find(loot, bot.Level);
  if (known && known->Items.empty()) return;  // the player has emptied this box before
  engine::Object& object = instance.Owner();
  auto& component = object.FindOrAdd<world::DropContainerComponent>();
  component.Uid = loot;
  component.SetEnabled(!bot.IsAlive);
  if (bot.IsAlive) return;
  static const int kLayer = engine::LayerNumber("DropContainer");
  object.SetLayer(kLayer);
  const world::ContainerRef box = _containers.CreateContainer(component, true, onOpen);
  const auto twin = std::ranges::find_if(_boxes, [&](const Box& each) { return each.Contents->Uid == loot; });
  if (twin != _boxes.end())
    box->ItemsToDrop = twin->Contents->ItemsToDrop;  // two boxes with the same loot share their contents
  else if (known)
    box->FillStorage(known->Items);
  if (known) {
    box->Own = known->Own;
    box->IsDoubled = known->IsDoubled;
  }
  _boxes.push_back({object, box, bot.Level, instance.Uid()});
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

void RemoteDoveDropManager::OnClose(engine::Object* object, world::Container& closed) {
  if (std::ranges::none_of(_boxes, [=](const Box& box) { return box.Object.Get() == object; })) return;
  for (const Box& box : _boxes)
    if (box.Contents->Uid == closed.Uid) {  // the closed box, and boxes that share its contents
      box.Contents->Own = closed.Own;
      box.Contents->IsDoubled = closed.IsDoubled;
    }
  Save();
}

/// Forgets the loot of strangers who have left, and mails what the player had kept there. After a new wave
/// only strangers who have stayed can have a looted dove.
void RemoteDoveDropManager::OnNewWave() {
  std::erase_if(_drops.Values, [this](const RemoteDoveDropSaveValue& drop) {
    if (_bots.GetBot(drop.BotLevel).IsDoveLooted) return false;
    for (const items::ItemForAdd& left : world::Among(drop.Own, drop.Items))
      _mail.PutLeft({left.Uid, left.Quantity, true});
    return true;
  });
  Store();
}

void RemoteDoveDropManager::Store() {
  for (const Box& box : _boxes) {
    RemoteDoveDropSaveValue* drop = Find(box.Contents->Uid, box.BotLevel);
    if (!drop) drop = &_drops.Values.emplace_back(box.BotLevel, box.Contents->Uid);
    if (!std::ranges::count(drop->Places, box.Place)) drop->Places.push_back(box.Place);
    drop->Items = box.Contents->GetItemsFromStorage().Items;
    drop->Own = box.Contents->Own;
    drop->IsDoubled = drop->IsDoubled && box.Contents->IsDoubled;
  }
  _dataService.SetObject(SAVE_KEY, _drops);
}

void RemoteDoveDropManager::DeleteSave() {
  _drops = {};
  _dataService.Delete(SAVE_KEY);
}

}  // namespace game::map
