#include "game/shop/LootboxManager.hpp"

#include <algorithm>

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "game/shop/ModernShopHelper.hpp"
#include "game/shop/ModernShopManager.hpp"
#include "game/ui/Sprites.hpp"
#include "game/windows/PurchasePopup.hpp"

namespace game::shop {
namespace {

std::string ProductOf(const std::string& box) { return "Product." + box + ".1."; }

const LootBoxModel& ShowBox(const std::string& box, LootboxWindow& view, const LootBoxes& boxes,
                            const items::Items& items, ui::LocalizationManager& localization) {
  const LootBoxModel* const model = boxes.GetLootBox(box);
  if (!model) throw std::invalid_argument("there is no box called " + box);
  const std::string product = ProductOf(model->Uid);
  view.SetBox(localization.Get(product + "Name"), localization.Get(product + "Text"),
              items.Get(model->Uid).Icon);
  view.SetPrizes(model->Items, items);
  return *model;
}

}  // namespace

COMPONENT(LootboxWindow)
COMPONENT(LootboxBuyWindow)

void LootboxWindow::SetBox(const std::string& name, const std::string& text, const std::string& icon) {
  _headerText->SetText(name);
  _text->SetText(text);
  ui::UISupport::SetSprite(_icon, icon);
}

void LootboxWindow::SetPrizes(const std::vector<LootBoxItemEntry>& prizes, const items::Items& items) {
  for (size_t slot = 0; slot < _slots.size(); ++slot) {
    const bool isThere = slot < prizes.size() && prizes[slot].IsAvailable;
    _slots[slot]->Owner().SetActive(isThere);
    if (!isThere) continue;
    const int count = prizes[slot].Count;
    _slots[slot]->Set(items.Get(prizes[slot].Name), count > 1 ? count : 0, false, -1);
    _slots[slot]->SetBackground(prizes[slot].Icon);
  }
  ResetSlots();
}

void LootboxWindow::ResetSlots() {
  for (const auto& slot : _slots) {
    slot->SetAlpha(0, 1);
    slot->SetAplhaBorder(0, 1);
    slot->ScaleImage(0, 1);
    slot->SetBorder("");
  }
}

void LootboxWindow::SetCount(int count) {
  _openButton->SetBlockedWithChangeTransparency(count < 1);
  _badge->SetActive(count > 0);
  _count->SetText(std::to_string(count));
}

void LootboxWindow::Listen(const ui::Action& onOpen, const ui::Action& onBuy, const ui::Action& onClose) {
  ListenTo(_openButton, onOpen);
  ListenTo(_buyButton, onBuy);
  ListenToClose(onClose);
}

void LootboxWindow::Reveal(std::vector<size_t> prizes, ui::Action onEnd) {
  StopRoutines();
  Run(ShowPrizes(std::move(prizes), std::move(onEnd)));
}

engine::Routine LootboxWindow::ShowPrizes(std::vector<size_t> prizes, ui::Action onEnd) {
  constexpr float kFade = 0.5f, kFaded = 0.15f, kLarge = 1.3f;
  std::vector<size_t> others;
  for (size_t slot = 0; slot < _slots.size(); ++slot)
    if (!std::ranges::count(prizes, slot)) others.push_back(slot);
  while (!others.empty()) {
    const auto other = others.begin() + engine::Chance().Int(0, static_cast<int>(others.size()));
    _slots[*other]->SetAlpha(kFade, kFaded);
    _slots[*other]->SetAplhaBorder(kFade, kFaded);
    others.erase(other);
    co_await engine::Seconds{0.25};
  }
  for (const size_t slot : prizes) {
    _slots[slot]->ScaleImage(kFade, kLarge);
    _slots[slot]->SetBorder("outline");
  }
  co_await engine::Seconds{1};
  ResetSlots();
  onEnd();
}

void LootboxWindow::ShowButtons(bool on) {
  _openButton->Owner().SetActive(on);
  _buyButton->Owner().SetActive(on);
}

void LootboxManager::Open(std::string box) {
  _box = &ShowBox(box, *_view, _boxes, _items, _localization);
  _view->ShowButtons(true);
}

void InfoWindowManager::Open(std::string box) {
  ShowBox(box, *_view, _boxes, _items, _localization);
  _view->ShowButtons(false);
}

void LootboxManager::Listen() {
  const auto buy = [this] { _windows.Window<LootboxShopManager, std::string>().Fire(_box->Uid); };
  _view->Listen([this] { OnOpen(); }, buy, OnBack());
  _view->SetCount(_mail.GetLootboxCount(_box->Uid));
}

/// Puts the prizes into the mailbox before it shows them. So a player who quits meanwhile neither loses them
/// nor draws again.
void LootboxManager::OnOpen() {
  if (_mail.GetLootboxCount(_box->Uid) < 1) return;
  const std::vector<size_t> prizes = Draw();
  for (const size_t prize : prizes) _mail.PutMessage({_box->Items[prize].Name, _box->Items[prize].Count});
  _mail.RemoveLootBox(_box->Uid);
  _dataService.Save(false);
  _view->SetCount(0);  // no other box opens meanwhile
  _view->Reveal(prizes, [=, this] {
    Listen();
    TellPrizes(prizes);
  });
  _view->Unlisten();  // until the prizes have been shown
}

/// Draws the indices of the prizes. With a rare one comes an ordinary one, if the box has any.
std::vector<size_t> LootboxManager::Draw() {
  constexpr int kMost = 5;
  Lately& lately = _lately[_box->Uid];
  for (auto& [prize, openings] : lately) --openings;
  std::erase_if(lately, [](const auto& prize) { return prize.second < 1; });
  std::vector<size_t> prizes{DrawOne(lately, true)};
  const bool hasOrdinary = std::ranges::any_of(_box->Items, [](const LootBoxItemEntry& entry) {
    return entry.IsAvailable && !entry.IsRare() && entry.Chance > 0;
  });
  if (hasOrdinary && _box->Items[prizes.front()].IsRare()) prizes.push_back(DrawOne(lately, false));
  for (const size_t prize : prizes)
    lately[_box->Items[prize].Name] = std::min(_box->WithoutRepeat, kMost) + 1;
  return prizes;
}

size_t LootboxManager::DrawOne(const Lately& lately, bool withRare) const {
  const save::PlayerJson* const player = _players.GetPlayerJson();
  const bool isAtTop = player && _levels.IsLast(player->Level);
  const auto chance = [&](const LootBoxItemEntry& entry) {
    const bool isInVain = isAtTop && entry.Name == "LevelUp";
    const bool canCome =
        entry.IsAvailable && !isInVain && (withRare || !entry.IsRare()) && !lately.contains(entry.Name);
    return canCome ? entry.Chance : 0;
  };
  int all = 0;
  for (const LootBoxItemEntry& entry : _box->Items) all += chance(entry);
  if (all < 1) return lately.empty() ? 0 : DrawOne({}, withRare);
  int left = engine::Chance().Int(0, all);
  size_t place = 0;
  while ((left -= chance(_box->Items[place])) >= 0) ++place;
  return place;
}

void LootboxManager::TellPrizes(const std::vector<size_t>& prizes) {
  const LootBoxItemEntry& first = _box->Items[prizes.front()];
  const bool isOne = prizes.size() == 1;
  std::vector<items::ItemForAdd> things;
  for (const size_t prize : prizes) things.push_back({_box->Items[prize].Name, _box->Items[prize].Count});
  _windows.Window<windows::PurchasePopupManager, windows::PurchasePopupValue>().Fire(
      {.Icon = _items.Get(first.Name).Icon,
       .Quantity = isOne ? first.Count : 0,
       .IsSuperBox = true,
       .Things = isOne ? std::vector<items::ItemForAdd>{{first.Name}} : things,
       .OnTake = [=, this] { _pockets.PutInPockets(things); }});
}

void LootboxShopManager::Open(std::string box) {
  _packs.clear();
  std::vector<LootboxPack> packs;
  for (const store::IAPItem& product : _products.List) {
    const bool hasPrice = product.CostDublon > 0 || product._price > 0;
    if (!product.Uid.starts_with(box + ".") || !hasPrice || !_shop.IsForSale(product)) continue;
    _packs.push_back(&product);
    const ProductLook look = _helper.GetLook(product);
    const std::string count = std::to_string(product.Rewards.at(0).Amount);
    packs.push_back(
        {_items.Get(box).Icon, count + " " + _localization.Get("LootboxBuy", count), look.Price, look.Coin});
  }
  _view->SetPacks(_localization.Get(ProductOf(box) + "Name"), packs);
}

void LootboxShopManager::Listen() {
  const auto buy = [this](int place) {
    _shop.Sell(*_packs[place], {.Product = _packs[place]->Uid, .Placement = "lootbox"});
  };
  _view->Listen(buy, OnBack());
}

}  // namespace game::shop
