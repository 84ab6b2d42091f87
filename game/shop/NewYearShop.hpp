// The festive shop, open in the five weeks before 21 January. It sells garlands for the dove and a hook, both
// for glass balls.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/hud/HudBeltManager.hpp"
#include "game/items/InventoryInfoManagerNEW.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/shop/NewYearSettings.hpp"
#include "game/shop/NewYearSkin.hpp"
#include "game/shop/SpecialOffers.hpp"
#include "game/ui/List.hpp"

namespace game::shop {

/// Shows the festive shop's button on the play screen while the shop is open.
class NewYearShop : public engine::ITickable {
 public:
  /// The time until the next 21 January begins.
  static core::Ticks TimeLeft(core::Ticks now = engine::clock::Local());

  void Tick() override;

 private:
  ui::WindowsController& _windows = engine::Bound();
  SpecialOfferIconManager& _icon = engine::Bound();
  const std::shared_ptr<core::IObserverLite<core::PositionType>> _place = core::kPlayerPosition.Read();
  bool _isOpen = false;
};

class NewYearWindowView : public ui::SlidingWindowPrefab {
 public:
  /// `onPress` gets 0 for the recipes, 1 for the garlands, 2 for the hook. `onInfo` gets 1 or 2.
  void Listen(const std::function<void(int)>& onPress, const std::function<void(int)>& onInfo,
              const ui::Action& onClose);
  void SetCosts(int skin, int hook);
  void SetTime(const std::string& text) { _time->SetText(text); }
  void SetBought(int index);

 private:
  std::vector<engine::Ref<ui::UISimpleButton>> _buttons, _infoButtons;
  std::vector<engine::Ref<engine::Object>> _bought;  // replace the buttons of what was bought
  engine::Ref<engine::Label> _skinCost, _hookCost, _time;
  FIELDS(NewYearWindowView, _buttons, _infoButtons, _bought, _skinCost, _hookCost, _time)
};

class NewYearWindowManager : public ui::AbstractWindowManager<NewYearWindowView>, public ui::IPopUp {
 public:
  void Listen() override;

 private:
  void Refresh();
  std::string TimeText() const;
  void OnPress(int index);
  void GoOnNewYearTab();
  void BuySkin();
  void BuyHook();
  void OnInfo(int index);
  /// Takes the balls, then calls `give`. A player with too few is offered some first.
  void Buy(int index, int cost, const std::string& placement, const ui::Action& give);

  const NewYearSettings& _settings = engine::Bound();
  core::IDataService& _dataService = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  items::TryRemoveItems& _tryRemoveItems = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  items::ContainersProxy& _containersProxy = engine::Bound();
  items::PlayerBackpacksManager& _backpacks = engine::Bound();
  const items::Items& _items = engine::Bound();
  items::InventoryInfoManagerNEW& _inventory = engine::Bound();
  hud::HudBeltManager& _belt = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  PurchasedNewYearItems _purchased = PurchasedNewYearItems::Load(_dataService);
};

/// Tells more about the garlands or the hook.
class NewYearInfoWindowView : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onClose);
  void Show(int index);  // counted from 1
  using SlidingWindowPrefab::Show;

 private:
  std::vector<engine::Ref<engine::Object>> _pages;  // one for the garlands, one for the hook
  engine::Ref<ui::UISimpleButton> _ok;
  FIELDS(NewYearInfoWindowView, _pages, _ok)
};

class NewYearInfoWindowManager : public ui::AbstractWindowManager<NewYearInfoWindowView>,
                                 public ui::IPopUp,
                                 public ui::IOpen<int> {
 public:
  void Open(int index) override { _view->Show(index); }
  void Listen() override { _view->Listen(OnBack()); }
};

/// Sells packs of balls to a player who has too few.
class NewYearItemPurchaseView : public ui::SlidingWindowPrefab {
 public:
  struct Pack {
    int Count = 0;
    std::string Cost;  // in dublons, "" for a film
    bool Coin = false, Film = false;
    FIELDS(Pack, Count, Cost, Coin, Film)
  };

  void Set(const std::string& text, const std::vector<Pack>& packs) {
    _text->SetText(text);
    _packs->Show(packs);
  }
  void Listen(const std::function<void(int)>& onPack, const ui::Action& onClose);

 private:
  engine::Ref<engine::Label> _text;
  engine::Ref<ui::List> _packs;
  FIELDS(NewYearItemPurchaseView, _text, _packs)
};

struct MissingBalls {
  int Own = 0, Missing = 0;
  std::function<void(int)> OnPack;  // gets the index of the chosen pack
};

class NewYearItemPurchaseManager : public ui::AbstractWindowManager<NewYearItemPurchaseView>,
                                   public ui::IPopUp,
                                   public ui::IOpen<MissingBalls> {
 public:
  void Open(MissingBalls balls) override;
  void Listen() override;

 private:
  void OnButton(int index);

  const NewYearSettings& _settings = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  std::function<void(int)> _onPack;
};

}  // namespace game::shop
