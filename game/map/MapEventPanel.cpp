#include "game/map/MapEventPanel.hpp"

#include <algorithm>

#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"

namespace game::map {

void UIDublonButton::SetPrice(int price, bool isEnough) {
  _background->SetSprite(isEnough ? _active : _deactive);
  _text->Color = isEnough ? _activeColor : _deactiveColor;
  _price->SetText(engine::Format(isEnough ? "<color=white>{0}</color>" : "<color=red>{0}</color>", price));
}

void EventPanel::Listen(const Actions& actions) {
  ListenTo(_action, actions.Start);
  ListenTo(_getReward, actions.GetReward);
  ListenTo(_speedUp, actions.SpeedUp);
  ListenTo(_close, actions.Close);
  ListenTo(_dublonView, actions.Bank);
}

void EventPanel::OnEnabled() {
  for (const auto& animator : {_animTitle, _animDublon}) animator->SetBool("IsEnabled", _isSetEvent);
}

void EventPanel::Hide() {
  _isSetEvent = false;
  OnEnabled();
}

void EventPanel::SetEvent(const std::string& title, const std::string& description, const EventData* event,
                          bool canTravel, OnReward onReward) {
  _isSetEvent = true;
  _titleText->SetText(title);
  _descriptionText->SetText(description);
  OnEnabled();
  _price = event ? event->DublonPrice : -1;
  if (!event) return;
  ShowCosts(*event);
  ShowRewards(*event, onReward);
  ShowState(*event, canTravel);
}

void EventPanel::ShowCosts(const EventData& event) {
  const int costs[] = {event.Hunger, event.Thirst};
  for (size_t i = 0; i < _required.size() && i < std::size(costs); ++i) {
    _required[i]->Owner().SetActive(costs[i] != 0);
    _requiredT[i]->Owner().SetActive(costs[i] != 0);
    if (costs[i] == 0) continue;
    _required[i]->Color = _gradient.At(100 / static_cast<float>(costs[i]));
    _requiredT[i]->SetText("-" + std::to_string(costs[i]));
  }
}

void EventPanel::ShowRewards(const EventData& event, const OnReward& onReward) {
  for (size_t i = 0; i < _rewards.size() && i < event.Rewards.size(); ++i) {
    const items::Item& item = _itemsDB->Get(event.Rewards[i]);
    _rewards[i]->SetSprite(engine::FindSprite(item.Icon));
    _backgrounds[i]->SetSprite(engine::FindSprite(item.BackgroundIcon));
    _rewardButtons[i]->Listen([onReward, &item] { onReward(item); });
  }
}

void EventPanel::ShowState(const EventData& event, bool canTravel) {
  const bool runs = event.IsStart && !canTravel;
  _action->Owner().SetActive(!event.IsStart && canTravel);
  _closed->SetActive(!event.IsStart && !canTravel);
  _timer->SetActive(runs);
  _getReward->Owner().SetActive(false);
  _speedUp->Owner().SetActive(runs);
  _speedUpText->Owner().SetActive(runs);
  _tickRoutine.Stop();
  if (runs) _tickRoutine = Run(Tick(event.EndTime));
}

engine::Routine EventPanel::Tick(std::int64_t endTime) {
  const auto left = [=] { return endTime - core::BaseTimeProvider::GetSecond(engine::clock::Local()); };
  for (std::int64_t seconds = left(); seconds > 0; seconds = left()) {
    const std::int64_t hours = seconds / 3600, minutes = seconds / 60 % 60;
    _text->SetText(hours ? engine::Format("{0:D2}:{1:D2}:{2:D2}", hours, minutes, seconds % 60)
                         : engine::Format("{0:D2}:{1:D2}", minutes, seconds % 60));
    co_await engine::Seconds{1};
  }
  _timer->SetActive(false);
  _getReward->Owner().SetActive(true);
  _speedUp->Owner().SetActive(false);
}

void EventPanel::SetDublon(int dublon) {
  _dublonView->SetDublon(dublon);
  if (_price >= 0) _action->SetPrice(_price, dublon >= _price);
}

void EventPanelManager::Listen() {
  _view->Listen({.Start = [this] { OnStartEvent(); },
                 .GetReward = [this] { _transitions.EventReward.Fire(_active); },
                 .SpeedUp = [this] { OnSpeedUp(); },
                 .Close = [this] { _misclick.Fire(); },
                 .Bank = [this] { _transitions.Bank.Fire("Money"); }});
}

void EventPanelManager::Open(const std::string& uid) {
  _active = uid;
  Refresh();
}

void EventPanelManager::Refresh() {
  const EventData* const event = _events.GetEvent(_active);
  if (!event || engine::Scenes::ActiveName() != "Map") return;
  _view->SetEvent(_localization.Get(_active + ".Name"), _localization.Get(_active + ".Description"), event,
                  !_events.IsEventStarted(),
                  [this](const items::Item& item) { _transitions.Description.Fire(&item); });
}

void EventPanelManager::OnStartEvent() {
  const EventData* const event = _events.GetEvent(_active);
  if (!event) return;
  const auto start = [this] {
    _events.StartEvent(_active);
    Refresh();
    _analyticsManager.Event("map.islands.start", engine::EventValues{{"name", _active}});
  };
  _dublonSignals.DublonSubtract.Fire({.Value = event->DublonPrice,
                                      .OnEnough = start,
                                      .OnNotEnough = nullptr,
                                      .Placement = "start_explore_old_island"});
}

void EventPanelManager::OnSpeedUp() {
  _advertise.ShowVideo("speedup", [this](store::AdvertiseShow::Result result) {
    if (result != store::AdvertiseShow::Result::Success) return;
    _events.QuickFinishEvent(_active);
    Refresh();
  });
}

void EventPanelManager::Step() {
  const save::PlayerJson* const player = _player.GetPlayerJson();
  _view->SetDublon(player ? player->Dublon : 0);
}

void UIRewardView::Listen(const ui::Action& onTake, const ui::Action& onDouble) {
  ListenTo(_take, onTake);
  ListenTo(_double, onDouble);
}

void UIRewardView::SetReward(size_t slot, const items::Item& item, int amount) {
  if (slot >= _icons.size()) return;
  _icons[slot]->SetSprite(engine::FindSprite(item.Icon));
  _amounts[slot]->SetText(std::to_string(amount));
}

void EventRewardManager::Show() {
  AbstractWindowManager::Show();
  _view->ShowDouble(_advertise.IsVideoReady());
}

void EventRewardManager::Listen() {
  _rewards.clear();
  if (const EventData* const event = _eventsManager.GetEvent(_currentEvent))
    for (const std::string& uid : event->Rewards) {
      const items::Item& item = _itemsDb.Get(uid);
      _rewards.emplace_back(&item, std::min(_eventsManager.GetRandomAmount() + 1, item.StackSize));
    }
  ShowRewards();
  _view->Listen([this] { OnTake(); }, [this] { OnDouble(); });
  if (const save::PlayerJson* const player = _playerManager.GetPlayerJson()) _view->SetDublon(player->Dublon);
}

void EventRewardManager::ShowRewards() {
  for (size_t i = 0; i < _rewards.size(); ++i) _view->SetReward(i, *_rewards[i].first, _rewards[i].second);
}

void EventRewardManager::OnDouble() {
  _advertise.ShowVideo("islands", [this](store::AdvertiseShow::Result result) {
    if (result != store::AdvertiseShow::Result::Success) return;
    for (auto& [item, amount] : _rewards) amount = std::min(amount * 2, item->StackSize);
    ShowRewards();
    _analytics.Event("map.islands.double");
    OnTake();
  });
}

void EventRewardManager::OnTake() {
  // Rewards on the disk without the event's end would come again after a power cut.
  const save::SaveBatch together(_beforeCommit);
  for (const auto& [item, amount] : std::exchange(_rewards, {}))
    _addItem.Fire({.Items = {{item->GetUid(), amount}}, .IfNotEnoughPlaceThenSendToMail = true});
  _eventsManager.FinishEvent(_currentEvent);
  _eventsManager.Save();  // with the player, who has the rewards
  _analytics.Event("map.islands.done", engine::EventValues{{"name", _currentEvent}});
  Close();
}

COMPONENT(UIDublonButton)
COMPONENT(EventPanel)
COMPONENT(UIRewardView)

}  // namespace game::map
