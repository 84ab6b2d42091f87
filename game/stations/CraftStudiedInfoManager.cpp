#include "game/stations/CraftStudiedInfoManager.hpp"

#include <climits>

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/items/ItemsForAdd.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/shop/ShopInCraftManager.hpp"

namespace game::stations {
namespace {

using core::SaveSwitches;
using items::RecipeClass;
using items::ThingClass;
using quests::QuestManager;

constexpr double kRest = 2;  // seconds after a craft
constexpr std::int64_t kNoStudy = INT64_MAX;

}  // namespace

CraftStudiedInfoManager::CraftStudiedInfoManager() : _position(core::kPlayerPosition.Read()) {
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
  const bool isAway = !SaveSwitches::SandboxEnabled && _position->Value() != core::PositionType::Anchor;
  if (!std::exchange(_isRecipeWasChanged, false) && !isAway) return Refresh();
  ResetRecipe();
  _recipeReset.Fire();
}

void CraftStudiedInfoManager::Unlisten() {
  _view->Unlisten();
  _shopInCraftManager.Close();
  _recipeSelect.Leave(this, &CraftStudiedInfoManager::SetRecipe);
  _tabSwitchNow.Leave(this, &CraftStudiedInfoManager::OnTabSwitch);
}

void CraftStudiedInfoManager::ChangeRecipe(const items::Recipe& recipe) {
  if (!_recipe || _recipe->Uid != recipe.Uid) _isRecipeWasChanged = true;
  _recipe = &recipe;
  CurrentTab = recipe.Type;
}

void CraftStudiedInfoManager::Refresh() { _recipe ? SetRecipe(*_recipe) : ResetRecipe(); }

void CraftStudiedInfoManager::ResetRecipe() {
  _view->ResetRecipe();
  const bool isOpen = core::Lessons::TutorialDone && !SaveSwitches::SandboxEnabled;
  engine::Object& place = _view->GetShopInCraft(isOpen);
  if (isOpen) _shopInCraftManager.CreateShop(place, _list.OpenTab());
}

void CraftStudiedInfoManager::OnTabSwitch(const std::string& name, bool withChange) {
  CurrentTab = name;
  if (withChange || !_recipe) ResetRecipe();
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
  const bool isFree = IsTutorialFreeBuild(Result()), isSandbox = SaveSwitches::SandboxEnabled;
  if (isSandbox) {
    if (!_rules.IsOpenInSandbox(*_recipe)) return view.SetUnblock(_unblockSandboxRecipesManager.Cost());
    return view.SetCraft(*backpack, false, isFree);
  }
  if (const std::string why = _rules.WhyLater(*_recipe); !why.empty()) {
    if (!core::Lessons::TutorialDone && !isFree) return view.SetYellowStripes(why);
    return view.SetNotEnoughLevel(why, *backpack, !IsNecessaryBuilding(*_recipe));
  }
  if (const int cost = CostRecipeForDublons(*_recipe, false); cost >= 0) return view.SetCraftForDublons(cost);
  view.SetCraft(*backpack, _rules.IsAlreadyHad(*_recipe), isFree);
}

/// Leads to what has to be built first.
void CraftStudiedInfoManager::OnRequired() {
  if (IsNecessaryBuilding(*_recipe)) return;
  if (const items::Recipe* const required = _items.GetRecipeWithResultItem(_recipe->Requirement))
    _list.FocusOnRecipie({.Recipe = required->Uid});
}

void CraftStudiedInfoManager::Unblock() {
  if (_recipe) _unblockSandboxRecipesManager.Unblock(_recipe->Uid, [this] { Refresh(); });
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
  Ingredients ingredients;
  for (const core::Ingredient& each : recipe.Ingredients)
    if (each.Item) ingredients.push_back(each);
  if (SaveSwitches::SandboxEnabled) return OnEnoughIngridients(recipe, ingredients);
  if (IsTutorialFreeBuild(Result())) ingredients.clear();
  _tryRemoveItems.Fire({.Ingredients = ingredients,
                        .OnEnough = [=, this, &recipe] { OnEnoughIngridients(recipe, ingredients); },
                        .Placement = "craft_" + recipe.Uid,
                        .RecipeUid = recipe.Uid});
}

/// The price is due when it stands.
void CraftStudiedInfoManager::OnCraftForDublons() {
  if (!_recipe || !_recipe->Result.Item) return;
  const int cost = CostRecipeForDublons(*_recipe, false);
  if (SaveSwitches::SandboxEnabled || _playerManager.GetPlayerJson()->Dublon >= cost)
    return OnEnoughIngridients(*_recipe, _recipe->Ingredients);
  _dublonSignals.DublonSubtract.Fire({.Value = cost, .Placement = "craft_for_dublons"});  // offers some
}

void CraftStudiedInfoManager::OnEnoughIngridients(const items::Recipe& recipe,
                                                  const Ingredients& ingredients) {
  const items::Item& item = *recipe.Result.Item;
  const int amount = item.Kind == ThingClass::Build ? Count(ingredients) : recipe.Result.Amount;
  int quantity = amount == 0 || item.Single || recipe.Type == "Production" ? 1 : amount;
  if (SaveSwitches::SandboxEnabled) quantity = 1000;
  const bool isGift = IsTutorialFreeBuild(item.GetUid());  // which it no longer is once the player has it
  if (isGift) quantity = core::Lessons::TutorialStationCount;
  items::Cell cell;
  cell.Put(item, quantity);
  _recipe = &recipe;
  if (item.Kind == ThingClass::Build) return BuildNow(cell);

  _analytics.OnCraftItem(item.GetUid());
  _craftSaver.Add(item.GetUid());
  if (_inventoryManager.DistributionItemOnBelt(item, 0)) return OnCraftSuccess(recipe, isGift);
  const bool isPaid = !isGift && TakesAPlaceOf(ingredients, item, quantity);
  if (isPaid) RemoveIngridients(recipe);
  _addItemGroup.Fire({.Items = items::ItemsForAdd(cell),
                      .OnSpaceEnough = [=, this, &recipe](bool) { OnCraftSuccess(recipe, isGift || isPaid); },
                      .NoSpace =
                          [this, &recipe](const items::ItemsForAdd&) {
                            SetRecipe(recipe);
                            _view->Recipe().ShowInventoryFull();
                          },
                      .Placement = "craft",
                      .IfNotEnoughPlaceThenSendToMail = isPaid});
}

/// Full pockets have room for it only once its ingredients are gone.
bool CraftStudiedInfoManager::TakesAPlaceOf(const Ingredients& ingredients, const items::Item& item,
                                            int quantity) const {
  const auto backpack = _playerBackpacksManager.GetLargeBackpack();
  if (SaveSwitches::SandboxEnabled || quantity > item.StackSize) return false;
  if (backpack->IsEnoughSpace(core::ThingType{item.GetUid()}, quantity)) return false;
  return std::ranges::any_of(ingredients, [&](const core::Ingredient& each) {
    return each.Amount > 0 && backpack->Count(each.Thing) == each.Amount;
  });
}

/// How many the player has the ingredients for.
int CraftStudiedInfoManager::Count(const Ingredients& ingredients) {
  int most = INT_MAX;
  if (SaveSwitches::SandboxEnabled) return most;
  const auto backpack = _playerBackpacksManager.GetLargeBackpack();
  for (const core::Ingredient& each : ingredients) {
    if (!each.Item) continue;
    if (each.Amount == 0) return 1;
    most = std::min(most, backpack->Count(each.Thing) / each.Amount);
  }
  return most;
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
  _timeBlockCraft = engine::clock::Game() + kRest;
  _view->Recipe().Rest(kRest);
  _statisticsInc.Fire("craft.item." + recipe.Uid);
}

void CraftStudiedInfoManager::RemoveIngridients(const items::Recipe& recipe) {
  const std::string& result = recipe.Result.Thing.Uid;
  if (SaveSwitches::SandboxEnabled) {
    // The building menu lets the player place one that isn't bought yet.
    if (!_rules.IsOpenInSandbox(recipe))
      _unblockSandboxRecipesManager.Unblock(recipe.Uid, [this] { _replaceSignals.Craft.Fire(); });
    return;
  }
  if (!result.empty() && result == *core::Lessons::TutorialStation) return;
  const int price = CostRecipeForDublons(recipe, true);
  if (price > 0) _dublonSignals.DublonSubtract.Fire({.Value = price, .Placement = "craft_for_dublons"});
  if (price >= 0) return;
  _containersProxy.RemoveItems(recipe.Ingredients, *_playerBackpacksManager.GetLargeBackpack(),
                               "Craft." + result);
}

void CraftStudiedInfoManager::SetSkins() {
  _view->Recipe().SetSkins(_skins.GetSkinsIconUI(Result(), _recipe->Icon),
                           [this](int index) { OnSkinClick(index); });
  const progression::SkinValue* const selected = GetSelectedSkin();
  if (selected && !IsBought(*selected)) _skinsSelector.Select(Result(), 0);  // it was only looked at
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
  const bool isToBuy =
      skin && !IsBought(*skin) && (SaveSwitches::SandboxEnabled || _rules.IsLevelEnough(*_recipe));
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
