#include "game/items/InstantEffects.hpp"

namespace game::items {

auto InstantEffects::Of(const std::string& uid) -> Effect {
  if (uid == "Dublon") return [this](int count, auto& from) { _dublonSignals.DublonAdd.Fire(count, from); };
  if (uid == "BlackWater") return [this](int count, auto&) { _blackWaterManager.Add(count); };
  if (uid == "Experience") return [this](int count, auto&) { _addQuantityExperience.Fire(count); };
  if (uid == "LevelUp")
    return [this](int count, auto&) {
      while (count-- > 0) _addExpirience.Fire(core::ExpType::LevelUp);
    };
  if (uid == "Inventory") return [this](int, auto&) { _addInventory.AddInventoryLevel(); };
  if (uid == "SuperBox" || uid == "AchivBox")
    return [this, uid](int count, auto&) {
      _mail.AddItems({{uid, count}});
      _mail.ShowSendMailWindow("Items/" + uid, {uid});
    };
  if (_lootboxBuyManager.IsItemLootbox(uid))
    return [this, uid](int count, auto&) { _lootboxBuyManager.AddLootbox(uid, count); };
  const Item* const item = _itemsDb.Get(core::ThingType{uid});
  if (item && item->Kind == ThingClass::Skin)
    return [this, item](int, auto&) {
      _windows.Window<progression::SkinTakePopupManager, progression::SkinTakePopupValue>().Fire(
          _skins.Give(*item));
    };
  return nullptr;
}

bool InstantEffects::Apply(Cell& cell, const std::string& placement) {
  const Item* const item = cell.Thing();
  const Effect effect = item && item->Kind != ThingClass::Skin ? Of(item->GetUid()) : nullptr;
  if (!effect) return false;
  const int quantity = cell.Quantity();
  cell.Reset();
  effect(quantity, placement);
  return true;
}

}  // namespace game::items
