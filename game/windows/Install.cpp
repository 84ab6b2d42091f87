#include "game/windows/Install.hpp"

#include "game/ui/BindWindow.hpp"
#include "game/windows/Consumator.hpp"
#include "game/windows/PurchasePopup.hpp"

namespace game::windows {

void InstallWindowsOfScene(engine::Container& scene) {
  scene.Bind<Consumator>();
  ui::BindManager<PurchasePopupManager>(scene);
}

}  // namespace game::windows
