#include "game/shop/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/shop/BankButtonsListener.hpp"
#include "game/shop/DublonOffersManager.hpp"
#include "game/shop/DublonsManager.hpp"
#include "game/shop/FundedBoxWindow.hpp"
#include "game/shop/InappRestoreManager.hpp"
#include "game/shop/InstallOffers.hpp"
#include "game/shop/ItemsPurchaseManager.hpp"
#include "game/shop/LootboxBuyManager.hpp"
#include "game/shop/LootboxManager.hpp"
#include "game/shop/MailManager.hpp"
#include "game/shop/MarketProxy.hpp"
#include "game/shop/ModernShopHelper.hpp"
#include "game/shop/ModernShopPanel.hpp"
#include "game/shop/OneItemOffer.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/shop/RedMarkerShop.hpp"
#include "game/shop/ShopInCraftManager.hpp"
#include "game/shop/SpecialOffers.hpp"
#include "game/shop/ThreeItemsInAppManager.hpp"
#include "game/shop/TimeOffers.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::shop {

void InstallPurchases(engine::Container& scene) {
  scene.Bind<DublonsManager>().AtStart();
  scene.Bind<InappRestoreManager>();
  scene.Bind<MarketProxy>();
}

void InstallShopOfScene(engine::Container& scene) {
  InstallPurchases(scene);
  scene.BindInstance(engine::Asset<LootBoxes>("LootBoxes"));
  ui::BindWindow<LootboxWindow, LootboxManager, InfoWindowManager>(scene, "LootboxWindow");
  ui::BindWindow<LootboxBuyWindow, LootboxShopManager>(scene, "LootboxBuyWindow");
  scene.Bind<PlayersAsBuyers>().AtStart();
  scene.Bind<FundedBoxContainer>();
  scene.Bind<FundedBoxShop>().AtStart();
  ui::BindWindow<FundedBoxWindow, FundedBoxWindowManager>(scene, "FundedBox");
  scene.Bind<ModernShopHelper>();
  scene.Bind<DublonOffersManager>();
  scene.Bind<items::TryRemoveItems>();
  scene.Bind<TryRemoveStatus>();
  scene.Bind<IapForNeeds>();
  scene.Bind<OfferProxy>();
  scene.Bind<ManyItemsOfferBuySaver>();
  scene.Bind<OneItemOfferStarter>();
  scene.Bind<ThingOffersManager>();
  scene.Bind<ItemsPurchaseManager>().AtStart();
  ui::BindWindow<UIItemPurchseWithVideoPopup, ItemsPurchaseWithVideoManager>(scene,
                                                                             "ItemsPurchaseWithVideoPopup");
  scene.Bind<MailManager>();
  scene.BindInstance(engine::Asset<ModernShopData>("Shop"));
  ui::BindView<ModernShopView>(scene, "Shop");
  scene.Bind<TimeOfferEnd>();
  scene.Bind<BlockingTimers>();
  scene.Bind<RedMarkEveryDayManager>();
  scene.Bind<ModernShopMail>();
  scene.Bind<ModernShopManager>().AtStart();
  scene.Bind<ModernShopCards>();
  scene.Bind<ShopInCraftManager>();
  scene.Bind<ModernShopPanel, ui::IBank, core::IStepable>();
  scene.Bind<BankButtonsListener>().AtStart();
  scene.Bind<LootboxBuyManager>();
  scene.Bind<RedMarkerForModernShopManager>();
  ui::BindWindow<OfferView, OneItemOfferManager, TimeOfferWindowManager, SpecialOfferManager,
                 ThreeItemsInAppManager>(scene, "Offer");
  InstallOffersOfScene(scene);
}

}  // namespace game::shop
