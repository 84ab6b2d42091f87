#include "game/shop/InstallOffers.hpp"

#include "engine/scene/Asset.hpp"
#include "game/shop/SpecialOffers.hpp"
#include "game/shop/StartOfferWindow.hpp"
#include "game/shop/StartOffersManager.hpp"
#include "game/shop/TimeOfferIcon.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::shop {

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
}

}  // namespace game::shop
