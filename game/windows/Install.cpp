#include "game/windows/Install.hpp"

#include "game/ui/BindWindow.hpp"
#include "game/windows/AlertPopups.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/BankManager.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/windows/ExitFromGame.hpp"
#include "game/windows/LevelUp.hpp"
#include "game/windows/LotteryBox.hpp"
#include "game/windows/NewGameManager.hpp"
#include "game/windows/OfferPopups.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "game/windows/SpeedUpPopup.hpp"
#include "game/windows/SuperboxManager.hpp"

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
  ui::BindView<LevelUp>(scene, "LevelUp");
  InstallRootWindows(scene);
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
  ui::BindWindow<ui::YesNoPopup, YesNoPopupManager, NewGameManager>(scene, "YesNoPopup");
  ui::BindWindow<UIAlertPopup, AlertPopupManager, SimpleAlertManager>(scene, "AlertPopup");
  ui::BindWindow<UIAlertAttentionPopup, AlertAttentionPopupManager>(scene, "AlertAttentionPopup");
  ui::BindWindow<ui::UIExitFromGameView, ExitFromGameManager>(scene, "ExitFromGame");
}

}  // namespace game::windows
