// A large pack for a new level, once for whoever has never paid and twice for whoever has. It waits behind a
// button of the play screen until the game is left, and once opens by itself.
#pragma once

#include "engine/base/Lasting.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/shop/ModernShopCellView.hpp"
#include "game/shop/ModernShopManager.hpp"
#include "game/shop/OfferQueue.hpp"

namespace game::shop {

/// Buttons that are there as long as they lead anywhere.
class SpecialOfferIconPanel : public ui::AbstractPanel {
 public:
  void SetOffer(const std::string& icon, const ui::Action& onClick);
  void SetNewYear(const ui::Action& onClick);

 private:
  engine::Ref<engine::Image> _icon;
  engine::Ref<ui::UISimpleButton> _button, _newYearButton;
  FIELDS(SpecialOfferIconPanel, _icon, _button, _newYearButton)
};

class SpecialOfferIconManager : public ui::AbstractPanelManager<SpecialOfferIconPanel, hud::IHud> {
 public:
  std::string Uid() const override { return "SpecialOfferIcon"; }
  // None takes the button away.
  void ListenButton(const std::string& icon, const ui::Action& onClick) { _view->SetOffer(icon, onClick); }
  void ListenNewYear(const ui::Action& onClick) { _view->SetNewYear(onClick); }
};

class SpecialOfferManager;

class SpecialOffersStarter : public engine::IInitializable {
 public:
  using Offer = core::ExtraSettings::SpecialOffer;

  SpecialOffersStarter();

  /// Whoever has died finds the button again.
  void Initialize() override;

 private:
  static inline engine::Lasting<Offer> _offered{};  // behind the button

  struct SaveValue {
    int LastDayShow = 0;  // of the year
    bool IsShownFirst = false, IsShowSecond = false;
    int LastPlayerLevel = 0;
    FIELDS(SaveValue, LastDayShow, IsShownFirst, IsShowSecond, LastPlayerLevel)
  };

  void OnLevelUp(int level);
  /// Puts the one that is due behind the button. Answers whether there is one.
  bool Choose();
  void Open();
  void ShowButton();
  std::optional<core::TypeSpecialOfferCondition> Due() const;
  void Remember(core::TypeSpecialOfferCondition shown);
  void OnBought(const std::string& product);

  const core::ExtraSettings& _extraSettings = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  const MarketProxy& _market = engine::Bound();
  core::IDataService& _storage = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  OfferQueue& _queue = engine::Bound();
  SpecialOfferIconManager& _icon = engine::Bound();
  int _level = 0;
  bool _isWaiting = false;
};

class SpecialOfferManager : public ui::AbstractWindowManager<OfferView>,
                            public ui::IPopUp,
                            public ui::IHoldsTime,
                            public ui::IOpen<SpecialOffersStarter::Offer> {
 public:
  void Open(SpecialOffersStarter::Offer offer) override;
  void Listen() override;

 private:
  void Buy();
  void Ask();

  const ModernShopHelper& _helper = engine::Bound();
  ModernShopManager& _shop = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  std::string _iapUid, _asked;
};

}  // namespace game::shop
