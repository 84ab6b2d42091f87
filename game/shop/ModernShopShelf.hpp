// Cards of the shop in lines. A small card takes one place of its line, a wide one two.
#pragma once

#include "game/shop/ModernShopCards.hpp"
#include "game/shop/ModernShopCellView.hpp"

namespace game::shop {

class ModernShopShelf : public engine::Component {
 public:
  void Inject(engine::Container& scene, items::HintStatusManager* hints) {
    _scene = &scene;
    _hints = hints;
  }

  void Show(std::vector<ShopCard> cards);
  void ScrollToTop() { _area->SetPosition({0, 1}); }
  /// `onCard` gets the index of the card whose price is pressed.
  void Listen(std::function<void(int)> onCard) { _onCard = std::move(onCard); }
  void Unlisten() { _onCard = nullptr; }

 private:
  using Views = std::vector<engine::Ref<ModernShopCellView>>;

  void OnStarted() override;
  void OnFrame() override;
  void ShowTimes();
  ModernShopCellView& Take(ShopCard::Shape shape);
  void Place(engine::Rect& card, int line, int from, int places);

  engine::Ref<engine::ScrollArea> _area;
  std::vector<engine::Ref<engine::Object>> _shapes;  // a card of each shape, to be copied
  int _places = 4;                                   // how many small cards a line takes
  float _spacing = 12;
  FIELDS(ModernShopShelf, _area, _shapes, _places, _spacing)

  std::vector<ShopCard> _cards;
  Views _views;     // one for each of `_cards`
  Views _spare[3];  // unused views, by shape
  std::function<void(int)> _onCard;
  std::int64_t _shownSecond = 0;
  engine::Container* _scene = nullptr;
  items::HintStatusManager* _hints = nullptr;
};

}  // namespace game::shop
