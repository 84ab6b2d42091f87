#include "game/progression/PrizeGiver.hpp"

#include <ranges>

#include "game/windows/PrizePopup.hpp"

namespace game::progression {

void PrizeGiver::Give(const std::vector<items::ItemForAdd>& prizes) {
  const Things wanted = std::make_shared<std::vector<std::string>>();
  std::vector<std::function<void(ui::Action)>> windows;
  for (const items::ItemForAdd& prize : prizes) windows.push_back(HandOver(prize, wanted));
  _dataService.Save(false);
  ui::Action open = [=, this] {
    if (!wanted->empty()) _mail.Show(*wanted);
  };
  for (const auto& show : windows | std::views::reverse) open = [show, next = open] { show(next); };
  ui::Do(open);
}

void PrizeGiver::GiveSilently(const std::vector<items::ItemForAdd>& prizes) {
  for (const items::ItemForAdd& prize : prizes) HandOver(prize, nullptr);
  _dataService.Save(false);
}

auto PrizeGiver::HandOver(const items::ItemForAdd& prize, const Things& wanted)
    -> std::function<void(ui::Action)> {
  const items::Item& item = _items.Get(prize.Uid);
  if (item.Kind == items::ThingClass::Skin) {
    return [this, skin = _skins.Give(item)](ui::Action next) {
      SkinTakePopupValue value = skin;
      value.OnClose = std::move(next);
      _windows.Window<SkinTakePopupManager, SkinTakePopupValue>().Fire(std::move(value));
    };
  }
  if (item.Kind == items::ThingClass::Lootbox)
    _mailManager.PutLootbox(prize.Uid, prize.Quantity);
  else
    _mailManager.PutMessage({prize.Uid, prize.Quantity});
  return [=, this, &item](ui::Action next) {
    _windows.Window<windows::MainBoxPrizeOpenManager, windows::PrizeForMainBox>().Fire(
        {.Item = &item, .Count = prize.Quantity, .IsMailed = true, .OnClose = std::move(next), .OnGo = [=] {
           wanted->push_back(item.GetUid());
         }});
  };
}

}  // namespace game::progression
