#include "game/windows/ConstructionUpgradePopup.hpp"

#include "engine/scene/Describe.hpp"
#include "game/stations/UpgradeStationManager.hpp"
#include "game/ui/Sprites.hpp"

namespace game::windows {

COMPONENT(UIConstructionUpgradePopup)

void UIConstructionUpgradePopup::Set(const std::string& header, const std::string& currentIcon,
                                     const std::string& nextIcon) {
  _header->SetText(header);
  ui::UISupport::SetSprite(_currentLevel, currentIcon);
  ui::UISupport::SetSprite(_nextLevel, nextIcon);
}

void UIConstructionUpgradePopup::SetIngredients(const std::vector<core::Ingredient>& price,
                                                const items::StackContainer& backpack) {
  stations::ShowPrice(_ingredients, price, backpack);
}

/// Closes only by buttons, since a press beside the popup is no answer.
void UIConstructionUpgradePopup::Listen(const ui::Action& onUpgrade, const ui::Action& onClose) {
  ListenTo(_upgrade, onUpgrade);
  ListenTo(_cancel, onClose);
  ListenTo(_close, onClose);
}

void ConstructionUpgradePopupManager::Listen() {
  _view->Set(_localization.Get(_data.Construction, "Name"), _data.CurrentIcon, _data.NextIcon);
  _view->SetIngredients(_data.Ingredients, *_backpacks.GetLargeBackpack());
  _view->Listen([this] { OnUpgrade(); }, OnBack());
}

void ConstructionUpgradePopupManager::OnUpgrade() {
  const auto upgrade = [this, onEnough = _data.OnEnough] {
    ui::Do(onEnough);
    Close();
  };
  _tryRemoveItems.Fire({.Ingredients = _data.Ingredients,
                        .OnEnough = upgrade,
                        .Placement = "Construction.Upgrade",
                        .RecipeUid = "Construction.Upgrade." + _data.Construction});
}

}  // namespace game::windows
