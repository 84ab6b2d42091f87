#include "game/items/Consumator.hpp"

#include "game/items/ItemsForAdd.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/player/PlayerManager.hpp"

namespace game::items {
namespace {

core::SoundType SoundOf(const Item& item) {
  if (item.Kind == ThingClass::Water) return core::SoundType::Drink;
  if (item.Kind == ThingClass::Consumable) return core::SoundType::Heal;
  return core::SoundType::Consume;
}

}  // namespace

bool Consumator::Consumable(const Item* item) {
  using enum ThingClass;
  return item && (item->Kind == Food || item->Kind == Consumable || item->Kind == Water);
}

bool Consumator::Apply(const Item* item) {
  if (!Consumable(item)) return false;
  _consume.Fire(*item);
  if (_audioPlayer) _audioPlayer->Play(SoundOf(*item));
  return true;
}

void Consumator::Consume(Cell& cell, const std::string& storageUid, int index) {
  const save::PlayerJson* const player = _players.GetPlayerJson();
  if (player && player->IsDie) return;  // dead, but still falling
  const Item* const item = cell.Thing();
  if (!Apply(item) || !item->OnConsume.Remove) return;
  _statisticsInc.Fire("item.use." + item->GetUid());
  const auto views = _effects.GetWindowView(item->GetUid());
  if (!storageUid.empty() && !views.empty()) _animator.Fire({storageUid, index, views});
  _removed.Fire({item->GetUid()}, {1}, "Consume");
  cell.Remove(1);
  if (!item->OnConsume.Replacement.empty()) Leave(item->OnConsume.Replacement, cell);
}

/// Puts what remains of an item into the inventory. Without room there, puts it into the emptied cell or into
/// the mailbox.
void Consumator::Leave(const std::string& uid, Cell& cell) {
  const bool hasRoom = _backpacks.GetLargeBackpack()->GetFitAmount(core::ThingType{uid}, 1) > 0;
  if (!hasRoom && cell.IsEmpty()) return cell.Put(_items.Get(uid), 1);
  _addItems.Fire({.Items = {{uid, 1}}, .Placement = "Consume", .IfNotEnoughPlaceThenSendToMail = true});
}

}  // namespace game::items
