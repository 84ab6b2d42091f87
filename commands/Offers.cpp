// Lets scripts see the popups in which the player pays, or gets something.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/DublonSignals.hpp"
#include "game/stations/UpgradeForDublons.hpp"
#include "game/windows/OfferPopups.hpp"

namespace offers_scripts {

using namespace game;

enum class Offer { Pay, Spend, Gift, Comfort, Level };
NAMES(Offer, Pay, Spend, Gift, Comfort, Level)

const engine::script::Command kOffer("offer Pay|Spend|Gift|Comfort|Level", [](Offer offer) {
  auto& opener = engine::Scenes::Services().Get<ui::WindowsController>();
  const ui::Action earn = [] {
    engine::Scenes::Services().Get<core::DublonSignals>().DublonAdd.Fire(50, "gift");
  };
  using namespace game::windows;
  switch (offer) {
    case Offer::Pay:
      return opener.Window<VideoOrDublonsPopupManager, VideoOrDublonsData>().Fire(
          {.DublonsCost = 12, .Uid = "NotEnoughSpace"});
    case Offer::Spend:
      return opener.Window<ItemsPurchasePopupManager, ItemsPurchasePopupData>().Fire(
          {.OnYes = earn, .Value = 30});
    case Offer::Gift:
      return opener.Window<GiveMoneyPopupManager, GiveMoneyValue>().Fire({50, earn});
    case Offer::Comfort:
      return opener.Window<VideoUnavailablePopup>().Fire();
    case Offer::Level:
      return opener.Window<stations::UpgradeForDublonsManager, int>().Fire(10);
  }
});

}  // namespace offers_scripts
