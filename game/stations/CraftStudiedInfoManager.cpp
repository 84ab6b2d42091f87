#include "game/stations/CraftStudiedInfoManager.hpp"

#include "engine/base/Clock.hpp"
#include "engine/interface/Pointer.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/Lessons.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/shop/ShopInCraftManager.hpp"

namespace game::stations {
namespace {

using items::RecipeClass;
using items::ThingClass;
using quests::QuestManager;

constexpr double kCooldown = 2;  // seconds after a craft before the next one
constexpr std::int64_t kNoStudy = INT64_MAX;

}  // namespace

CraftStudiedInfoManager::CraftStudiedInfoManager() {
  engine::Bound<core::WantCrafting>().Listen(this, &CraftStudiedInfoManager::OnWantCraft);
}

void CraftStudiedInfoManager::Listen() {
  _hookDrawer->HookDefaulState();
  _tabSwitchNow.Listen(this, &CraftStudiedInfoManager::OnTabSwitch);
  _recipeSelect.Listen(this, &CraftStudiedInfoManager::SetRecipe);
  _view->Recipe().Listen({.Craft = [this] { OnCraft(); },
                          .Unblock = [this] { Unblock(); },
                          .CraftForDublons = [this] { OnCraftForDublons(); },
                          .BuySkin = [this] { OnBuySkin(); },
                          .Required = [this] { OnRequired(); }});
  Refresh();
}

void CraftStudiedInfoManager::Unlisten() {
  _view->Unlisten();
  _shopInCraftManager.Close();
  _recipeSelect.Leave(this, &CraftStudiedInfoManager::SetRecipe);
  _tabSwitchNow.Leave(this, &CraftStudiedInfoManager::OnTabSwitch);
}

void CraftStudiedInfoManager::ChangeRecipe(const items::Recipe& recipe) {
  if (_recipe != &recipe) _recipeReset.Fire();
  _recipe = &recipe;
  CurrentTab = recipe.Type;
}

void CraftStudiedInfoManager::Refresh() {
  if (!_list.IsChosen()) return ResetRecipe();
  ShowState(_view->Recipe());
  EnableSkinBuyButton();
}

void CraftStudiedInfoManager::ResetRecipe() {
  _view->ResetRecipe();
  const bool isOpen = _shopInCraftManager.IsOpen();
  engine::Object& place = _view->GetShopInCraft(isOpen);
  if (isOpen) _shopInCraftManager.CreateShop(place, _list.OpenTab());
}

void CraftStudiedInfoManager::OnTabSwitch(const std::string& name, bool withChange) {
  CurrentTab = name;
  if (!withChange) return;
  ResetRecipe();
  _shopInCraftManager.ScrollToTop();
}

void CraftStudiedInfoManager::SetRecipe(const items::Recipe& recipe) {
  _recipe = &recipe;
  CurrentTab = recipe.Type;
  if (!_view) return;
  UICraftShowRecipePanel& view = _view->ShowRecipe();
  view.Set(_localization.Get(recipe.Uid, "Name"), _localization.Get(recipe.Uid, "Description"), recipe);
  view.SetFakeDescription(_localization.Has(recipe.Uid + ".Fake") ? _localization.Get(recipe.Uid, "Fake")
                                                                  : "");
  ShowState(view);
  SetSkins();
  _statisticsHappened.Fire("craft.recipe." + recipe.Uid, 1);
}

void CraftStudiedInfoManager::ShowState(UICraftShowRecipePanel& view) {
  const auto backpack = _playerBackpacksManager.GetLargeBackpack();
  const bool isFree = _rules.IsFree(*_recipe);
  if (_rules.IsLocked(*_recipe)) return view.SetUnblock(_unblockSandboxRecipesManager.Cost());
  if (const std::string why = _rules.WhyLater(*_recipe); !why.empty()) {
    if (!core::Lessons::TutorialDone && !isFree) return view.SetYellowStripes(why);
    return view.SetNotEnoughLevel(why, *backpack, !IsNecessaryBuilding(*_recipe));
  }
  if (const int cost = CostRecipeForDublons(*_recipe, false); cost >= 0) return view.SetCraftForDublons(cost);
  view.SetCraft(*backpack, _rules.IsAlreadyHad(*_recipe), isFree);
}

/// Shows the recipe of the building that has to be built first.
void CraftStudiedInfoManager::OnRequired() {
  if (IsNecessaryBuilding(*_recipe)) return;
  if (const items::Recipe* const required = _items.GetRecipeWithResultItem(_recipe->Requirement))
    _list.FocusOnRecipie({.Recipe = required->Uid});
  engine::Pointer::Renew();  // or a double click would press the new card, too
}

void CraftStudiedInfoManager::Unblock() {
  if (_recipe) _unblockSandboxRecipesManager.Unblock(_recipe->Uid, [this] { SetRecipe(*_recipe); });
}

void CraftStudiedInfoManager::OnWantCraft(const std::string& recipeUid) {
  if (const items::Recipe* const found = recipeUid.empty() ? nullptr : _items.GetRecipe(recipeUid)) {
    SetRecipe(*found);
    if (CostRecipeForDublons(*found, false) >= 0) return OnCraftForDublons();
  }
  OnCraft();
}

void CraftStudiedInfoManager::OnCraft() {
  if (!_recipe || !_recipe->Result.Item || engine::clock::Game() < _timeBlockCraft) return;
  const items::Recipe& recipe = *_recipe;
  if (_rules.HasIngredients(recipe)) return OnEnoughIngridients(recipe);
  _tryRemoveItems.Fire({.Ingredients = _rules.Price(recipe),
                        .OnEnough = [this, &recipe] { OnEnoughIngridients(recipe); },
                        .Placement = "craft_" + recipe.Uid,
                        .RecipeUid = recipe.Uid});
}

/// Takes no dublons yet. `RemoveIngridients` does, once the thing is made or the building stands.
void CraftStudiedInfoManager::OnCraftForDublons() {
  if (!_recipe || !_recipe->Result.Item) return;
  if (_rules.HasIngredients(*_recipe)) return OnEnoughIngridients(*_recipe);
  _dublonSignals.DublonSubtract.Fire(  // fails, and offers dublons
      {.Value = CostRecipeForDublons(*_recipe, false), .Placement = "craft_for_dublons"});
}

void CraftStudiedInfoManager::OnEnoughIngridients(const items::Recipe& recipe) {
  const items::Item& item = *recipe.Result.Item;
  const int quantity = _rules.HowMany(recipe);
  const bool isFree = IsTutorialFreeBuild(item.GetUid());  // asked now: it is free until the player has it
  items::Cell cell;
  cell.Put(item, quantity);
  _recipe = &recipe;
  if (item.Kind == ThingClass::Build) return BuildNow(cell);

  _analytics.OnCraftItem(item.GetUid());
  _craftSaver.Add(item.GetUid());
  if (_inventoryManager.DistributionItemOnBelt(item, 0)) return OnCraftSuccess(recipe, isFree);
  const bool isPaid = TakesAPlaceOf(recipe, quantity);
  if (isPaid) RemoveIngridients(recipe);
  _addItemGroup.Fire({.Items = items::ItemsForAdd(cell),
                      .OnSpaceEnough = [=, this, &recipe](bool) { OnCraftSuccess(recipe, isFree || isPaid); },
                      .NoSpace =
                          [this, &recipe](const items::ItemsForAdd&) {
                            SetRecipe(recipe);
                            _view->Recipe().ShowInventoryFull();
                          },
                      .Placement = "craft",
                      .IfNotEnoughPlaceThenSendToMail = isPaid});
}

/// Whether a full backpack has room for the result only once the ingredients are gone.
bool CraftStudiedInfoManager::TakesAPlaceOf(const items::Recipe& recipe, int quantity) const {
  const items::Item& item = *recipe.Result.Item;
  if (quantity > item.StackSize) return false;
  if (_playerBackpacksManager.GetLargeBackpack()->IsEnoughSpace({item.GetUid()}, quantity)) return false;
  return std::ranges::any_of(_rules.Price(recipe), [this](const core::Ingredient& each) {
    return each.Amount > 0 && _rules.Owned(each) == each.Amount;
  });
}

void CraftStudiedInfoManager::BuildNow(items::Cell& cell) {
  if (!_recipe) return;
  if (_view && _view->Owner().IsActive()) _onBackFull.Fire();
  _replaceSignals.Craft.Fire();
  _craftBuilding.Fire(
      &cell, [this, &recipe = *_recipe] { OnBuildSuccess(recipe); },
      [this] { _alertsShow.Fire("CantBuildHere"); }, true);
  _statisticsHappened.Fire("build.item." + _recipe->Uid, 1);
}

void CraftStudiedInfoManager::OnBuildSuccess(const items::Recipe& recipe) {
  if (recipe.Kind == RecipeClass::Stations) _addExpirience.Fire(core::ExpType::Station);
  if (recipe.Kind == RecipeClass::Build) _addExpirience.Fire(core::ExpType::Building);
  _craftSaver.Add(recipe.Result.Thing.Uid);
  _analytics.OnCraftBuilding(recipe.Result.Thing.Uid);
  RemoveIngridients(recipe);
  _statisticsAdd.Fire("craft.item." + recipe.Uid, 1);
}

void CraftStudiedInfoManager::OnCraftSuccess(const items::Recipe& recipe, bool isPaid) {
  const std::string& result = recipe.Result.Thing.Uid;
  const int amount = recipe.Result.Amount;
  if (!isPaid) RemoveIngridients(recipe);
  if (recipe.Kind == RecipeClass::Stations) _addExpirience.Fire(core::ExpType::Station);
  core::AudioPlayer::PlayInScene(core::SoundType::Craft);
  _view->Recipe().ShowHint(amount, recipe.Icon, _localization.Get(result, "Name"));
  _statisticsAdd.Fire("achi.craft." + recipe.Uid, amount);
  _statisticsAdd.Fire("item.collect." + result, amount);
  SetRecipe(recipe);
  _list.Regroup();
  _timeBlockCraft = engine::clock::Game() + kCooldown;
  _view->Recipe().ShowCooldown(kCooldown);
  _statisticsInc.Fire("craft.item." + recipe.Uid);
}

void CraftStudiedInfoManager::RemoveIngridients(const items::Recipe& recipe) {
  const std::string& result = recipe.Result.Thing.Uid;
  if (_rules.IsLocked(recipe))  // the building menu can place a recipe before it is bought
    return _unblockSandboxRecipesManager.Unblock(recipe.Uid, [this] { _replaceSignals.Craft.Fire(); });
  if (!result.empty() && result == *core::Lessons::TutorialStation) return;
  const int price = CostRecipeForDublons(recipe, true);
  if (price > 0) _dublonSignals.DublonSubtract.Fire({.Value = price, .Placement = "craft_for_dublons"});
  if (price >= 0 || _rules.IsFree(recipe)) return;
  _containersProxy.RemoveItems(recipe.Ingredients, *_playerBackpacksManager.GetLargeBackpack(),
                               "Craft." + result);
}

void CraftStudiedInfoManager::SetSkins() {
  _view->Recipe().SetSkins(_skins.GetSkinsIconUI(Result(), _recipe->Icon),
                           [this](int index) { OnSkinClick(index); });
  const progression::SkinValue* const selected = GetSelectedSkin();
  if (selected && !IsBought(*selected)) _skinsSelector.Select(Result(), 0);  // the skin was only previewed
  EnableSkinBuyButton();
}

const progression::SkinValue* CraftStudiedInfoManager::GetSelectedSkin() const {
  const auto* const skins = _skins.GetSkinsForBuilding(Result());
  const int index = skins ? _skinsSelector.GetSelectedIndex(Result()) : 0;
  return index > 0 && index <= static_cast<int>(skins->size()) ? &(*skins)[index - 1] : nullptr;
}

std::string CraftStudiedInfoManager::SkinUid(const progression::SkinValue& skin) const {
  return Result() + "." + std::string(engine::NameOf(skin.Color));
}

void CraftStudiedInfoManager::OnSkinClick(int index) {
  _skinsSelector.Select(Result(), index);
  EnableSkinBuyButton();
}

void CraftStudiedInfoManager::EnableSkinBuyButton() {
  std::vector<bool> bought;
  if (const auto* const skins = _skins.GetSkinsForBuilding(Result()))
    for (const progression::SkinValue& skin : *skins) bought.push_back(IsBought(skin));
  SkinViewInCraft& view = _view->Recipe().Skins();
  view.SetPurchasedState(bought);
  view.Select(_skinsSelector.GetSelectedIndex(Result()));
  const progression::SkinValue* const skin = GetSelectedSkin();
  const bool isToBuy = skin && !IsBought(*skin) && _rules.IsLevelEnough(*_recipe);
  _view->Recipe().EnableSkinBuyButton(isToBuy, isToBuy ? skin->Cost : 0);
}

void CraftStudiedInfoManager::OnBuySkin() {
  const progression::SkinValue* const skin = GetSelectedSkin();
  if (!skin || IsBought(*skin)) return;
  _dublonSignals.DublonSubtract.Fire({.Value = skin->Cost,
                                      .OnEnough =
                                          [this, uid = SkinUid(*skin)] {
                                            _skinBuy.SetBought(uid);
                                            EnableSkinBuyButton();
                                          },
                                      .Placement = "skin_buy"});
}

std::optional<StudyTimers> CraftStudiedInfoManager::GetStudyTimer() const {
  const save::PlayerJson* const player = _playerManager.GetPlayerJson();
  if (!player) return {};
  const std::int64_t now = _timeProvider.GetTicks();
  for (size_t index = 0; index < std::min(player->RecipeUids.size(), player->RecipeTimers.size()); ++index) {
    const std::int64_t end = player->RecipeTimers[index];
    const std::int64_t left = end == kNoStudy ? 0 : (end - now) / engine::clock::kTicksPerSecond;
    if (left > 0) return StudyTimers{player->RecipeUids[index], static_cast<int>(left)};
  }
  return {};
}

}  // namespace game::stations
