#include "game/enemies/BotEquipmentManager.hpp"

#include "engine/base/Log.hpp"
#include "engine/scene/Animator.hpp"
#include "engine/scene/Describe.hpp"
#include "game/bundles/Resources.hpp"
#include "game/player/BotClothEquipment.hpp"

namespace game::enemies {

COMPONENT(BotWeaponEquipment)

void BotWeaponEquipment::ShowCurrentWeapon(bool showRight, bool showLeft) {
  for (engine::Object* const held : _rightHand->Children()) held->SetActive(showRight);
  for (engine::Object* const held : _leftHand->Children()) held->SetActive(showLeft);
}

void BotWeaponEquipment::Equip(const std::string& weapon, bool rightHand) {
  engine::Object& hand = rightHand ? *_rightHand : *_leftHand;
  for (engine::Object* const held : std::vector(hand.Children())) held->Destroy();
  if (weapon.empty()) return;
  engine::Object* const look = bundles::ResourceManager::GetPrefab(bundles::ResourceFolders::Tools, weapon);
  if (look) engine::Copy(*look, &hand);
}

void BotEquipmentManager::Equip(engine::Object& bot, const std::vector<std::string>& clothSet,
                                const std::string& weapon) {
  _botsCloth[bot.Id()] = clothSet;
  if (auto* const clothes = bot.FindBelow<player::BotClothEquipment>())
    clothes->Equip(clothSet);
  else
    engine::LogError("[BotEquipmentManager] " + bot.Name() + " can't be dressed");
  if (auto* const hands = bot.FindBelow<BotWeaponEquipment>())
    hands->EquipRightHand(weapon);
  else
    engine::LogError("[BotEquipmentManager] " + bot.Name() + " has no hands for a weapon");
  if (auto* const animator = bot.Find<engine::Animator>())
    animator->SetBool("Spear", !weapon.empty() && _items.Get(weapon).Use == items::ThingUse::Spear);
}

std::vector<std::string> BotEquipmentManager::GetMyCloth(const engine::Object& bot) const {
  const auto cloth = _botsCloth.find(bot.Id());
  if (cloth != _botsCloth.end()) return cloth->second;
  engine::LogError("[BotEquipmentManager] nobody has dressed " + bot.Name());
  return {};
}

}  // namespace game::enemies
