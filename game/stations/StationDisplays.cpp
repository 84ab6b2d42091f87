#include "game/stations/StationDisplays.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::stations {
namespace {

bool HasEffects(items::ThingClass kind) {
  using items::ThingClass;
  return kind == ThingClass::Consumable || kind == ThingClass::Hat || kind == ThingClass::Cape ||
         kind == ThingClass::Pants || kind == ThingClass::Boots;
}

}  // namespace

COMPONENT(UIUpgradableResultDisplay)
COMPONENT(UIUpgradableDisplay)

void UIUpgradableResultDisplay::OnCreated() {
  engine::Object& output = _output->Owner();
  _descr = output.FindOrAdd<items::ItemObjectDescription>();
  _desc = output.FindOrAdd<items::ItemObjectFindDescription>();
  if (_di) engine::Inject(*_di, output);
}

void UIUpgradableResultDisplay::Listen(ui::Action onBack, ui::Action onCook) {
  _back->Listen(std::move(onBack));
  _cook->Listen(std::move(onCook));
}
void UIUpgradableResultDisplay::Unlisten() {
  _back->Unlisten();
  _cook->Unlisten();
}

void UIUpgradableResultDisplay::EnableHintEndSlots(bool on) {
  ui::SceneObjectHelpers::ShowEither(_hintEndSlots, &_cook->Owner(), on);
}

void UIUpgradableResultDisplay::SetRecipe(const StationRecipe& recipe, const items::StackContainer& container,
                                          const std::vector<player::WindowView>& effects) {
  for (int index = 0; index < static_cast<int>(_input.size()); ++index) SetInput(index, recipe, container);
  if (!recipe.Result.empty() && recipe.Result.front().Item) {
    const core::Ingredient& result = recipe.Result.front();
    SetDescription(*result.Item);
    _output->Set(*result.Item, result.Amount, false, -1);
  }
  SetEffects(effects);
}

void UIUpgradableResultDisplay::SetInput(int index, const StationRecipe& recipe,
                                         const items::StackContainer& container) {
  const core::Ingredient* const ingredient =
      index < static_cast<int>(recipe.Consume.size()) ? &recipe.Consume[index] : nullptr;
  if (ingredient && ingredient->Item)
    _input[index]->Set(*ingredient->Item, ingredient->Amount, false, container.Count(ingredient->Thing));
  else
    ui::SceneObjectHelpers::Deactivate(_input[index]);
}

void UIUpgradableResultDisplay::SetDescription(const items::Item& item) {
  const bool hasEffects = HasEffects(item.Kind);
  _descr->SetEnabled(hasEffects);
  _desc->SetEnabled(!hasEffects);
  hasEffects ? _descr->SetItem(&item) : _desc->SetItem(&item);
}

void UIUpgradableResultDisplay::SetEffects(const std::vector<player::WindowView>& effects) {
  ui::SceneObjectHelpers::SetActive(_effectContent, !effects.empty());
  for (size_t index = 0; index < _effectViews.size(); ++index) {
    const bool isShown = index < effects.size();
    ui::SceneObjectHelpers::SetActive(_effectViews[index], isShown);
    if (isShown) _effectViews[index]->Set(effects[index].Value, effects[index].Icon);
  }
}

void UIUpgradableDisplay::Listen(ui::Action onUpgradeEnabled, ui::Action onSpeedUp) {
  _upgradeEnabled->Listen(std::move(onUpgradeEnabled));
  _speedUp->Listen(std::move(onSpeedUp));
}
void UIUpgradableDisplay::Unlisten() {
  _upgradeEnabled->Unlisten();
  _speedUp->Unlisten();
}

void UIUpgradableDisplay::SetMaxLevel() {
  _progressBar->SetValue(1);
  ui::SceneObjectHelpers::Deactivate(_upgradeEnabled);
  ui::SceneObjectHelpers::Deactivate(_speedUp);
  ui::SceneObjectHelpers::Deactivate(_remainingTimeForUpgrade);
  ui::SceneObjectHelpers::Deactivate(_progressBar);
  ui::SceneObjectHelpers::Deactivate(_nextLevel);
  ui::SceneObjectHelpers::Activate(_maxLevel);
}

void UIUpgradableDisplay::SetLevel(const std::string& prev, const std::string& next) {
  ui::SceneObjectHelpers::Activate(_progressBar);
  ui::SceneObjectHelpers::Activate(_prevLevel);
  ui::SceneObjectHelpers::Activate(_nextLevel);
  _prevLevel->SetText(prev);
  _nextLevel->SetText(next);
}

void UIUpgradableDisplay::SetProgress(float normalized, bool isSpeedUp) {
  const bool isUpgrading = normalized > 0 && normalized < 1;
  ui::SceneObjectHelpers::Deactivate(_maxLevel);
  _progressBar->SetValue(normalized);
  ui::SceneObjectHelpers::SetActive(_remainingTimeForUpgrade, isUpgrading);
  ui::SceneObjectHelpers::SetActive(_upgradeEnabled, !isUpgrading);
  ui::SceneObjectHelpers::SetActive(_speedUp, isUpgrading && isSpeedUp);
}

}  // namespace game::stations
