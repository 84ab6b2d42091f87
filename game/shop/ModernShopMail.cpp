#include "game/shop/ModernShopMail.hpp"

#include <algorithm>
#include <optional>
#include <ranges>

#include "engine/base/Text.hpp"
#include "engine/scene/Asset.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/progression/ExpData.hpp"
#include "game/shop/LootboxManager.hpp"
#include "game/windows/BankManager.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "game/windows/SuperboxManager.hpp"

namespace game::shop {
namespace {

bool IsSuperbox(const std::string& uid) {
  return uid == "SuperBox" || uid == "AchivBox" || uid == "QuestBox";
}

/// How many of these things the player can use. Only levels are limited: none comes after the last.
int CountUseful(const std::string& thing, int count) {
  if (thing != "LevelUp") return count;
  const int last = engine::Asset<progression::ExpData>("ExpData").LevelMax();
  return std::min(count, last - items::ItemEntry::PlayerLevel);
}

}  // namespace

ModernShopMail::ModernShopMail() {
  engine::Bound<core::ScreenStateChange>().Listen(this, &ModernShopMail::OnScreenState);
}

void ModernShopMail::OnScreenState(core::ScreenState state) {
  if (state != core::ScreenState::Station) _isOnMap = state == core::ScreenState::Map;
}

void ModernShopMail::AddItems(const items::ItemsForAdd& data) {
  for (const items::ItemForAdd& item : data.Items)
    if (item.Uid == "Dublon")
      _dublonSignals.DublonAdd.Fire(item.Quantity, "purchase");
    else
      _mail.PutMessage({item.Uid, item.Quantity, item.IsCounted});
}

void ModernShopMail::ShowSendMailWindow(const std::string& icon, const std::vector<std::string>& things,
                                        bool isLeft) {
  _sequencer.DoWhenIdle([=, this] {
    std::vector<items::ItemForAdd> waiting;
    for (const std::string& thing : things)
      if (_mail.CountOf(thing) > 0) waiting.push_back({thing});
    if (waiting.empty()) return;
    _windows.Window<windows::PurchasePopupManager, windows::PurchasePopupValue>().Fire(
        {.IsBigIcon = true, .Icon = icon, .IsSuperBox = !isLeft, .IsLeft = isLeft, .Things = waiting});
  });
}

bool ModernShopMail::IsInReach() const { return !_isOnMap && !core::SaveSwitches::SandboxEnabled; }

bool ModernShopMail::IsBox(const std::vector<std::string>& things) const {
  if (things.size() != 1) return false;
  return IsSuperbox(things.front()) || (IsLootbox(things.front()) && _boxes.GetLootBox(things.front()));
}

void ModernShopMail::Show(const std::vector<std::string>& things) {
  if (IsBox(things) && _mail.CountOf(things.front()) > 0) return OpenBox(things.front());
  for (const std::string& thing : things | std::views::reverse) _mail.BringToTop(thing);
  _windows.Window<windows::BankManager, std::string>().Fire("Mail");
}

void ModernShopMail::PutInPockets(std::vector<items::ItemForAdd> things) {
  std::optional<save::SaveBatch> together(_beforeCommit);  // saves mailbox and pockets together
  std::vector<std::string> names;
  for (items::ItemForAdd& thing : things) {
    thing.Quantity = CountUseful(thing.Uid, std::min(thing.Quantity, _mail.CountOf(thing.Uid)));
    _mail.Remove(thing.Uid, thing.Quantity);
    names.push_back(thing.Uid);
  }
  _addItemGroup.Fire({.Items = std::move(things),
                      .OnSpaceEnough =
                          [=, this](bool all) {
                            if (!all) ShowSendMailWindow("lootbox_02", names, true);
                          },
                      .Placement = "from_mail",
                      .IfNotEnoughPlaceThenSendToMail = true,
                      .IsLeftTold = true});
  together.reset();
  _dataService.Save(false);
}

std::vector<MailCard> ModernShopMail::Cards() const {
  std::vector<MailCard> cards;
  for (const MailMessage& message : _mail.GetMessages()) cards.push_back(CardOf(message));
  return cards;
}

std::string ModernShopMail::Note() const {
  if (_mail.GetMessages().empty()) return engine::Upper(_localization.Get("Mail.Empty"));
  return _localization.Get(_isOnMap ? "Mail.OnMap" : "Mail.Note");
}

MailCard ModernShopMail::CardOf(const MailMessage& message) const {
  const bool isFull = message.Item == _full;
  const items::Item& item = _items.Get(message.Item);
  const bool isLootbox = IsLootbox(message.Item);
  const bool isBox = isLootbox || IsSuperbox(message.Item);
  const bool isLost = isLootbox && !_boxes.GetLootBox(message.Item);
  const bool isUseful = CountUseful(message.Item, message.Quantity) > 0;
  if (isLost) engine::LogError("nobody knows what lies in " + message.Item);
  return {.Uid = "Mail." + message.Item,
          .Icon = item.Icon,
          .Count = message.Quantity > 1 ? std::to_string(message.Quantity) : "",
          .Name = _localization.Get(message.Item, "Name"),
          .Button = _localization.Get(isFull      ? "Inventory.Full"
                                      : isBox     ? "Buttons.Open"
                                      : !isUseful ? "Label.HighestLevel"
                                                  : "IslandReward.Take"),
          .Live = !_isOnMap && !isFull && !isLost && isUseful};
}

void ModernShopMail::Take(int index) {
  if (_isOnMap) return;
  const std::string item = _mail.GetMessages().at(index).Item;
  IsLootbox(item) || IsSuperbox(item) ? OpenBox(item) : PutInPockets(index);
}

bool ModernShopMail::IsLootbox(const std::string& thing) const {
  return _items.Get(thing).Kind == items::ThingClass::Lootbox;
}

void ModernShopMail::OpenBox(const std::string& box) {
  IsSuperbox(box) ? OpenSuperbox(box) : _windows.Window<LootboxManager, std::string>().Fire(box);
}

/// The mailbox keeps the box until it is really opened.
void ModernShopMail::OpenSuperbox(const std::string& box) {
  using windows::TypeSuperbox;
  const TypeSuperbox type = box == "AchivBox" ? TypeSuperbox::AchivFree : TypeSuperbox::Free;
  _windows.Window<windows::SuperboxManager, windows::SuperboxWindowValue>().Fire(
      {.Type = type, .Item = box, .OnVideoCompleted = [=, this] { _mail.RemoveLootBox(box); }});
}

/// What finds room leaves the mailbox at once, the rest stays.
void ModernShopMail::PutInPockets(int index) {
  const MailMessage message = _mail.GetMessages().at(index);
  const auto onPlaced = [=, this](const items::ItemsForAdd& placed) {
    // The message may have moved: a new level can have sent others meanwhile.
    const int now = _mail.Find(message);
    for (const items::ItemForAdd& item : placed.Items) _mail.RemoveFromMessage(now, item.Quantity);
  };
  _full = message.Item;
  const items::ItemForAdd thing{.Uid = message.Item,
                                .Quantity = CountUseful(message.Item, message.Quantity),
                                .IsCounted = message.IsCounted};
  _addItemGroup.Fire({.Items = {{thing}},
                      .OnPlaced = onPlaced,
                      .OnSpaceEnough = [this](bool) { _full.clear(); },
                      .Placement = "from_mail"});
}

}  // namespace game::shop
