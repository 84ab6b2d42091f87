// Windows about expeditions to old islands: what an expedition costs and brings, how long it still takes, and
// its reward. A scene can bind and open these windows. The present scenes don't.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/ItemSignals.hpp"
#include "game/core/Stepable.hpp"
#include "game/items/Items.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/map/LocationMap.hpp"
#include "game/map/MapEventsManager.hpp"
#include "game/save/SaveSignals.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::windows {
class BankManager;
class ItemFindOnMapPopupManager;
}  // namespace game::windows

namespace game::map {

/// A button with a price in dublons, which is red when the player can't pay it.
class UIDublonButton : public ui::UISimpleButton {
 public:
  void SetPrice(int price, bool isEnough);
  void Active() { Owner().SetActive(true); }
  void Deactive() { Owner().SetActive(false); }

 private:
  engine::SpriteRef _active, _deactive;
  engine::Color _activeColor, _deactiveColor;
  engine::Ref<engine::Image> _background;
  engine::Ref<engine::Label> _text, _price;
  FIELDS(UIDublonButton, _active, _deactive, _activeColor, _deactiveColor, _background, _text, _price)
};

class EventPanel : public ui::AbstractPanel {
 public:
  struct Actions {
    ui::Action Start, GetReward, SpeedUp, Close, Bank;
  };
  using OnReward = std::function<void(const items::Item&)>;

  void Inject(items::Items& itemsDB) { _itemsDB = &itemsDB; }
  void Listen(const Actions& actions);
  void SetEvent(const std::string& title, const std::string& description, const EventData* event,
                bool canTravel, OnReward onReward);
  void SetDublon(int dublon);
  void Hide();

 private:
  void OnEnabled() override;
  void ShowCosts(const EventData& event);
  void ShowRewards(const EventData& event, const OnReward& onReward);
  void ShowState(const EventData& event, bool canTravel);
  engine::Routine Tick(std::int64_t endTime);

  items::Items* _itemsDB = nullptr;
  engine::Ref<ui::UIDublonView> _dublonView;
  engine::Ref<engine::Animator> _animTitle, _animDublon;
  std::vector<engine::Ref<engine::Image>> _required;  // hunger and thirst
  std::vector<engine::Ref<engine::Label>> _requiredT;
  std::vector<engine::Ref<engine::Image>> _rewards, _backgrounds;
  std::vector<engine::Ref<ui::UISimpleButton>> _rewardButtons;
  engine::Gradient _gradient;  // from dear to cheap
  engine::Ref<UIDublonButton> _action;
  engine::Ref<ui::UISimpleButton> _getReward, _speedUp, _close;
  engine::Ref<engine::Object> _timer, _closed;
  engine::Ref<engine::Label> _text, _speedUpText, _titleText, _descriptionText;
  engine::RunningRoutine _tickRoutine;
  int _price = -1;  // below 0 without an event
  bool _isSetEvent = false;
  FIELDS(EventPanel, _dublonView, _animTitle, _animDublon, _required, _requiredT, _rewards, _backgrounds,
         _rewardButtons, _gradient, _action, _getReward, _speedUp, _close, _timer, _closed, _text,
         _speedUpText, _titleText, _descriptionText)
};

class EventRewardManager;

class EventPanelManager : public ui::AbstractPanelManager<EventPanel>, public core::IStepable {
 public:
  struct Transitions {
    ui::WindowsController& Windows = engine::Bound();
    ui::OpenSignal<EventRewardManager, std::string> EventReward =
        Windows.Window<EventRewardManager, std::string>();
    ui::OpenSignal<windows::ItemFindOnMapPopupManager, const items::Item*> Description =
        Windows.Window<windows::ItemFindOnMapPopupManager, const items::Item*>();
    ui::OpenSignal<windows::BankManager, std::string> Bank =
        Windows.Window<windows::BankManager, std::string>();
  };

  std::string Uid() const override { return "EventPanel"; }
  void Listen() override;
  void Open(const std::string& uid);

  bool IsPaused() const override { return !_view || !_view->Owner().IsActive(); }
  void Step() override;

 private:
  void Refresh();
  void OnStartEvent();
  void OnSpeedUp();

  Transitions& _transitions = engine::Bound();
  MapEventsManager& _events = engine::Bound();
  player::PlayerManager& _player = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  analytics::AnalyticsManager& _analyticsManager = engine::Bound();
  MapSignals::Misclick& _misclick = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  std::string _active;  // uid of the shown event
};

class UIRewardView : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onTake, const ui::Action& onDouble);
  void SetReward(size_t slot, const items::Item& item, int amount);
  void ShowDouble(bool show) { _double->Owner().SetActive(show); }
  void SetDublon(int dublon) { _dublonView->SetDublon(dublon); }

 private:
  engine::Ref<ui::UISimpleButton> _take, _double;
  std::vector<engine::Ref<engine::Image>> _icons;
  std::vector<engine::Ref<engine::Label>> _amounts;
  engine::Ref<ui::UIDublonView> _dublonView;
  FIELDS(UIRewardView, _take, _double, _icons, _amounts, _dublonView)
};

class EventRewardManager : public ui::AbstractWindowManager<UIRewardView>, public ui::IOpen<std::string> {
 public:
  void Open(std::string uid) override { _currentEvent = std::move(uid); }
  void Show() override;
  void Listen() override;

 private:
  void OnDouble();
  void OnTake();
  void ShowRewards();

  MapEventsManager& _eventsManager = engine::Bound();
  player::PlayerManager& _playerManager = engine::Bound();
  store::AdvertiseShow& _advertise = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  items::Items& _itemsDb = engine::Bound();
  core::AddItemGroup& _addItem = engine::Bound();
  save::BeforeCommit& _beforeCommit = engine::Bound();
  std::string _currentEvent;
  std::vector<std::pair<const items::Item*, int>> _rewards;
};

}  // namespace game::map
