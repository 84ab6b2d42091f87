#include "game/windows/LotteryBox.hpp"

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/windows/PurchasePopup.hpp"

namespace game::windows {

COMPONENT(UILotteryBoxWindow)

void UILotteryBoxWindow::Listen(const ui::Action& onClose, const ui::Action& onOpen) {
  HearClose(onClose);
  Hear(_open, onOpen);
}

void UILotteryBoxWindow::SetPrizes(const std::vector<core::Ingredient>& prizes) {
  for (size_t slot = 0; slot < _slots.size(); ++slot) {
    ui::SceneObjectHelpers::SetActive(_slots[slot], slot < prizes.size());
    if (slot < prizes.size()) _slots[slot]->Set(*prizes[slot].Item, prizes[slot].Amount, true, -1);
  }
}

void UILotteryBoxWindow::SetCost(int cost) {
  _open->Owner().SetActive(true);
  _open->SetType(cost);
}

void LotteryBoxWindowManager::Listen() {
  _station = _stations.Current;
  _station->Find("Duration")->Value =
      core::BaseTimeProvider::GetTicks(std::int64_t{Settings().TimeForRefresh});
  _view->Listen([this] { OnClose(); }, [this] { OnOpen(); });
  if (_prizes.empty() && _opened == 0) Draw();
  _view->SetPrizes(_prizes);
  Refresh();
}

const startup::BoxSetting& LotteryBoxWindowManager::Settings() const {
  return _settings.Get(shop::PlayersAsBuyers::IsBuyer ? "PaidLotteryBox" : "LotteryBox");
}

core::Ticks LotteryBoxWindowManager::Remaining() const {
  return _station->Find("Timestamp")->Value + _station->Find("Duration")->Value - engine::clock::Local();
}

void LotteryBoxWindowManager::Draw() {
  _prizes.clear();
  _opened = 0;
  for (const items::ItemEntry& entry : _dropContainers.Get("LotteryBox").Content.GetEntries())
    _prizes.push_back({{entry.Name}, &_items.Get(entry.Name), entry.Count()});
}

void LotteryBoxWindowManager::Step() {
  if (Remaining() <= 0 && !std::exchange(_isFresh, true)) {
    Draw();
    _view->SetPrizes(_prizes);
  }
  Refresh();
}

void LotteryBoxWindowManager::Refresh() {
  if (_opened < Settings().Length() && !_prizes.empty())
    _view->SetCost(Settings().Get(_opened));
  else
    _view->HideButton();
  const auto seconds = static_cast<int>(core::BaseTimeProvider::GetSecond(Remaining()));
  _view->SetTimer(seconds > 0 ? _localization.Get("Window.Lottery.AvailableThrough") + " " +
                                    core::TimeUtil::GetHMS(seconds)
                              : "");
}

void LotteryBoxWindowManager::OnOpen() {
  const int cost = Settings().Get(_opened);
  if (cost != 0)
    return _dublonSignals.DublonSubtract.Fire(
        {.Value = std::max(cost, 0), .OnEnough = [this] { Give(); }, .Placement = "LotteryBox"});
  _advertise.ShowVideo("LotteryBox", [this](store::AdvertiseShow::Result result) {
    if (result == store::AdvertiseShow::Result::Success) Give();
  });
}

void LotteryBoxWindowManager::Give() {
  if (_prizes.empty()) return;
  const auto drawn = _prizes.begin() + engine::Chance().Int(0, static_cast<int>(_prizes.size()));
  const core::Ingredient prize = *drawn;
  _prizes.erase(drawn);
  ++_opened;
  _view->SetPrizes(_prizes);
  _addItem.Fire({.Items = {{prize.Thing.Uid, prize.Amount}},
                 .Placement = "LotteryBox",
                 .IfNotEnoughPlaceThenSendToMail = true,
                 .NoMessageOnScreen = true});
  _windows.Window<PurchasePopupManager, PurchasePopupValue>().Fire(
      {.Icon = prize.Item->Icon, .Quantity = prize.Amount, .IsSuperBox = true, .OnCloseWindow = [this] {
         OnClose();
       }});
}

void LotteryBoxWindowManager::OnClose() {
  if (Remaining() <= 0) {
    _station->Find("Timestamp")->Value = engine::clock::Local();
    _isFresh = false;
  }
  Close();
}

}  // namespace game::windows
