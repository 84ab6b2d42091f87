#include "game/windows/PurchasePopup.hpp"

#include <stdexcept>

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::windows {
namespace {

const char* TextOf(const PurchasePopupValue& value) {
  if (value.IsQuest) return "Quest";
  if (value.IsTakeReward) return "TakeReward";
  if (value.IsLeft) return "Left";
  if (value.IsSuperBox) return "SuperBox";
  return value.IsMoney ? "Money" : "Items";
}

std::string Introduce(const std::vector<items::ItemForAdd>& things, ui::LocalizationManager& localization) {
  return "<b>" + items::ListOf(things, localization) + "</b>" +
         (things.size() == 1 ? "\n" + localization.Get(things.front().Uid, "Description") : "");
}

}  // namespace

COMPONENT(UIPurchasePopup)

void UIPurchasePopup::SetIcon(const std::string& icon, bool isBig, int quantity) {
  _bigIcon->Owner().SetActive(isBig);
  _smallIcon->Owner().SetActive(!isBig);
  ui::UISupport::SetSprite(isBig ? _bigIcon : _smallIcon, icon);
  _quantityText->Owner().SetActive(quantity != 0);
  _quantityText->SetText(std::to_string(quantity));
}

void PurchasePopupManager::Open(PurchasePopupValue value) {
  const std::string what = value.Things.empty() ? "" : Introduce(value.Things, _localization) + "\n";
  _view->Refresh(_localization.Get("Popups.Purchase.Header"),
                 what + _localization.Get("Popups.Purchase." + std::string(TextOf(value))));
  const bool isPrize = value.IsQuest || value.IsTakeReward;
  _view->SetIcon(value.Icon, isPrize ? !value.IsQuest : value.IsBigIcon, isPrize ? 0 : value.Quantity);
  _onCloseWindow = std::move(value.OnCloseWindow);
}

void PurchaseDonePopupManager::Open(store::Goods goods) {
  if (goods.Reward.empty()) throw std::invalid_argument("nothing was bought with " + goods.Uid);
  const core::Ingredient& reward = goods.Reward.front();
  _view->Refresh(_localization.Get("Popups.Purchase.Header"), Introduce({{reward.Thing.Uid}}, _localization));
  _view->SetIcon(_items.Get(reward.Thing.Uid).Icon, true, reward.Amount);
}

/// However it is closed.
void PurchasePopupManager::Hide(ui::Action onComplete) {
  AbstractWindowManager::Hide(
      [onComplete = std::move(onComplete), close = std::exchange(_onCloseWindow, nullptr)] {
        onComplete();
        if (close) close();
      });
}

}  // namespace game::windows
