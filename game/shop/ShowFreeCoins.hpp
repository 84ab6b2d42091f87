// A small button on the play screen, shown after something was too dear: a film earns some gold.
#pragma once

#include "game/core/SharedValues.hpp"
#include "game/hud/HudPanelManager.hpp"
#include "game/shop/ModernShopManager.hpp"

namespace game::shop {

class ShowFreeCoinsPanel : public ui::AbstractPanel {
 public:
  /// A press also takes the button away.
  void Listen(const ui::Action& onButton);
  void Set(int amount) { _count->SetText("+" + std::to_string(amount)); }
  void Show(bool visible) { _button->Owner().SetActive(visible); }

 private:
  engine::Ref<engine::Label> _count;
  engine::Ref<ui::UISimpleButton> _button;
  FIELDS(ShowFreeCoinsPanel, _count, _button)
};

class ShowFreeCoinsManager : public ui::AbstractPanelManager<ShowFreeCoinsPanel, hud::IHud>,
                             public engine::Alive {
 public:
  struct Set : engine::Signal<int, int> {};  // how many films there are now, and at most; 0 hides the button
  struct Hide : engine::Signal<> {};

  static constexpr const char* kFilm = "coins_video";  // the product

  ShowFreeCoinsManager();

  std::string Uid() const override { return "ShowFreeCoins"; }
  void Listen() override;

 private:
  void OnSet(int count, int max);
  void OnHide() { _view->Show(false); }
  void OnButton();
  int Amount() const;

  const store::IAPsDataBase& _products = engine::Bound();
  ModernShopManager& _shop = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const std::shared_ptr<core::IObserverLite<core::PositionType>> _playerPosition =
      core::kPlayerPosition.Read();
};

}  // namespace game::shop
