// The window of the super chest: which rare items may be in it, and how it can be opened. A wheel then shows
// the prize.
#pragma once

#include "engine/base/Clock.hpp"
#include "game/core/DataService.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Stepable.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/PriceButtons.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowKeys.hpp"
#include "game/world/DropContainers.hpp"

namespace game::windows {

enum class TypeSuperbox {
  Ordinary,  // one a day for a film
  Free,      // a quest's prize
  Go,        // the prize of a quest that is still to be done
  Chest,     // found afloat
  AchivFree  // an achievement's prize
};
NAMES(TypeSuperbox, Ordinary, Free, Go, Chest, AchivFree)

struct SuperboxWindowValue {
  TypeSuperbox Type = TypeSuperbox::Ordinary;
  std::string Item;             // the item whose picture it has; empty: that of its loot table
  int DublonsCost = 0;          // 0: the usual price of an ordinary chest, else not for sale
  ui::Action OnVideoCompleted;  // runs when the chest is opened
};

class SuperboxWindow : public ui::SlidingWindowPrefab, public ui::IHasDefaultButton {
 public:
  /// The ways to open the chest that the window offers, and whether it can be closed.
  struct Ways {
    bool Open = false, Wait = false, Go = false, Free = false, Lockpick = false, Close = true;
    int Dublons = 0;
  };
  struct Handlers {
    ui::Action OnOpen, OnGo, OnFree, OnDublons, OnLockpick, OnClose;
  };

  void SetChest(const std::string& header, const std::string& text, const std::string& icon);
  void SetPrizes(const std::vector<const items::Item*>& prizes);
  void SetWays(const Ways& ways);
  void SetWait(const std::string& time) { _waitText->SetText(time); }
  void Listen(const Handlers& handlers, bool canClose);
  ui::UISimpleButton* DefaultButton() const override { return _free->Owner().IsActive() ? _free : nullptr; }

 private:
  engine::Ref<engine::Label> _header, _text, _waitText;
  engine::Ref<engine::Image> _icon;
  std::vector<engine::Ref<items::UIUpgradableResultSlot>> _slots;
  engine::Ref<engine::Object> _close, _wait;
  engine::Ref<ui::UISimpleButton> _open, _go, _free, _lockpick;
  engine::Ref<ui::ButtonWithCost> _dublons;
  FIELDS(SuperboxWindow, _header, _text, _waitText, _icon, _slots, _close, _wait, _open, _go, _free,
         _lockpick, _dublons)
};

class SuperboxManager : public ui::AbstractWindowManager<SuperboxWindow>,
                        public ui::IPopUp,
                        public ui::IPausesTime,
                        public ui::IOpen<SuperboxWindowValue>,
                        public core::IStepable {
 public:
  /// Seconds until a film opens the next ordinary chest.
  static int SecondsToFree(core::IDataService& data);

  void Open(SuperboxWindowValue value) override;
  void Show() override;
  void Listen() override;
  bool IsPaused() const override { return !_view || !_view->Owner().IsActive(); }
  void Step() override;

 private:
  const char* Table() const;  // the loot table of the chest
  std::string Name() const;
  bool IsPrize() const { return _value.Type == TypeSuperbox::Free || _value.Type == TypeSuperbox::Go; }
  void BeginWait();
  engine::clock::Ticks Wait() const;
  SuperboxWindow::Ways Ways() const;
  void OnOpen();
  void OnFree();
  void OnGo();
  void OnDublons();
  void OnLockpick();

  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const world::DropContainers& _dropContainers = engine::Bound();
  const items::Items& _items = engine::Bound();
  core::IDataService& _data = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::OnBackFull& _onBackFull = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  items::TryRemoveItems& _tryRemoveItems = engine::Bound();
  core::RemoveItem& _removeItem = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  SuperboxWindowValue _value;
};

}  // namespace game::windows
