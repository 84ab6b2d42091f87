#include "game/stations/UpgradeStationManager.hpp"

#include <algorithm>
#include <cmath>

#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::stations {

COMPONENT(UIUpgradeStationPanel)

void ShowPrice(const std::vector<engine::Ref<items::UIUpgradableResultSlot>>& slots,
               const std::vector<core::Ingredient>& price, const items::StackContainer& backpack) {
  for (size_t index = 0; index < slots.size(); ++index) {
    const bool isShown = index < price.size() && price[index].Item;
    ui::SceneObjectHelpers::SetActive(slots[index], isShown);
    if (isShown)
      slots[index]->Set(*price[index].Item, price[index].Amount, false, backpack.Count(price[index].Thing));
  }
}

void UIUpgradeStationPanel::Listen(const ui::Action& onBack, const ui::Action& onUpgrade) {
  ListenToClose(onBack);
  ListenTo(_upgrade, onUpgrade);
}
void UIUpgradeStationPanel::SetStation(const std::string& name, const std::string& level,
                                       const std::string& icon) {
  _name->SetText(name);
  _level->SetText(level);
  ui::UISupport::SetSprite(_icon, icon);
}
void UIUpgradeStationPanel::SetIngredients(const std::vector<core::Ingredient>& price,
                                           const items::StackContainer& backpack) {
  ShowPrice(_slots, price, backpack);
}
void UIUpgradeStationPanel::SetRecipes(const std::vector<UpgradeStationValue>& recipes) {
  constexpr float kRow = 62;   // height in units, with the space below
  constexpr size_t kMost = 3;  // rows that are seen at once
  _recipes->Owner().SetActive(!recipes.empty());
  _recipes->Owner().Find<engine::Rect>()->SetHeight(kRow * std::min(recipes.size(), kMost));
  _recipes->Show(recipes);
}

void UpgradeStationManager::Show() {
  _instance = _stationManager.Current;
  AbstractWindowManager::Show();
}

void UpgradeStationManager::Listen() {
  _level = _instance->Find("Level");
  _timer = _instance->Find("ProcessCount");
  const auto back = [this] {
    Close();
    _statisticsInc.Fire("upgrade.window.close");
  };
  _view->Listen(back, [this] { OnUpgrade(); });
  _statisticsInc.Fire("window.upgrade." + _instance->Name() + ".open");
  ShowWindow();
}

const StationUpgrade& UpgradeStationManager::Next() const {
  const std::vector<StationUpgrade>& steps = _instance->Type->Upgrades;
  return steps.at(std::clamp<std::int64_t>(_level->Value, 0, steps.size() - 1));
}

std::vector<core::Ingredient> UpgradeStationManager::Price() const {
  return _freeUpgrade.IsFree(*_instance) ? std::vector<core::Ingredient>() : Next().Ingredients;
}

void UpgradeStationManager::ShowWindow() {
  const std::string& name = _instance->Name();
  const char* const level = _freeUpgrade.IsFree(*_instance) ? "Crafting.FreeLevel" : "Crafting.Level";
  _view->SetStation(_localization.Get(name, "Name"), _localization.GetText(level, _instance->GetLevel() + 1),
                    _items.Get(name).Icon);
  _view->SetIngredients(Price(), *_playerBackpacksManager.GetLargeBackpack());
  _view->SetTime(core::TimeUtil::GetHMS(Next().Time));
  _view->SetRecipes(Changes());
}

std::vector<UpgradeStationValue> UpgradeStationManager::Changes() const {
  const auto change = [&](const std::string& item, float seconds, int now, int next) {
    const auto with = [=](int bonus) {
      return core::TimeUtil::GetHMS(
          static_cast<int>(std::nearbyint(seconds * (1 - static_cast<float>(bonus) / 100))));
    };
    return UpgradeStationValue{_localization.Get(item, "Name"), _items.Get(item).Icon, with(now), with(next)};
  };
  const int level = static_cast<int>(_level->Value);
  std::vector<UpgradeStationValue> changes;
  if (_instance->Kind() == StationKind::Collector) {
    const auto& steps = _instance->Type->Upgrades;
    const int now = level > 0 ? steps.at(level - 1).Recipes.at(0).TimeCoef() : 0;
    changes.push_back(change(_instance->Name(), _extraSettings.CollectorMinutesReadyResource * 60, now,
                             Next().Recipes.at(0).TimeCoef()));
    return changes;
  }
  size_t learned = 0;  // new recipes come first
  for (const UpgradeRecipe& upgrade : Next().Recipes)
    for (const StationRecipe& recipe : _instance->Type->Recipes) {
      if (recipe.Uid != upgrade.Recipe) continue;
      UpgradeStationValue value = change(recipe.Product()->Thing.Uid, static_cast<float>(recipe.Duration()),
                                         _instance->GetBonus(recipe), upgrade.TimeCoef());
      const bool isNew = recipe.Level > level + 1;
      if (isNew) value.Now = _localization.Get("Crafting.New");
      changes.insert(isNew ? changes.begin() + static_cast<int>(learned++) : changes.end(), value);
    }
  return changes;
}

void UpgradeStationManager::OnUpgrade() {
  if (_freeUpgrade.IsFree(*_instance)) {
    _freeUpgrade.EnableFreeForCampfire();  // the speed-up is free as well
    return OnEnoughIngredients();
  }
  _tryRemoveItems.Fire({.Ingredients = Next().Ingredients,
                        .OnEnough = [this] { OnEnoughIngredients(); },
                        .Placement = "buy.ingridients.upgrade",
                        .RecipeUid = "buy.ingridients.upgrade." + _instance->Name()});
}

void UpgradeStationManager::OnEnoughIngredients() {
  const bool hasBegun = _gameTimer.GetTimer(static_cast<int>(_timer->Value));  // else its timer was lost
  if (hasBegun) return Close();
  _containersProxy.RemoveItems(Price(), *_playerBackpacksManager.GetLargeBackpack(),
                               "Upgrade." + _instance->Name());
  _timer->Value = _gameTimer.Start(static_cast<float>(Next().Time), false, false);
  Close();
}

}  // namespace game::stations
