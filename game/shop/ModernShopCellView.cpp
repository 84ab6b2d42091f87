#include "game/shop/ModernShopCellView.hpp"

#include "engine/scene/Describe.hpp"
#include "game/analytics/AbTestManager.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::shop {
namespace {

using ui::SceneObjectHelpers;

/// Hides a label without text, so that it leaves no gap.
void Show(engine::Label* label, const std::string& text) {
  if (!label) return;
  label->Owner().SetActive(!text.empty());
  label->SetText(text);
}

}  // namespace

COMPONENT(ModernShopCellView)
COMPONENT(OfferView)

void ModernShopCellView::Set(const ProductLook& product) {
  _product = product;
  ui::UISupport::SetSprite(_icon, product.Icon);
  _icon->Color = product.IsGold ? ui::kGold : engine::Color();
  Show(_count, product.Count);
  Show(_name, product.Name);
  Show(_text, product.Text);
  Show(_oldPrice, product.OldPrice);
  SetHint(product.Hint);
  SetThings(product.Things);
  SetRibbon();
  SceneObjectHelpers::SetActive(_info, !product.Box.empty());
  SetTime(0);
  SetWait(0);
}

void ModernShopCellView::SetHint(const std::string& item) {
  if (!_hint) return;
  _hint->Owner().SetActive(!item.empty());
  _hint->Set(item, &_hint->Owner(), {0, 30}, items::HintDirection::Above);
  _hint->SetCellAsItem();
}

void ModernShopCellView::SetThings(const std::vector<ProductLook::Thing>& things) {
  if (_things.empty()) return;
  const size_t shown = things.size() > _things.size() ? _things.size() - 1 : things.size();
  for (size_t place = 0; place < _things.size(); ++place) {
    _things[place]->Owner().SetActive(place < shown);
    if (place >= shown) continue;
    const auto& [item, quantity] = things[place];
    _things[place]->Set(*item, quantity > 1 ? quantity : 0, false, -1);
  }
  Show(_more, shown < things.size() ? "+" + std::to_string(things.size() - shown) : "");
  _things.front()->Owner().Parent()->SetActive(!things.empty());
}

/// The discount, if there is one, replaces the ribbon's own text.
void ModernShopCellView::SetRibbon() {
  const std::string discount = _product.Discount == 0 ? "" : "-" + std::to_string(_product.Discount) + "%";
  Show(_discount, discount);
  const std::string& ribbon = discount.empty() ? _product.Ribbon : discount;
  Show(_ribbonText, ribbon);
  SceneObjectHelpers::SetActive(_ribbon, !ribbon.empty());
  if (_ribbon) _ribbon->Color = _product.RibbonColor;
}

void ModernShopCellView::SetTime(int secondsLeft) {
  Show(_time, secondsLeft > 0 ? core::TimeUtil::GetHMS(secondsLeft) : "");
  SceneObjectHelpers::SetActive(_clock, secondsLeft > 0);
}

void ModernShopCellView::SetWait(int seconds) {
  const bool isOver = seconds <= 0;
  SceneObjectHelpers::SetActive(_coin, isOver && _product.Coin);
  SceneObjectHelpers::SetActive(_film, isOver && _product.Film);
  Show(_price, isOver         ? _product.Price
               : seconds < 60 ? std::to_string(seconds)
                              : core::TimeUtil::GetHMS(seconds));
  _buy->Owner().SetActive(!_product.Price.empty());
  _buy->SetBlockedWithChangeTransparency(!isOver || _product.Price == MarketProxy::kUnknown);
}

void OfferView::Inject(const analytics::AbTestManager& trials) {
  const bool isPlain = trials.GetGroupForTest("offer_screens") == core::AbTestGroupName::Old_Offer_Screens;
  for (const auto& part : _splendour) part->SetActive(!isPlain);
}

}  // namespace game::shop
