// Binds the services of the scene after a death.
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/PlayTime.hpp"
#include "game/player/Install.hpp"
#include "game/shop/ModernShopCellView.hpp"
#include "game/startup/StoredGame.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/Install.hpp"

namespace game::startup {

class GameOverInstaller : public engine::Installer {
  void Install(engine::Container& scene) override {
    scene.QueueInjection(PrepareStoredGameOnce);
    ui::InstallUiOfScene(scene);
    scene.Bind<core::GameTimeManager>();
    player::InstallGameOver(scene);
    ui::BindView<shop::OfferView>(scene, "Offer");
    ui::BindWindow<ui::UIAlertPopup, ui::SimpleAlertManager>(scene, "AlertPopup");
    ui::BindWindow<ui::UIAlertAttentionPopup, ui::AlertAttentionPopupManager>(scene, "AlertAttentionPopup");
  }
};
COMPONENT(GameOverInstaller)

}  // namespace game::startup
