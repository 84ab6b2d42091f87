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

void UIPurchasePopup::SetIcon(const std::string& icon, bool isBig, int quantity, bool isGold) {
  _bigIcon->Owner().SetActive(isBig);
  _smallIcon->Owner().SetActive(!isBig);
  ui::UISupport::SetSprite(isBig ? _bigIcon : _smallIcon, icon);
  _bigIcon->Color = isGold ? ui::kGold : engine::Color();
  _quantityText->Owner().SetActive(quantity != 0);
  _quantityText->SetText(std::to_string(quantity));
}

void UIPurchasePopup::Listen(const ui::Action& onClose, const ui::Action& onGo) {
  ui::UIAlertPopup::Listen(onClose);
  ListenTo(_goButton, onGo);
}

void PurchasePopupManager::Open(PurchasePopupValue value) {
  const std::string what = value.Things.empty() ? "" : Introduce(value.Things, _localization) + "\n";
  _view->Refresh(_localization.Get("Popups.Purchase.Header"),
                 what + _localization.Get("Popups.Purchase." + std::string(TextOf(value))));
  const bool isPlain = value.IsQuest || (value.IsTakeReward && value.Quantity == 1);
  _view->SetIcon(value.Icon, value.IsTakeReward || (value.IsBigIcon && !value.IsQuest),
                 isPlain ? 0 : value.Quantity, value.IsMoney);
  SetGo(value);
  _onCloseWindow = std::move(value.OnCloseWindow);
}

void PurchasePopupManager::SetGo(const PurchasePopupValue& value) {
  const std::string text = TextOf(value);
  const bool isWaiting = text != "Money" && text != "TakeReward" && _mail.IsInReach();
  if (!isWaiting) return _view->SetGo("");
  std::vector<std::string> names;
  for (const items::ItemForAdd& thing : value.Things) names.push_back(thing.Uid);
  _view->SetGo(_localization.Get(value.OnTake         ? "Buttons.Take"
                                 : _mail.IsBox(names) ? "Buttons.Open"
                                                      : "Buttons.ToMail"));
  _onGo = value.OnTake ? value.OnTake : [=, this] { _mail.Show(names); };
}

/// Closes the popup first, so that `OnCloseWindow` runs before anything else opens.
void PurchasePopupManager::OnGo() {
  const ui::Action go = std::exchange(_onGo, nullptr);
  Close();
  ui::Do(go);
}

void PurchaseDonePopupManager::Open(store::Goods goods) {
  if (goods.Reward.empty()) throw std::invalid_argument("nothing was bought with " + goods.Uid);
  const core::Ingredient& reward = goods.Reward.front();
  _view->Refresh(_localization.Get("Popups.Purchase.Header"), Introduce({{reward.Thing.Uid}}, _localization));
  _view->SetIcon(_items.Get(reward.Thing.Uid).Icon, true, reward.Amount);
  _view->SetGo("");
}

/// Runs `OnCloseWindow`, however the popup is closed.
void PurchasePopupManager::Hide(ui::Action onComplete) {
  AbstractWindowManager::Hide(
      [onComplete = std::move(onComplete), close = std::exchange(_onCloseWindow, nullptr)] {
        onComplete();
        if (close) close();
      });
}

}  // namespace game::windows
