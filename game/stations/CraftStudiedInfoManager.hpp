// The card of the chosen recipe. It also does the crafting, for `core::WantCrafting` even while the window is
// closed.
#pragma once

#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/CraftSaver.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/items/InventoryInfoManagerNEW.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/player/HookDrawer.hpp"
#include "game/progression/Skins.hpp"
#include "game/progression/SkinsSelector.hpp"
#include "game/stations/CraftRecipesStudiedManager.hpp"
#include "game/stations/UICraftStudiedInfoPanel.hpp"

namespace game::shop {
class ShopInCraftManager;
}
namespace game::stations {

/// A recipe that is being learned.
struct StudyTimers {
  std::string Receipt;
  int Time = 0;  // seconds left
};

class CraftStudiedInfoManager : public ui::ICrafting {
 public:
  CraftStudiedInfoManager();

  std::string Uid() const override { return "CraftStudiedInfo"; }
  void Attach(engine::Object* parent) override { _view->Attach(parent); }
  void Detach() override { _view->Detach(); }
  void Listen() override;
  void Unlisten() override;

  const items::Recipe* Recipe() const { return _recipe; }
  /// Sets the recipe without the crafting window. If `recipe` is another one, the list has nothing selected
  /// any more.
  void ChangeRecipe(const items::Recipe& recipe);

  /// Whether a lesson gives the player this item for free.
  bool IsTutorialFreeBuild(const std::string& uid) const { return _rules.IsFreeInLesson(uid); }
  bool IsNecessaryBuilding(const items::Recipe& recipe) const { return _rules.IsNecessaryBuilding(recipe); }
  int CostRecipeForDublons(const items::Recipe& recipe, bool afterBuild) const {
    return _rules.CostRecipeForDublons(recipe, afterBuild);
  }
  /// Lets the player place the building that `cell` holds. The price of the card's recipe is paid once the
  /// building stands.
  void BuildNow(items::Cell& cell);
  std::optional<StudyTimers> GetStudyTimer() const;

  std::string CurrentTab;  // tab of the recipe; "" while a sea chest is placed

 private:
  /// Updates the card to what the player owns now.
  void Refresh();
  void SetRecipe(const items::Recipe& recipe);
  void ShowState(UICraftShowRecipePanel& view);
  void ResetRecipe();
  void OnTabSwitch(const std::string& name, bool withChange);
  void OnRequired();
  void Unblock();

  void OnWantCraft(const std::string& recipeUid);
  void OnCraft();
  void OnCraftForDublons();
  void OnEnoughIngridients(const items::Recipe& recipe);
  void OnBuildSuccess(const items::Recipe& recipe);
  void OnCraftSuccess(const items::Recipe& recipe, bool isPaid);
  void RemoveIngridients(const items::Recipe& recipe);
  bool TakesAPlaceOf(const items::Recipe& recipe, int quantity) const;

  const std::string& Result() const { return _recipe->Result.Thing.Uid; }
  void SetSkins();
  const progression::SkinValue* GetSelectedSkin() const;
  std::string SkinUid(const progression::SkinValue& skin) const;
  bool IsBought(const progression::SkinValue& skin) const { return _skinBuy.IsBought(SkinUid(skin)); }
  void OnSkinClick(int index);
  void EnableSkinBuyButton();
  void OnBuySkin();

  engine::Ref<UICraftStudiedInfoPanel> _view = engine::Bound();
  shop::ShopInCraftManager& _shopInCraftManager = engine::Bound();
  CraftRecipesStudiedManager& _list = engine::Bound();
  RecipeRules& _rules = engine::Bound();
  items::PlayerBackpacksManager& _playerBackpacksManager = engine::Bound();
  const items::Items& _items = engine::Bound();
  player::PlayerManager& _playerManager = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  core::CraftSaver& _craftSaver = engine::Bound();
  windows::UnblockSandboxRecipesManager& _unblockSandboxRecipesManager = engine::Bound();
  items::InventoryInfoManagerNEW& _inventoryManager = engine::Bound();
  items::ContainersProxy& _containersProxy = engine::Bound();
  const progression::SkinsData& _skins = engine::Bound();
  progression::ISkinsSelector& _skinsSelector = engine::Bound();
  progression::SkinsBuyManager& _skinBuy = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  engine::Ref<player::HookDrawer> _hookDrawer = engine::Bound();
  core::BaseTimeProvider& _timeProvider = engine::Bound();

  core::RecipeSelect& _recipeSelect = engine::Bound();
  core::RecipeReset& _recipeReset = engine::Bound();
  core::TabSwitchNow& _tabSwitchNow = engine::Bound();
  core::AddItemGroup& _addItemGroup = engine::Bound();
  core::CraftBuilding& _craftBuilding = engine::Bound();
  core::OnBackFull& _onBackFull = engine::Bound();
  construction::ReplaceSignals& _replaceSignals = engine::Bound();
  items::TryRemoveItems& _tryRemoveItems = engine::Bound();
  core::DublonSignals& _dublonSignals = engine::Bound();
  core::AddExpirience& _addExpirience = engine::Bound();
  core::StatisticsInc& _statisticsInc = engine::Bound();
  core::StatisticsAdd& _statisticsAdd = engine::Bound();
  core::StatisticsHappened& _statisticsHappened = engine::Bound();
  core::AlertsShow& _alertsShow = engine::Bound();

  const items::Recipe* _recipe = nullptr;
  double _timeBlockCraft = 0;  // game time; `OnCraft` does nothing before it
};

}  // namespace game::stations
