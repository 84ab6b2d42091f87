// What strangers wear and wield.
#pragma once

#include <map>

#include "engine/container/Bound.hpp"
#include "engine/scene/Object.hpp"
#include "game/enemies/IBotEquipment.hpp"
#include "game/items/Items.hpp"

namespace game::enemies {

/// The weapons in a stranger's hands.
class BotWeaponEquipment : public engine::Component {
 public:
  // Puts the weapon into the hand, in place of the last one. "" empties the hand.
  void Equip(const std::string& weapon, bool rightHand);
  void EquipRightHand(const std::string& weapon) { Equip(weapon, true); }
  void EquipLeftHand(const std::string& weapon) { Equip(weapon, false); }
  void ShowCurrentWeapon(bool showRight, bool showLeft);

 private:
  engine::Ref<engine::Object> _rightHand, _leftHand;
  FIELDS(BotWeaponEquipment, _rightHand, _leftHand)
};

class BotEquipmentManager : public IBotEquipment {
 public:
  void Equip(engine::Object& bot, const std::vector<std::string>& clothSet, const std::string& weapon);
  std::vector<std::string> GetMyCloth(const engine::Object& bot) const override;

 private:
  const items::Items& _items = engine::Bound();
  std::map<int, std::vector<std::string>> _botsCloth;  // by the id of the body
};

}  // namespace game::enemies
