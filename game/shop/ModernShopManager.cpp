#include "game/shop/ModernShopManager.hpp"

#include <algorithm>
#include <iterator>

#include "engine/base/Clock.hpp"
#include "engine/base/Random.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/windows/SuperboxManager.hpp"

namespace game::shop {
namespace {

constexpr const char *kMail = "Mail", *kPlacement = "shop";

/// Works as soon as the player gets it, so it need not wait in the mailbox.
bool WorksAtOnce(const std::string& uid) {
  return uid == "LevelUp" || uid == "Inventory" || uid == "BlackWater";
}

bool IsSuperbox(const std::string& uid) {
  return uid == "SuperBox" || uid == "AchivBox" || uid == "QuestBox";
}

std::string CountText(int count) { return count > 1 ? std::to_string(count) : ""; }

}  // namespace

ModernShopManager::ModernShopManager() {
  engine::Bound<core::ScreenStateChange>().Listen(this, &ModernShopManager::OnScreenState);
  engine::Bound<InappRestoreManager>().Listen(InappRestoreManager::kShop, this,
                                              [this](const store::Goods& goods) { OnRestore(goods); });
}

/// From the map the shop is a look through the window.
void ModernShopManager::OnScreenState(core::ScreenState state) {
  if (state != core::ScreenState::Station) _isOnMap = state == core::ScreenState::Map;
}

void ModernShopManager::Attach(engine::Object* parent) {
  AbstractPanelManager::Attach(parent);
  _statisticsAdd.Fire("Shop.Enter", 1);
  _full = -1;
  ShowRubrics();
  const std::string asked = std::exchange(*NeedOpenRubric, "");
  OpenRubric(asked.empty() ? _rubric : asked);
}

void ModernShopManager::Detach() {
  AbstractPanelManager::Detach();
  _pauseSettings.Fire(false);
  _statisticsAdd.Fire("Shop.Exit", 1);
}

/// Also after each popup that lay over the shop.
void ModernShopManager::Listen() {
  _pauseSettings.Fire(true);
  _view->Listen([this](int rubric) { OpenRubric(_rubrics[rubric]->Uid); },
                [this](int message) { OnMessage(message); }, [this](int goods) { OnBuy(*_goods[goods]); });
  Refresh();
}

void ModernShopManager::Step() {
  const auto second = static_cast<std::int64_t>(engine::clock::Real());
  if (_hasWaits && std::exchange(_shownSecond, second) != second) ShowGoods();
}

void ModernShopManager::OpenRubric(const std::string& uid) {
  const auto isAsked = [&](const ModernShopRubric* rubric) { return rubric->Uid == uid; };
  _rubric = std::ranges::any_of(_rubrics, isAsked) ? uid : _rubrics.front()->Uid;
  _view->ScrollToTop();
  Refresh();
}

void ModernShopManager::Refresh() {
  ShowRubrics();
  _rubric == kMail ? ShowMail() : ShowGoods();
}

void ModernShopManager::ShowRubrics() {
  _rubrics.clear();
  std::vector<ModernShopView::Rubric> shown;
  for (const ModernShopRubric& rubric : _shop.List) {
    const bool isMail = rubric.Uid == kMail && !core::SaveSwitches::SandboxEnabled;
    if (!isMail && GoodsOf(rubric).empty()) continue;
    _rubrics.push_back(&rubric);
    const size_t waiting = isMail ? _mailManager.GetMessages().size() : 0;
    shown.push_back({.Name = _localization.Get("Rubric", rubric.Uid),
                     .Icon = rubric.Icon,
                     .Count = waiting > 0 ? std::to_string(waiting) : "",
                     .New = waiting > 0,
                     .Chosen = rubric.Uid == _rubric});
  }
  _view->SetRubrics(shown);
}

void ModernShopManager::ShowMail() {
  _hasWaits = false;
  std::vector<Card> cards;
  for (const MailMessage& message : _mailManager.GetMessages())
    cards.push_back(MessageCard(message, static_cast<int>(cards.size()) == _full));
  _view->SetMail(cards, _localization.Get(cards.empty() ? "Mail.Empty"
                                          : _isOnMap    ? "Mail.OnMap"
                                                        : "Mail.Note"));
}

auto ModernShopManager::MessageCard(const MailMessage& message, bool isFull) const -> Card {
  const items::Item& item = _items.Get(message.Item);
  const bool isBox = item.Kind == items::ThingClass::Lootbox || IsSuperbox(message.Item);
  return {.Icon = item.Icon,
          .Count = CountText(message.Quantity),
          .Name = _localization.Get(message.Item, "Name"),
          .Button = _localization.Get(isFull  ? "Inventory.Full"
                                      : isBox ? "Buttons.Open"
                                              : "IslandReward.Take"),
          .Live = !_isOnMap && !isFull};
}

void ModernShopManager::OnMessage(int index) {
  if (_isOnMap) return;
  const std::string item = _mailManager.GetMessages().at(index).Item;
  if (_items.Get(item).Kind == items::ThingClass::Lootbox)
    _windows.Window<LootboxManager, std::string>().Fire(item);
  else if (IsSuperbox(item))
    OpenSuperbox(item);
  else
    Take(index);
}

/// One box leaves the mailbox in the moment in which it is opened.
void ModernShopManager::OpenSuperbox(const std::string& box) {
  using windows::TypeSuperbox;
  const TypeSuperbox type = box == "SuperBox"   ? TypeSuperbox::Ordinary
                            : box == "AchivBox" ? TypeSuperbox::AchivFree
                                                : TypeSuperbox::Free;
  _windows.Window<windows::SuperboxManager, windows::SuperboxWindowValue>().Fire(
      {.Type = type, .OnVideoCompleted = [=, this] { _mailManager.RemoveLootBox(box); }});
}

/// What goes in leaves the mailbox at once, the rest stays.
void ModernShopManager::Take(int index) {
  const MailMessage message = _mailManager.GetMessages().at(index);
  const auto onPlaced = [=, this](const items::ItemsForAdd& placed) {
    // A new level may just have sent something, too.
    const int now = _mailManager.Find(message);
    for (const items::ItemForAdd& item : placed.Items) _mailManager.RemoveFromMessage(now, item.Quantity);
  };
  _full = index;
  _addItemGroup.Fire({.Items = {{message.Item, message.Quantity}},
                      .OnPlaced = onPlaced,
                      .OnSpaceEnough = [this](bool) { _full = -1; },
                      .Placement = "from_mail"});
  Refresh();
}

void ModernShopManager::ShowGoods() {
  const auto rubric = std::ranges::find(_shop.List, _rubric, &ModernShopRubric::Uid);
  _goods = GoodsOf(*rubric);
  _hasWaits = false;
  std::vector<Card> cards;
  for (const store::IAPItem* item : _goods) cards.push_back(GoodsCard(*item));
  _view->SetGoods(cards);
}

std::vector<const store::IAPItem*> ModernShopManager::GoodsOf(const ModernShopRubric& rubric) const {
  std::vector<const store::IAPItem*> goods;
  if (core::SaveSwitches::SandboxEnabled && rubric.Uid != "Money") return goods;
  if (rubric.Uid == "Free" && MarketProxy::IS_ONE_BUY) return goods;
  for (const std::string& uid : rubric.Products)
    if (const store::IAPItem* const item = _products.Get(uid); item && IsForSale(*item))
      goods.push_back(item);
  return goods;
}

bool ModernShopManager::IsForSale(const store::IAPItem& item) const {
  // Pockets are sold one after the other.
  if (item.Uid == "second_inventory" && _addInventory.CurrentLevel() != 0) return false;
  if (item.Uid == "third_inventory_new" && _addInventory.CurrentLevel() != 1) return false;
  return item._price == 0 || _market.Price(item.Uid) != MarketProxy::kUnknown;
}

auto ModernShopManager::GoodsCard(const store::IAPItem& item) -> Card {
  const bool isOne = item.Rewards.size() == 1;
  Card card{.Icon = isOne ? _items.Get(item.Rewards.front().Thing.Uid).Icon : item.Icon_id,
            .Count = isOne ? CountText(item.Rewards.front().Amount) : "",
            .Name = _localization.Get(item.name_lang_key),
            .Text = _localization.Get(item.Text)};
  if (item.CostDublon > 0) {
    card.Button = std::to_string(item.CostDublon);
    card.Coin = true;
  } else if (item._price > 0) {
    card.Button = _market.Price(item.Uid);
  } else if (item.Type == store::IAPsType::SuperBox) {
    card.Button = _localization.Get("Buttons.Open");
  } else {
    const auto wait = static_cast<int>(_timers.GetTime(std::string(engine::NameOf(item.Type))));
    card.Film = card.Live = wait <= 0;
    card.Button = card.Live ? _localization.Get("Bank.Iap.Free") : core::TimeUtil::GetHMS(wait);
    _hasWaits |= !card.Live;
  }
  return card;
}

void ModernShopManager::Buy(const std::string& product, const ui::Action& onBought) {
  if (const store::IAPItem* const item = _products.Get(product)) OnBuy(*item, onBought);
}

void ModernShopManager::OnBuy(const store::IAPItem& item, const ui::Action& onBought) {
  switch (item.Type) {
    case store::IAPsType::SuperBox:
      return _windows.Window<windows::SuperboxManager, windows::SuperboxWindowValue>().Fire({});
    case store::IAPsType::LootBox:
      return _windows.Window<LootboxManager, std::string>().Fire(item.Rewards.at(0).Thing.Uid);
    case store::IAPsType::Video:
    case store::IAPsType::ResourcesFree:
      return BuyForFilm(item);
    case store::IAPsType::Purchase:
    case store::IAPsType::Lockpicks:
    case store::IAPsType::ExpBuy:
    case store::IAPsType::StartOffer:
    case store::IAPsType::ThingOffer:
      break;
    default:
      return;  // others sell these
  }
  const auto give = [this, &item, onBought] {
    Give(item.Rewards);
    TellGiven(item.Icon_id, item.Rewards);
    ui::Do(onBought);
  };
  const auto onPaid = [=, this, &item] {
    _analytics.PurchaseForDublon(item.Uid);
    give();
  };
  if (item.CostDublon > 0)
    return _dublonSignals.DublonSubtract.Fire(
        {.Value = item.CostDublon, .OnEnough = onPaid, .Placement = kPlacement});
  const auto onEnd = [=](const store::Goods&, store::Response response) {
    if (store::IsSuccess(response)) give();
  };
  _market.Buy(item.Uid, onEnd, kPlacement, InappRestoreManager::kShop);
}

void ModernShopManager::BuyForFilm(const store::IAPItem& item) {
  const std::string timer(engine::NameOf(item.Type));
  if (_timers.GetTime(timer) > 0) return;
  const auto onSeen = [=, this, &item](store::AdvertiseShow::Result result) {
    if (result != store::AdvertiseShow::Result::Success) return;
    _timers.ActiveTimer(timer, 0);
    auto rewards = item.Rewards;
    if (item.Type == store::IAPsType::ResourcesFree) rewards = {engine::Chance().Any(item.Rewards)};
    Give(rewards);
    TellGiven(item.Icon_id, rewards);
  };
  _films.ShowVideo(kPlacement, onSeen, timer == "Video" ? "DublonsForVideo" : "ResourcesForVideo");
}

/// Was paid for earlier, perhaps in another life.
void ModernShopManager::OnRestore(const store::Goods& goods) {
  Give(goods.Reward);
  const store::IAPItem* const item = _products.Get(goods.Uid);
  _sequencer.OpenInPeace<windows::PurchasePopupManager>(Thanks(item ? item->Icon_id : "", goods.Reward));
}

/// In the sandbox the mailbox keeps for the ordinary game what would be forgotten there.
void ModernShopManager::Give(const std::vector<core::Ingredient>& rewards) {
  for (const core::Ingredient& reward : rewards) {
    const items::ItemsForAdd given{{reward.Thing.Uid, reward.Amount}};
    if (WorksAtOnce(reward.Thing.Uid) && !core::SaveSwitches::SandboxEnabled)
      _addItemGroup.Fire({.Items = given, .Placement = kPlacement});
    else
      AddItems(given);
  }
}

void ModernShopManager::TellGiven(const std::string& icon, const std::vector<core::Ingredient>& rewards) {
  _windows.Window<windows::PurchasePopupManager, windows::PurchasePopupValue>().Fire(Thanks(icon, rewards));
}

windows::PurchasePopupValue ModernShopManager::Thanks(const std::string& icon,
                                                      const std::vector<core::Ingredient>& rewards) const {
  const std::string& uid = rewards.front().Thing.Uid;
  const bool isOne = rewards.size() == 1;
  return {.IsMoney = isOne && uid == "Dublon",
          .IsBigIcon = true,
          .Icon = isOne ? _items.Get(uid).Icon : icon,
          .Quantity = isOne ? rewards.front().Amount : 0,
          .IsTakeReward = isOne && WorksAtOnce(uid),
          .Thing = isOne ? uid : ""};
}

void ModernShopManager::AddItems(const items::ItemsForAdd& data) {
  for (const items::ItemForAdd& item : data.Items)
    if (item.Uid == "Dublon")
      _dublonSignals.DublonAdd.Fire(item.Quantity, "purchase");
    else
      _mailManager.PutMessage({item.Uid, item.Quantity});
}

void ModernShopManager::ShowSendMailWindow(const std::string& icon, const std::string& thing, bool isLeft) {
  _sequencer.OpenInPeace<windows::PurchasePopupManager>(windows::PurchasePopupValue{
      .IsBigIcon = true, .Icon = icon, .IsSuperBox = !isLeft, .IsLeft = isLeft, .Thing = thing});
}

}  // namespace game::shop
