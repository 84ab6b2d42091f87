#include "game/windows/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "game/bundles/BundlesManager.hpp"
#include "game/ui/AlertPopups.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/windows/BackpackManager.hpp"
#include "game/windows/BankManager.hpp"
#include "game/windows/ChangeNamePopup.hpp"
#include "game/windows/ConstructionUpgradePopup.hpp"
#include "game/windows/CraftingWindows.hpp"
#include "game/windows/Descriptions.hpp"
#include "game/windows/DownloadWindows.hpp"
#include "game/windows/ExitFromGame.hpp"
#include "game/windows/FilmOffers.hpp"
#include "game/windows/ItemPopups.hpp"
#include "game/windows/LotteryBox.hpp"
#include "game/windows/LowVitals.hpp"
#include "game/windows/Milestones.hpp"
#include "game/windows/NewGameManager.hpp"
#include "game/windows/OfferPopups.hpp"
#include "game/windows/OnlinePopups.hpp"
#include "game/windows/PrizeBoxes.hpp"
#include "game/windows/PurchasePopup.hpp"
#include "game/windows/SpeedUpPopup.hpp"
#include "game/windows/StoragePopups.hpp"
#include "game/windows/SuperboxManager.hpp"
#include "game/windows/SuperboxReceivePrize.hpp"
#include "game/windows/UnblockSandboxRecipesManager.hpp"

