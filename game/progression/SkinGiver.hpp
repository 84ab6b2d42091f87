// Hands over a paint that was won or found. It is owned at once; a player who has it already gets its price.
#pragma once

#include "game/core/DublonSignals.hpp"
#include "game/progression/SkinTakePopup.hpp"
#include "game/progression/Skins.hpp"

namespace game::progression {

class SkinGiver {
 public:
  /// Returns what to show the player.
  SkinTakePopupValue Give(const items::Item& skin);

 private:
  int PriceOf(const std::string& building, ui::ColorType color) const;

  SkinsBuyManager& _owned = engine::Bound();
  const SkinsData& _skins = engine::Bound();
  core::DublonSignals& _dublons = engine::Bound();
};

}  // namespace game::progression
