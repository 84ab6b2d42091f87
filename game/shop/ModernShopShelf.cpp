#include "game/shop/ModernShopShelf.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"

namespace game::shop {

COMPONENT(ModernShopShelf)

/// Closes an open hint when the cards scroll away from it.
void ModernShopShelf::OnStarted() {
  _area->Scrolled.Add([this](const glm::vec2& position) {
    constexpr float kSpring = 0.01f;  // at either end the cards swing a little
    const float beyond = std::max(position.y - 1, -position.y);
    if (_hints && (beyond <= 0 || beyond >= kSpring)) _hints->Close();
  });
}

void ModernShopShelf::Show(std::vector<ShopCard> cards) {
  for (size_t index = _cards.size(); index-- > 0;) {  // backwards, so `Take` returns the first card first
    _views[index]->Owner().SetActive(false);
    _spare[static_cast<int>(_cards[index].Kind)].push_back(_views[index]);
  }
  _views.clear();
  _cards = std::move(cards);
  int line = 0, place = 0;
  for (size_t index = 0; index < _cards.size(); ++index) {
    const ShopCard& card = _cards[index];
    const int places = card.Kind == ShopCard::Shape::Small ? 1 : 2;
    const bool isNewLine = index > 0 && card.Line != _cards[index - 1].Line;
    if (place > 0 && (isNewLine || place + places > _places)) {
      ++line;
      place = 0;
    }
    ModernShopCellView& view = Take(card.Kind);
    Place(*view.Owner().Find<engine::Rect>(), line, std::exchange(place, place + places), places);
    view.Set(card.Look);
    view.BuyButton()->Listen([this](int number) { ui::Do(_onCard, number); }, static_cast<int>(index));
    _views.emplace_back(view);
  }
  const float height = _shapes.front()->Find<engine::Rect>()->GetSize().y + _spacing;
  _area->GetContent().SetHeight(_cards.empty() ? 0 : height * static_cast<float>(line + 1) - _spacing);
  ShowTimes();
}

ModernShopCellView& ModernShopShelf::Take(ShopCard::Shape shape) {
  const int kind = static_cast<int>(shape);
  if (_spare[kind].empty()) {
    engine::Object& card = engine::Instantiate(*_scene, *_shapes[kind], &_area->GetContent().Owner());
    _spare[kind].emplace_back(*card.Find<ModernShopCellView>());
    _spare[kind].back()->BuyButton()->SetUpClick(true);
  }
  ModernShopCellView& view = *_spare[kind].back();
  _spare[kind].pop_back();
  view.Owner().SetActive(true);
  return view;
}

void ModernShopShelf::Place(engine::Rect& card, int line, int from, int places) {
  const float height = card.GetSize().y, all = static_cast<float>(_places);
  const float left = static_cast<float>(from) / all, part = static_cast<float>(places) / all;
  card.SetAnchors({left, 1}, {left + part, 1});
  card.SetSize({_spacing * (part - 1), height});
  card.SetPosition({_spacing * left, -(height + _spacing) * static_cast<float>(line)});
}

void ModernShopShelf::OnFrame() {
  const auto second = static_cast<std::int64_t>(engine::clock::Real());
  if (std::exchange(_shownSecond, second) != second) ShowTimes();
}

void ModernShopShelf::ShowTimes() {
  for (size_t index = 0; index < _cards.size(); ++index) {
    if (!_cards[index].GetTimes) continue;
    const auto [wait, left] = _cards[index].GetTimes();
    _views[index]->SetWait(wait);
    _views[index]->SetTime(left);
  }
}

}  // namespace game::shop
