// The shop's window: its rubrics, and the cards of the open one.
#pragma once

#include "engine/base/Lasting.hpp"
#include "game/core/Statistics.hpp"
#include "game/core/Steps.hpp"
#include "game/items/AddInventory.hpp"
#include "game/shop/ModernShopData.hpp"
#include "game/shop/ModernShopManager.hpp"
#include "game/windows/Panels.hpp"

namespace game::shop {

class ModernShopPanel : public ui::AbstractPanelManager<ModernShopView, windows::IBank>,
                        public core::IStepable {
 public:
  /// The rubric to begin at when it is shown next.
  static inline engine::Lasting<std::string> NeedOpenRubric{};

  std::string Uid() const override { return "RegularIAPs"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  void Listen() override;
  /// Waits go on while the shop is open.
  bool IsPaused() const override { return !_view || !_view->Owner().IsActive(); }
  void Step() override;

 private:
  using Card = ModernShopView::Card;
  using Goods = std::vector<const store::IAPItem*>;

  void OpenRubric(const std::string& uid);
  void Refresh();
  void ShowRubrics();
  void ShowGoods();
  bool IsMail(const ModernShopRubric& rubric) const { return rubric.Type == TypeModernShopRubric::Mail; }
  const ModernShopRubric& Rubric() const;
  Goods GoodsOf(const ModernShopRubric& rubric) const;
  bool IsForSale(const store::IAPItem& item) const;
  Card CardOf(const store::IAPItem& item);

  ModernShopManager& _shop = engine::Bound();
  ModernShopMail& _mail = engine::Bound();
  const MailManager& _messages = engine::Bound();
  core::PauseSettings& _pauseSettings = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  const items::Items& _items = engine::Bound();
  const ModernShopData& _data = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  items::AddInventory& _addInventory = engine::Bound();
  MarketProxy& _market = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  engine::All<IShopOffers> _offers = engine::Bound();

  std::vector<const ModernShopRubric*> _rubrics;  // those that are shown
  Goods _goods;                                   // of the open one
  std::string _rubric = "Mail";
  bool _hasWaits = false;
  std::int64_t _shownSecond = 0;
};

}  // namespace game::shop
