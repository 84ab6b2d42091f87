// Clothes that take a part of each hit, and wear with it.
#pragma once

#include "engine/base/Random.hpp"
#include "engine/container/Container.hpp"
#include "game/core/AlertSignals.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/items/Storage.hpp"
#include "game/player/EffectsData.hpp"

namespace game::player {

/// The clothes that are worn and not worn out.
std::vector<items::CellRef> GetWholeClothes(const items::IStorage& equipment);

class Armor {
 public:
  /// How much damage `cloths` take off each hit, if the wearer has `hp` health at most.
  float GetDamageReduction(const std::vector<std::string>& cloths, int hp) const;

 private:
  const EffectsData& _effects = engine::Bound();
};

/// Each hit wears one piece by one point.
class ArmorDamage {
 public:
  ArmorDamage() { engine::Bound<core::Damage>().Listen(this, &ArmorDamage::OnDamage); }

 private:
  void OnDamage(bool activeDamage, std::string kind, int damage);

  items::IStorage& _equipment = engine::Bound("equipment");
  core::AlertsShow& _alerts = engine::Bound();
};

}  // namespace game::player
