#include "game/shop/InstallOffers.hpp"

#include "engine/scene/Asset.hpp"
#include "game/shop/GiveMoneyManager.hpp"
#include "game/shop/NewYearShop.hpp"
#include "game/shop/RegularIAPs.hpp"
#include "game/shop/ShowFreeCoins.hpp"
#include "game/shop/ShowShopUID.hpp"
#include "game/shop/SpecialOffers.hpp"
#include "game/shop/StartOfferWindow.hpp"
#include "game/shop/StartOffersManager.hpp"
#include "game/shop/ThreeItemsInAppManager.hpp"
#include "game/shop/TimeOfferIcon.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::shop {
namespace {

void InstallNewYearShop(engine::Container& scene) {
  scene.BindInstance(engine::Asset<NewYearSettings>("NewYearSettings"));
  scene.Bind<NewYearSkinInitializer>().AtStart();
  scene.Bind<NewYearShop>();
  ui::BindWindow<NewYearWindowView, NewYearWindowManager>(scene, "NewYearWindow");
  ui::BindWindow<NewYearInfoWindowView, NewYearInfoWindowManager>(scene, "NewYearInfoWindow");
  ui::BindWindow<NewYearItemPurchaseView, NewYearItemPurchaseManager>(scene, "NewYearItemPurchase");
}

/// Nothing in the game shows these views, only scripts do.
void InstallScriptViews(engine::Container& scene) {
  ui::BindView<UIRegularIAPsPanel>(scene, "RegularIAPs");
  ui::BindView<ShowShopUID>(scene, "ShowShopUID");
}

}  // namespace

void InstallOffersOfScene(engine::Container& scene) {
  scene.Bind<OfferQueue>();
  scene.BindInstance(engine::Asset<TimeOffersData>("TimeOffersData"));
  scene.Bind<TimeOffersManager, IShopOffers>().AtStart();
  ui::BindView<TimeOfferIconPanel>(scene, "TimeOfferIconPanel", ui::WindowType::Control);
  scene.Bind<TimeOfferIconPanelManager, hud::IHud>();
  scene.Bind<SpecialOffersStarter>().AtStart();
  ui::BindView<SpecialOfferIconPanel>(scene, "SpecialOfferIcon", ui::WindowType::Control);
  scene.Bind<SpecialOfferIconManager, hud::IHud>();
  scene.Bind<StartOffersManager>().AtStart();
  ui::BindWindow<StartOfferWindowView, StartOfferWindowManager>(scene, "StartOffer");
  scene.Bind<ThreeItemsStarter>().AtStart();
  scene.Bind<GiveMoneyManager>();
  scene.Bind<ShowFreeCoinsManager::Set>();
  scene.Bind<ShowFreeCoinsManager::Hide>();
  ui::BindView<ShowFreeCoinsPanel>(scene, "ShowFreeCoins", ui::WindowType::Control);
  scene.Bind<ShowFreeCoinsManager, hud::IHud>();
  InstallNewYearShop(scene);
  InstallScriptViews(scene);
}

}  // namespace game::shop
