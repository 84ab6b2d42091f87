#include "game/shop/ShowShopUID.hpp"

#include "engine/base/Clock.hpp"
#include "engine/scene/Describe.hpp"

namespace game::shop {

COMPONENT(ShowShopUID)

void ShowShopUID::ShowUid(const std::string& uid, const std::string& price) {
  _prices.push_back(uid + " = " + price);
  if (_prices.size() > _lines.size()) _prices.pop_front();
  _timeShow = engine::clock::Game() + _maxTimeShow;
  Refresh();
}

void ShowShopUID::OnFrame() {
  if (_timeShow == 0 || engine::clock::Game() < _timeShow) return;
  _timeShow = 0;
  _prices.clear();
  Refresh();
}

/// The newest line is green, the others are red.
void ShowShopUID::Refresh() {
  for (size_t line = 0; line < _lines.size(); ++line) {
    const bool isShown = line < _prices.size();
    _lines[line]->Owner().Parent()->SetActive(isShown);
    if (!isShown) continue;
    _lines[line]->SetText(_prices[line]);
    const bool isNewest = line + 1 == _prices.size();
    _lines[line]->Color = isNewest ? engine::Color{0, 0.5f, 0} : engine::Color{0.8f, 0, 0};
  }
}

}  // namespace game::shop
