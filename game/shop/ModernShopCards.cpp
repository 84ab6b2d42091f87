#include "game/shop/ModernShopCards.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/windows/SuperboxManager.hpp"

namespace game::shop {
namespace {

using CellKind = TypeModernShopCell;

bool IsWide(CellKind kind) {
  return kind != CellKind::Small && kind != CellKind::RandomSmall && kind != CellKind::SmallFree;
}

/// Shows the amount in place of the description, for packs of gold.
void ShowAmount(ProductLook& look) {
  look.Text = "<size=26><color=#ffc44d>" + std::exchange(look.Count, "") + "</color></size>";
}

}  // namespace

/// Logs cards whose product or box is missing in the tables. `IsShown` leaves them out.
ModernShopCards::ModernShopCards() {
  const auto& boxes = engine::Bound<const LootBoxes>();
  for (const ModernShopRubric& rubric : engine::Bound<const ModernShopData>().GetRubrics())
    for (const ModernShopCell& cell : rubric.Cells)
      if (!_products.Get(cell.Uid))
        engine::LogError("не найден uid покупки таблицы Iapdatabase " + cell.Uid);
      else if (cell.Type == CellKind::LootBox && !boxes.GetLootBox(cell.Uid))
        engine::LogError("nobody knows what is in the box " + cell.Uid);
}

auto ModernShopCards::GetCells(const ModernShopRubric& rubric) const -> std::vector<ModernShopCell> {
  if (core::SaveSwitches::SandboxEnabled && rubric.Uid != "Money") return {};
  if (rubric.Type == TypeModernShopRubric::Free && MarketProxy::IS_ONE_BUY) return {};
  std::vector<ModernShopCell> cells =
      rubric.Type == TypeModernShopRubric::Offers ? GetOffers() : rubric.Cells;
  std::erase_if(cells, [this](const ModernShopCell& cell) { return !IsShown(cell); });
  std::ranges::stable_sort(cells, {}, &ModernShopCell::Line);
  return cells;
}

/// Puts two offers into each line.
auto ModernShopCards::GetOffers() const -> std::vector<ModernShopCell> {
  std::vector<ModernShopCell> cells;
  for (const IShopOffers* seller : _offers)
    for (const IShopOffers::Offer& offer : seller->GetOffers())
      cells.push_back({CellKind::TimeOffer, offer.Product, static_cast<int>(cells.size()) / 2});
  return cells;
}

int ModernShopCards::GetTimeLeft(const std::string& product) const {
  for (const IShopOffers* seller : _offers)
    for (const IShopOffers::Offer& offer : seller->GetOffers())
      if (offer.Product == product) return offer.SecondsLeft;
  return 0;
}

/// A product with a running offer has no other card than that of the offer.
bool ModernShopCards::IsShown(const ModernShopCell& cell) const {
  const bool isOffer = cell.Type == CellKind::TimeOffer || cell.Type == CellKind::SpecialOffer;
  if (isOffer != (GetTimeLeft(cell.Uid) > 0)) return false;
  switch (cell.Type) {
    case CellKind::Timer:
    case CellKind::Mail:
    case CellKind::MailEmpty:
    case CellKind::Appwall:
    case CellKind::Empty:
      return false;
    case CellKind::SuperBoxFree:
      if (!*quests::QuestManager::IsNowSuperboxQuestActive || _mail.IsOnMap()) return false;
      break;
    case CellKind::OneItem:
      if (cell.Ribbon == TypeRibbon::Free && MarketProxy::IS_ONE_BUY) return false;
      break;
    default:
      break;
  }
  const store::IAPItem* const item = _products.Get(cell.Uid);
  return item && _shop.IsForSale(*item);
}

ShopCard ModernShopCards::GetCard(const ModernShopCell& cell) {
  const store::IAPItem& item = *_products.Get(cell.Uid);
  ShopCard card{.Look = _helper.GetLook(item, cell.Ribbon), .Line = cell.Line};
  if (item.Type == store::IAPsType::ResourcesFree) {
    const core::Ingredient& reward = _shop.GetFilmReward(item);
    card.Look.Things.clear();
    card.Look.SetPicture({&_items.Get(reward.Thing.Uid), reward.Amount});
  }
  if (IsWide(cell.Type))
    card.Kind = card.Look.Things.empty() ? ShopCard::Shape::Thing : ShopCard::Shape::Pack;
  if (card.Look.IsGold) ShowAmount(card.Look);
  if (cell.Type == CellKind::SuperBox && MarketProxy::IS_ONE_BUY)
    card.Look.Text = _localization.Get("Label.SuperChestForGold");  // no longer free for payers
  else if (cell.Type == CellKind::SuperBox)
    card.GetTimes = [this] {
      return ShopCard::Times{.Clock = windows::SuperboxManager::SecondsToFree(_dataService)};
    };
  else if (cell.Type == CellKind::TimeOffer || cell.Type == CellKind::SpecialOffer)
    card.GetTimes = [this, uid = cell.Uid] { return ShopCard::Times{.Clock = GetTimeLeft(uid)}; };
  else if (ModernShopManager::HasWait(item))
    card.GetTimes = [this, &item] { return ShopCard::Times{.Wait = _shop.GetWait(item)}; };
  return card;
}

void ModernShopCards::Press(const ModernShopCell& cell) {
  if (cell.Type != CellKind::SuperBoxFree) return _shop.Buy({.Product = cell.Uid});
  _windows.Window<windows::SuperboxManager, windows::SuperboxWindowValue>().Fire(
      {.Type = windows::TypeSuperbox::Go});
}

}  // namespace game::shop
