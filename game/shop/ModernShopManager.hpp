// The shop, and with it everything that reaches the player through the mailbox.
#pragma once

#include "engine/base/Lasting.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/core/ScreenSignals.hpp"
#include "game/core/Steps.hpp"
#include "game/core/Timers.hpp"
#include "game/items/AddInventory.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/shop/LootboxManager.hpp"
#include "game/shop/MailManager.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/shop/ModernShopView.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"
#include "game/windows/Panels.hpp"
#include "game/windows/PurchasePopup.hpp"

namespace game::core {
struct AddItemGroup;
}

namespace game::shop {

struct ModernShopRubric {
  std::string Uid, Icon;
  std::vector<std::string> Products;
  FIELDS(ModernShopRubric, Uid, Icon, Products)
};
struct ModernShopData {
  std::vector<ModernShopRubric> List;
  FIELDS(ModernShopData, List)
};

class ModernShopManager : public ui::AbstractPanelManager<ModernShopView, windows::IBank>,
                          public core::IStepable,
                          public engine::Alive {
 public:
  /// The rubric to begin at when it is shown next.
  static inline engine::Lasting<std::string> NeedOpenRubric{};

  ModernShopManager();

  std::string Uid() const override { return "RegularIAPs"; }
  void Attach(engine::Object* parent) override;
  void Detach() override;
  void Listen() override;
  /// Waits for the next film go on while the shop is open.
  bool IsPaused() const override { return !_view || !_view->Owner().IsActive(); }
  void Step() override;

  /// As its card does. `onBought` comes when the player has what was paid for.
  void Buy(const std::string& product, const ui::Action& onBought);
  /// Into the mailbox, but for the premium currency, which the player has at once.
  void AddItems(const items::ItemsForAdd& data);
  /// Tells that the mailbox has something new, perhaps as the pockets had no room for it. `thing` is the uid
  /// of what it is, or "" for several.
  void ShowSendMailWindow(const std::string& icon, const std::string& thing, bool isLeft = false);

 private:
  using Card = ModernShopView::Card;

  void OnScreenState(core::ScreenState state);

  void OpenRubric(const std::string& uid);
  void Refresh();
  void ShowRubrics();
  void ShowMail();
  void ShowGoods();
  std::vector<const store::IAPItem*> GoodsOf(const ModernShopRubric& rubric) const;
  bool IsForSale(const store::IAPItem& item) const;
  Card MessageCard(const MailMessage& message, bool isFull) const;
  Card GoodsCard(const store::IAPItem& item);

  void OnMessage(int index);
  void Take(int index);
  void OpenSuperbox(const std::string& box);

  void OnBuy(const store::IAPItem& item, const ui::Action& onBought = nullptr);
  void BuyForFilm(const store::IAPItem& item);
  void Give(const std::vector<core::Ingredient>& rewards);
  void OnRestore(const store::Goods& goods);
  void TellGiven(const std::string& icon, const std::vector<core::Ingredient>& rewards);
  windows::PurchasePopupValue Thanks(const std::string& icon,
                                     const std::vector<core::Ingredient>& rewards) const;

  MailManager& _mailManager = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  core::PauseSettings& _pauseSettings = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::TimersManager& _timers = engine::Bound();
  const items::Items& _items = engine::Bound();
  const ModernShopData& _shop = engine::Bound();
  const store::IAPsDataBase& _products = engine::Bound();
  items::AddInventory& _addInventory = engine::Bound();
  MarketProxy& _market = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::WindowsOpenSequencer& _sequencer = engine::Bound();

  std::vector<const ModernShopRubric*> _rubrics;  // those that are shown
  std::vector<const store::IAPItem*> _goods;      // of the open one
  std::string _rubric = "Mail";
  int _full = -1;  // the message that found no room
  bool _isOnMap = false, _hasWaits = false;
  std::int64_t _shownSecond = 0;
};

}  // namespace game::shop
