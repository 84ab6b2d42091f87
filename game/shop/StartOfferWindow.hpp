// Offers up to three small packs side by side, for money or for films. Players who count as buyers also see
// this window in place of a film that cures hunger, thirst and the like.
#pragma once

#include <set>

#include "game/core/ExtraSettings.hpp"
#include "game/shop/ModernShopCellView.hpp"
#include "game/shop/ModernShopManager.hpp"

namespace game::shop {

class StartOfferWindowView : public ui::SlidingWindowPrefab {
 public:
  /// Without `products` shows that the prices are still loading.
  void Set(std::vector<ProductLook> products);
  void SetTime(int secondsLeft);
  void Listen(const std::function<void(int)>& onPress, const std::function<void(int)>& onInfo,
              const ui::Action& onClose);
  void Inject(ui::LocalizationManager& localization) { _localization = &localization; }

 private:
  engine::Ref<engine::Rect> _panel;
  engine::Ref<engine::Label> _header, _time;
  engine::Ref<engine::Object> _loadingBlock, _mainBlock;
  std::vector<engine::Ref<ModernShopCellView>> _blocks;
  ui::LocalizationManager* _localization = nullptr;
  FIELDS(StartOfferWindowView, _panel, _header, _time, _loadingBlock, _mainBlock, _blocks)
};

struct StartOfferValue {
  std::vector<std::string> Products;
  ui::Action OnClosed = nullptr;
};

class StartOfferWindowManager : public ui::AbstractWindowManager<StartOfferWindowView>,
                                public ui::IPopUp,
                                public ui::IPausesTime,
                                public ui::IOpen<StartOfferValue>,
                                public engine::ITickable {
 public:
  StartOfferWindowManager();

  void Open(StartOfferValue value) override;
  void Listen() override;
  void Unlisten() override;
  void Hide(ui::Action onComplete) override;
  void Tick() override;

 private:
  void Refresh();
  ProductLook LookOf(const store::IAPItem& product) const;
  bool IsForFilms(const store::IAPItem& product) const { return product._price == 0; }
  void OnPress(const store::IAPItem& product);
  void OnInfo(const store::IAPItem& product);
  void Watch(const store::IAPItem& product);
  void Buy(const store::IAPItem& product);
  void OnGot(const std::string& product);
  int Films() const;  // how many the player has seen for the next free pack

  const core::ExtraSettings& _extraSettings = engine::Bound();
  const ModernShopHelper& _helper = engine::Bound();
  const LootBoxes& _boxes = engine::Bound();
  ModernShopManager& _shop = engine::Bound();
  const MailManager& _mail = engine::Bound();
  store::AdvertiseShow& _films = engine::Bound();
  core::IDataService& _storage = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();

  std::vector<const store::IAPItem*> _products;
  std::set<const store::IAPItem*> _bought;
  ui::Action _onClosed;
  double _closeTimer = 0;  // when the window closes by itself, in real time
  bool _isOnTop = false, _waitPrices = false;
};

}  // namespace game::shop
