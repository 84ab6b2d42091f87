#include "game/progression/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "game/progression/DailyRewards.hpp"
#include "game/progression/ExpBuyWindow.hpp"
#include "game/progression/ExpData.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/progression/LevelUpWindow.hpp"
#include "game/progression/RewardsAfterTutorialStarter.hpp"
#include "game/progression/SkillAnimation.hpp"
#include "game/progression/SkillsButton.hpp"
#include "game/progression/SkinTakePopup.hpp"
#include "game/progression/Skins.hpp"
#include "game/progression/TimeDropManager.hpp"
#include "game/progression/WeeklyPrizes.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::progression {
namespace {

void InstallRewards(engine::Container& scene) {
  scene.BindInstance(engine::Asset<RewardsData>("RewardsData"));
  scene.Bind<PrizeGiver>();
  ui::BindView<UnfoldButtonForRewardsPanel>(scene, "RewardsButton", ui::WindowType::Control);
  scene.Bind<UnfoldButtonForRewardsManager, hud::IHud>();
  scene.Bind<RewardsAfterTutorialStarter, core::IStepable>().AtStart();
  scene.Bind<UltraModernDailyPrizeManager>();
  ui::BindView<UltraModernDailyPrizePanel>(scene, "UltraModernDailyPrizesPanel");
  scene.Bind<UltraModernDailyPrizesPanelManager>();
  ui::BindView<UltraModernWeeklyPrizePanel>(scene, "UltraModernWeeklyPrizePanel");
  scene.Bind<UltraModernWeeklyPrizePanelManager>();
  scene.Bind<TimeRewardManager>();
  ui::BindWindow<TimeRewardWindowView, TimeRewardWindowManager>(scene, "TimeRewardWindow");
  scene.Bind<DailyRewardsManager>();
  ui::BindView<DailyRewardPanelView>(scene, "DailyRewardPanel");
  scene.Bind<DailyRewardsPanelManager>();
  ui::BindWindow<NewbieRewardWindowView, NewbieRewardWindowManager>(scene, "NewbieRewardWindow");
}

}  // namespace

void InstallProgressionOfScene(engine::Container& scene) {
  InstallRewards(scene);
  scene.BindInstance(engine::Asset<ExpData>("ExpData"));
  scene.BindInstance(engine::Asset<SkinsData>("SkinsData"));
  scene.Bind<SkinsSelectManager, ISkinsSelector>();
  scene.Bind<SkinsBuyManager>();
  scene.Bind<SkinGiver>();
  scene.Bind<TimeDropManager>();
  scene.BindInstance(engine::Asset<SkillsData>("SkillsData"));
  scene.Bind<SkillEffectChange>();
  scene.Bind<SkillsUpSaver>().AtStart();
  scene.Bind<SkillPurchase>();
  scene.Bind<SkillsManager>();
  scene.Bind<LevelUpWindowStarter>();
  scene.Bind<ExpirienceManager>().AtStart();
  ui::BindWindow<SkinTakePopupView, SkinTakePopupManager>(scene, "SkinTakePopup");
  ui::BindWindow<SkillsWindowView, SkillsWindowManager>(scene, "Skills");
  ui::BindManager<ExpBuyWindowManager>(scene).AtStart();
  ui::BindWindow<SkillAnimationWindowView, SkillAnimationWindowManager>(scene, "SkillAnimation");
  ui::BindView<LevelUp>(scene, "LevelUp");
  ui::BindWindow<LevelUpWindowView, LevelUpWindowManager>(scene, "LevelUpPopup");
}

}  // namespace game::progression
