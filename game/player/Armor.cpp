#include "game/player/Armor.hpp"

#include "game/core/SaveSwitches.hpp"
#include "game/player/PlayerStatus.hpp"

namespace game::player {

std::vector<items::CellRef> GetWholeClothes(const items::IStorage& equipment) {
  std::vector<items::CellRef> clothes;
  for (const items::CellRef& cell : equipment.Cells())
    if (cell->Thing() && cell->Durability() > 0) clothes.push_back(cell);
  return clothes;
}

float Armor::GetDamageReduction(const std::vector<std::string>& cloths, int hp) const {
  int points = 0;
  for (const std::string& uid : cloths) points += _effects.GetArmor(uid);
  return points > 0 ? 100.f * points / (points + hp) : 0;
}

void ArmorDamage::OnDamage(bool activeDamage, std::string kind, int) {
  if (core::SaveSwitches::SandboxEnabled || !activeDamage) return;
  if (kind == PlayerStatus::HUNGER || kind == PlayerStatus::THIRST) return;
  const auto clothes = GetWholeClothes(_equipment);
  if (clothes.empty()) return;
  items::Cell& worn = *engine::Chance().Any(clothes);
  worn.UseItem(1);
  if (!worn.Thing()) _alerts.Fire("Broken." + worn.LastBrokenItem());
}

}  // namespace game::player
