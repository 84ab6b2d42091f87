#include "game/windows/LotteryBox.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/TimeProvider.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::windows {

COMPONENT(UILotteryBoxWindow)

void UILotteryBoxWindow::Listen(const ui::Action& onClose, const ui::Action& onOpen) {
  ListenToClose(onClose);
  ListenTo(_open, onOpen);
}

void UILotteryBoxWindow::SetPrizes(const std::vector<core::Ingredient>& prizes) {
  for (size_t slot = 0; slot < _slots.size(); ++slot) {
    ui::SceneObjectHelpers::SetActive(_slots[slot], slot < prizes.size());
    if (slot < prizes.size()) _slots[slot]->Set(*prizes[slot].Item, prizes[slot].Amount, true, -1);
  }
}

void UILotteryBoxWindow::SetCost(int cost) {
  _open->Owner().Parent()->SetActive(true);
  _open->SetType(cost);
  ui::SceneObjectHelpers::SetActive(_textBoxRenew, cost < 0);
}

void LotteryBoxWindowManager::Show() {
  _station = _stations.Current;
  AbstractWindowManager::Show();
}

void LotteryBoxWindowManager::Listen() {
  _station->Find("Duration")->Value =
      core::BaseTimeProvider::GetTicks(std::int64_t{Settings().TimeForRefresh});
  core::ClampToNow(_station->Find("Timestamp")->Value);
  _view->Listen([this] { OnClose(); }, [this] { OnOpen(); });
  Renew();
  if (_prizes.empty() && Opened() < Settings().Length()) Draw();  // after a restart
  _view->SetPrizes(_prizes);
  Refresh();
}

const BoxSetting& LotteryBoxWindowManager::Settings() const {
  return _settings.Get(*shop::MarketProxy::IS_ONE_BUY ? "PaidLotteryBox" : "LotteryBox");
}

core::Ticks LotteryBoxWindowManager::Remaining() const {
  return _station->Find("Timestamp")->Value + _station->Find("Duration")->Value - engine::clock::Local();
}

std::int64_t& LotteryBoxWindowManager::Opened() const { return _station->Find("Opened")->Value; }

void LotteryBoxWindowManager::Draw() {
  _prizes.clear();
  for (const items::ItemEntry& entry : _dropContainers.Get("LotteryBox").Content.GetEntries())
    if (_prizes.size() < _view->SlotCount())  // a skill may draw more than can be shown
      _prizes.push_back({{entry.Name}, &_items.Get(entry.Name), entry.Count()});
}

/// Draws new prizes once the wait is over, and returns whether it did.
bool LotteryBoxWindowManager::Renew() {
  if (Remaining() > 0 || std::exchange(_isFresh, true)) return false;
  Opened() = 0;
  Draw();
  return true;
}

void LotteryBoxWindowManager::Step() {
  if (Renew()) _view->SetPrizes(_prizes);
  Refresh();
}

void LotteryBoxWindowManager::Refresh() {
  if (Opened() < Settings().Length() && !_prizes.empty())
    _view->SetCost(Settings().Get(static_cast<int>(Opened())));
  else
    _view->HideButton();
  const auto seconds = static_cast<int>(core::BaseTimeProvider::GetSecond(Remaining()));
  _view->SetTimer(seconds > 0 ? _localization.Get("Window.Lottery.AvailableThrough") + " " +
                                    core::TimeUtil::GetHMS(seconds)
                              : "");
}

void LotteryBoxWindowManager::OnOpen() {
  _opening.Pay(Settings().Get(static_cast<int>(Opened())), "LotteryBox", [this] { Give(); });
}

void LotteryBoxWindowManager::Give() {
  if (_prizes.empty()) return;
  const auto drawn = _prizes.begin() + engine::Chance().Int(0, static_cast<int>(_prizes.size()));
  const core::Ingredient prize = *drawn;
  _prizes.erase(drawn);
  ++Opened();
  BeginWait();  // not only in `OnClose`, or a game left before that would have a full box again
  _opening.Give({.Item = prize.Item,
                 .Count = prize.Amount,
                 .HasMore = Opened() < Settings().Length() && !_prizes.empty(),
                 .OnClose = [this] { OnClose(); }},
                "LotteryBox");
}

void LotteryBoxWindowManager::BeginWait() {
  if (Remaining() > 0) return;
  _station->Find("Timestamp")->Value = engine::clock::Local();
  _isFresh = false;
}

void LotteryBoxWindowManager::OnClose() {
  BeginWait();
  Close();
}

}  // namespace game::windows
