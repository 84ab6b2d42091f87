#include "game/windows/Install.hpp"

#include "game/ui/BindWindow.hpp"
#include "game/windows/AlertPopups.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/BankManager.hpp"
#include "game/windows/CheckTakeFromDropContainer.hpp"
#include "game/windows/ConsoleManager.hpp"
#include "game/windows/Consumator.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/windows/ExitFromGame.hpp"
#include "game/windows/ItemsPurchaseWithVideo.hpp"
#include "game/windows/NewGameManager.hpp"
#include "game/windows/NotEnoughSpacePopup.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "game/windows/SuperboxManager.hpp"

namespace game::windows {
namespace {

void InstallRootWindows(engine::Container& scene) {
  scene.Bind<progression::SkillsWindowManager>();
  scene.Bind<analytics::CheckInventoryForGetItemsAnalytic>();
  scene.Bind<store::InterstitialController>();
  scene.Bind<stations::StationClose>();
  scene.Bind<stations::CraftRecipesStudiedManager>();
  scene.Bind<stations::RecipesUpgradableManager>();
  scene.Bind<shop::LootboxManager>();

  ui::BindWindow<UIBackpackView>(scene, "Backpack", ui::WindowType::Interface);
  ui::BindWindow<UIBankView>(scene, "Bank", ui::WindowType::Interface);
  ui::BindWindow<UICraftingView>(scene, "Craft", ui::WindowType::Interface);
  ui::BindWindow<UICraftUpgradableView>(scene, "CraftUpgradable", ui::WindowType::Interface);
  ui::BindManager<BackpackManager>(scene);
  ui::BindManager<BankManager>(scene);
  ui::BindManager<CraftingStudiedManager>(scene);
  ui::BindManager<CraftUpgradableManager>(scene);
}

}  // namespace

void InstallWindowsOfScene(engine::Container& scene) {
  scene.Bind<Consumator>();
  InstallRootWindows(scene);
  ui::BindWindow<UIPurchasePopup>(scene, "PurchasePopup", ui::WindowType::Interface);
  scene.Bind<CheckTakeFromDropContainer>();
  ui::BindManager<NotEnoughSpacePopupManager>(scene);
  ui::BindWindow<UIConsoleView>(scene, "UIConsoleInfo", ui::WindowType::Interface);
  ui::BindManager<PurchasePopupManager>(scene);
  ui::BindWindow<UIItemPurchseWithVideoPopup>(scene, "ItemsPurchaseWithVideoPopup",
                                              ui::WindowType::Interface);
  ui::BindManager<ItemsPurchaseWithVideoManager>(scene);
  ui::BindManager<SuperboxManagerBase>(scene);
  ui::BindWindow<ui::YesNoPopup>(scene, "YesNoPopup", ui::WindowType::Interface);
  ui::BindWindow<UIAlertPopup>(scene, "AlertPopup", ui::WindowType::Interface);
  ui::BindWindow<UIAlertAttentionPopup>(scene, "AlertAttentionPopup", ui::WindowType::Interface);
  ui::BindManager<YesNoPopupManager>(scene);
  ui::BindManager<NewGameManager>(scene);
  ui::BindManager<AlertPopupManager>(scene);
  ui::BindManager<AlertAttentionPopupManager>(scene);
  ui::BindManager<SimpleAlertManager>(scene);
  ui::BindWindow<ui::UIExitFromGameView>(scene, "ExitFromGame", ui::WindowType::Interface);
  ui::BindManager<ExitFromGameManager>(scene);
}

}  // namespace game::windows
