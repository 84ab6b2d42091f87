#include "game/windows/Install.hpp"

#include "game/ui/BindWindow.hpp"
#include "game/windows/AlertPopups.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/Consumator.hpp"
#include "game/windows/ItemsPurchaseWithVideo.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "game/windows/SuperboxManager.hpp"

namespace game::windows {

void InstallWindowsOfScene(engine::Container& scene) {
  scene.Bind<Consumator>();
  ui::BindManager<BackpackManager>(scene);
  ui::BindWindow<UIPurchasePopup>(scene, "PurchasePopup", ui::WindowType::Interface);
  ui::BindManager<PurchasePopupManager>(scene);
  ui::BindWindow<UIItemPurchseWithVideoPopup>(scene, "ItemsPurchaseWithVideoPopup",
                                              ui::WindowType::Interface);
  ui::BindManager<ItemsPurchaseWithVideoManager>(scene);
  ui::BindManager<SuperboxManagerBase>(scene);
  ui::BindWindow<ui::YesNoPopup>(scene, "YesNoPopup", ui::WindowType::Interface);
  ui::BindWindow<UIAlertPopup>(scene, "AlertPopup", ui::WindowType::Interface);
  ui::BindWindow<UIAlertAttentionPopup>(scene, "AlertAttentionPopup", ui::WindowType::Interface);
  ui::BindManager<YesNoPopupManager>(scene);
  ui::BindManager<AlertPopupManager>(scene);
  ui::BindManager<AlertAttentionPopupManager>(scene);
  ui::BindManager<SimpleAlertManager>(scene);
}

}  // namespace game::windows
