#include "game/shop/RedMarkerShop.hpp"

#include "engine/scene/Describe.hpp"

namespace game::shop {

COMPONENT(RedMarkerShop)

void RedMarkerShop::Show(int mark) {
  _mark->SetActive(mark >= 0);
  _text->SetText(mark == 0 ? "!" : std::to_string(mark));
}

}  // namespace game::shop
