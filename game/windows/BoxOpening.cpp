#include "game/windows/BoxOpening.hpp"

#include "game/items/ItemsForAdd.hpp"

namespace game::windows {

void BoxOpening::Pay(int cost, const std::string& place, ui::Action onPaid) {
  if (cost < 0) return onPaid();
  if (cost > 0)
    return _dublonSignals.DublonSubtract.Fire({.Value = cost, .OnEnough = onPaid, .Placement = place});
  _films.ShowVideo(place, [onPaid](store::AdvertiseShow::Result result) {
    if (result == store::AdvertiseShow::Result::Success) onPaid();
  });
}

void BoxOpening::Give(PrizeForMainBox prize, const std::string& place) {
  GiveSilently(prize, place);
  Show(prize);
}

void BoxOpening::GiveSilently(PrizeForMainBox& prize, const std::string& place) {
  prize.IsMailed = prize.Item->Kind == items::ThingClass::Lootbox;
  if (prize.IsMailed)  // `_addItem` would tell of it at once
    _mail.PutLootbox(prize.Item->GetUid(), prize.Count);
  else
    _addItem.Fire({.Items = {{prize.Item->GetUid(), prize.Count}},
                   .OnSpaceEnough = [&](bool all) { prize.IsMailed = !all; },
                   .Placement = place,
                   .IfNotEnoughPlaceThenSendToMail = true,
                   .NoMessageOnScreen = true,
                   .IsLeftTold = true});
  _data.Save(false);
}

void BoxOpening::Show(const PrizeForMainBox& prize) {
  _windows.Window<MainBoxPrizeOpenManager, PrizeForMainBox>().Fire(prize);
}

}  // namespace game::windows
