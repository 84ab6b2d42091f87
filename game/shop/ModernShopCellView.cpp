#include "game/shop/ModernShopCellView.hpp"

#include "engine/scene/Describe.hpp"
#include "game/core/TimeUtil.hpp"
#include "game/ui/SceneObjectHelpers.hpp"
#include "game/ui/Sprites.hpp"

namespace game::shop {
namespace {

/// A line of text that isn't there leaves no gap.
void Show(engine::Label* label, const std::string& text) {
  if (!label) return;
  label->Owner().SetActive(!text.empty());
  label->SetText(text);
}

}  // namespace

COMPONENT(ModernShopCellView)
COMPONENT(OfferView)

void ModernShopCellView::Set(const ProductLook& product) {
  if (_icon) ui::UISupport::SetSprite(_icon, product.Icon);
  Show(_count, product.Count);
  Show(_name, product.Name);
  Show(_text, product.Text);
  Show(_price, product.Price);
  Show(_oldPrice, product.OldPrice);
  Show(_discount, product.Discount == 0 ? "" : "-" + std::to_string(product.Discount) + "%");
  ui::SceneObjectHelpers::SetActive(_coin, product.Coin);
  ui::SceneObjectHelpers::SetActive(_film, product.Film);
  _buy->SetBlockedWithChangeTransparency(product.Price == MarketProxy::kUnknown);
  SetThings(product.Things);
  SetTime(0);
}

void ModernShopCellView::SetTime(int secondsLeft) {
  Show(_time, secondsLeft > 0 ? core::TimeUtil::GetHMS(secondsLeft) : "");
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

}  // namespace game::shop
