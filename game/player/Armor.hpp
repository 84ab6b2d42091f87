// Clothes weaken hits, and lose durability by them.
#pragma once

#include "engine/base/Random.hpp"
#include "engine/container/Container.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/items/Storage.hpp"
#include "game/player/EffectsData.hpp"

namespace game::player {

/// The clothes in `equipment` that have durability left.
std::vector<items::CellRef> GetWholeClothes(const items::IStorage& equipment);

class Armor {
 public:
  /// How much damage `cloths` take off each hit on somebody whose full health is `hp`.
  float GetDamageReduction(const std::vector<std::string>& cloths, int hp) const;

 private:
  const EffectsData& _effects = engine::Bound();
};

/// Each hit takes one point of durability from a random piece of clothing.
class ArmorDamage {
 public:
  ArmorDamage() { engine::Bound<core::Damage>().Listen(this, &ArmorDamage::OnDamage); }

 private:
  void OnDamage(bool activeDamage, std::string kind, int damage);

  items::IStorage& _equipment = engine::Bound("equipment");
  core::AlertsShow& _alerts = engine::Bound();
};

}  // namespace game::player
