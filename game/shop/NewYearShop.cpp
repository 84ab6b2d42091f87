#include "game/shop/NewYearShop.hpp"

#include <chrono>

#include "engine/scene/Describe.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/windows/CraftingWindows.hpp"

namespace game::shop {

COMPONENT(NewYearWindowView)
COMPONENT(NewYearInfoWindowView)
COMPONENT(NewYearItemPurchaseView)

core::Ticks NewYearShop::TimeLeft(core::Ticks now) {
  using namespace std::chrono;
  using Tick = duration<core::Ticks, std::ratio<1, engine::clock::kTicksPerSecond>>;
  const sys_time<Tick> time(Tick(now - engine::clock::kUnixEpoch));
  const year thisYear = year_month_day(floor<days>(time)).year();
  const auto end = [](year which) { return sys_days(which / January / 21); };
  return (Tick(end(thisYear) > time ? end(thisYear) - time : end(thisYear + years(1)) - time)).count();
}

void NewYearShop::Tick() {
  constexpr core::Ticks kLength = 5 * 7 * engine::clock::kTicksPerDay;
  const bool isGuest = _place->Value() == core::PositionType::EnemyAnchor;  // strangers sell no balls
  const bool isOpen =
      core::Lessons::TutorialDone && !core::SaveSwitches::SandboxEnabled && !isGuest && TimeLeft() <= kLength;
  if (std::exchange(_isOpen, isOpen) == isOpen) return;
  _icon.ListenNewYear(isOpen ? ui::Action([this] { _windows.Window<NewYearWindowManager>().Fire(); })
                             : nullptr);
}

void NewYearWindowView::Listen(const std::function<void(int)>& onPress,
                               const std::function<void(int)>& onInfo, const ui::Action& onClose) {
  for (int index = 0; index < std::ssize(_buttons); ++index) ListenTo(_buttons[index], onPress, index);
  for (int index = 0; index < std::ssize(_infoButtons); ++index)
    ListenTo(_infoButtons[index], onInfo, index + 1);
  ListenToClose(onClose);
}

void NewYearWindowView::SetCosts(int skin, int hook) {
  _skinCost->SetText(std::to_string(skin));
  _hookCost->SetText(std::to_string(hook));
}

void NewYearWindowView::SetBought(int index) {
  _buttons[index]->Owner().SetActive(false);
  _bought[index - 1]->SetActive(true);
}

void NewYearWindowManager::Listen() {
  _view->Listen([this](int index) { OnPress(index); }, [this](int index) { OnInfo(index); }, OnBack());
  _view->SetCosts(_settings.CostButton2, _settings.CostButton3);
  _view->SetTime(TimeText());
  Refresh();
}

void NewYearWindowManager::Refresh() {
  for (int index : {1, 2})
    if (_purchased.Items[index]) _view->SetBought(index);
}

std::string NewYearWindowManager::TimeText() const {
  const auto minutes = NewYearShop::TimeLeft() / engine::clock::kTicksPerSecond / 60;
  std::string text;
  for (const auto& [number, unit] :
       {std::pair(minutes / 60 / 24, "D"), {minutes / 60 % 24, "H"}, {minutes % 60, "M"}})
    text += (text.empty() ? "" : " ") + std::to_string(number) + " " + _localization.Get("Time", unit);
  return text;
}

void NewYearWindowManager::OnPress(int index) {
  if (index == 0) return GoOnNewYearTab();
  index == 1 ? BuySkin() : BuyHook();
}

void NewYearWindowManager::GoOnNewYearTab() {
  Close();
  _windows.Window<windows::CraftingStudiedManager, windows::CraftOpenValue>().Fire({.TabSwitch = "NewYear"});
}

void NewYearWindowManager::BuySkin() {
  Buy(1, _settings.CostButton2, "buy_newyear_garland", [this] {
    NewYearSkinInitializer::NewYearSkin = true;
    _analytics.NewYearPurchases(analytics::TypeNewYearPurchases::Skin);
  });
}

void NewYearWindowManager::BuyHook() {
  Buy(2, _settings.CostButton3, "buy_newyear_hook", [this] {
    const items::Item& hook = _items.Get("ChristmasHook");
    if (!_inventory.DistributionItemOnBelt(hook, 0))
      _addItemGroup.Fire({.Items = {{hook.GetUid(), 1}},
                          .Placement = "newyear_hook",
                          .IfNotEnoughPlaceThenSendToMail = true});
    _belt.OnBelt(hook);
    _analytics.NewYearPurchases(analytics::TypeNewYearPurchases::Hook);
  });
}

void NewYearWindowManager::Buy(int index, int cost, const std::string& placement, const ui::Action& give) {
  const std::vector<core::Ingredient> balls{{{_settings.UidItem}, &_items.Get(_settings.UidItem), cost}};
  const ui::Action onEnough = [=, this] {
    _containersProxy.RemoveItems(balls, *_backpacks.GetLargeBackpack(), "NewYear");
    give();  // the paid balls may have left room for the hook
    _purchased.Items[index] = true;
    _dataService.SetObject(PurchasedNewYearItems::kKey, _purchased);
    _dataService.Save(false);
    Refresh();
  };
  _tryRemoveItems.Fire({.Ingredients = balls, .OnEnough = onEnough, .Placement = placement});
}

void NewYearWindowManager::OnInfo(int index) { _windows.Window<NewYearInfoWindowManager, int>().Fire(index); }

void NewYearInfoWindowView::Listen(const ui::Action& onClose) {
  ListenTo(_ok, onClose);
  ListenToClose(onClose);
}

void NewYearInfoWindowView::Show(int index) {
  for (int page = 0; page < std::ssize(_pages); ++page) _pages[page]->SetActive(page + 1 == index);
}

void NewYearItemPurchaseView::Listen(const std::function<void(int)>& onPack, const ui::Action& onClose) {
  ListenTo(_packs, onPack);
  ListenToClose(onClose);
}

void NewYearItemPurchaseManager::Open(MissingBalls balls) {
  std::vector<NewYearItemPurchaseView::Pack> packs;
  for (const auto& pack : _settings.PurchaseNewYearCurrency) {
    const bool isFilm = pack.AndroidCost == 0;
    packs.push_back({pack.AmountItem, isFilm ? "" : std::to_string(pack.AndroidCost), !isFilm, isFilm});
  }
  _view->Set(_localization.GetText("NewYear.Balls.Text", balls.Own, balls.Missing), packs);
  _onPack = std::move(balls.OnPack);
}

void NewYearItemPurchaseManager::Listen() {
  _view->Listen([this](int index) { OnButton(index); }, OnBack());
}

void NewYearItemPurchaseManager::OnButton(int index) {
  Close();
  _onPack(index);
}

}  // namespace game::shop
