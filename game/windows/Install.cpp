#include "game/windows/Install.hpp"

#include "game/ui/BindWindow.hpp"
#include "game/windows/AlertPopups.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/BankManager.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/windows/Descriptions.hpp"
#include "game/windows/ExitFromGame.hpp"
#include "game/windows/LotteryBox.hpp"
#include "game/windows/NewGameManager.hpp"
#include "game/windows/OfferPopups.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "game/windows/SpeedUpPopup.hpp"
#include "game/windows/SuperboxManager.hpp"
#include "game/windows/UnblockSandboxRecipesManager.hpp"

namespace game::windows {
namespace {

void InstallRootWindows(engine::Container& scene) {
  ui::BindWindow<UIBackpackView, BackpackManager>(scene, "Backpack");
  ui::BindWindow<UIBankView, BankManager>(scene, "Bank");
  ui::BindWindow<UICraftingView, CraftingStudiedManager>(scene, "Craft");
  ui::BindWindow<UICraftUpgradableView, CraftUpgradableManager>(scene, "CraftUpgradable");
}

}  // namespace

void InstallWindowsOfScene(engine::Container& scene) {
  InstallRootWindows(scene);
  scene.Bind<UnblockSandboxRecipesManager>();
  ui::BindView<ItemDescriptionView>(scene, "ItemDescriptionVIew");
  scene.Bind<DescriptionManager>().AtStart();
  ui::BindView<UILotteryBoxWindow>(scene, "LotteryBoxWindow");
  ui::BindManager<LotteryBoxWindowManager, core::IStepable>(scene);
  ui::BindWindow<SpeedUpPopup, SpeedUpPopupManager>(scene, "SpeedUpPopup");
  ui::BindWindow<VideoOrDublonsPopup, VideoOrDublonsPopupManager>(scene, "VideoOrDublonsPopup");
  ui::BindWindow<UIItemsPurchasePopup, ItemsPurchasePopupManager, VideoForDublonsManager>(
      scene, "ItemsPurchasePopup", ui::WindowType::Control);
  ui::BindWindow<UIGiveMoneyPopup, GiveMoneyPopupManager>(scene, "GiveMoneyPopup", ui::WindowType::Control);
  ui::BindWindow<UIVideoUnavailablePopup, VideoUnavailablePopup>(scene, "VideoUnavailablePopup");
  ui::BindWindow<UIPurchasePopup, PurchasePopupManager>(scene, "PurchasePopup");
  ui::BindManager<SuperboxManagerBase>(scene);
  ui::BindWindow<YesNoPopup, YesNoPopupManager, NewGameManager>(scene, "YesNoPopup");
  ui::BindWindow<UIAlertPopup, AlertPopupManager, SimpleAlertManager>(scene, "AlertPopup");
  ui::BindWindow<UIAlertAttentionPopup, AlertAttentionPopupManager>(scene, "AlertAttentionPopup");
  ui::BindWindow<UIExitFromGameView, ExitFromGameManager>(scene, "ExitFromGame");
}

}  // namespace game::windows