namespace game::windows {
namespace {

void InstallRootWindows(engine::Container& scene) {
  ui::BindWindow<UIBackpackView, BackpackManager>(scene, "Backpack");
  ui::BindWindow<UIBankView, BankManager>(scene, "Bank");
  ui::BindWindow<UICraftingView, CraftingStudiedManager>(scene, "Craft");
  ui::BindWindow<UICraftUpgradableView, CraftUpgradableManager>(scene, "CraftUpgradable");
}

void InstallBoxes(engine::Container& scene) {
  scene.BindInstance(engine::Asset<BoxSettings>("BoxSettings"));
  ui::BindView<UILotteryBoxWindow>(scene, "LotteryBoxWindow");
  ui::BindManager<LotteryBoxWindowManager, core::IStepable>(scene);
  ui::BindWindow<UIMainBoxOpenView, MainBoxOpenManager>(scene, "MainBoxOpen");
  ui::BindWindow<UIArmyBoxOpenView, ArmyBoxOpenManager>(scene, "ArmyBoxOpen");
  ui::BindWindow<UIMainBoxPrizeOpen, MainBoxPrizeOpenManager>(scene, "InfoPanelPrize");
  ui::BindView<SuperboxWindow>(scene, "SuperboxWindow");
  ui::BindManager<SuperboxManager, core::IStepable>(scene);
  ui::BindWindow<SuperboxWindowReceivePrize, SuperboxReceivePrizeManager>(scene,
                                                                          "SuperBoxWindowReceivePrize");
}

void InstallOffers(engine::Container& scene) {
  ui::BindWindow<SpeedUpPopup, SpeedUpPopupManager>(scene, "SpeedUpPopup");
  ui::BindWindow<VideoOrDublonsPopup, VideoOrDublonsPopupManager>(scene, "VideoOrDublonsPopup");
  ui::BindWindow<UIItemsPurchasePopup, ItemsPurchasePopupManager, VideoForDublonsManager>(
      scene, "ItemsPurchasePopup", ui::WindowType::Control);
  ui::BindWindow<UIGiveMoneyPopup, GiveMoneyPopupManager>(scene, "GiveMoneyPopup", ui::WindowType::Control);
  ui::BindWindow<UIVideoUnavailablePopup, VideoUnavailablePopup>(scene, "VideoUnavailablePopup");
  ui::BindWindow<UIPurchasePopup, PurchasePopupManager, PurchaseDonePopupManager>(scene, "PurchasePopup");
  ui::BindWindow<UIDoubleRewardView, DoubleRewardManager>(scene, "DoubleReward");
  ui::BindWindow<UIDublonChestOpen, DublonChestOpenManager>(scene, "DublonChestOpen");
}

void InstallOnlinePopups(engine::Container& scene) {
  ui::BindWindow<ui::UIInfoWindowNoAdv, NoAdvManager>(scene, "InfoPanelNoAdv");
  ui::BindWindow<NoInternetWithShark, NoInternetWithSharkManager>(scene, "NoInternetPopup");
  ui::BindWindow<startup::LoginErrorPopup, LoginErrorPopupManager>(scene, "LoginErrorPopup");
  ui::BindWindow<UIUpdatesAnnounceView, UpdatesAnnounceManager>(scene, "UpdatesAnnounce");
  ui::BindWindow<ui::UIPopupWindow1Button, NotEnoughStorageSpaceWindowManager>(scene, "AlertSplashScreen");
  scene.BindInstance(bundles::BundlesManager::List());
  scene.BindInstance(engine::Asset<bundles::ProgressTexts>("ProgressTexts"));
  ui::BindWindow<WaitLoadingWindow, WaitLoadingWindowManager>(scene, "WaitLoading");
  ui::BindWindow<HelpLoadingWindow, HelpLoadingWindowManager>(scene, "HelpLoading");
  ui::BindWindow<DownloadAssetsWindowView, DownloadAssetsWindowManager>(scene, "DownloadAssetsWindow");
}

/// Binds popups with a button that leads on, such as to a storage.
void InstallLeads(engine::Container& scene) {
  ui::BindWindow<ui::UIGoToStatusStoragePopup, BuildStatusStoragePopupManager, GoToStatusStoragePopupManager>(
      scene, "GoToStatusStorage");
  ui::BindWindow<UIHpAlertView, HpAlertManager>(scene, "HpAlert");
  ui::BindWindow<UIThirstHungerAlertView, ThirstHungerAlertManager>(scene, "ThirstHungerAlert");
  ui::BindWindow<UIConstructionUpgradePopup, ConstructionUpgradePopupManager>(
      scene, "ConstructionUpgradePopup", ui::WindowType::Control);
}

}  // namespace

void InstallWindowsOfScene(engine::Container& scene) {
  InstallRootWindows(scene);
  scene.Bind<UnblockSandboxRecipesManager>();
  ui::BindView<ItemDescriptionView>(scene, "ItemDescriptionVIew");
  ui::BindView<LinkDescription>(scene, "LinkDescription");
  scene.Bind<LinkDescriptionManager>();
  scene.Bind<DescriptionManager>().AtStart();
  InstallBoxes(scene);
  InstallOffers(scene);
  InstallOnlinePopups(scene);
  InstallLeads(scene);
  ui::BindWindow<ui::YesNoPopup, ui::YesNoPopupManager, NewGameManager>(scene, "YesNoPopup");
  ui::BindWindow<ui::UIAlertPopup, ui::AlertPopupManager, ui::SimpleAlertManager>(scene, "AlertPopup");
  ui::BindWindow<ui::UIAlertAttentionPopup, ui::AlertAttentionPopupManager>(scene, "AlertAttentionPopup");
  ui::BindWindow<UIExitFromGameView, ExitFromGameManager>(scene, "ExitFromGame");
  ui::BindWindow<ChangeNamePopup, ChangeNamePopupManager>(scene, "ChangeNamePopup");
  ui::BindManager<NoHaveItemManager>(scene);
  ui::BindWindow<UIItemFindOnMapPopup, ItemFindOnMapPopupManager>(scene, "ItemFindOnMapPopup");
  ui::BindWindow<EndTutorWindow, EndTutorWindowManager>(scene, "EndTutorialWindow");
  ui::BindWindow<SandboxWindow, SandboxWindowManager>(scene, "SandboxWindow");
  scene.Bind<SandboxAdvStarter>().AtStart();
}

}  // namespace game::windows
