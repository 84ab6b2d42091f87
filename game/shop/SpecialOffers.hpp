// Large packs that are offered at certain levels: one to players who have never paid, two to those who have.
// An offer opens once by itself, and stays behind a button on the play screen until it is bought, the next
// one replaces it, or the game is closed.
#pragma once

#include "engine/base/Lasting.hpp"
#include "game/core/ExtraSettings.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/shop/ModernShopCellView.hpp"
#include "game/shop/ModernShopManager.hpp"
#include "game/shop/OfferQueue.hpp"

namespace game::shop {

/// The buttons for the special offer and the festive shop. Each shows only while it opens something.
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
  // Both hide the button when `onClick` is null.
  void ListenButton(const std::string& icon, const ui::Action& onClick) { _view->SetOffer(icon, onClick); }
  void ListenNewYear(const ui::Action& onClick) { _view->SetNewYear(onClick); }
};

class SpecialOfferManager;

class SpecialOffersStarter : public engine::IInitializable {
 public:
  using Offer = core::ExtraSettings::SpecialOffer;

  SpecialOffersStarter();

  /// Shows the button again in a new scene, such as after a death.
  void Initialize() override;

 private:
  static inline engine::Lasting<Offer> _offered{};  // what the button opens

  struct SaveValue {
    int LastDayShow = 0;  // of the year
    bool IsShownFirst = false, IsShowSecond = false;
    int LastPlayerLevel = 0;
    FIELDS(SaveValue, LastDayShow, IsShownFirst, IsShowSecond, LastPlayerLevel)
  };

  void OnLevelUp(int level);
  /// Puts the offer that is due behind the button. False when none is due or can be bought.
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
                            public ui::IPausesTime,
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
