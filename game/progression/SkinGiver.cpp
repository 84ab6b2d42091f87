#include "game/progression/SkinGiver.hpp"

#include <algorithm>

namespace game::progression {

SkinTakePopupValue SkinGiver::Give(const items::Item& skin) {
  const std::string& uid = skin.GetUid();
  SkinTakePopupValue shown{uid.substr(0, uid.find('.')), skin.SkinColor, _owned.IsBought(uid)};
  if (!shown.IsAlreadyBought) {
    _owned.SetBought(uid);
    return shown;
  }
  shown.Price = PriceOf(shown.Building, skin.SkinColor);
  _dublons.DublonAdd.Fire(shown.Price, "skin_again");
  return shown;
}

int SkinGiver::PriceOf(const std::string& building, ui::ColorType color) const {
  const std::vector<SkinValue>* const skins = _skins.GetSkinsForBuilding(building);
  if (!skins) return 0;
  const auto skin = std::ranges::find(*skins, color, &SkinValue::Color);
  return skin == skins->end() ? 0 : skin->Cost;
}

}  // namespace game::progression
