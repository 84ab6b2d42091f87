#include "game/progression/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "game/progression/ExpData.hpp"
#include "game/progression/ExpirienceManager.hpp"
#include "game/progression/LevelUpWindow.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "game/progression/SkillsWindowManager.hpp"
#include "game/progression/SkinTakePopup.hpp"
#include "game/progression/Skins.hpp"
#include "game/progression/TimeDropManager.hpp"
#include "game/progression/UnfoldButtonForRewardsManager.hpp"
#include "game/ui/BindWindow.hpp"

namespace game::progression {

void InstallProgressionOfScene(engine::Container& scene) {
  scene.Bind<SkillsWindowManager>();
  scene.BindInstance(engine::Asset<ExpData>("ExpData"));
  scene.BindInstance(engine::Asset<SkinsData>("SkinsData"));
  scene.Bind<SkinsSelectManager, ISkinsSelector>();
  scene.Bind<SkinsBuyManager>();
  scene.Bind<UnfoldButtonForRewardsManager>();
  scene.Bind<TimeDropManager>();
  scene.Bind<SkillEffectChange>();
  scene.Bind<LevelUpWindowStarter>();
  scene.Bind<ExpirienceManager>().AtStart();
  ui::BindWindow<SkinTakePopupView, SkinTakePopupManager>(scene, "SkinTakePopup");
  ui::BindView<LevelUp>(scene, "LevelUp");
  ui::BindWindow<LevelUpWindowView, LevelUpWindowManager>(scene, "LevelUpPopup");
}

}  // namespace game::progression
