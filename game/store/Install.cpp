#include "game/store/Install.hpp"

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/store/AdvertiseManager.hpp"
#include "game/store/AdvertiseShow.hpp"
#include "game/store/AdvertiseSplash.hpp"
#include "game/store/CrashHandler.hpp"
#include "game/store/CrossPromoWindow.hpp"
#include "game/store/Identifiers.hpp"
#include "game/store/InterstitialController.hpp"
#include "game/store/MarketController.hpp"
#include "game/store/Merchant.hpp"
#include "game/store/NativeAdvertise.hpp"
#include "game/store/VideoWatchSaver.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::store {

void InstallStore(engine::Container& run) {
  run.Bind<Identifiers>();
  run.BindInstance(engine::Asset<IAPsDataBase>("IAPsDataBase"));
  run.Bind<GoodsDataBase>();
  run.Bind<MarketUidsDataBase>();
  run.Bind<Products>();
  run.Bind<Purchases>();
  run.Bind<DynamicPurchases>();
  run.Bind<DynamicProducts>();
  run.Bind<MerchantInventory>().AtStart();
  run.Bind<MerchantController>();
  run.Bind<MarketController>();
  run.Bind<CrashHandler>().AtStart();
  run.Bind<AdvertiseManager>().AtStart();
  engine::BindCopy<AdvertiseSplash>(run, {"Startup/AdvertiseSplash"});
  run.Bind<CrossPromoManager>();
  run.Bind<NativeSdk>();
}

void InstallStoreOfScene(engine::Container& scene) {
  scene.Bind<InterstitialController>();
  scene.Bind<AdvertiseShow>();
  scene.Bind<VideoWatchSaver>();
  ui::BindWindow<CrossPromoWindowView, CrossPromoWindowManager>(scene, "CrossPromo");
  scene.Bind<CrossPromoWindowStarter>();
}

}  // namespace game::store
