// What strangers wear and wield.
#pragma once

#include <map>

#include "engine/container/Bound.hpp"
#include "engine/scene/Object.hpp"
#include "game/enemies/IBotEquipment.hpp"
#include "game/items/Items.hpp"

namespace game::enemies {

/// What a figure holds.
class BotWeaponEquipment : public engine::Component {
 public:
  /// In the place of what it held; nothing for "".
  void Equip(const std::string& weapon);

 private:
  engine::Ref<engine::Object> _rightHand;
  FIELDS(BotWeaponEquipment, _rightHand)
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
